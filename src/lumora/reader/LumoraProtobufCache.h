#pragma once
// Parsed scene files, each parsed once, and again after an update has moved files.

#include <map>
#include <memory>
#include <string>
#include <utility>

#include "sceneformat/SceneFile.pb.h"

namespace lumora {

// Keys are full paths. A message lives until it is removed, which nobody does during a read.
class LumoraProtobufCache {
public:
    static LumoraProtobufCache* getInstance();

    // Null when the file is missing, empty or damaged; it is then read again the next time.
    const LumoraInfo::ZubFile* addLumoraInfo(const std::string& name);

    const LumoraInfo::ZubFile* getLumoraInfoForKey(const std::string& key) const;
    void removeLumoraInfoForKey(const std::string& key);
    void removeAllLumoraInfo() { files_.clear(); }

private:
    using Key = std::pair<std::string, size_t>;  // the full path, and how often files had been moved

    Key findKey(const std::string& key) const;

    std::map<Key, std::unique_ptr<LumoraInfo::ZubFile>> files_;
};

}  // namespace lumora
