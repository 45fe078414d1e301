#include "TouchScript.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "WindowEvents.h"

bool TouchScript::load(const std::string& file) {
    std::ifstream input(file);
    if (!input || std::filesystem::is_directory(file)) {
        fprintf(stderr, "play: cannot read %s\n", file.c_str());
        return false;
    }
    std::string text;
    for (int number = 1; std::getline(input, text); ++number) {
        std::istringstream words(text);
        Line line{};
        if ((words >> std::ws).eof()) continue;
        words >> line.frame >> line.action >> line.x >> line.y;
        const bool known = line.action == "down" || line.action == "move" || line.action == "up";
        if (!words || !known || !(words >> std::ws).eof()) {
            fprintf(stderr, "play: %s, line %d is not a touch: %s; see --help\n", file.c_str(), number,
                    text.c_str());
            return false;
        }
        lines_.push_back(line);
    }
    std::stable_sort(lines_.begin(), lines_.end(),
                     [](const Line& a, const Line& b) { return a.frame < b.frame; });
    return true;
}

void TouchScript::play(int frame) {
    for (; next_ < lines_.size() && lines_[next_].frame <= frame; ++next_) {
        const Line& line = lines_[next_];
        const Finger finger = line.action == "down"   ? Finger::Down
                              : line.action == "move" ? Finger::Move
                                                      : Finger::Up;
        touchPlace(finger, 0, line.x, line.y);
    }
}
