#pragma once
// What the build fixes. Only tests change it.

inline bool g_release = true;  // off: maps show their grids, screens their debug labels
