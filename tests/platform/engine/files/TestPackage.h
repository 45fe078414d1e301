#pragma once
// A package folder of this test program's own.

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/services/Folders.h"

// Runs before main, so before anything has asked where the package lies.
inline const bool hasOwnPackage = [] {
    const auto folder = std::filesystem::path(engine::folders::data()) / "package";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    return setenv("GAME_ASSETS", folder.c_str(), 1) == 0;
}();

inline void writePackageFile(const std::string& name, const std::string& content) {
    const std::filesystem::path path = engine::folders::package() + name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
}
