/*
 * Gives a test a uniquely named temporary folder that lasts as long as its object.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

// Goes again with all that is in it.
class NewFolder {
public:
    NewFolder() : path(make()) {}
    ~NewFolder() { std::filesystem::remove_all(path); }
    // A copy would remove the same folder while the other still uses it.
    NewFolder(const NewFolder&) = delete;

    const std::filesystem::path path;

private:
    static std::string make() {
        std::string name = (std::filesystem::temp_directory_path() / "testXXXXXX").string();
        return mkdtemp(name.data());
    }
};
