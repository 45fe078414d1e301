#pragma once
// Translates the texts of scene files, with model files that also list their languages.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// For the main thread only. Each file is read once.
class LocalizationMgrV2 {
public:
    static LocalizationMgrV2* getInstance();

    bool init();  // uses the phone's language
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code) { language_ = code; }

    // Returns the text in the present language or, if that is missing, in English. Without either, returns an
    // empty text. A key that the file does not have is returned as it is.
    std::string getString(const engine::LocalizationModelV2& model);
    std::string getString(const std::string& text, const engine::LocalizationModelV2& model);

    std::vector<std::string> getKeys(const engine::LocalizationModelV2& model);
    std::vector<std::string> getLanguageCodes(const engine::LocalizationModelV2& model);

    // Reads a file again if it has been read before.
    void reloadModel(const std::string& fullPath);

private:
    struct Model {
        explicit Model(const std::string& path);

        std::vector<std::string> languages;
        engine::ValueMap texts;  // by key, then by language
    };

    LocalizationMgrV2() { init(); }
    const Model* modelOf(const engine::LocalizationModelV2& reference);  // null when there is no such file

    std::map<std::string, Model> models_;
    std::string language_;
};
