/*
 * Builds the other paths on `getRootDir`, so a change there moves all the folders.
 */
#include "storage/SpaceFolders.h"

#include "engine/files/FileUtils.h"

namespace Utils {

std::string getRootDir() {
    // No "/" is added here, so the base path must end with one.
    return engine::FileUtils::getInstance()->baseWritablePath() + "_game_data";
}

std::string getSyncDir() {
    return getRootDir() + "/sync";
}

std::string getLocalDir() {
    return getRootDir() + "/local";
}

std::string getSyncTempDir() {
    return getRootDir() + "/tempSync";
}

std::string getDropedDir() {
    return getRootDir() + "/droped";
}

}  // namespace Utils
