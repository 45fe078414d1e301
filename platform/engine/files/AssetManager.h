#pragma once
// Lists the folders of the package, as stored: no look-up, no renaming.

#include <memory>
#include <string>
#include <vector>

namespace engine {

class AssetFolder {
public:
    // Plain files only, without folder, sorted; null after the last.
    const char* nextFileName();

    // There are no more names after this.
    void close();

private:
    friend class AssetManager;
    explicit AssetFolder(std::vector<std::string> names) : names_(std::move(names)) {}

    std::vector<std::string> names_;
    size_t next_ = 0;
};

class AssetManager {
public:
    // Null when there is no package folder.
    static AssetManager* getInstance();

    // Null when unknown; the empty name is the package itself. "assets/" in front and a final "/" may stand.
    std::unique_ptr<AssetFolder> openFolder(const std::string& name) const;
};

}  // namespace engine
