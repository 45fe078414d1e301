#pragma once
// The weights of the shape letters in each template: a table of comma-separated values.

#include <map>
#include <string>

struct WeightFile {
    // The first line names the columns. Lines that do not begin with a template id above 0 are left out.
    void readFromFile(const std::string& file);

    // The weight of each shape letter, by template id and letter.
    std::map<int, std::map<std::string, int>> weights;
};
