#pragma once

#include <cstddef>

// Returns how many bytes the game itself has allocated with `new` and not freed yet. The memory of graphics
// drivers is not counted, except for drivers that compile code for drawing: those use `new`, too.
size_t ownMemory();  // bytes that are allocated now
