#pragma once

#include <map>
#include <string>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// Translates the texts of scene files. Its dictionaries hold, for each key, a text in each language; each is
// read only once. For the main thread only.
class LocalizationMgr {
public:
    static LocalizationMgr* getInstance();

    bool init();  // sets the language to that of the phone
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code);

    // Returns the text for the model's key in the present language, such as "zh-cn", or else in the general
    // language, such as "zh", or else in English. If all three are missing, or if the model is not enabled,
    // returns the key.
    std::string getString(const engine::LocalizationModel& model);
    std::string getString(const std::string& text, const engine::LocalizationModel& model);
    std::string getString(const std::string& key, const std::string& file);

private:
    LocalizationMgr() { init(); }

    std::map<std::string, engine::ValueMap> files_;
    std::string language_;
};
