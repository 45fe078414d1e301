#pragma once

#include <cstdint>

namespace engine {

// Returns a number for a change of a texture, program or uniform, greater than the numbers of all earlier
// changes. By these numbers the renderer can tell whether a new picture would look like the last one.
inline uint64_t nextChangeNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace engine
