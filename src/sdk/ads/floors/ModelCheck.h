#pragma once
// Finds damaged price models. The library that reads models does not check them: a damaged model would end
// the program or keep it busy for ever.

#include <string>

namespace ad {

// Tells whether a model is undamaged. Checks models in JSON, as ours are, and in binary JSON. Returns true
// for a model in the library's older binary form without checking it: let the library read such a model and
// write it as JSON, and check that text.
bool isModelWhole(const std::string& text);

}  // namespace ad
