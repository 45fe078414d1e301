#pragma once
// Counts the memory that the game itself has allocated with `new`. The memory of graphics drivers is not
// counted, except for drivers that compile code for drawing: those use `new`, too.

#include <cstddef>

size_t ownMemory();  // bytes that are allocated now
