#pragma once
// Colours and blend functions.

#include <cstdint>

namespace engine {

struct Color3 {
    uint8_t r = 0, g = 0, b = 0;

    constexpr bool operator==(const Color3&) const = default;

    static const Color3 white, black, red, green, grey;
};
inline constexpr Color3 Color3::white{255, 255, 255};
inline constexpr Color3 Color3::black{0, 0, 0};
inline constexpr Color3 Color3::red{255, 0, 0};
inline constexpr Color3 Color3::green{0, 255, 0};
inline constexpr Color3 Color3::grey{128, 128, 128};

struct Color4 {
    uint8_t r = 0, g = 0, b = 0, a = 0;

    constexpr Color4() = default;
    constexpr Color4(uint8_t r, uint8_t g, uint8_t b, uint8_t a) : r(r), g(g), b(b), a(a) {}
    constexpr explicit Color4(Color3 c, uint8_t a = 255) : r(c.r), g(c.g), b(c.b), a(a) {}
    constexpr bool operator==(const Color4&) const = default;

    // Returns the colour with red, green and blue multiplied by alpha / 255 and rounded down to whole
    // numbers.
    constexpr Color4 premultiplied() const {
        return {static_cast<uint8_t>(r * a / 255), static_cast<uint8_t>(g * a / 255),
                static_cast<uint8_t>(b * a / 255), a};
    }

    static const Color4 white, black, red, green, grey;
};
inline constexpr Color4 Color4::white{255, 255, 255, 255};
inline constexpr Color4 Color4::black{0, 0, 0, 255};
inline constexpr Color4 Color4::red{255, 0, 0, 255};
inline constexpr Color4 Color4::green{0, 255, 0, 255};
inline constexpr Color4 Color4::grey{128, 128, 128, 255};

struct ColorF {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr bool operator==(const ColorF&) const = default;

    static const ColorF red, green;
};
inline constexpr ColorF ColorF::red{1, 0, 0, 1};
inline constexpr ColorF ColorF::green{0, 1, 0, 1};

// How a drawn colour is mixed with the colour that is already there. `src` is the factor of the drawn colour,
// `dst` the factor of the colour below it. Both are GL constants such as GL_ONE.
struct BlendFunc {
    uint32_t src = 0;
    uint32_t dst = 0;

    constexpr bool operator==(const BlendFunc&) const = default;

    static const BlendFunc premultiplied, straight, additive;
};
inline constexpr BlendFunc BlendFunc::premultiplied{1, 771};
inline constexpr BlendFunc BlendFunc::straight{770, 771};
inline constexpr BlendFunc BlendFunc::additive{770, 1};

}  // namespace engine
