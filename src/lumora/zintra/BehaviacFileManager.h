#pragma once
// Tree files lie among the game's resources.

#include <string>

#include "trees/TreeFileManager.h"

namespace behaviac {

// A whole file in memory.
class CCBehaviacFile : public TreeFile {
public:
    explicit CCBehaviacFile(std::string content) : content_(std::move(content)) {}
    unsigned GetSize() override { return static_cast<unsigned>(content_.size()); }

    // Good also at the end, where nothing is left to copy.
    unsigned Read(void* buffer, unsigned count) override;

private:
    std::string content_;
    size_t position_ = 0;
};

// The trees know it as soon as it is made.
class BehaviacFileManager : public TreeFileManager {
public:
    TreeFile* FileOpen(const std::string& path, Mode mode) override;
    void FileClose(TreeFile* file) override { delete file; }

    // These take paths as the resources have them, without "/" in front.
    bool FileExists(const std::string& path) override;
    long FileGetSize(const std::string& path) override;
};

}  // namespace behaviac
