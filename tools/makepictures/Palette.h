#pragma once

#include <map>
#include <string>

#include "../Colors.h"

// The colours that all pictures share, by name.
class Palette {
public:
    explicit Palette(const std::string& file);

    bool has(const std::string& name) const { return colors_.count(name) > 0; }

    // Returns a colour as "#rrggbb". `shade` is in percent: above 0 the colour is lighter, nearer to the
    // palette's "light"; below 0 it is deeper, nearer to its "dark".
    std::string color(const std::string& name, int shade) const;

private:
    struct Color {
        unsigned red, green, blue;
    };
    std::map<std::string, Color> colors_;
};
