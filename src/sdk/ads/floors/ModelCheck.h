#pragma once
// The library that reads price models trusts them: a damaged one would end the program or keep it busy for
// ever.

#include <string>

namespace ad {

// For models written as JSON, as ours are, or as binary JSON. The older binary form passes: the library can
// write as JSON what it has read of it.
bool isModelWhole(const std::string& text);

}  // namespace ad
