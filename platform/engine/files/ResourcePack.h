#pragma once
// The interface of resource packs, which store files under other names or enciphered.

#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/files/Data.h"

namespace engine {

// Tells FileUtils where a file is stored, and deciphers its content. The functions are called from several
// threads at once.
class ResourcePack {
public:
    virtual ~ResourcePack() = default;

    // Called for each place where a file is looked for. May change the folder, which ends in "/", and the
    // file name to those under which the pack stores the file.
    virtual void mapName(std::string& folder, std::string& file) = 0;

    // Copies the file's content to `data` and returns true if the pack has kept it (see `offer`).
    virtual bool cached(const std::string& path, Data& data) = 0;

    virtual bool isEnciphered(const std::string& path) = 0;
    virtual void decipher(uint8_t* bytes, size_t size) = 0;

    // Shows the pack the deciphered content of a file, which it may keep for later calls of `cached`.
    virtual void offer(const std::string& path, const uint8_t* bytes, size_t size) = 0;
};

}  // namespace engine
