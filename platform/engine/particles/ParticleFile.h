#pragma once
// Reads the settings of particle nodes from property lists.

#include <string>

#include "engine/base/Value.h"

namespace engine {

class ParticleEmitter;

// Missing keys read as 0, false or empty. The picture is a sprite frame or a file, in the folder unless the
// settings name another place, or else data in the settings themselves; none is no failure. The path tells
// pictures of several files apart. False for an unknown kind of emitter, damaged picture data and short
// memory.
bool readParticleSettings(ParticleEmitter& emitter, const ValueMap& settings, const std::string& folder,
                          const std::string& path);

}  // namespace engine
