#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

#include "Drawing.h"

struct Entry {
    std::string place;  // file and line of the entry
    std::string name;
    std::string source;
    Gaps gaps;
};

// Reads a list of pictures. Each line has a name, a source and the values for the source's gaps, such as
// `face=coral icon=star`. A line "name = other" gives a picture a second name; lines that begin with "#" are
// remarks. A line with choices, such as "tile{1|2}.png tile.svg face={red|blue}", stands for several lines:
// the first line has the first choice from each pair of braces, the second line the second choice, and so on.
struct List {
    explicit List(const std::string& file);

    std::vector<Entry> entries;
    std::vector<std::pair<std::string, std::string>> aliases;  // pairs of a second name and the entry's name

private:
    void readLine(const std::string& line, const std::string& place);

    std::set<std::string> names_;  // names of all entries and aliases
};
