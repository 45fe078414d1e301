#pragma once

#include "Classes/classic/game/CVexaGameLayer.h"
#include "lumora/reader/LayerLoader.h"

// Lets scene files name the class "CVexaGameLayer".
using CVexaGameLayerLoader = lumora::LoaderOf<CVexaGameLayer, lumora::LayerLoader>;
