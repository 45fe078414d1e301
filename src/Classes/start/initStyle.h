#pragma once
// Prepares the classic mode when the program starts. Settings, player data and the catalogue of shapes must
// be there before.

// Selects the rule by which classic boards deal when no strategy does. `initStyle` sets g_shapeAlg
// accordingly.
inline int g_shapeAlg2 = 25;

void initStyle();
