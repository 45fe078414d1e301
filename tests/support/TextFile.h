#pragma once
// A text file in a new folder of its own. Both go with it.

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

class TextFile {
public:
    explicit TextFile(const std::string& text = "") { std::ofstream(path) << text; }
    ~TextFile() {
        std::filesystem::remove(path);
        std::filesystem::remove(folder);
    }
    TextFile(const TextFile&) = delete;

private:
    static std::string newFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "textXXXXXX").string();
        return mkdtemp(name.data());
    }
    const std::string folder = newFolder();

public:
    const std::string path = folder + "/text";
};
