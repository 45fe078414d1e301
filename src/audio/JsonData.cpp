/*
 * Keeps integers in memory and stores them as one JSON text, in a file or in the user store.
 * `setup` must come first, because its key and flag decide where the other methods read and write.
 */
#include "audio/JsonData.h"

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"

using engine::FileUtils;
using engine::UserStore;
using json11::Json;

namespace zw {

void JsonData::setup(const std::string& key, bool toFile) {
    key_ = key;
    toFile_ = toFile;
}

// Each change rewrites the whole text. After `set(2, 1)` on an empty object it is {"2": 1}.
void JsonData::set(int key, int value) {
    values_[std::to_string(key)] = value;
    saveData();
}

int JsonData::get(int key, int fallback) const {
    const auto found = values_.find(std::to_string(key));
    return found == values_.end() ? fallback : found->second.int_value();
}

void JsonData::saveData() const {
    const std::string text = Json(values_).dump();
    if (toFile_) {
        FileUtils::getInstance()->writeText(text, filePath());
        return;
    }
    UserStore::getInstance()->setText(key_, text);
    UserStore::getInstance()->flush();
}

std::string JsonData::loadData() {
    const std::string text =
        toFile_ ? FileUtils::getInstance()->readText(filePath()) : UserStore::getInstance()->getText(key_);
    std::string error;
    // Text that is not a JSON object leaves `values_` empty, and `get` then returns its fallbacks.
    values_ = Json::parse(text, error).object_items();
    return error;
}

// Leaves `values_` as it is, so a later `set` stores the old values again.
void JsonData::deleteData() const {
    if (toFile_) {
        FileUtils::getInstance()->removeFile(filePath());
        return;
    }
    UserStore::getInstance()->setText(key_, "");
    UserStore::getInstance()->flush();
}

std::string JsonData::filePath() const {
    return FileUtils::getInstance()->writablePath() + key_;
}

}  // namespace zw
