#pragma once
// The types of properties in scene files, each with the C++ type of its values.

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
#include "lumora/timelines/SceneOwner.h"
#include "sceneformat/PropertyType.h"

namespace lumora {

using LumoraInfo::PropertyType;

// A handler and the object that it belongs to. Both are null if no object has a handler of the name that the
// file gives.
struct BlockData {
    MenuItemSelector selector = nullptr;
    engine::Ref* target = nullptr;
};
struct BlockControlData {
    ControlSelector selector = nullptr;
    engine::Ref* target = nullptr;
    int controlEvents = 0;
};

// The name of a handler, which the widget's loader looks up in `target`. If `target` is null, the widget has
// no handler.
struct CallbacksData {
    std::string name;
    engine::Ref* target = nullptr;
};

struct FramePath {
    std::string path;
    bool isSpriteFrame = false;  // true: `path` names a sprite frame; false: a picture file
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

// A type of properties, together with the C++ type of their values. Loaders use it in their tables.
template <class Value>
struct PropertyKind {
    PropertyType type;
};

namespace kinds {

template <class Value>
using Kind = PropertyKind<Value>;

inline constexpr Kind<bool> check{PropertyType::Check}, separatorCheck{PropertyType::SeparatorCheck};
inline constexpr Kind<int> integer{PropertyType::Integer}, integerLabeled{PropertyType::IntegerLabeled},
    percent{PropertyType::Percent};
inline constexpr Kind<uint8_t> byte{PropertyType::Byte};
inline constexpr Kind<float> number{PropertyType::Float}, degrees{PropertyType::Degrees},
    floatScale{PropertyType::FloatScale};
inline constexpr Kind<std::string> string{PropertyType::String}, text{PropertyType::Text},
    fontTTF{PropertyType::FontTTF}, fntFile{PropertyType::FntFile}, spineSkel{PropertyType::SpineSkel},
    spineAtlas{PropertyType::SpineAtlas}, spineSkin{PropertyType::SpineSkin},
    pbVertsFile{PropertyType::PbVertsFile}, materialFile{PropertyType::MaterialFile},
    bakeDataFile{PropertyType::BakeDataFile}, polygonFile{PropertyType::PolygonFile};

inline constexpr Kind<engine::Vec2> position{PropertyType::Position}, point{PropertyType::Point},
    pointLock{PropertyType::PointLock}, scaleLock{PropertyType::ScaleLock}, floatXY{PropertyType::FloatXY},
    floatVar{PropertyType::FloatVar};
inline constexpr Kind<engine::Vec3> floatXYZ{PropertyType::FloatXYZ};
inline constexpr Kind<engine::Size> size{PropertyType::Size};
inline constexpr Kind<std::vector<engine::Vec2>> polygonVerts{PropertyType::PolygonVerts};

inline constexpr Kind<engine::Color3> color3{PropertyType::Color3};
inline constexpr Kind<engine::Color4> color4{PropertyType::Color4};
inline constexpr Kind<ColorVariance> color4FVar{PropertyType::Color4FVar};
inline constexpr Kind<engine::BlendFunc> blendFunc{PropertyType::BlendFunc};
inline constexpr Kind<Flip> flip{PropertyType::Flip};

// The pointers in values of `spriteFrame`, `texture`, `zubFile` and `tableviewZubFile` may be null.
inline constexpr Kind<engine::SpriteFrame*> spriteFrame{PropertyType::SpriteFrame};
inline constexpr Kind<engine::Texture*> texture{PropertyType::Texture};
inline constexpr Kind<engine::Node*> zubFile{PropertyType::ZUBFile};
inline constexpr Kind<std::vector<engine::Node*>> tableviewZubFile{PropertyType::TableviewZubFile};
inline constexpr Kind<std::vector<FramePath>> frameSet{PropertyType::FrameSet};

inline constexpr Kind<BlockData> block{PropertyType::Block};
inline constexpr Kind<BlockControlData> blockControl{PropertyType::BlockControl};
inline constexpr Kind<CallbacksData> callbacks{PropertyType::Callbacks};
inline constexpr Kind<WiseEventData> wise{PropertyType::Wise};
inline constexpr Kind<engine::LocalizationModel> localization{PropertyType::Localization};
inline constexpr Kind<engine::LocalizationModelV2> localizationV2{PropertyType::LocalizationV2};

inline constexpr Kind<MaterialBall> materialBall{PropertyType::MaterialBall};
inline constexpr Kind<::SkeletonFrame> skelFrame{PropertyType::SkelFrame};
inline constexpr Kind<ZubBakeNodeFrame> bakeAnimation{PropertyType::BakeAnimation};
inline constexpr Kind<KQV::MinMaxCurveData> minMaxCurveData{PropertyType::MinMaxCurveData};
inline constexpr Kind<KQV::MinMaxGradientData> minMaxGradientData{PropertyType::MinMaxGradientData};
inline constexpr Kind<KQV::EmissionData> emissionData{PropertyType::EmissionData};

}  // namespace kinds

}  // namespace lumora
