#pragma once
// Turns the positions and sizes in scene files into points. Both depend on the content size of the parent,
// which is passed as `container`.

#include "engine/base/Geometry.h"

namespace LumoraInfo {

enum class PositionReferenceCorner : int { BottomLeft, TopLeft, TopRight, BottomRight };
enum class PositionUnit : int { Points, ScaledPoints, Percent };
enum class SizeUnit : int { Points, ScaledPoints, Percent, ContainerLessPoints, ContainerLessScaledPoints };

// Returns a position in points, counted from the container's bottom left corner. `scale` multiplies scaled
// points, `resolutionScale` multiplies all units but percent. An unknown unit gives 0; an unknown corner
// counts as the bottom left one.
engine::Vec2 absolutePosition(engine::Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit,
                              PositionUnit yUnit, engine::Size container, float scale = 1,
                              float resolutionScale = 1);
// Returns a size in points. `scale` multiplies scaled points, `resolutionScale` multiplies all units but
// percent. An unknown unit gives 0.
engine::Size absoluteSize(engine::Size size, SizeUnit widthUnit, SizeUnit heightUnit, engine::Size container,
                          float scale = 1, float resolutionScale = 1);

}  // namespace LumoraInfo
