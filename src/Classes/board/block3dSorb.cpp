#include "Classes/board/block3dSorb.h"

#include <climits>

using engine::Vec2;

namespace {

// The steps from a shape to four places nearby, in points of the tray. These places are tried when the shape
// does not fit where it is. If two of them lead to equally near cells, the first one is taken.
constexpr Vec2 probes[] = {{20, 20}, {-20, 20}, {-20, -20}, {20, -20}};

}  // namespace

std::vector<Vec2> block3dSorbInfo::covered() const {
    std::vector<Vec2> filled;
    for (const Vec2 offset : cells) filled.push_back(cell + offset);
    return filled;
}

std::shared_ptr<block3dSorbInfo> block3dSorb::checkSorb(const std::vector<Vec2>& cells, Vec2 point,
                                                        const CanPut& canPut, const Locate& locate) {
    ShapePlace place = locate(point);
    bool found = canPut(cells, place.cell);
    if (!found) {
        int nearest = INT_MAX;
        for (const Vec2 probe : probes) {
            ShapePlace other = locate(point + probe);
            other.displacement += probe;
            const int distance = static_cast<int>(other.displacement.length());
            if (distance >= nearest || !canPut(cells, other.cell)) continue;
            nearest = distance;
            place = other;
            found = true;
        }
    }
    return std::make_shared<block3dSorbInfo>(block3dSorbInfo{place, cells, found});
}
