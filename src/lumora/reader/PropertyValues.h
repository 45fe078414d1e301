/*
 * Offers one set of overloads in which the type of the message picks the type of the result, so
 * generic code can convert a property without naming either. Each function only reads its message
 * and returns a new value.
 */
#pragma once
// Converts values of scene files to C++ types. Values that refer to other parts of the file are converted in
// NodeLoader.

#include "lumora/reader/PropertyKinds.h"
#include "sceneformat/SceneFile.pb.h"

namespace lumora {

engine::Vec2 toValue(const LumoraInfo::Vec2& message);
engine::Vec3 toValue(const LumoraInfo::Vec3& message);
// Components are cut to eight bits, so values outside 0 to 255 wrap around.
engine::Color3 toValue(const LumoraInfo::Color3& message);
engine::Color4 toValue(const LumoraInfo::Color4& message);
ColorVariance toValue(const LumoraInfo::Color4FVar& message);
Flip toValue(const LumoraInfo::Flip& message);
engine::BlendFunc toValue(const LumoraInfo::Blendmode& message);
std::vector<engine::Vec2> toValue(const LumoraInfo::PolygonVerts& message);
engine::LocalizationModel toValue(const LumoraInfo::LocalizationModel& message);
engine::LocalizationModelV2 toValue(const LumoraInfo::LocalizationModelV2& message);
MaterialBall toValue(const LumoraInfo::MaterialBall& message);
ZubBakeNodeFrame toValue(const LumoraInfo::BakeAnimation& message);
// If the event name is empty, the result has no parameters.
WiseEventData toValue(const LumoraInfo::Wise& message);
KQV::MinMaxCurveData toValue(const LumoraInfo::MinMaxCurveData& message);
KQV::MinMaxGradientData toValue(const LumoraInfo::MinMaxGradientData& message);
KQV::EmissionData toValue(const LumoraInfo::EmissionData& message);

}  // namespace lumora
