#pragma once

#include <string>
#include <vector>

struct ProgramEnd {
    // The exit status as shells tell it: 128 and more after a signal, 127 when the program cannot be started.
    int status;
    std::string told;  // what the program wrote to standard error
};

// Runs a program and waits for its end. `words` are its name and its arguments, which no shell reads. To set
// environment variables or the working folder, begin `words` with `env`. The program reads `input`, and its
// standard output is thrown away.
ProgramEnd runProgram(const std::vector<std::string>& words, const std::string& input = "");
