#include "storage/DataDefault.h"

#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/services/WholeFile.h"
#include "json11/parseOrNull.h"

using engine::Data;
using engine::FileUtils;
using json11::Json;

namespace SS {
namespace {

std::string pathOf(const std::string& mainKey) {
    return FileUtils::getInstance()->writablePath() + mainKey + ".json";
}

}  // namespace

DataDefault::~DataDefault() {
    stopListening(backListener_);
    flush();
}

void DataDefault::setBackEvent(const std::string& eventName) {
    if (!backListener_) backListener_ = listen(eventName, [this] { toBackground(); });
}

void DataDefault::clearData() {
    data_.clear();
    dirty_ = false;
}

void DataDefault::setDataForKey(const std::string& key, const Data& data) {
    member(key) = Json(engine::base64Encode(data.view()));
}

Data DataDefault::getDataForKey(const std::string& key, const Data& fallback) {
    const Json& text = member(key);
    const Data data = text.is_string() ? engine::base64Decode(text.string_value()) : Data();
    return data.isNull() ? fallback : data;
}

std::string DataDefault::readText(const std::string& mainKey) const {
    if (!inFile) return JsonStore::readText(mainKey);
    const std::string path = pathOf(mainKey);
    std::string text = FileUtils::getInstance()->readText(path);
    if (text.empty() || json11::parseOrNull(text).is_object()) return text;
    engine::keepDamagedFile(path);
    return {};
}

bool DataDefault::writeText(const std::string& mainKey, const std::string& text) {
    return inFile ? FileUtils::getInstance()->writeText(text, pathOf(mainKey))
                  : JsonStore::writeText(mainKey, text);
}

}  // namespace SS
