#pragma once

// Selects the rule that chooses the next shapes in the classic game when no strategy chooses them.
// `initStyle` sets g_shapeAlg accordingly.
inline int g_shapeAlg2 = 25;

// Prepares the classic mode when the program starts. Needs the settings, the player data and the catalogue of
// shapes, which must be loaded before.
void initStyle();
