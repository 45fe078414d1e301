#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// Translates the texts of scene files that name a model file, which has the texts of all languages. Reads
// each model file only once. For the main thread only.
class LocalizationMgrV2 {
public:
    static LocalizationMgrV2* getInstance();

    bool init();  // sets the language to that of the phone
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code) { language_ = code; }

    // Returns the text for the model's key in the present language, or else in English, or else an empty
    // text. Returns the key itself if the model is not enabled, or if its file is missing or does not have
    // the key.
    std::string getString(const engine::LocalizationModelV2& model);
    std::string getString(const std::string& text, const engine::LocalizationModelV2& model);

    std::vector<std::string> getKeys(const engine::LocalizationModelV2& model);
    std::vector<std::string> getLanguageCodes(const engine::LocalizationModelV2& model);

    // Reads a model file again. Does nothing if the file has not been read before.
    void reloadModel(const std::string& fullPath);

private:
    struct Model {
        explicit Model(const std::string& path);

        std::vector<std::string> languages;
        engine::ValueMap texts;  // for each key, a map from languages to texts
    };

    LocalizationMgrV2() { init(); }
    // Returns the content of the model file that `reference` names, or null if there is no such file.
    const Model* modelOf(const engine::LocalizationModelV2& reference);

    std::map<std::string, Model> models_;
    std::string language_;
};
