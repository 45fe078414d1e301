#include "lumora/timelines/AbsolutePosition.h"

using namespace engine;

namespace lumora {

Vec2 getAbsolutePosition(Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit, PositionUnit yUnit,
                         Size container) {
    return absolutePosition(point, corner, xUnit, yUnit, container, 1, resolutionScale);
}

Size getAbsoluteSize(Size size, SizeUnit widthUnit, SizeUnit heightUnit, Size container) {
    return absoluteSize(size, widthUnit, heightUnit, container, 1, resolutionScale);
}

}  // namespace lumora
