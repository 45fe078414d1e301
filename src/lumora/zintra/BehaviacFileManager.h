#pragma once
// Tree files lie among the game's resources.

#include <string>

#include "trees/TreeFileManager.h"

namespace behaviac {

// A whole file in memory.
class CCBehaviacFile : public TreeFile {
public:
    explicit CCBehaviacFile(std::string content) : content_(std::move(content)) {}
    unsigned size() override { return static_cast<unsigned>(content_.size()); }

    // Good also at the end, where nothing is left to copy.
    unsigned read(void* buffer, unsigned count) override;

private:
    std::string content_;
    size_t position_ = 0;
};

// The trees know it as soon as it is made.
class BehaviacFileManager : public TreeFileManager {
public:
    TreeFile* open(const std::string& path, Mode mode) override;
    void close(TreeFile* file) override { delete file; }
};

}  // namespace behaviac
