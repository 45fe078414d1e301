/*
 * Parses the weight table line by line; the first line gives the letter for each later column.
 */
#include "Classes/dealing/WeightFile.h"

#include <algorithm>

#include "Classes/shapes/WeightText.h"
#include "_Lib/LibFile.h"

void WeightFile::readFromFile(const std::string& file) {
    std::vector<std::string> header;
    for (const std::string& line : LibFile::readLineByLine(file)) {
        const std::vector<std::string> cells = LibFile::splitStr(line, ',');
        if (header.empty()) {
            header = cells;
            continue;
        }
        const int id = readNumber(cells[0]);
        if (id < 1) continue;
        // Column 0 holds the id. Stopping at the shorter of line and header keeps both indices in
        // range.
        for (size_t i = 1; i < std::min(cells.size(), header.size()); ++i)
            weights[id][header[i]] = readNumber(cells[i]);
    }
}
