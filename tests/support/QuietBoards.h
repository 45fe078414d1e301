#pragma once
// Boards write their cells and pictures to standard output. A test program that includes this shows its own
// lines only.

#include <iostream>
#include <sstream>
#include <string>

inline std::streambuf* const boardsOutput = std::cout.rdbuf(nullptr);

// What a function writes there all the same.
template <class Function>
std::string writtenBy(Function function) {
    std::ostringstream text;
    std::cout.rdbuf(text.rdbuf());
    function();
    std::cout.rdbuf(nullptr);
    return text.str();
}
