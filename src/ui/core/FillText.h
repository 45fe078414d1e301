#pragma once
// Fills values into texts that come from files, as printf would, but never trusts what they ask for.

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class TextArgument {
public:
    TextArgument(std::integral auto value) : value_(static_cast<int64_t>(value)) {}
    TextArgument(std::floating_point auto value) : value_(static_cast<double>(value)) {}
    TextArgument(std::string_view value) : value_(std::string(value)) {}
    TextArgument(const std::string& value) : value_(value) {}
    TextArgument(const char* value) : value_(std::string(value ? value : "")) {}

    // What a conversion such as "%02d" makes of it. False: it wants a value of another kind.
    bool print(const std::string& conversion, std::string& result) const;

private:
    std::variant<int64_t, double, std::string> value_;
};

// The first conversion shows the first argument, and so on; "%%" is a percent sign. A conversion without an
// argument of its kind stays as it is written.
std::string fillText(std::string_view text, const std::vector<TextArgument>& arguments);
