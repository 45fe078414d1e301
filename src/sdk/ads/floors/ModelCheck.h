#pragma once
// Finds damaged price models. XGBoost, which reads the models, does not check them: a damaged model would end
// the program or keep it busy for ever.

#include <string>

namespace ad {

// Tells whether a model is undamaged. Checks models in JSON, as ours are, and in binary JSON. Does not check
// models in XGBoost's older binary form, and returns true for them. To check such a model, let XGBoost read
// it and write it as JSON first.
bool isModelWhole(const std::string& text);

}  // namespace ad
