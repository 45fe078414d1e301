#pragma once

#include <string>

// Writes the makefile rule that tells the build which files a target is made from.
template <class Paths>
std::string dependencyRule(const std::string& target, const Paths& sources) {
    const auto escaped = [](const std::string& path) {
        std::string text;
        for (const char c : path) text += c == ' ' ? "\\ " : std::string(1, c);
        return text;
    };
    std::string rule = escaped(target) + ":";
    for (const auto& source : sources) rule += " \\\n  " + escaped(source);
    return rule + "\n";
}
