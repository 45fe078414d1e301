#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "sceneformat/SceneFile.pb.h"

namespace scenes {

struct Frame {
    std::string sheet;  // the sheet that has the frame; empty for a picture file
    std::string file;
    auto operator<=>(const Frame&) const = default;
};

// Finds the pictures, sheets and other files that a scene names.
class Resources {
public:
    // Looks for files in `folders`, and adds every file that it finds to `files`.
    Resources(std::vector<std::filesystem::path> folders, std::set<std::filesystem::path>& files)
        : folders_(std::move(folders)), files_(files) {}

    // Adds a sprite sheet to those in which `findFrame` looks. Throws a Mistake when there is no such sheet.
    void addSheet(const std::string& name);
    // Looks for a frame in the sheets that were added, then for a picture file. Throws a Mistake when there
    // is neither.
    Frame findFrame(const std::string& name);
    // Checks that the resources have this file. Throws a Mistake when they do not.
    void findFile(const std::string& name);
    // Checks that the resources have the sound's bank, and that the list of names beside it has the event and
    // its parameters. Throws a Mistake when one is missing. Accepts every event of a bank without a list.
    void findSound(const LumoraInfo::Wise& sound);
    // Throws a Mistake when the game has no text with this key. Accepts texts without letters, such as "+3",
    // and every key if the file with the game's texts is missing.
    void findText(const std::string& key);

    const std::set<Frame>& getUsedFrames() const { return usedFrames_; }

private:
    std::filesystem::path look(const std::string& name);  // returns an empty path if there is no such file

    const std::vector<std::filesystem::path> folders_;
    std::set<std::filesystem::path>& files_;
    std::map<std::string, std::string> sheetOfFrame_;
    engine::ValueMap texts_;
    std::set<Frame> usedFrames_;
};

}  // namespace scenes
