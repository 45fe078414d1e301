/*
 * Turns the values of a scene file into node properties, either gradually through actions or at
 * once. `assignProtobufToCCValue` packs a protobuf value into a generic `Value`, and small
 * converters later unpack it, so both sides must agree on list positions and map keys. `getAction`
 * and `setAnimatedProperty` find the property by name in one table and hand a `Way` or a `Change`
 * to the entry's functions. Positions also depend on the manager: it must already hold the node's
 * base value, because `getPosition` takes the corner and units from there.
 */
#include "lumora/timelines/ZUBNodePropertyHelper.h"

#include <algorithm>
#include <string_view>

#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "engine/labels/Label.h"
#include "engine/services/Log.h"
#include "engine_ext/PolygonClippingNode.h"
#include "engine_ext/SpineActionInstant.h"
#include "engine_ext/WqFrameActionSprite.h"
#include "lumora/timelines/AbsolutePosition.h"
#include "lumora/timelines/BezierEqualPointsAction.h"
#include "lumora/timelines/GradualActions.h"
#include "lumora/timelines/InstantActions.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "sceneformat/SceneFile.pb.h"

using namespace engine;
using LumoraInfo::PropertyType;

namespace lumora {

namespace {

// Two-number lists are the form that `toPoint` reads back, so x has to stay first.
Value listOf(float x, float y) {
    return Value(ValueVector{Value(x), Value(y)});
}

Value listOf(const LumoraInfo::Vec2& point) {
    return listOf(point.x(), point.y());
}

// The order matters: `getPosition` reads the corner at index 2, the x unit at 3 and the y unit at
// 4. `toPoint` still works on this longer list because it reads just the first two entries.
Value toValue(const LumoraInfo::Position& position) {
    return Value(ValueVector{Value(position.x()), Value(position.y()), Value(position.referencecorner()),
                             Value(position.xunit()), Value(position.yunit())});
}

// `toColor` looks the parts up under the same three keys and reads them as bytes.
Value toValue(const LumoraInfo::Color3& color) {
    return Value(ValueMap{
        {"r", Value::byte(color.r())}, {"g", Value::byte(color.g())}, {"b", Value::byte(color.b())}});
}

// Makes a list of two-number lists, one for each corner in file order, which `toCorners` turns
// back into points. A polygon without corners gives an empty list, not a null value.
Value toValue(const LumoraInfo::PolygonVerts& polygon) {
    ValueVector corners;
    for (const LumoraInfo::Vec2& corner : polygon.verts()) corners.push_back(listOf(corner));
    return Value(std::move(corners));
}

// ---- Conversions of keyframe values to C++ types.

float toNumber(const Value& value) {
    return value.asFloat();
}

uint8_t toByte(const Value& value) {
    return value.asByte();
}

Color3 toColor(const Value& value) {
    const ValueMap& parts = value.asValueMap();
    return {valueAt(parts, "r").asByte(), valueAt(parts, "g").asByte(), valueAt(parts, "b").asByte()};
}

std::vector<Vec2> toCorners(const Value& value) {
    std::vector<Vec2> corners;
    for (const Value& corner : value.asValueVector()) corners.push_back(toPoint(corner));
    return corners;
}

// Index 0 is the name and index 2 the loop flag. The frame number that `assignProtobufToCCValue`
// stores at index 1 is not read; the result gets 0 in its place.
ZubBakeNodeFrame toBakeFrame(const Value& value) {
    const ValueVector& parts = value.asValueVector();
    return {valueAt(parts, 0).asString(), 0, valueAt(parts, 2).asBool()};
}

// ---- The properties that timelines can animate.

// A change from one keyframe to the next. `from` and `to` may be the same keyframe.
struct Way {
    ZUBAnimationManager* manager;
    Node* node;               // the node to animate; may be null
    const ZUBKeyframe* from;  // the keyframe where the change begins; null: the start of the timeline
    const ZUBKeyframe* to;
    float seconds;
    // This is a reference, and the `Way` lasts just for the call of `getAction`. An action that
    // needs the value later has to take its own copy, as the lambdas for "skin" and
    // "lumoraTimelineEvent" do.
    const Value& value;  // the value of the keyframe `to`
};

// What a setter gets. `manager` is used by "position" and "string" alone, and `object` by
// "displayFrame" alone.
struct Change {
    ZUBAnimationManager* manager;
    Node* node;
    const Value& value;
    Ref* object;
};

// One row of the table. Both members are plain function pointers, so the lambdas in the table must
// not capture anything; whatever they need has to come in through `Way` or `Change`.
struct Property {
    std::string_view name;
    // May return null for a known property too, for example when the node has the wrong type.
    FiniteAction* (*getAction)(const Way& way);
    void (*set)(const Change& change);
};

// Describes a property that changes gradually from one keyframe to the next. `Action::write` sets the
// property at once.
template <class Action, auto toValue>
constexpr Property gradual(std::string_view name) {
    // `toValue` here is the template argument, a converter such as `toPoint`, and not one of the
    // overloads above. The same converter serves both functions, so an animated value and one set
    // at once are read alike. `way.from` plays no part: the action is given just the duration and
    // the target.
    return {
        name,
        [](const Way& way) -> FiniteAction* { return createObject<Action>(way.seconds, toValue(way.value)); },
        [](const Change& change) { Action::write(change.node, toValue(change.value)); }};
}

// Returns an action that waits until the keyframe `way.to` and then runs `action`.
FiniteAction* atTheEnd(const Way& way, FiniteAction* action) {
    // The property keeps its old value during the wait. With keyframes at 1.0 and 1.75 seconds,
    // `way.seconds` is 0.75, and the switch happens when the second keyframe is reached.
    return Sequence::create(DelayTime::create(way.seconds), action);
}

FiniteAction* move(const Way& way) {
    // This has to come first, since `place` needs both the node and its parent.
    if (!way.node) return nullptr;
    // Points are converted now, while the action is being built, so a container that changes its
    // size later does not alter a move that already exists.
    const auto place = [&way](Vec2 point) {
        return ZUBNodePropertyHelper::getPosition(*way.manager, way.node, point);
    };
    // The curve belongs to the keyframe where the change begins. Without such a keyframe, or
    // without points on it, the node moves straight to the target.
    if (!way.from || way.from->getEqualPoints().empty()) {
        return MoveTo::create(way.seconds, place(toPoint(way.value)));
    }
    // The whole path comes from the stored points, and `way.value` is not used here. Each point is
    // relative to the node's corner and units, so each one is converted.
    std::vector<Vec2> path;
    for (const Vec2 point : way.from->getEqualPoints()) path.push_back(place(point));
    return BezierEqualPointsAction::create(way.seconds, path);
}

FiniteAction* playSkeleton(const Way& way) {
    // The cast also gives null for a null node, so this one check covers both a missing node and
    // one of another type.
    if (!dynamic_cast<skeleton::SkeletonNode*>(way.node)) return nullptr;
    // The keys are those written for `SkelFrame` in `assignProtobufToCCValue`. "progress" is
    // stored there but not read here; 0 is passed instead.
    const ValueMap& frame = way.value.asValueMap();
    return atTheEnd(way, PlaySkeletonFrame<skeleton::SkeletonNode>::create(
                             {valueAt(frame, "animation").asString(), 0, valueAt(frame, "loop").asBool()}));
}

// The value is resolved to a sequence by the nested manager of the node, not by the manager that
// runs the current timeline. Nodes without a manager of their own are left alone.
void showFirstFrame(const Change& change) {
    ZUBAnimationManager* const nested = ZUBAnimationManager::fromNode(change.node);
    if (nested) nested->refreshStatusOnFirstFream(nested->resolveSequenceId(change.value.asInt()), 0);
}

// Does nothing for a null node or one that is not a skeleton, so both the action and the setter
// can call it without a check.
void setSkin(Node* node, const std::string& name) {
    if (auto* skeleton = dynamic_cast<skeleton::SkeletonNode*>(node)) skeleton->setSkin(name);
}

// Names must be unique, because `findProperty` takes the first match. An entry added here is at
// once accepted by `canAnimate`, `getAction` and `setAnimatedProperty`.
constexpr Property properties[] = {
    gradual<FadeTo, toByte>("opacity"),
    gradual<TintTo, toColor>("color"),
    gradual<ZUBRotateTo, toNumber>("rotation"),
    gradual<ZUBRotateXTo, toNumber>("rotationX"),
    gradual<ZUBRotateYTo, toNumber>("rotationY"),
    gradual<ScaleTo, toPoint>("scale"),
    gradual<SkewTo, toPoint>("skew"),

    gradual<ZUBParticlePosVarTo, toPoint>("posVar"),
    gradual<ZUBGravityTo, toPoint>("gravity"),
    gradual<ZUBParticleSpeedTo, toPoint>("speed"),
    gradual<ZUBParticleLifeTo, toPoint>("life"),
    gradual<ZUBParticleStartSizeTo, toPoint>("startSize"),
    gradual<ZUBParticleEndSizeTo, toPoint>("endSize"),
    gradual<ZUBParticleStartSpinTo, toPoint>("startSpin"),
    gradual<ZUBParticleEndSpinTo, toPoint>("endSpin"),
    gradual<ZUBParticleAngleTo, toPoint>("angle"),
    gradual<ZUBParticleTangentialAccelTo, toPoint>("tangentialAccel"),
    gradual<ZUBParticleRadialAccelTo, toPoint>("radialAccel"),
    gradual<ZUBParticleStartRadiusTo, toPoint>("startRadius"),
    gradual<ZUBParticleEndRadiusTo, toPoint>("endRadius"),
    gradual<ZUBParticleRotatePerSecondTo, toPoint>("rotatePerSecond"),

    {"position", move,
     [](const Change& change) {
         // The value may be a keyframe's two numbers or a five-part base value; the first two are
         // read in either case, and the corner and units come from the manager.
         const Vec2 point = toPoint(change.value);
         change.node->setPosition(ZUBNodePropertyHelper::getPosition(*change.manager, change.node, point));
     }},
    {"frameIndex",
     [](const Way& way) -> FiniteAction* {
         // If no keyframe comes before, start and end are the same index. A first keyframe with
         // index 4 therefore gives an action from 4 to 4.
         const int to = way.value.asByte();
         return ZUBFrameIndexTo::create(way.seconds, way.from ? way.from->getValue().asByte() : to, to);
     },
     [](const Change& change) {
         auto* const sprite = dynamic_cast<WqFrameActionSprite*>(change.node);
         if (sprite) sprite->setFrameIndex(change.value.asByte());
     }},
    {"polygonVerts",
     [](const Way& way) -> FiniteAction* {
         // As with "frameIndex", a missing `from` makes the polygon start in its final shape, so
         // both corner lists have the same length in that case.
         const std::vector<Vec2> to = toCorners(way.value);
         return ZUBPolygonVertsAction::create(way.seconds, way.from ? toCorners(way.from->getValue()) : to,
                                              to);
     },
     [](const Change& change) {
         auto* const node = dynamic_cast<PolygonClippingNode*>(change.node);
         if (node) node->setPolygonVerts(toCorners(change.value));
     }},

    {"visible",
     [](const Way& way) {
         // A boolean has no values in between, so the node is shown or hidden when the keyframe
         // `to` is reached, not when the action starts.
         return way.value.asBool() ? atTheEnd(way, Show::create()) : atTheEnd(way, Hide::create());
     },
     [](const Change& change) { change.node->setVisible(change.value.asBool()); }},
    {"enabled",
     [](const Way& way) {
         return way.value.asBool() ? atTheEnd(way, Enable::create()) : atTheEnd(way, Disable::create());
     },
     [](const Change& change) {
         // Nodes that are not controls are skipped, and so is a null node. The other setters that
         // cast work the same way.
         if (auto* control = dynamic_cast<Control*>(change.node)) control->setEnabled(change.value.asBool());
     }},
    {"useMaterial",
     [](const Way& way) {
         return way.value.asBool() ? atTheEnd(way, EnableMaterial::create())
                                   : atTheEnd(way, DisableMaterial::create());
     },
     [](const Change& change) {
         auto* const sprite = dynamic_cast<Sprite*>(change.node);
         if (sprite) sprite->setMaterialEnable(change.value.asBool());
     }},
    {"displayFrame",
     [](const Way& way) {
         // The picture comes from the object attached to the keyframe. `way.value` is not read
         // here.
         return atTheEnd(way, ZUBSetSpriteFrame::create(dynamic_cast<SpriteFrame*>(way.to->getObject())));
     },
     [](const Change& change) {
         auto* const sprite = dynamic_cast<Sprite*>(change.node);
         if (sprite) sprite->setSpriteFrame(dynamic_cast<SpriteFrame*>(change.object));
     }},

    // When the property is set at once, the label shows the text that it was loaded with. Texts of keyframes
    // are shown only by actions.
    {"string",
     [](const Way& way) { return atTheEnd(way, ZUBLabelString::actionWithText(way.value.asString())); },
     [](const Change& change) {
         // `change.value` is ignored, so a caller cannot set a text of its own this way. The base
         // value "string" must be recorded in the manager for this label.
         auto* const label = dynamic_cast<Label*>(change.node);
         if (label) label->setLocalizationString(change.manager->getBaseValue(label, "string").asString());
     }},
    {"frame", playSkeleton,
     [](const Change& change) {
         auto* const skeleton = dynamic_cast<skeleton::SkeletonNode*>(change.node);
         if (!skeleton) return;
         // Shows just the first pose, while the action from `playSkeleton` plays the animation.
         handleSkeletonAnimation(*skeleton, valueAt(change.value.asValueMap(), "animation").asString());
     }},
    {"skin",
     [](const Way& way) {
         // The name is copied into the lambda because it runs after the wait, when `way` is gone.
         // The node comes from the action when it runs, so `way.node` is not needed.
         return atTheEnd(
             way, CallFuncN::create([name = way.value.asString()](Node* node) { setSkin(node, name); }));
     },
     [](const Change& change) { setSkin(change.node, change.value.asString()); }},
    {"bakeAnimation",
     [](const Way& way) {
         return atTheEnd(way, ZubBakeAnimationInstantAction::create(toBakeFrame(way.value)));
     },
     [](const Change& change) {
         auto* const node = dynamic_cast<ZubBakeNode*>(change.node);
         if (node) node->setBakeFrame(toBakeFrame(change.value));
     }},
    {"animation", [](const Way& way) { return atTheEnd(way, ZUBAnimation::create(way.value.asInt())); },
     showFirstFrame},
    {"lumoraTimelineEvent",
     [](const Way& way) {
         // The number is copied into the lambda, since `way` no longer exists when the event is
         // triggered.
         return atTheEnd(way, CallFuncN::create([event = way.value.asInt()](Node* node) {
                             node->triggerLumoraTimelineEvent(event);
                         }));
     },
     [](const Change& change) { change.node->triggerLumoraTimelineEvent(change.value.asInt()); }},
};

const Property* findProperty(const std::string& name) {
    // A linear search by exact, case-sensitive name. The pointer it returns refers to the constant
    // table, so it stays valid and nobody has to free it.
    const auto* const found = std::find_if(std::begin(properties), std::end(properties),
                                           [&](const Property& property) { return property.name == name; });
    return found == std::end(properties) ? nullptr : found;
}

}  // namespace

Vec2 toPoint(const Value& list) {
    const ValueVector& numbers = list.asValueVector();
    return {valueAt(numbers, 0).asFloat(), valueAt(numbers, 1).asFloat()};
}

void handleSkeletonAnimation(skeleton::SkeletonNode& node, const std::string& name) {
    if (SkeletonFrame{name}.isNone()) {
        // Nothing is to be shown, so the animations of the skeleton are replaced with empty ones,
        // with a mix time of 0. The update then applies that without waiting for the next frame.
        node.setEmptyAnimations(0);
        node.update(0);
        return;
    }
    // The order counts. Track 0 is emptied so that the new animation does not blend with an old
    // one, and `update(0)` applies its pose without letting time pass. Emptying the track again
    // leaves nothing there that would move the skeleton on in later frames.
    node.clearTrack(0);
    node.setAnimation(0, name, false);
    node.update(0);
    node.clearTrack(0);
}

bool ZUBNodePropertyHelper::canAnimate(const std::string& property) {
    return findProperty(property) != nullptr;
}

// Types not listed, such as `Animation`, `BakeAnimation` and `SpineSkin`, fall to the default and
// keep their last value. A type added to the enum does so too until it is listed here.
bool ZUBNodePropertyHelper::hasBaseValue(PropertyType type) {
    switch (type) {
        case PropertyType::Position:
        case PropertyType::ScaleLock:
        case PropertyType::Degrees:
        case PropertyType::Check:
        case PropertyType::SpriteFrame:
        case PropertyType::Byte:
        case PropertyType::Color3:
        case PropertyType::Text:
        case PropertyType::SkelFrame:
        case PropertyType::Color4:
        case PropertyType::SeparatorCheck:
        case PropertyType::PolygonVerts:
            return true;
        default:
            return false;
    }
}

Value ZUBNodePropertyHelper::assignProtobufToCCValue(const CachedStrings& reader, PropertyType type,
                                                     const LumoraInfo::Value& value, bool isBaseValue) {
    // Texts are stored in the file as numbers, and this looks them up. It is used for sprite
    // frames, labels and skeleton animations.
    const auto text = [&reader](int index) { return Value(reader.readCachedString(index)); };
    switch (type) {
        case PropertyType::Position:
            // The two cases read different fields of the message. The base value has its corner
            // and units, while a keyframe has just two numbers and borrows the rest from the base
            // value in `getPosition`.
            return isBaseValue ? toValue(value.position()) : listOf(value.vec2());
        case PropertyType::Point:
        case PropertyType::ScaleLock:
        case PropertyType::FloatVar:
        case PropertyType::FloatXY:
            return listOf(value.vec2());
        case PropertyType::Degrees:
            return Value(value.floatvalue());
        case PropertyType::Check:
            return Value(value.boolvalue());
        case PropertyType::SpriteFrame:
            return Value(
                ValueVector{text(value.spriteframe().spritesheet()), text(value.spriteframe().spritefile())});
        // Stored as an integer even for `Byte`; `toByte` narrows it when it is used.
        case PropertyType::Byte:
        case PropertyType::Animation:
        case PropertyType::KeyframeInteger:
            return Value(value.intvalue());
        case PropertyType::Color3:
            return toValue(value.color3());
        case PropertyType::Text:
            return text(value.intvalue());
        case PropertyType::SkelFrame:
            // The keys are used again by `playSkeleton` and the setter of "frame", so a renamed
            // key must change there as well.
            return Value(ValueMap{{"animation", text(value.skelframe().animation())},
                                  {"progress", Value(value.skelframe().progress())},
                                  {"loop", Value(value.skelframe().loop())}});
        case PropertyType::BakeAnimation:
            // `toBakeFrame` relies on this order: name, frame, loop.
            return Value(ValueVector{Value(value.bakeanimation().animationname()),
                                     Value(value.bakeanimation().frame()),
                                     Value(value.bakeanimation().loop())});
        case PropertyType::SpineSkin:
            return Value(value.stringvalue());
        case PropertyType::PolygonVerts:
            return toValue(value.polygonverts());
        default:
            return {};
    }
}

FiniteAction* ZUBNodePropertyHelper::getAction(ZUBAnimationManager* manager, const ZUBKeyframe* from,
                                               const ZUBKeyframe* to, const std::string& property,
                                               Node* node) {
    if (const Property* known = findProperty(property)) {
        // Keyframe times count from the start of the timeline. From 1.5 to 2.0 gives 0.5 seconds;
        // without `from`, a keyframe at 0.4 gives 0.4. If both are the same keyframe, the result
        // is 0. `to` must not be null.
        const float seconds = to->getTime() - (from ? from->getTime() : 0);
        return known->getAction({manager, node, from, to, seconds, to->getValue()});
    }
    log("ZUBReader: Failed to create animation for property: %s", property.c_str());
    return nullptr;
}

// `node` must not be null for properties whose setter uses it directly, such as "position" and
// "visible". An unknown name is logged and changes nothing.
void ZUBNodePropertyHelper::setAnimatedProperty(ZUBAnimationManager* manager, const std::string& property,
                                                Node* node, const Value& value, Ref* object) {
    if (const Property* known = findProperty(property)) {
        known->set({manager, node, value, object});
    } else {
        log("unsupported property name is %s", property.c_str());
    }
}

Vec2 ZUBNodePropertyHelper::getPosition(const ZUBAnimationManager& manager, Node* node, Vec2 value) {
    // The first two numbers of the base value are not used. If it was loaded as 10, 20 and the
    // keyframe says 30, 40, the result comes from 30, 40 with the corner and units of the base
    // value. The parent supplies the container size.
    const ValueVector& base = manager.getBaseValue(node, "position").asValueVector();
    return getAbsolutePosition(value, static_cast<PositionReferenceCorner>(valueAt(base, 2).asInt()),
                               static_cast<PositionUnit>(valueAt(base, 3).asInt()),
                               static_cast<PositionUnit>(valueAt(base, 4).asInt()),
                               manager.getContainerSize(node->getParent()));
}

}  // namespace lumora
