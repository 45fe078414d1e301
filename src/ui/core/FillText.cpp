#include "ui/core/FillText.h"

#include <regex>
#include <string_view>

#include "engine/services/Log.h"

namespace {

// Adds the argument to the result, in the form that the conversion's flags and letter ask for. Returns false
// when the letter does not fit the argument's type. A length such as the "l" in "%ld" is not taken from the
// text but from the argument's type.
bool print(const std::string& flags, char letter, const TextArgument& argument, std::string& result) {
    const auto wants = [letter](std::string_view letters) { return letters.find(letter) != letters.npos; };
    if (const auto* number = std::get_if<int64_t>(&argument); number && wants("diouxX")) {
        result += engine::format((flags + "ll" + letter).c_str(), static_cast<long long>(*number));
    } else if (number && letter == 'c') {
        result += engine::format((flags + letter).c_str(), static_cast<int>(*number));
    } else if (const auto* real = std::get_if<double>(&argument); real && wants("fFeEgGaA")) {
        result += engine::format((flags + letter).c_str(), *real);
    } else if (const auto* text = std::get_if<std::string>(&argument); text && letter == 's') {
        result += engine::format((flags + letter).c_str(), text->c_str());
    } else {
        return false;
    }
    return true;
}

// Finds the conversions of a text, such as "%d". A blank does not count as a flag, as it would for printf:
// the "% d" in the French "100 % de" is no conversion.
std::sregex_iterator conversionsIn(const std::string& text) {
    static const std::regex conversion(
        "%%|(%[-+#0]*[0-9]{0,3}(?:\\.[0-9]{0,3})?)(?:hh|h|ll|l|j|z|t|L)?([diouxXcfFeEgGaAs])");
    return {text.begin(), text.end(), conversion};
}

}  // namespace

std::string fillText(const std::string& text, const std::vector<TextArgument>& arguments) {
    std::string result;
    size_t next = 0;
    auto rest = text.begin();
    for (std::sregex_iterator found = conversionsIn(text), end; found != end; ++found) {
        const std::smatch& match = *found;
        result.append(rest, match[0].first);
        rest = match[0].second;
        if (!match[1].matched) {
            result += '%';
        } else if (next >= arguments.size() || !print(match[1], *match[2].first, arguments[next++], result)) {
            result += match[0];
        }
    }
    return result.append(rest, text.end());
}

std::string gapsIn(const std::string& text) {
    std::string gaps;
    for (std::sregex_iterator found = conversionsIn(text), end; found != end; ++found)
        if ((*found)[1].matched) gaps += found->str();
    return gaps;
}
