#pragma once
// Translates the texts of scene files. Its dictionaries hold, for each key, a text in each language.

#include <map>
#include <string>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// For the main thread only. Each file is read once.
class LocalizationMgr {
public:
    static LocalizationMgr* getInstance();

    bool init();  // uses the phone's language
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code);

    // Returns the text in the present language, such as "zh-cn". If that is missing, returns it in the
    // general one ("zh"), else in English. Without any of them returns the key.
    std::string getString(const engine::LocalizationModel& model);
    std::string getString(const std::string& text, const engine::LocalizationModel& model);
    std::string getString(const std::string& key, const std::string& file);

private:
    LocalizationMgr() { init(); }

    std::map<std::string, engine::ValueMap> files_;
    std::string language_;
};
