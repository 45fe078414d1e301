#include "engine/drawing/Triangulation.h"

#include <algorithm>

namespace engine {
namespace {

// Twice the area of a triangle, below 0 when it runs clockwise. In doubles it is exact for whole numbers.
double cross(Vec2 a, Vec2 b, Vec2 c) {
    return (double{b.x} - a.x) * (double{c.y} - a.y) - (double{b.y} - a.y) * (double{c.x} - a.x);
}

double turnOf(const std::vector<Vec2>& outline) {
    double area = 0;
    for (size_t i = 1; i + 1 < outline.size(); ++i) area += cross(outline[0], outline[i], outline[i + 1]);
    return area;
}

// Where the outline touches itself two of its corners share a place; such a corner blocks nothing.
bool isBlocked(Vec2 a, Vec2 b, Vec2 c, const std::vector<Vec2>& outline) {
    return std::any_of(outline.begin(), outline.end(), [&](Vec2 point) {
        return point != a && point != b && point != c && cross(a, b, point) >= 0 && cross(b, c, point) >= 0 &&
               cross(c, a, point) >= 0;
    });
}

}  // namespace

// Cuts off one corner after the other that no other corner lies in. A corner on a straight line, or at the
// tip of a spike, is left out.
std::vector<Vec2> triangulate(std::vector<Vec2> outline) {
    if (turnOf(outline) < 0) std::reverse(outline.begin(), outline.end());
    std::vector<Vec2> corners;
    for (size_t next = 0, passed = 0; outline.size() >= 3 && passed < outline.size();) {
        next %= outline.size();
        const Vec2 a = outline[(next + outline.size() - 1) % outline.size()];
        const Vec2 b = outline[next];
        const Vec2 c = outline[(next + 1) % outline.size()];
        const double turn = cross(a, b, c);
        if (turn < 0 || (turn > 0 && isBlocked(a, b, c, outline))) {
            ++next;
            ++passed;
            continue;
        }
        if (turn > 0) corners.insert(corners.end(), {a, b, c});
        outline.erase(outline.begin() + static_cast<std::ptrdiff_t>(next));
        passed = 0;
    }
    return corners;
}

}  // namespace engine
