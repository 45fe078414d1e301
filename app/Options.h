#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct Options {
    int width = 0, height = 0;  // size of the window in pixels; 0: the player has not chosen one
    std::optional<int> frames;  // number of frames after which the program ends
    // Seconds by which the game's time moves on in each frame. Without a value the game runs in real time.
    std::optional<float> step;
    std::optional<std::string> touches;
    std::optional<std::string> picture;
    std::optional<std::string> data;
    std::optional<uint32_t> seed;
};

// Reads the command line. Ends the program after `--help` and after an option that cannot be read.
Options readOptions(const std::vector<std::string>& arguments);
