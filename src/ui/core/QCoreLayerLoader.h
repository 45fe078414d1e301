#pragma once

#include "lumora/reader/LayerLoader.h"
#include "ui/core/QCoreLayer.h"

// Creates the nodes of class "QCoreLayer" that scene files contain.
using QCoreLayerLoader = lumora::LoaderOf<QCoreLayer, lumora::LayerLoader>;
