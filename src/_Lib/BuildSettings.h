#pragma once
// Settings that the build fixes. Only tests change them.

inline bool g_release = true;  // off: maps show their grids, screens their debug labels
