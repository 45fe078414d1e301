#pragma once
// Where the positions and sizes of scene files lie in their container, the parent's content size.

#include "engine/base/Geometry.h"

namespace LumoraInfo {

enum class PositionReferenceCorner : int { BottomLeft, TopLeft, TopRight, BottomRight };
enum class PositionUnit : int { Points, ScaledPoints, Percent };
enum class SizeUnit : int { Points, ScaledPoints, Percent, ContainerLessPoints, ContainerLessScaledPoints };

// The scale belongs to scaled points, the resolution scale to all but percent. An unknown unit gives 0, an
// unknown corner counts as the bottom left one.
engine::Vec2 absolutePosition(engine::Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit,
                              PositionUnit yUnit, engine::Size container, float scale = 1,
                              float resolutionScale = 1);
engine::Size absoluteSize(engine::Size size, SizeUnit widthUnit, SizeUnit heightUnit, engine::Size container,
                          float scale = 1, float resolutionScale = 1);

}  // namespace LumoraInfo
