#pragma once
// Sounds in memory, ready for the output.

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// 44,100 frames a second of two values each, left and right.
using Samples = std::vector<int16_t>;

// A whole wav, ogg or mp3 file. Null when it is damaged. From any thread, once the output is open.
std::shared_ptr<const Samples> decodeSound(std::string_view file);

}  // namespace engine
