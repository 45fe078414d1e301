#pragma once
// What the command line asks for.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct Options {
    int width = 0, height = 0;  // pixels of the window; 0: not named
    std::optional<int> frames;  // the program ends after this many
    std::optional<float> step;  // seconds that each frame counts, whatever time really passes
    std::optional<std::string> touches;
    std::optional<std::string> picture;
    std::optional<std::string> data;
    std::optional<uint32_t> seed;
};

// Reads the command line. Ends the program after `--help` and after an option that cannot be read.
Options readOptions(const std::vector<std::string>& arguments);
