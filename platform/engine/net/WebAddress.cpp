/*
 * Makes an address fit for curl in one pass over its bytes, replacing each unfit byte by "%" and
 * two hex digits.
 */
#include "engine/net/WebAddress.h"

#include <cctype>

namespace engine {

std::string escapedAddress(std::string_view address) {
    static constexpr std::string_view digits = "0123456789ABCDEF", signs = "\"<>\\^{|}`";
    const auto isHex = [&](size_t at) {
        return at < address.size() && std::isxdigit(static_cast<unsigned char>(address[at]));
    };

    std::string escaped;
    bool inQuery = false;
    for (size_t i = 0; i < address.size(); ++i) {
        const auto byte = static_cast<unsigned char>(address[i]);
        const bool isForeign = byte <= ' ' || byte >= 0x7f || signs.find(address[i]) != signs.npos;
        // At the end of an address, "%4" becomes "%254", while "%41" stays.
        const bool isLonePercent = byte == '%' && !(isHex(i + 1) && isHex(i + 2));
        if (isForeign || isLonePercent || (byte == '#' && inQuery)) {
            escaped += {'%', digits[byte >> 4], digits[byte & 15]};
        } else {
            escaped += address[i];
        }
        // A "#" before the first "?" stays, as in "a#b", but "a?b#c" becomes "a?b%23c".
        inQuery = inQuery || byte == '?';
    }
    return escaped;
}

}  // namespace engine
