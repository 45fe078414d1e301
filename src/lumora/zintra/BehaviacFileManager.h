#pragma once
// Reads the files of behaviour trees from the game's resources.

#include <string>

#include "trees/TreeFileManager.h"

namespace behaviac {

// The file of a tree, with its whole content in memory.
class CCBehaviacFile : public TreeFile {
public:
    explicit CCBehaviacFile(std::string content) : content_(std::move(content)) {}
    unsigned GetSize() override { return static_cast<unsigned>(content_.size()); }

    // Copies up to `count` bytes. Returns 1 for success, even at the end of the file, where nothing is left
    // to copy. Returns 0 if the file is empty or `buffer` is null.
    unsigned Read(void* buffer, unsigned count) override;

private:
    std::string content_;
    size_t position_ = 0;
};

// Opens the files of trees. The trees use the manager that was made last.
class BehaviacFileManager : public TreeFileManager {
public:
    TreeFile* FileOpen(const std::string& path, Mode mode) override;
    void FileClose(TreeFile* file) override { delete file; }

    // FileExists and FileGetSize take paths without a "/" in front. FileOpen expects the "/".
    bool FileExists(const std::string& path) override;
    long FileGetSize(const std::string& path) override;
};

}  // namespace behaviac
