#pragma once
// The library that reads price models trusts them: a damaged one would end the program or keep it busy for
// ever.

#include <string>

namespace ad {

// For models written as JSON. Those in the library's binary form are left to it.
bool isModelWhole(const std::string& text);

}  // namespace ad
