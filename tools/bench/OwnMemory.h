#pragma once
// Counts the memory that the game itself has allocated with `new`. Graphics drivers do not use `new`, except
// those that compile code for drawing.

#include <cstddef>

size_t ownMemory();  // bytes that are allocated now
