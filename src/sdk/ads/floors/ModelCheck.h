#pragma once
// The library that reads price models trusts them: a damaged one would end the program or keep it busy for
// ever.

#include <string>

namespace ad {

// For models written as JSON, as ours are. The older binary form passes: the library can write as JSON what
// it has read of it. Its binary JSON does not, for it is followed unchecked while it is read.
bool isModelWhole(const std::string& text);

}  // namespace ad
