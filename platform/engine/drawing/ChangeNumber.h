#pragma once
// Gives each change of a texture, program or uniform a number, which is greater than all before it. By these
// numbers the renderer can tell whether a new picture would look like the last one.

#include <cstdint>

namespace engine {

inline uint64_t nextChangeNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace engine
