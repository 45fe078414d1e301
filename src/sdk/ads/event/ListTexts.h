#pragma once
// Turns lists into texts that can be stored.

#include <sstream>
#include <string>
#include <vector>

namespace ad::event {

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
