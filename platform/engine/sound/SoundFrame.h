#pragma once

#include <array>

namespace engine {

// The sound at one moment, left and right. Full scale is 32,768.
using SoundFrame = std::array<float, 2>;

}  // namespace engine
