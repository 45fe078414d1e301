#pragma once
// Finds damaged price models. The library that reads models does not check them: a damaged model would end
// the program or keep it busy for ever.

#include <string>

namespace ad {

// Checks a model in JSON, as ours are, or in binary JSON. A model in the library's older binary form is not
// checked and gives true: let the library read it and write it as JSON, and check that.
bool isModelWhole(const std::string& text);

}  // namespace ad
