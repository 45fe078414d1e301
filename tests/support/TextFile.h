#pragma once

#include <fstream>
#include <string>

#include "support/NewFolder.h"

// A text file in a new folder of its own. Both are removed with this object.
class TextFile {
public:
    explicit TextFile(const std::string& text = "") { std::ofstream(path) << text; }

private:
    const NewFolder folder;

public:
    const std::string path = folder.path / "text";
};
