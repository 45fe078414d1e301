#pragma once
// Texts that people write line by line.

#include <functional>
#include <sstream>
#include <stdexcept>
#include <string>

#include "TextFile.h"

// A mistake of whoever wrote the text.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Hands on each line that is not empty. Its mistake is told as "file:line: text".
inline void readLines(const std::string& file, const std::function<void(const std::string&)>& read) {
    const auto text = readText(file);
    if (!text) throw Mistake(file + " cannot be read");
    std::istringstream lines(*text);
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
