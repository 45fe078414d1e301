#pragma once
// Settings with fixed values. Only tests change them.

inline bool g_release = true;  // false: maps show their grids, and screens their debug labels
