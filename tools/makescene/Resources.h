#pragma once
// The pictures, sheets and other files that a scene names.

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Value.h"

namespace scenes {

struct Frame {
    std::string sheet;  // empty: a picture of its own
    std::string file;
    auto operator<=>(const Frame&) const = default;
};

class Resources {
public:
    // Every file that is looked at is added to `files`.
    Resources(std::vector<std::filesystem::path> folders, std::set<std::filesystem::path>& files)
        : folders_(std::move(folders)), files_(files) {}

    // Each throws a Mistake when there is no such thing.
    void addSheet(const std::string& name);
    Frame findFrame(const std::string& name);  // in the sheets added, else a picture
    void findFile(const std::string& name);
    void findText(const std::string& key);  // where the game's texts are among the resources

    const std::set<Frame>& getUsedFrames() const { return usedFrames_; }

private:
    std::filesystem::path look(const std::string& name);  // empty for none

    const std::vector<std::filesystem::path> folders_;
    std::set<std::filesystem::path>& files_;
    std::map<std::string, std::string> sheetOfFrame_;
    engine::ValueMap texts_;
    std::set<Frame> usedFrames_;
};

}  // namespace scenes
