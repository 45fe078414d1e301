#include "engine/drawing/Triangulation.h"

#include <algorithm>

namespace engine {
namespace {

// Returns twice the area of a triangle, negative when it runs clockwise. Computed in doubles, the area is
// exact for whole numbers.
double cross(Vec2 a, Vec2 b, Vec2 c) {
    return (double{b.x} - a.x) * (double{c.y} - a.y) - (double{b.y} - a.y) * (double{c.x} - a.x);
}

double turnOf(const std::vector<Vec2>& outline) {
    double area = 0;
    for (size_t i = 1; i + 1 < outline.size(); ++i) area += cross(outline[0], outline[i], outline[i + 1]);
    return area;
}

// A corner of the outline with its two neighbours.
struct Corner {
    Vec2 before, at, after;

    Corner(const std::vector<Vec2>& outline, size_t i)
        : before(outline[(i + outline.size() - 1) % outline.size()]),
          at(outline[i]),
          after(outline[(i + 1) % outline.size()]) {}

    double turn() const { return cross(before, at, after); }

    // Returns whether the point lies in the triangle of the three corners. A point in the same place as a
    // corner does not count, because the outline only touches itself there.
    bool holds(Vec2 point) const {
        return point != before && point != at && point != after && cross(before, at, point) >= 0 &&
               cross(at, after, point) >= 0 && cross(after, before, point) >= 0;
    }
};

// Returns whether a corner lies on a straight line or at the tip of a spike.
bool isFlat(const std::vector<Vec2>& outline, size_t i) {
    return Corner(outline, i).turn() == 0;
}

// Returns whether a corner can be cut off: it points outwards, and no other corner lies in its triangle.
bool isEar(const std::vector<Vec2>& outline, size_t i) {
    const Corner corner(outline, i);
    return corner.turn() > 0 &&
           std::none_of(outline.begin(), outline.end(), [&](Vec2 point) { return corner.holds(point); });
}

using Kind = bool (*)(const std::vector<Vec2>& outline, size_t i);

// Returns the index of the first corner of this kind, or the number of corners when there is none.
size_t find(const std::vector<Vec2>& outline, Kind kind) {
    size_t i = 0;
    while (i < outline.size() && !kind(outline, i)) ++i;
    return i;
}

}  // namespace

std::vector<Vec2> triangulate(std::vector<Vec2> outline) {
    if (turnOf(outline) < 0) std::reverse(outline.begin(), outline.end());
    std::vector<Vec2> corners;
    while (outline.size() >= 3) {
        size_t next = find(outline, isFlat);
        if (next == outline.size()) {
            // If the outline crosses itself, there may be no ear left. Then the first corner is cut off.
            next = find(outline, isEar) % outline.size();
            Corner ear(outline, next);
            if (ear.turn() < 0) std::swap(ear.before, ear.after);
            corners.insert(corners.end(), {ear.before, ear.at, ear.after});
        }
        outline.erase(outline.begin() + static_cast<std::ptrdiff_t>(next));
    }
    return corners;
}

}  // namespace engine
