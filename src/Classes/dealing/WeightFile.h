#pragma once

#include <map>
#include <string>

// Reads how likely each shape is in each template, from a table of comma-separated values.
struct WeightFile {
    // Reads the table. Its first line names the columns. Lines that do not begin with a template id above 0
    // are ignored.
    void readFromFile(const std::string& file);

    // The weight of each shape letter, by template id and letter.
    std::map<int, std::map<std::string, int>> weights;
};
