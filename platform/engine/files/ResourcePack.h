#pragma once
// What the file layer asks of an installed resource pack: files stored under other names, or enciphered.

#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/files/Data.h"

namespace engine {

// Called on several threads at once.
class ResourcePack {
public:
    virtual ~ResourcePack() = default;

    // May rewrite the folder (ending in "/") and the file name of a look-up's candidate.
    virtual void mapName(std::string& folder, std::string& file) = 0;

    // True, and a copy of the content, for a file that the pack has kept.
    virtual bool cached(const std::string& path, Data& data) = 0;

    virtual bool isEnciphered(const std::string& path) = 0;
    virtual void decipher(uint8_t* bytes, size_t size) = 0;

    // Shows the pack what was deciphered, in case it keeps it.
    virtual void offer(const std::string& path, const uint8_t* bytes, size_t size) = 0;
};

}  // namespace engine
