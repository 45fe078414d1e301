#include "sceneformat/Layout.h"

namespace LumoraInfo {

namespace {

float along(float value, PositionUnit unit, float side, float scale, float resolutionScale) {
    switch (unit) {
        case PositionUnit::Points:
            return value * resolutionScale;
        case PositionUnit::ScaledPoints:
            return value * scale * resolutionScale;
        case PositionUnit::Percent:
            return value * side / 100;
    }
    return 0;
}

float along(float value, SizeUnit unit, float side, float scale, float resolutionScale) {
    switch (unit) {
        case SizeUnit::Points:
            return value * resolutionScale;
        case SizeUnit::ScaledPoints:
            return value * scale * resolutionScale;
        case SizeUnit::Percent:
            return value * side / 100;
        case SizeUnit::ContainerLessPoints:
            return side - value * resolutionScale;
        case SizeUnit::ContainerLessScaledPoints:
            return side - value * scale * resolutionScale;
    }
    return 0;
}

}  // namespace

engine::Vec2 absolutePosition(engine::Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit,
                              PositionUnit yUnit, engine::Size container, float scale,
                              float resolutionScale) {
    const float x = along(point.x, xUnit, container.width, scale, resolutionScale);
    const float y = along(point.y, yUnit, container.height, scale, resolutionScale);
    switch (corner) {
        case PositionReferenceCorner::BottomLeft:
            break;
        case PositionReferenceCorner::TopLeft:
            return {x, container.height - y};
        case PositionReferenceCorner::TopRight:
            return {container.width - x, container.height - y};
        case PositionReferenceCorner::BottomRight:
            return {container.width - x, y};
    }
    return {x, y};
}

engine::Size absoluteSize(engine::Size size, SizeUnit widthUnit, SizeUnit heightUnit, engine::Size container,
                          float scale, float resolutionScale) {
    return {along(size.width, widthUnit, container.width, scale, resolutionScale),
            along(size.height, heightUnit, container.height, scale, resolutionScale)};
}

}  // namespace LumoraInfo
