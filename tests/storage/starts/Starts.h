#pragma once

#include <string>

#include "engine/files/FileUtils.h"
#include "support/Starts.h"

#include "platform/engine/files/TestPackage.h"  // needs its data folder

// Starts of the game on a package of the test's own. The test program itself never touches the spaces, so
// each child makes them anew.
class Starts : public StartsOnNewData {
protected:
    Starts() { writePackageFile("data_sync_config.json", ""); }

    static std::string read(const std::string& path) {
        return engine::FileUtils::getInstance()->readText(path);
    }

    static inline const std::string base = engine::folders::writable();
    static inline const std::string data = base + "_game_data/";
    static inline const std::string syncFiles = data + "sync/document/pelmo_data_default/";
    static inline const std::string localFiles = data + "local/document/pelmo_data_default/";
};
