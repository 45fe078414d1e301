#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "sceneformat/SceneFile.pb.h"

namespace lumora {

// Keeps parsed scene files under their full paths, so that each is parsed only once. A file must not be
// removed from the cache while a reader uses it.
class LumoraProtobufCache {
public:
    static LumoraProtobufCache* getInstance();

    // Returns the parsed file, and parses it if it is not in the cache. Returns null if the file is missing,
    // empty or damaged; the next call then tries again.
    const LumoraInfo::ZubFile* addLumoraInfo(const std::string& name);

    const LumoraInfo::ZubFile* getLumoraInfoForKey(const std::string& key) const;
    void removeLumoraInfoForKey(const std::string& key);
    void removeAllLumoraInfo() { files_.clear(); }

private:
    std::string findKey(const std::string& key) const;

    std::unordered_map<std::string, std::unique_ptr<LumoraInfo::ZubFile>> files_;
};

}  // namespace lumora
