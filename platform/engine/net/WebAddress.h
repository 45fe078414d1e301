#pragma once

#include <string>
#include <string_view>

namespace engine {

// Escapes the characters that must not stand in a web address, such as blanks, control bytes and everything
// beyond ASCII. Also escapes a "%" without two hex digits, and a "#" in the query, which would cut off the
// end of the address. Characters that are already escaped stay as they are, because the game's addresses are
// partly escaped.
std::string escapedAddress(std::string_view address);

}  // namespace engine
