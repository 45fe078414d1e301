#include "Palette.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>

std::string readFile(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Mistake{file + " cannot be read"};
    std::ostringstream text;
    text << stream.rdbuf();
    return std::move(text).str();
}

Palette::Palette(const std::string& file) {
    std::istringstream lines(readFile(file));
    for (std::string line; std::getline(lines, line);) {
        char name[64];
        Color color;
        if (line.find_first_not_of(" \t") == line.npos || line[line.find_first_not_of(" \t")] == '#')
            continue;
        if (std::sscanf(line.c_str(), " %63[a-zA-Z0-9] = #%2x%2x%2x", name, &color.red, &color.green,
                        &color.blue) != 4)
            throw Mistake{file + ": not a colour: " + line};
        colors_[name] = color;
    }
    if (!has("light") || !has("dark")) throw Mistake{file + " lacks the colours \"light\" and \"dark\""};
}

std::string Palette::color(const std::string& name, int shade) const {
    const Color from = colors_.at(name);
    const double part = std::abs(shade) / 100.0;
    const auto shaded = [shade, part](double value, double end) {
        // Multiplied with itself a colour gets deeper, not grey: yellow turns towards orange.
        const double target = shade < 0 ? 0.5 * value * value / 255 + 0.25 * end : end;
        return static_cast<unsigned>(std::lround(value + (target - value) * part)) & 255;
    };
    const Color end = colors_.at(shade < 0 ? "dark" : "light");
    char text[8];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", shaded(from.red, end.red),
                  shaded(from.green, end.green), shaded(from.blue, end.blue));
    return text;
}
