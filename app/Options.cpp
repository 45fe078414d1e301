#include "Options.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>

namespace {

constexpr char help[] = R"(Options, each by itself:
  --size WxH      window size in pixels (540x960)
  --frames N      ends after N frames
  --step S        every frame counts S seconds, whatever time passes; without a display there is no waiting
  --touches FILE  plays touches; a line is a frame number from 1 on, "down", "move" or "up", and x and y in
                  window pixels from the upper left
  --picture FILE  saves the last picture as png or jpeg
  --data DIR      keeps stores and files there
  --seed N        starts the random numbers at N
)";

[[noreturn]] void refuse(const std::string& option, const std::string& value) {
    fprintf(stderr, "play: %s does not take \"%s\"\n%s", option.c_str(), value.c_str(), help);
    std::exit(2);
}

// The whole text must be a number above `lowest`, or equal to it.
template <class Number>
Number readNumber(const std::string& option, const std::string& text, Number lowest) {
    Number number{};
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || rest != end || !(number >= lowest)) refuse(option, text);
    return number;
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
        const std::string value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (value.empty()) refuse(option, value);
        if (option == "--size") {
            const size_t middle = value.find('x');
            if (middle == std::string::npos) refuse(option, value);
            options.width = readNumber(option, value.substr(0, middle), 1);
            options.height = readNumber(option, value.substr(middle + 1), 1);
        } else if (option == "--frames") {
            options.frames = readNumber(option, value, 0);
        } else if (option == "--step") {
            options.step = readNumber(option, value, 0.0f);
        } else if (option == "--touches") {
            options.touches = value;
        } else if (option == "--picture") {
            options.picture = value;
        } else if (option == "--data") {
            options.data = value;
        } else if (option == "--seed") {
            options.seed = readNumber(option, value, uint32_t{0});
        } else {
            fprintf(stderr, "play: there is no option %s\n%s", option.c_str(), help);
            std::exit(2);
        }
    }
    return options;
}
