#pragma once
// Prepares the classic mode when the program starts. Needs the settings, the player data and the catalogue of
// shapes, which must be loaded before.

// Selects the rule by which classic boards deal when no strategy does. `initStyle` sets g_shapeAlg
// accordingly.
inline int g_shapeAlg2 = 25;

void initStyle();
