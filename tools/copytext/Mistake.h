#pragma once

#include <string>

struct Mistake {
    std::string text;
    size_t offset = 0;  // the byte at which the mistake stands in the text
};
