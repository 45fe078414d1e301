#pragma once
// Fills values into texts that come from files, as printf would, but never trusts what they ask for.

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

using TextArgument = std::variant<int64_t, double, std::string>;

// The first conversion, such as "%d", shows the first argument, and so on; "%%" is a percent sign. A
// conversion without an argument of its kind stays as it is written.
std::string fillText(const std::string& text, const std::vector<TextArgument>& arguments);

// The conversions of a text in their order, such as "%s%d".
std::string gapsIn(const std::string& text);
