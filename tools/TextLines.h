#pragma once

#include <functional>
#include <sstream>
#include <stdexcept>
#include <string>

#include "TextFile.h"

// Thrown when a text that a person wrote has a mistake. `what()` tells which.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

inline std::string readFile(const std::string& file) {
    auto text = readText(file);
    if (!text) throw Mistake(file + " cannot be read");
    return *std::move(text);
}

// Calls `read` with each line that is not empty. If `read` throws a Mistake, adds the file and the line
// number in front: "file:line: text".
inline void readLines(const std::string& file, const std::function<void(const std::string&)>& read) {
    std::istringstream lines(readFile(file));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            if (!line.empty()) read(line);
        } catch (const Mistake& mistake) {
            throw Mistake(file + ":" + std::to_string(number) + ": " + mistake.what());
        }
    }
}
