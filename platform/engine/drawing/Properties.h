#pragma once
// Files of nested blocks, `keyword id { name = value ... }`, as materials are written in. The id may be
// missing, a comment runs from // to the end of the line.

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// One block, in file order.
struct Properties {
    enum class Kind { Text, Float, Vec2, Vec3, Vec4, Mat4 };

    std::string keyword, id;
    std::vector<std::pair<std::string, std::string>> values;
    std::vector<Properties> blocks;

    // The file's top-level blocks; none when it is missing, empty or broken.
    static std::vector<Properties> read(const std::string& file);
    static std::vector<Properties> parse(const std::string& text);

    // Null when absent.
    const std::string* find(const std::string& name) const;
    std::string getText(const std::string& name, const std::string& fallback = {}) const;
    bool getBool(const std::string& name, bool fallback = false) const;  // exactly "true"

    // By form: one number; 2, 3, 4 or 16 numbers parted by commas; anything else is text.
    static Kind kindOf(const std::string& value);

    // The numbers of a value, 0 where there are none.
    static std::array<float, 16> numbersOf(const std::string& value);
};

}  // namespace engine
