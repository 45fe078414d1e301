#include "storage/LocalizationMgr.h"

#include "engine/files/FileUtils.h"
#include "engine/services/Device.h"

using engine::FileUtils;
using engine::LocalizationModel;

namespace {

[[maybe_unused]] const bool servesLabels = [] {
    engine::localizationLookups().first = [](const std::string& text, const LocalizationModel& model) {
        return LocalizationMgr::getInstance()->getString(text, model);
    };
    return true;
}();

}  // namespace

LocalizationMgr* LocalizationMgr::getInstance() {
    static LocalizationMgr* const only = new LocalizationMgr;
    return only;
}

bool LocalizationMgr::init() {
    language_ = engine::Device::languageCode();
    return true;
}

void LocalizationMgr::setCurrentLanguageCode(const std::string& code) {
    language_ = code == "zh-Hans" ? "zh-cn" : code == "zh-Hant" ? "zh-tw" : code;
}

std::string LocalizationMgr::getString(const LocalizationModel& model) {
    return getString(model.key, model);
}

std::string LocalizationMgr::getString(const std::string& text, const LocalizationModel& model) {
    if (!model.enabled) return text;
    return getString(text, model.useCustomFile ? model.customFilePath : "ZubLocalization.plist");
}

std::string LocalizationMgr::getString(const std::string& key, const std::string& file) {
    const std::string path = FileUtils::getInstance()->fullPath(file);
    auto texts = files_.find(path);
    if (texts == files_.end()) {
        if (!FileUtils::getInstance()->fileExists(path)) return key;
        texts = files_.emplace(path, FileUtils::getInstance()->readPropertyList(path)).first;
    }
    const engine::ValueMap& translations = engine::valueAt(texts->second, key).asValueMap();
    // The general language, such as "zh" for "zh-cn".
    const std::string general = language_.substr(0, language_.find_first_of("-_"));
    for (const std::string& language : {language_, general, std::string("en")}) {
        const auto found = translations.find(language);
        if (found != translations.end()) return found->second.asString();
    }
    return key;
}
