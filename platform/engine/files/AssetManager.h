#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

class AssetFolder {
public:
    // Returns the next file name, without the folder and in sorted order; null after the last. Subfolders are
    // left out.
    const char* nextFileName();

    // Drops the remaining names: nextFileName returns null from now on.
    void close();

private:
    friend class AssetManager;
    explicit AssetFolder(std::vector<std::string> names) : names_(std::move(names)) {}

    std::vector<std::string> names_;
    size_t next_ = 0;
};

// Lists the files in the folders of the package. The names are those on the disk: search paths and the
// resource pack are not used.
class AssetManager {
public:
    // Returns the game's only AssetManager, or null when the game has no package folder.
    static AssetManager* getInstance();

    // Returns the list of a folder's files, or null when the package has no such folder. An empty name means
    // the package itself. A leading "assets/" and a final "/" make no difference.
    std::unique_ptr<AssetFolder> openFolder(const std::string& name) const;
};

}  // namespace engine
