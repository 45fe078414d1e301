#pragma once
// The colours that all pictures share, by name.

#include <map>
#include <string>

struct Mistake {
    std::string text;
};

class Palette {
public:
    // Lines of "name = #rrggbb". Lines that begin with "#" are remarks.
    explicit Palette(const std::string& file);

    bool has(const std::string& name) const { return colors_.count(name) > 0; }

    // "#rrggbb" of a colour, `shade` percent nearer to the palette's "light", or deeper, towards its "dark",
    // below 0.
    std::string color(const std::string& name, int shade) const;

private:
    struct Color {
        unsigned red, green, blue;
    };
    std::map<std::string, Color> colors_;
};

std::string readFile(const std::string& file);
bool isColor(const std::string& text);  // "#rrggbb"
