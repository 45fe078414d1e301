#pragma once
// Prepares the classic mode at the launch, when settings, player data and the catalogue of shapes are there.

// Selects how classic boards deal for themselves. `initStyle` turns it into g_shapeAlg.
inline int g_shapeAlg2 = 25;

void initStyle();
