#pragma once
// Addresses as the game writes them: partly unescaped, some of them longer than 10 kB.

#include <string>
#include <string_view>

namespace engine {

// Escapes the characters that must not stand in an address: blanks, control bytes, everything beyond ASCII,
// some signs, a "%" without two hex digits, and a "#" in the query, which would cut off the rest. What is
// escaped already stays as it is.
std::string escapedAddress(std::string_view address);

}  // namespace engine
