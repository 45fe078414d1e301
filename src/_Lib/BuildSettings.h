#pragma once
// Settings with fixed values. Only tests change them.

inline bool g_release = true;  // off: maps show their grids, screens their debug labels
