#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/files/Data.h"

namespace engine {

// A resource pack stores files under other names or enciphered. It tells FileUtils where a file is stored,
// and deciphers its content. The functions are called from several threads at once.
class ResourcePack {
public:
    virtual ~ResourcePack() = default;

    // Changes the folder and the name of a file to those under which the pack stores the file. `folder` ends
    // in "/". Called for each place where a file is looked for.
    virtual void mapName(std::string& folder, std::string& file) = 0;

    // Copies the file's content to `data` and returns true if the pack has kept it (see `offer`).
    virtual bool cached(const std::string& path, Data& data) = 0;

    virtual bool isEnciphered(const std::string& path) = 0;
    virtual void decipher(uint8_t* bytes, size_t size) = 0;

    // Called with the deciphered content of a file. The pack may keep a copy, which `cached` then returns.
    virtual void offer(const std::string& path, const uint8_t* bytes, size_t size) = 0;
};

}  // namespace engine
