#pragma once
// Numbers for changes of what the renderer draws with, so that an old picture can be told from a new one.
// Each is greater than all before it.

#include <cstdint>

namespace engine {

inline uint64_t nextChangeNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace engine
