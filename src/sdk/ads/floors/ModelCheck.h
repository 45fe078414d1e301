#pragma once
// The library that reads price models trusts them: a damaged one would end the program or keep it busy for
// ever.

#include <string>

namespace ad {

// For trees written as JSON, as ours are. Other kinds of models, and the binary form, are left to the
// library.
bool isModelWhole(const std::string& text);

}  // namespace ad
