#pragma once

#include <array>

namespace engine {

// Left and right, full scale 32,768.
using SoundFrame = std::array<float, 2>;

}  // namespace engine
