#pragma once

#include <string>

namespace ad {

// Tells whether a price model is undamaged. XGBoost, which reads the models, does not check them: a damaged
// one would end the program or keep it busy for ever. Checks models in JSON, as ours are, and in binary JSON.
// Returns true for every model in XGBoost's older binary form: to check one, let XGBoost read it and write it
// as JSON first.
bool isModelWhole(const std::string& text);

}  // namespace ad
