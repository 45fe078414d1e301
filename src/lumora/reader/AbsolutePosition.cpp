/*
 * Converts positions and sizes given in file units, relative to a container, into absolute ones;
 * the resolution scale is read at each call, so earlier results do not follow a later change.
 */
#include "lumora/reader/AbsolutePosition.h"

#include "lumora/reader/ZUBReader.h"

using namespace engine;

namespace lumora {

Vec2 getAbsolutePosition(Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit, PositionUnit yUnit,
                         Size container) {
    return absolutePosition(point, corner, xUnit, yUnit, container, 1, ZUBReader::getResolutionScale());
}

Size getAbsoluteSize(Size size, SizeUnit widthUnit, SizeUnit heightUnit, Size container) {
    return absoluteSize(size, widthUnit, heightUnit, container, 1, ZUBReader::getResolutionScale());
}

}  // namespace lumora
