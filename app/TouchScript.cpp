/*
 * Reads touches from a text file and replays them by frame number. `load` gives up at the first
 * wrong line, and otherwise leaves the touches sorted by frame. `play` walks through them once,
 * with `next_` marking the first touch that has not been sent.
 */
#include "TouchScript.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "WindowEvents.h"

using namespace engine;

bool TouchScript::load(const std::string& file) {
    std::ifstream input(file);
    // On Linux a directory can be opened as a stream, and would then pass for an empty script.
    if (!input || std::filesystem::is_directory(file)) {
        fprintf(stderr, "play: cannot read %s\n", file.c_str());
        return false;
    }
    const std::map<std::string, TouchPhase> phases = {
        {"down", TouchPhase::Began}, {"move", TouchPhase::Moved}, {"up", TouchPhase::Ended}};
    std::string text;
    for (int number = 1; std::getline(input, text); ++number) {
        std::istringstream words(text);
        if ((words >> std::ws).eof()) continue;
        int frame = 0;
        std::string action;
        Vec2 place;
        words >> frame >> action >> place.x >> place.y;
        const auto phase = phases.find(action);
        if (!words || phase == phases.end() || !(words >> std::ws).eof()) {
            fprintf(stderr, "play: %s, line %d is not a touch: %s; see --help\n", file.c_str(), number,
                    text.c_str());
            return false;
        }
        lines_.push_back({frame, phase->second, place});
    }
    // The sort is stable, so touches of the same frame keep their order in the file, such as
    // "down" before "up".
    std::stable_sort(lines_.begin(), lines_.end(),
                     [](const Line& a, const Line& b) { return a.frame < b.frame; });
    return true;
}

void TouchScript::play(int frame) {
    for (; next_ < lines_.size() && lines_[next_].frame <= frame; ++next_)
        touchWindow(lines_[next_].phase, 0, lines_[next_].place);
}
