#pragma once
// What the build fixes for the classic boards and screens. Only tests change it.

inline bool g_release = true;  // off: maps show their grids, screens their debug labels
inline int g_rewardType = 4;   // which offer a watched advertisement pays for
