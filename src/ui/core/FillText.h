#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

using TextArgument = std::variant<int64_t, double, std::string>;

// Fills values into a text that comes from a file, as printf would, but a faulty text does no harm. The first
// placeholder, such as "%d", shows the first argument, and so on; "%%" is a percent sign. A placeholder
// without an argument of its kind is left as it is.
std::string fillText(const std::string& text, const std::vector<TextArgument>& arguments);

// Returns the placeholders of a text in their order, such as "%s%d".
std::string gapsIn(const std::string& text);
