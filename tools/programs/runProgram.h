#pragma once
// Starts another program and waits for its end. No shell reads the words, so names may hold what they like.

#include <string>
#include <vector>

struct ProgramEnd {
    int status;        // as shells tell it: 128 and more for a signal, 127 when there is no such program
    std::string told;  // on standard error
};

// The program comes first, then its arguments; `env` before it sets variables and the folder. It reads
// `input`, and nobody reads its standard output.
ProgramEnd runProgram(const std::vector<std::string>& words, const std::string& input = "");
