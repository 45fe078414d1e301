#pragma once

#include <map>
#include <mutex>
#include <string>

#include "engine/base/Ref.h"
#include "engine/files/ResourcePack.h"
#include "json11/json11.hpp"

// Reads the app's resource pack: finds resources under the names that they have there, and deciphers those
// that are enciphered. The name of the app's package is the key. The file layer asks the shared instance each
// time it looks for a file or reads one, on several threads at once. Other instances are used only by the
// code that makes them.
class BigFile : public engine::Ref, public engine::ResourcePack {
public:
    // Returns the shared instance. The first call reads the description of the pack and makes the file layer
    // use the pack.
    static BigFile* getInstance();

    explicit BigFile(bool cacheEnabled);

    void setupPackName();
    void setupConfFileRoot();
    // Returns a map from the names that the game asks for to the names of the stored files.
    const json11::Json& getPathCfgRoot() const { return names_; }

    void targetFileNameFromDirAndFile(std::string& folder, std::string& file) const;
    bool needDecode(const std::string& fullPath) const;
    void rc4_crypt(uint8_t* bytes, size_t size) const;  // enciphers plain bytes, or deciphers enciphered ones

    // Keeps the content of a file in the cache, under the last part of the file's path. Does nothing if the
    // cache is not enabled.
    void saveDataToCache(const std::string& fullPath, const uint8_t* bytes, size_t size);
    engine::Data getDataFromCache(const std::string& fullPath) const;
    void clearDataCache();

private:
    void mapName(std::string& folder, std::string& file) override {
        targetFileNameFromDirAndFile(folder, file);
    }
    bool cached(const std::string& path, engine::Data& data) override;
    bool isEnciphered(const std::string& path) override { return needDecode(path); }
    void decipher(uint8_t* bytes, size_t size) override { rc4_crypt(bytes, size); }
    void offer(const std::string& path, const uint8_t* bytes, size_t size) override {
        saveDataToCache(path, bytes, size);
    }

    const bool cacheEnabled_;
    const std::string descriptionPath_;  // path of the pack's description; empty when there is no pack
    const std::string rootPrefix_;       // the part of `descriptionPath_` in front of "bin/Data/mainData"
    std::string packageName_;
    json11::Json names_;
    json11::Json enciphered_;

    mutable std::mutex cacheLock_;
    std::map<std::string, engine::Data> cache_;
};
