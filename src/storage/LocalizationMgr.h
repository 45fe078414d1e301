#pragma once
// Texts of scene files from dictionaries: key, then language, then text.

#include <map>
#include <string>

#include "engine/base/Value.h"
#include "engine/labels/Localization.h"

// For the main thread. Files are read once.
class LocalizationMgr {
public:
    static LocalizationMgr* getInstance();

    bool init();  // takes the phone's language
    const std::string& getCurrentLanguageCode() const { return language_; }
    void setCurrentLanguageCode(const std::string& code);

    // A text that has no translation, not even an English one, comes back as it is.
    std::string getString(const engine::LocalizationModel& model);
    std::string getString(const std::string& text, const engine::LocalizationModel& model);
    std::string getString(const std::string& key, const std::string& file);

private:
    LocalizationMgr() { init(); }

    std::map<std::string, engine::ValueMap> files_;
    std::string language_;
};
