#pragma once
// Numbers the changes of textures, programs and uniforms, so that the renderer can tell whether a new picture
// would look like the last one. Each number is greater than all before it.

#include <cstdint>

namespace engine {

inline uint64_t nextChangeNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace engine
