/*
 * Holds the values as a JSON object in memory, which the getters and setters use without touching
 * the store. `setup` must come first, because it picks the place that `loadData`, `saveData` and
 * `deleteData` work on. The typed getters go through `getJson` and then convert what it returns.
 */
#include "_Lib/LibData.h"

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"

using engine::FileUtils;
using engine::UserStore;
using json11::Json;

void LibData::setup(const std::string& name, bool asFile) {
    storeName = name;
    toFile = asFile;
}

std::string LibData::getPath() const {
    return FileUtils::getInstance()->writablePath() + storeName;
}

std::string LibData::loadData() {
    const std::string text =
        toFile ? FileUtils::getInstance()->readText(getPath()) : UserStore::getInstance()->getText(storeName);
    std::string error;
    // Replaces all values in memory, unsaved changes included. Text that cannot be parsed, or that
    // is no JSON object, leaves them empty.
    values = Json::parse(text, error).object_items();
    return error;
}

bool LibData::saveData() const {
    const std::string text = Json(values).dump();
    if (toFile) return FileUtils::getInstance()->writeText(text, getPath());
    const bool stored = UserStore::getInstance()->setText(storeName, text);
    UserStore::getInstance()->flush();
    return stored;
}

void LibData::deleteData() const {
    if (toFile) {
        FileUtils::getInstance()->removeFile(getPath());
    } else {
        UserStore::getInstance()->setText(storeName, "");
        UserStore::getInstance()->flush();
    }
}

int LibData::getInt(const std::string& key, int fallback) const {
    return getJson(key, fallback).int_value();
}

std::string LibData::getStr(const std::string& key, const std::string& fallback) const {
    return getJson(key, fallback).string_value();
}

bool LibData::getBool(const std::string& key, bool fallback) const {
    return getJson(key, fallback).bool_value();
}

std::set<int> LibData::getIntSet(const std::string& key, const std::set<int>& fallback) const {
    const Json value = getJson(key, {});
    // A missing key arrives here as JSON null and so gets the fallback. An empty list is still a
    // list and gives an empty set; [3, 3, "x"] gives 0 and 3.
    if (!value.is_array()) return fallback;
    std::set<int> numbers;
    for (const Json& item : value.array_items()) numbers.insert(item.int_value());
    return numbers;
}

Json LibData::getJson(const std::string& key, const Json& fallback) const {
    const auto found = values.find(key);
    return found != values.end() ? found->second : fallback;
}
