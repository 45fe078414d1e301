#pragma once
// Finds damaged price models. XGBoost, which reads the models, does not check them: a damaged model would end
// the program or keep it busy for ever.

#include <string>

namespace ad {

// Tells whether a model is undamaged. Checks models in JSON, as ours are, and in binary JSON. Returns true
// for a model in XGBoost's older binary form without checking it: let XGBoost read such a model and write it
// as JSON, and check that text.
bool isModelWhole(const std::string& text);

}  // namespace ad
