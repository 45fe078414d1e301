#pragma once
// References to localised texts, as labels and control buttons keep them.

#include <functional>
#include <string>

namespace engine {

struct LocalizationModel {
    bool enabled = false;
    bool useCustomFile = false;
    std::string customFilePath;
    std::string key;
};

struct LocalizationModelV2 {
    bool enabled = false;
    std::string lanFile;
    std::string lanKey;
};

// The game's localisation managers install these at launch. Without them texts show as they are.
struct LocalizationLookups {
    std::function<std::string(const std::string& text, const LocalizationModel&)> first;
    std::function<std::string(const std::string& text, const LocalizationModelV2&)> second;
};
LocalizationLookups& localizationLookups();

}  // namespace engine
