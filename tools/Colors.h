#pragma once

#include <map>
#include <sstream>
#include <string>

#include "TextLines.h"

// Returns whether the text has the form "#rrggbb".
inline bool isColor(const std::string& text) {
    return text.size() == 7 && text[0] == '#' &&
           text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
}

// Reads a palette, which has lines such as "name = #rrggbb". Lines that begin with "#" are remarks. Returns
// the colours as "#rrggbb", by name.
inline std::map<std::string, std::string> readColors(const std::string& file) {
    std::map<std::string, std::string> colors;
    readLines(file, [&colors](const std::string& line) {
        std::istringstream words(line);
        std::string name, equals, color, more;
        if (!(words >> name) || name[0] == '#') return;
        if (!(words >> equals >> color) || equals != "=" || !isColor(color) || words >> more)
            throw Mistake("not a colour: " + line);
        if (!colors.emplace(name, color).second) throw Mistake("another colour is called " + name);
    });
    return colors;
}
