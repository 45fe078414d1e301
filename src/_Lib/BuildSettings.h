#pragma once

// True for players; false shows debug labels and the grids of maps. Only tests change this.
inline bool g_release = true;
