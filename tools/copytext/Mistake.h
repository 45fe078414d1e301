#pragma once

#include <string>

struct Mistake {
    std::string text;
    size_t offset = 0;  // position of the mistake in the text, in bytes
};
