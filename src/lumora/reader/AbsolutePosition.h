#pragma once
// Positions and sizes of scene files in points, at the reader's resolution scale.

#include "sceneformat/Layout.h"

namespace lumora {

using LumoraInfo::PositionReferenceCorner;
using LumoraInfo::PositionUnit;
using LumoraInfo::SizeUnit;

engine::Vec2 getAbsolutePosition(engine::Vec2 point, PositionReferenceCorner corner, PositionUnit xUnit,
                                 PositionUnit yUnit, engine::Size container);
engine::Size getAbsoluteSize(engine::Size size, SizeUnit widthUnit, SizeUnit heightUnit,
                             engine::Size container);

}  // namespace lumora
