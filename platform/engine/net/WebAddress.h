#pragma once
// Escapes web addresses, because those of the game are only partly escaped.

#include <string>
#include <string_view>

namespace engine {

// Escapes the characters that must not stand in an address, such as blanks, control bytes and everything
// beyond ASCII. Also escapes a "%" without two hex digits, and a "#" in the query, which would cut off the
// end of the address. Characters that are already escaped stay as they are.
std::string escapedAddress(std::string_view address);

}  // namespace engine
