#pragma once
// Converts positions and sizes of scene files to points, with one scale for all files.

#include "sceneformat/Layout.h"

namespace lumora {

using LumoraInfo::PositionReferenceCorner;
using LumoraInfo::PositionUnit;
using LumoraInfo::SizeUnit;

inline float resolutionScale = 1;

engine::Vec2 getAbsolutePosition(engine::Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit,
                                 PositionUnit yUnit, engine::Size container);
engine::Size getAbsoluteSize(engine::Size size, SizeUnit widthUnit, SizeUnit heightUnit,
                             engine::Size container);

}  // namespace lumora
