#pragma once
// Reads the settings of particle nodes from property lists.

#include <string>

#include "engine/base/Value.h"

namespace engine {

class ParticleEmitter;

// Fills in the emitter's settings. Missing keys count as 0, false or empty. The picture is a sprite frame or
// a file in `folder`, or else data in the settings themselves; the settings may also name none. `path` tells
// apart pictures that come as data. Returns false for an unknown kind of emitter, for damaged picture data
// and without enough memory.
bool readParticleSettings(ParticleEmitter& emitter, const ValueMap& settings, const std::string& folder,
                          const std::string& path);

}  // namespace engine
