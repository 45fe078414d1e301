#pragma once
// Prepares the classic mode at the launch, when settings, player data and the catalogue of shapes are there.

inline int g_shapeAlg2 = 25;  // the board's own dealer, as it is asked for from outside

void initStyle();
