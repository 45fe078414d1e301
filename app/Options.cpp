/*
 * Turns the command line into an `Options` value, taking the arguments in pairs of a name and a
 * value. `readOptions` hands each pair to `readOption`, which picks the reader for that name; the
 * reader stores the value and reports whether it accepts it. The first pair that is refused ends
 * the program, so a caller only ever gets options that passed their checks. If a name is given
 * twice, the later value wins.
 */
#include "Options.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <regex>

namespace {

constexpr char help[] = R"(Options:
  --size WxH      window size in pixels (540x960, or what the display has room for)
  --frames N      ends after N frames; needs no display
  --step S        every frame counts S seconds, whatever time passes; without a display there is no waiting
  --touches FILE  plays touches; a line is a frame number from 1 on, "down", "move" or "up", and x and y in
                  window pixels from the upper left
  --picture FILE  saves the last picture as png or jpeg
  --data DIR      keeps your progress there
  --seed N        starts the random numbers at N
)";

// Ends the program with code 2. Because of `[[noreturn]]`, `readOption` can finish with this call
// and needs no return value after it.
[[noreturn]] void refuse(const std::string& problem) {
    fprintf(stderr, "play: %s; see --help\n", problem.c_str());
    std::exit(2);
}

// Reads a number into `target`. Returns false unless the whole text is a finite number that is not below
// `lowest`.
template <class Number, class Target>
bool readNumber(const std::string& text, Number lowest, Target& target) {
    Number number{};
    const char* end = text.data() + text.size();
    // `from_chars` ignores the locale and skips no spaces, so " 5" is refused. In "12a" it stops
    // at the "a", so that `rest` differs from `end`.
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || rest != end) return false;
    target = number;
    // Infinity fails the second comparison and NaN fails both, so "inf" and "nan" are refused
    // although `from_chars` can read them as floats.
    return number >= lowest && number <= std::numeric_limits<Number>::max();
}

// Splits at the first "x": "540x960" gives 540 and 960. In "540x" the height is empty, which
// `readNumber` refuses.
bool readSize(const std::string& text, Options& options) {
    const size_t middle = text.find('x');
    return middle != std::string::npos && readNumber(text.substr(0, middle), 1, options.width) &&
           readNumber(text.substr(middle + 1), 1, options.height);
}

bool readPictureName(const std::string& text, Options& options) {
    options.picture = text;
    return std::regex_search(text, std::regex("\\.(png|jpe?g)$", std::regex::icase));
}

bool readText(const std::string& text, std::optional<std::string>& target) {
    target = text;
    return !text.empty();
}

// Stores the value of an option. Returns false when the option does not take this value. Ends the program
// when there is no such option.
bool readOption(const std::string& option, const std::string& value, Options& options) {
    if (option == "--size") return readSize(value, options);
    if (option == "--frames") return readNumber(value, 0, options.frames);
    if (option == "--step") return readNumber(value, 0.0f, options.step);
    if (option == "--touches") return readText(value, options.touches);
    if (option == "--picture") return readPictureName(value, options);
    if (option == "--data") return readText(value, options.data);
    if (option == "--seed") return readNumber(value, uint32_t{0}, options.seed);
    refuse("there is no option " + option);
}

}  // namespace

Options readOptions(const std::vector<std::string>& arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string& option = arguments[i];
        if (option == "--help") {
            fputs(help, stdout);
            std::exit(0);
        }
        // A name without a value gets an empty one, which every reader refuses.
        const std::string value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (!readOption(option, value, options)) refuse(option + " does not take \"" + value + "\"");
    }
    return options;
}
