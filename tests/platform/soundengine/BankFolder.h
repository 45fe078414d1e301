#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "soundengine/Bank.h"
#include "support/NewFolder.h"

// Makes sound banks in a folder of the test program's own.
class BankFolder {
public:
    BankFolder() { std::filesystem::create_directories(path + "/source"); }

    // The files are those of the bank's source folder, by name.
    std::string make(const std::string& bank, const std::map<std::string, std::string>& files) const {
        for (const auto& [name, content] : files) write("source/" + name, content);
        return soundengine::makeBank(path + "/source", path + "/" + bank);
    }

    void write(const std::string& name, const std::string& content) const {
        std::ofstream(path + "/" + name, std::ios::binary) << content;
    }
    std::string read(const std::string& name) const {
        std::ifstream file(path + "/" + name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }

private:
    const NewFolder folder;

public:
    const std::string path = folder.path;
};
