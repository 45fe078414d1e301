#pragma once
// Resources that lie in the package under other names, or enciphered with the package's own name as key.

#include <map>
#include <mutex>
#include <string>

#include "engine/base/Ref.h"
#include "engine/files/ResourcePack.h"
#include "json11/json11.hpp"

// The file layer asks the shared instance at every look-up and read, on several threads at once. Any other
// instance serves only whoever made it.
class BigFile : public engine::Ref, public engine::ResourcePack {
public:
    // The first call reads the pack's description and joins the pack to the file layer.
    static BigFile* getInstance();

    explicit BigFile(bool cacheEnabled);

    void setupPackName();
    void setupConfFileRoot();
    const json11::Json& getPathCfgRoot() const { return names_; }  // requested name to stored file

    void targetFileNameFromDirAndFile(std::string& folder, std::string& file) const;
    bool needDecode(const std::string& fullPath) const;
    void rc4_crypt(uint8_t* bytes, size_t size) const;  // both ways

    // By the last part of the path. Without a cache nothing is kept.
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
    const std::string descriptionPath_;  // empty when there is no pack
    const std::string rootPrefix_;       // what stands in front of the description's own name
    std::string packageName_;
    json11::Json names_;
    json11::Json enciphered_;

    mutable std::mutex cacheLock_;
    std::map<std::string, engine::Data> cache_;
};
