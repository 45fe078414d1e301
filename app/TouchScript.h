#pragma once

#include <string>
#include <vector>

#include "engine/events/Touch.h"

// Plays touches from a file, so that the game can be driven without a person.
class TouchScript {
public:
    // Reads the file. If the file is missing or wrong, says so on standard error and returns false.
    bool load(const std::string& file);

    // Passes the touches that are due in this frame to the window.
    void play(int frame);

private:
    struct Line {
        int frame;
        engine::TouchPhase phase;
        engine::Vec2 place;
    };
    std::vector<Line> lines_;  // the touches to play, ordered by frame
    size_t next_ = 0;
};
