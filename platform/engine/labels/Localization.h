#pragma once
// The keys of localised texts, as labels and control buttons store them.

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

// The functions that find localised texts, one for each kind of key. The game installs them at launch.
// Without them texts are shown as they are.
struct LocalizationLookups {
    std::function<std::string(const std::string& text, const LocalizationModel&)> first;
    std::function<std::string(const std::string& text, const LocalizationModelV2&)> second;
};
LocalizationLookups& localizationLookups();

}  // namespace engine
