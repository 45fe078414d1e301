#pragma once

#include <string>

#include "engine/base/Value.h"

namespace engine {

class ParticleEmitter;

// Fills in the emitter's settings from a property list. Missing keys count as 0, false or empty. The settings
// may name a sprite frame or a picture file in `folder`, hold the picture itself as data, or have no picture.
// `path` is the name of the settings file, for log lines and for the cache of pictures held as data. Returns
// false for an unknown kind of emitter, for damaged picture data and without enough memory.
bool readParticleSettings(ParticleEmitter& emitter, const ValueMap& settings, const std::string& folder,
                          const std::string& path);

}  // namespace engine
