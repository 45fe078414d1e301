#pragma once
// Settings with fixed values. Only tests change them.

inline bool g_release = true;  // true for players; false shows debug labels and the grids of maps
