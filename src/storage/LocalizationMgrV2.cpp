#include "storage/LocalizationMgrV2.h"

#include "engine/files/FileUtils.h"
#include "engine/services/Device.h"

using engine::FileUtils;
using engine::LocalizationModelV2;
using engine::Value;
using engine::valueAt;
using engine::ValueMap;

namespace {

[[maybe_unused]] const bool servesLabelsV2 = [] {
    engine::localizationLookups().second = [](const std::string& text, const LocalizationModelV2& model) {
        return LocalizationMgrV2::getInstance()->getString(text, model);
    };
    return true;
}();

}  // namespace

LocalizationMgrV2* LocalizationMgrV2::getInstance() {
    static LocalizationMgrV2* const only = new LocalizationMgrV2;
    return only;
}

bool LocalizationMgrV2::init() {
    language_ = engine::Device::languageCode();
    return true;
}

std::string LocalizationMgrV2::getString(const LocalizationModelV2& model) {
    return getString(model.lanKey, model);
}

std::string LocalizationMgrV2::getString(const std::string& text, const LocalizationModelV2& model) {
    const Model* const file = model.enabled ? modelOf(model) : nullptr;
    if (!file || !file->texts.contains(text)) return text;
    const ValueMap& translations = valueAt(file->texts, text).asValueMap();
    return valueAt(translations, translations.contains(language_) ? language_ : "en").asString();
}

std::vector<std::string> LocalizationMgrV2::getKeys(const LocalizationModelV2& model) {
    std::vector<std::string> keys;
    if (const Model* const file = modelOf(model)) {
        for (const auto& [key, translations] : file->texts) keys.push_back(key);
    }
    return keys;
}

std::vector<std::string> LocalizationMgrV2::getLanguageCodes(const LocalizationModelV2& model) {
    const Model* const file = modelOf(model);
    return file ? file->languages : std::vector<std::string>();
}

void LocalizationMgrV2::reloadModel(const std::string& fullPath) {
    const auto known = models_.find(fullPath);
    if (known != models_.end()) known->second = Model(fullPath);
}

LocalizationMgrV2::Model::Model(const std::string& path) {
    const ValueMap file = FileUtils::getInstance()->readPropertyList(path);
    for (const Value& code : valueAt(file, "lans").asValueVector()) languages.push_back(code.asString());
    for (const Value& element : valueAt(file, "localization").asValueVector()) {
        // Each element is a dictionary with a single key.
        const ValueMap& entry = element.asValueMap();
        if (!entry.empty()) texts.insert_or_assign(entry.begin()->first, entry.begin()->second);
    }
}

const LocalizationMgrV2::Model* LocalizationMgrV2::modelOf(const LocalizationModelV2& reference) {
    const std::string path = FileUtils::getInstance()->fullPath(reference.lanFile);
    const auto known = models_.find(path);
    if (known != models_.end()) return &known->second;
    if (!FileUtils::getInstance()->fileExists(path)) return nullptr;
    return &models_.emplace(path, path).first->second;
}
