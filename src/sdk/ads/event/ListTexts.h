#pragma once

#include <sstream>
#include <string>
#include <vector>

namespace ad::event {

// Turns a list into a text that can be stored: its items, with `separator` between them.
template <class T>
std::string vector2StringNoParen(const std::vector<T>& items, char separator) {
    std::ostringstream text;
    for (size_t i = 0; i < items.size(); ++i) {
        if (i > 0) text << separator;
        text << items[i];
    }
    return text.str();
}

}  // namespace ad::event
