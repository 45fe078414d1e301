/*
 * Holds the colours and pictures of the board's styles in one constant object. A colour is looked
 * up in the style's own table, then in the shared one, and at last replaced by the style's "back".
 */
#include "Classes/classic/settings/CStyle.h"

using engine::Color4;

const CStyle g_style;

// The position in each of the three style lists is the style's number, so a new style needs an
// entry in all of them.
CStyle::CStyle()
    : baseColors{{"1", {0xDC, 0x65, 0x55, 255}},  {"2", {0xE7, 0x6A, 0x82, 255}},
                 {"3", {0xED, 0x95, 0x4A, 255}},  {"4", {0xFF, 0xC6, 0x3E, 255}},
                 {"5", {0x5C, 0xBE, 0xE4, 255}},  {"6", {0x59, 0xCB, 0x86, 255}},
                 {"7", {0x98, 0xDC, 0x55, 255}},  {"8", {0x4D, 0xD5, 0xB0, 255}},
                 {"9", {0x7E, 0x8E, 0xD5, 255}},  {"10", {0xEE, 0xC4, 0x2B, 255}},
                 {"11", {0x23, 0xA0, 0x89, 255}}, {"12", {0xD3, 0x46, 0x47, 255}},
                 {"s", {0x00, 0xC8, 0x00, 255}}},
      styleColors{{{"back", {0x44, 0x44, 0x44, 255}}, {"g", {0xC4, 0xC4, 0xC4, 255}}},
                  {{"back", {0xE6, 0xE6, 0xE6, 255}}, {"g", {0x80, 0x80, 0x80, 255}}}},
      styleImageSuffix{"", ""},
      styleButtonImages{"btnSun.png", "btnMoon.png"} {}

Color4 CStyle::getColor(const std::string& name, int style) const {
    // Throws if there is no such style. In style 1, "g" comes from its own table, "3" from
    // `baseColors`, and "99" gives "back".
    const Colors& own = styleColors.at(style);
    if (const auto found = own.find(name); found != own.end()) return found->second;
    if (const auto found = baseColors.find(name); found != baseColors.end()) return found->second;
    const auto back = own.find("back");
    return back == own.end() ? Color4() : back->second;
}
