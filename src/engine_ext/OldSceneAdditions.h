#pragma once

#include "engine/oldscene/OldSceneLoaderLibrary.h"

// Returns loaders for older scene files: for the engine's nodes and for the game's buttons, frame sprites and
// particles. After this call, timelines can change the properties of the game's nodes as well.
engine::OldSceneLoaderLibrary* createOldSceneLibrary();
