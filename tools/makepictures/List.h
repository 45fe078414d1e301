#pragma once
// A list of pictures, one a line: name, source, and what fills the source's gaps (`face=coral icon=star`).
// A line "name = other" gives a picture a second name; lines that begin with "#" are remarks. Where words of
// a line hold choices, as in "tile{1|2}.png tile.svg face={red|blue}", it stands for one line each.

#include <set>
#include <string>
#include <utility>
#include <vector>

#include "Drawing.h"

struct Entry {
    std::string place;  // file and line
    std::string name;
    std::string source;
    Gaps gaps;
};

struct List {
    explicit List(const std::string& file);

    std::vector<Entry> entries;
    std::vector<std::pair<std::string, std::string>> aliases;  // new name, name of an entry

private:
    void readLine(const std::string& line, const std::string& place);

    std::set<std::string> names_;  // of entries and aliases
};
