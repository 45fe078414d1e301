#pragma once

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// A block of a file of nested blocks, `keyword id { name = value ... }`, such as a material file. The id may
// be missing. Comments go from // to the end of the line. Values and inner blocks stand in the order of the
// file.
struct Properties {
    enum class Kind { Text, Float, Vec2, Vec3, Vec4, Mat4 };

    std::string keyword, id;
    std::vector<std::pair<std::string, std::string>> values;
    std::vector<Properties> blocks;

    // `read` returns the outermost blocks of a file, `parse` those of a text. The list is empty when the file
    // or text is missing, empty or damaged.
    static std::vector<Properties> read(const std::string& file);
    static std::vector<Properties> parse(const std::string& text);

    // Returns the value of this name, or null when there is none.
    const std::string* find(const std::string& name) const;
    std::string getText(const std::string& name, const std::string& fallback = {}) const;
    // Returns whether the value is "true", or `fallback` when there is no value of this name.
    bool getBool(const std::string& name, bool fallback = false) const;

    // Returns the kind of a value, which follows from its form: 1, 2, 3, 4 or 16 numbers, separated by
    // commas. Everything else is text.
    static Kind kindOf(const std::string& value);

    // Returns the numbers of a value. The rest of the array is filled with 0.
    static std::array<float, 16> numbersOf(const std::string& value);
};

}  // namespace engine
