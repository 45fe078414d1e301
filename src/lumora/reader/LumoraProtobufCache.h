#pragma once
// Parsed scene files, each parsed once.

#include <memory>
#include <string>
#include <unordered_map>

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
    std::string findKey(const std::string& key) const;

    std::unordered_map<std::string, std::unique_ptr<LumoraInfo::ZubFile>> files_;
};

}  // namespace lumora
