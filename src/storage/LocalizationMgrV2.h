#pragma once
// Texts of scene files from model files, which also list their languages.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// For the main thread. Files are read once.
class LocalizationMgrV2 {
public:
    static LocalizationMgrV2* getInstance();

    bool init();  // takes the phone's language
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code) { language_ = code; }

    // An unknown text comes back as it is; one that lacks both the language and English gives an empty text.
    std::string getString(const engine::LocalizationModelV2& model);
    std::string getString(const std::string& text, const engine::LocalizationModelV2& model);

    std::vector<std::string> getKeys(const engine::LocalizationModelV2& model);
    std::vector<std::string> getLanguageCodes(const engine::LocalizationModelV2& model);

    // Reads a file again that has been read before.
    void reloadModel(const std::string& fullPath);

private:
    struct Model {
        explicit Model(const std::string& path);

        std::vector<std::string> languages;
        engine::ValueMap texts;  // key, then language
    };

    LocalizationMgrV2() { init(); }
    const Model* modelOf(const engine::LocalizationModelV2& reference);  // null when there is no such file

    std::map<std::string, Model> models_;
    std::string language_;
};
