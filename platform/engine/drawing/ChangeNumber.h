#pragma once
// Numbers all changes of textures, programs and uniforms: each gets a greater number than those before. By
// these numbers the renderer can tell whether a new picture would look like the last one.

#include <cstdint>

namespace engine {

inline uint64_t nextChangeNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace engine
