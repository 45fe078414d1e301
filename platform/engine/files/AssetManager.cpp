/*
 * Lists the regular files of a package folder: AssetManager reads and sorts the names when it
 * opens the folder, and the AssetFolder then only steps an index through that list.
 */
#include "engine/files/AssetManager.h"

#include <algorithm>
#include <filesystem>

#include "engine/services/Folders.h"

namespace engine {

// The pointer leads into `names_`, so it is valid only while this AssetFolder lives.
const char* AssetFolder::nextFileName() {
    return next_ < names_.size() ? names_[next_++].c_str() : nullptr;
}

void AssetFolder::close() {
    next_ = names_.size();
}

AssetManager* AssetManager::getInstance() {
    static AssetManager* const only = new AssetManager;
    std::error_code error;
    return std::filesystem::is_directory(folders::package(), error) ? only : nullptr;
}

std::unique_ptr<AssetFolder> AssetManager::openFolder(const std::string& name) const {
    // The added slash lets plain "assets" count as the package, just like "assets/"; "fonts"
    // becomes "assets/fonts".
    const std::string folder = (name + '/').starts_with("assets/") ? name : "assets/" + name;
    std::error_code error;
    std::vector<std::string> names;
    std::filesystem::directory_iterator entry(folders::onDisk(folder + '/'), error);
    if (error) return nullptr;
    for (; !error && entry != std::filesystem::directory_iterator(); entry.increment(error)) {
        std::error_code unknown;
        if (entry->is_regular_file(unknown)) names.push_back(entry->path().filename());
    }
    std::sort(names.begin(), names.end());
    return std::unique_ptr<AssetFolder>(new AssetFolder(std::move(names)));
}

}  // namespace engine
