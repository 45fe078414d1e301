/*
 * Reads the shared colours and mixes shades of them. The constructor makes sure that "light" and
 * "dark" exist, because `color` looks one of them up on each call, even for shade 0.
 */
#include "Palette.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>

Palette::Palette(const std::string& file) {
    for (const auto& [name, color] : readColors(file)) {
        Color& read = colors_[name];
        std::sscanf(color.c_str(), "#%2x%2x%2x", &read.red, &read.green, &read.blue);
    }
    for (const char* name : {"light", "dark", "skyBottom"})
        if (!has(name)) throw Mistake{file + " lacks the colour " + name};
}

std::string Palette::color(const std::string& name, int shade) const {
    const Color from = colors_.at(name);
    const double part = std::abs(shade) / 100.0;
    // Moves one channel by `part` of the way to its target. For 200 at shade -30 with a dark end
    // of 40, the target is 78.4 + 10 = 88.4, and the result 167.
    const auto shaded = [shade, part](double value, double end) {
        // Darker shades come from the colour multiplied by itself, so that they get deeper instead of grey:
        // yellow turns towards orange.
        const double target = shade < 0 ? 0.5 * value * value / 255 + 0.25 * end : end;
        return static_cast<unsigned>(std::lround(value + (target - value) * part)) & 255;
    };
    const Color end = colors_.at(shade < 0 ? "dark" : "light");
    char text[8];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", shaded(from.red, end.red),
                  shaded(from.green, end.green), shaded(from.blue, end.blue));
    return text;
}
