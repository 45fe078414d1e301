/*
 * Parses scene files on demand and hands out pointers to the results, which the cache owns. Adding
 * a file uses its full path as the key, and lookup and removal accept either that path or the
 * file's name.
 */
#include "lumora/reader/LumoraProtobufCache.h"

#include "engine/files/FileUtils.h"

using namespace engine;

namespace lumora {

LumoraProtobufCache* LumoraProtobufCache::getInstance() {
    static LumoraProtobufCache* const instance = new LumoraProtobufCache;
    return instance;
}

const LumoraInfo::ZubFile* LumoraProtobufCache::addLumoraInfo(const std::string& name) {
    const std::string path = FileUtils::getInstance()->fullPath(name);
    // Looks up the full path, so that two names of the same file share one entry.
    if (const auto found = files_.find(path); found != files_.end()) return found->second.get();
    const std::string bytes = FileUtils::getInstance()->readText(path);
    auto file = std::make_unique<LumoraInfo::ZubFile>();
    if (bytes.empty() || !file->ParseFromString(bytes)) return nullptr;
    // The map holds pointers, so a returned message keeps its address when more files are added.
    // It dies when its entry is removed.
    return (files_[path] = std::move(file)).get();
}

// Returns the path under which a file is kept. `key` is this path or the name of the file.
std::string LumoraProtobufCache::findKey(const std::string& key) const {
    // A key that is already stored needs no search for the file.
    return files_.contains(key) ? key : FileUtils::getInstance()->fullPath(key);
}

const LumoraInfo::ZubFile* LumoraProtobufCache::getLumoraInfoForKey(const std::string& key) const {
    const auto found = files_.find(findKey(key));
    return found == files_.end() ? nullptr : found->second.get();
}

void LumoraProtobufCache::removeLumoraInfoForKey(const std::string& key) {
    files_.erase(findKey(key));
}

}  // namespace lumora
