#pragma once

#include <string>

struct Mistake {
    std::string text;
    size_t offset = 0;  // in the text that was read
};
