#pragma once
// The types of scene-file properties, each with what its values are in the game.

#include <map>
#include <string>
#include <vector>

#include "bake/ZubBakeNode.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/Texture.h"
#include "engine/labels/Localization.h"
#include "engine/scene/Node.h"
#include "engine_ext/SpineActionInstant.h"
#include "engine_ext/ZubAudio.h"
#include "kparticle/ParticleRecords.h"
#include "lumora/reader/SceneOwner.h"
#include "sceneformat/PropertyType.h"

namespace lumora {

using LumoraInfo::PropertyType;

// Handlers with the object they belong to. Both are null when nobody knows the name.
struct BlockData {
    MenuItemSelector selector = nullptr;
    engine::Ref* target = nullptr;
};
struct BlockControlData {
    ControlSelector selector = nullptr;
    engine::Ref* target = nullptr;
    int controlEvents = 0;
};

// A handler's name, which widgets look up themselves. Without a target there is nothing to look up.
struct CallbacksData {
    std::string name;
    engine::Ref* target = nullptr;
};

struct FramePath {
    std::string path;
    bool isSpriteFrame = false;  // else a picture file
};

struct MaterialBall {
    std::string materialBallPath;
    std::map<std::string, float> params;
};

struct WiseEventData {
    std::string eventName, bnkFile;
    std::vector<zubprotocol::AudioParam> params;
    bool flag = false;
};

struct ColorVariance {
    engine::ColorF color, variance;
};

struct Flip {
    bool x = false, y = false;
};

// A property type as loaders name it in their tables.
template <class Value>
struct PropertyKind {
    PropertyType type;
};

namespace kinds {

template <class Value>
using Kind = PropertyKind<Value>;
using enum PropertyType;

inline constexpr Kind<bool> check{Check}, separatorCheck{SeparatorCheck};
inline constexpr Kind<int> integer{Integer}, integerLabeled{IntegerLabeled}, percent{Percent};
inline constexpr Kind<uint8_t> byte{Byte};
inline constexpr Kind<float> number{Float}, degrees{Degrees}, floatScale{FloatScale};
inline constexpr Kind<std::string> string{String}, text{Text}, fontTTF{FontTTF}, fntFile{FntFile},
    spineSkel{SpineSkel}, spineAtlas{SpineAtlas}, spineSkin{SpineSkin}, pbVertsFile{PbVertsFile},
    materialFile{MaterialFile}, bakeDataFile{BakeDataFile}, polygonFile{PolygonFile};

inline constexpr Kind<engine::Vec2> position{Position}, point{Point}, pointLock{PointLock},
    scaleLock{ScaleLock}, floatXY{FloatXY}, floatVar{FloatVar};
inline constexpr Kind<engine::Vec3> floatXYZ{FloatXYZ};
inline constexpr Kind<engine::Size> size{PropertyType::Size};
inline constexpr Kind<std::vector<engine::Vec2>> polygonVerts{PolygonVerts};

inline constexpr Kind<engine::Color3> color3{Color3};
inline constexpr Kind<engine::Color4> color4{Color4};
inline constexpr Kind<ColorVariance> color4FVar{Color4FVar};
inline constexpr Kind<engine::BlendFunc> blendFunc{BlendFunc};
inline constexpr Kind<lumora::Flip> flip{PropertyType::Flip};

// These may be null.
inline constexpr Kind<engine::SpriteFrame*> spriteFrame{SpriteFrame};
inline constexpr Kind<engine::Texture*> texture{PropertyType::Texture};
inline constexpr Kind<engine::Node*> zubFile{ZUBFile};
inline constexpr Kind<std::vector<engine::Node*>> tableviewZubFile{TableviewZubFile};
inline constexpr Kind<std::vector<FramePath>> frameSet{FrameSet};

inline constexpr Kind<BlockData> block{Block};
inline constexpr Kind<BlockControlData> blockControl{BlockControl};
inline constexpr Kind<CallbacksData> callbacks{Callbacks};
inline constexpr Kind<WiseEventData> wise{Wise};
inline constexpr Kind<engine::LocalizationModel> localization{Localization};
inline constexpr Kind<engine::LocalizationModelV2> localizationV2{LocalizationV2};

inline constexpr Kind<lumora::MaterialBall> materialBall{PropertyType::MaterialBall};
inline constexpr Kind<::SkeletonFrame> skelFrame{SkelFrame};
inline constexpr Kind<ZubBakeNodeFrame> bakeAnimation{BakeAnimation};
inline constexpr Kind<KQV::MinMaxCurveData> minMaxCurveData{MinMaxCurveData};
inline constexpr Kind<KQV::MinMaxGradientData> minMaxGradientData{MinMaxGradientData};
inline constexpr Kind<KQV::EmissionData> emissionData{EmissionData};

}  // namespace kinds

}  // namespace lumora
