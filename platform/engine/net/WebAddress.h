#pragma once
// Addresses as the game writes them: partly unescaped, some of them longer than 10 kB.

#include <string>
#include <string_view>

namespace engine {

// Escapes what may not stand in an address: blanks, control bytes, everything beyond ASCII, some signs, a "%"
// without two hex digits, and a "#" in the query, which would cut off the rest. What is escaped stays so.
std::string escapedAddress(std::string_view address);

}  // namespace engine
