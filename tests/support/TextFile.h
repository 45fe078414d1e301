#pragma once
// A text file in a new folder of its own. Both go with it.

#include <fstream>
#include <string>

#include "support/NewFolder.h"

class TextFile {
public:
    explicit TextFile(const std::string& text = "") { std::ofstream(path) << text; }

private:
    const NewFolder folder;

public:
    const std::string path = folder.path / "text";
};
