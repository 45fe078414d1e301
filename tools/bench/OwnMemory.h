#pragma once
// What the game itself has allocated: the graphics driver does not use C++'s `new`, unless it compiles.

#include <cstddef>

size_t ownMemory();  // bytes
