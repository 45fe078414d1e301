#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/files/FileUtils.h"
#include "support/NewFolder.h"

// A new folder whose files are found before all others. It is removed with this object, and so are search
// paths added after it.
class SearchedFolder {
public:
    SearchedFolder() { engine::FileUtils::getInstance()->addSearchPath(path, true); }
    ~SearchedFolder() { engine::FileUtils::getInstance()->setSearchPaths(pathsBefore); }
    SearchedFolder(const SearchedFolder&) = delete;

    // The name may lead through folders that are not there yet.
    void write(const std::string& name, const std::string& content) const {
        std::filesystem::create_directories(std::filesystem::path(path + name).parent_path());
        std::ofstream(path + name, std::ios::binary) << content;
    }

private:
    const NewFolder folder;
    const std::vector<std::string> pathsBefore = engine::FileUtils::getInstance()->searchPaths();

public:
    const std::string path = folder.path / "";  // ends in "/"
};
