#pragma once
// Reads the files of behaviour trees from the game's resources.

#include <string>

#include "trees/TreeFileManager.h"

namespace behaviac {

// A whole file in memory.
class CCBehaviacFile : public TreeFile {
public:
    explicit CCBehaviacFile(std::string content) : content_(std::move(content)) {}
    unsigned GetSize() override { return static_cast<unsigned>(content_.size()); }

    // Copies up to `count` bytes. Returns 1, which means success, even at the end of the file, where nothing
    // is left to copy.
    unsigned Read(void* buffer, unsigned count) override;

private:
    std::string content_;
    size_t position_ = 0;
};

// Trees use the file manager as soon as it is made.
class BehaviacFileManager : public TreeFileManager {
public:
    TreeFile* FileOpen(const std::string& path, Mode mode) override;
    void FileClose(TreeFile* file) override { delete file; }

    // FileExists and FileGetSize take paths without the "/" in front that FileOpen expects.
    bool FileExists(const std::string& path) override;
    long FileGetSize(const std::string& path) override;
};

}  // namespace behaviac
