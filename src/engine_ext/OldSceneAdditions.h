#pragma once
// What older scene files may hold of the game's own.

#include "engine/oldscene/OldSceneLoaderLibrary.h"

// Loaders for the engine's classes and for the game's buttons, frame sprites and particles. Timelines know
// the properties of these from then on.
engine::OldSceneLoaderLibrary* createOldSceneLibrary();
