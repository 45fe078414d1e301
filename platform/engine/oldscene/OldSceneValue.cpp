/*
 * Converts the raw value of one property into the type that a loader asks for. The loader must
 * choose the function that fits the property, since most of them read their field without checking
 * which one is set. Texts, pictures and handlers go through the reader, which has the string cache
 * and the root. So a value can be used only while the reader still has its file open.
 */
#include "engine/drawing/SpriteFrame.h"
#include "engine/oldscene/OldSceneLoader.h"
#include "engine/oldscene/OldSceneReader.h"
#include "sceneformat/Layout.h"
#include "sceneformat/SceneFile.pb.h"

namespace engine {

int OldSceneValue::asInt() const {
    return value_.intvalue();
}

float OldSceneValue::asFloat() const {
    return value_.floatvalue();
}

bool OldSceneValue::asBool() const {
    return value_.boolvalue();
}

std::string OldSceneValue::asText() const {
    // The number is an index into the string cache. A bad one gives an empty text and marks the
    // whole file as damaged.
    return reader_.readText(value_.intvalue());
}

Vec2 OldSceneValue::asPoint() const {
    return {value_.vec2().x(), value_.vec2().y()};
}

Vec2 OldSceneValue::asPosition() const {
    const LumoraInfo::Position& position = value_.position();
    // The result depends on container_, the content size of the parent. This works because
    // readNode sets a node's properties before it reads the children.
    return LumoraInfo::absolutePosition(
        {position.x(), position.y()},
        static_cast<LumoraInfo::PositionReferenceCorner>(position.referencecorner()),
        static_cast<LumoraInfo::PositionUnit>(position.xunit()),
        static_cast<LumoraInfo::PositionUnit>(position.yunit()), container_);
}

Size OldSceneValue::asSize() const {
    const LumoraInfo::Size& size = value_.size();
    return LumoraInfo::absoluteSize({size.width(), size.height()},
                                    static_cast<LumoraInfo::SizeUnit>(size.widthunit()),
                                    static_cast<LumoraInfo::SizeUnit>(size.heightunit()), container_);
}

Color3 OldSceneValue::asColor() const {
    // Keeps the lowest eight bits: 255 stays 255, but 256 becomes 0.
    const auto channel = [](int value) { return static_cast<uint8_t>(value); };
    return {channel(value_.color3().r()), channel(value_.color3().g()), channel(value_.color3().b())};
}

std::pair<ColorF, ColorF> OldSceneValue::asVariedColor() const {
    const LumoraInfo::Color4FVar& color = value_.color4fvar();
    // The colour comes first and its variance second, the order that callers rely on when they
    // unpack the pair.
    return {{color.r(), color.g(), color.b(), color.a()},
            {color.rvar(), color.gvar(), color.bvar(), color.avar()}};
}

std::pair<bool, bool> OldSceneValue::asFlip() const {
    return {value_.flip().flipx(), value_.flip().flipy()};
}

BlendFunc OldSceneValue::asBlendFunc() const {
    return {static_cast<uint32_t>(value_.mode().src()), static_cast<uint32_t>(value_.mode().dst())};
}

SpriteFrame* OldSceneValue::asSpriteFrame() const {
    // A picture may be stored as a single text index, which names it without a sheet, or as a
    // sheet and a file name.
    if (value_.attri_case() == LumoraInfo::Value::kIntValue) return reader_.findFrame({}, asText());
    return reader_.readFrame(value_, LumoraInfo::PropertyType::SpriteFrame);
}

LocalizationModel OldSceneValue::asLocalization() const {
    const LumoraInfo::LocalizationModel& model = value_.localization();
    return {model.enabled(), model.usecustomfile(), model.customfilepath(), model.key()};
}

LocalizationModelV2 OldSceneValue::asLocalizationV2() const {
    const LumoraInfo::LocalizationModelV2& model = value_.localizationv2();
    return {model.enabled(), model.lanfile(), model.lankey()};
}

MenuItemImage::Callback OldSceneValue::asMenuItemHandler() const {
    Ref* const target = reader_.findTarget(value_.block().selectortarget());
    auto* const resolver = dynamic_cast<OldSceneHandlerResolver*>(target);
    // Covers both a missing target and a root that resolves no handlers. The name is not read in
    // that case, so a bad index for it goes unnoticed.
    if (!resolver) return {};
    return resolver->onResolveMenuItemHandler(target, reader_.readText(value_.block().selectorname()));
}

OldSceneValue::ControlHandler OldSceneValue::asControlHandler() const {
    const LumoraInfo::BlockControl& block = value_.block_control();
    Ref* const target = reader_.findTarget(block.selectortarget());
    auto* const resolver = dynamic_cast<OldSceneHandlerResolver*>(target);
    if (!resolver) return {};
    // For a name that the root does not know the function is empty, but the target and the events
    // are still filled in.
    return {target, resolver->onResolveControlHandler(target, reader_.readText(block.selectorname())),
            block.controlevents()};
}

}  // namespace engine
