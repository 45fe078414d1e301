/*
 * Reads the properties of a node from a scene file and applies them through the property table of
 * the node's loader. Each property goes through the same path: its base value is stored if a
 * timeline animates it, its message is converted to a native value by type, and the value is
 * passed to the setter that the table has for this type and name. Plain values without a row are
 * collected for the game, and other values without a row are logged. Properties that override
 * those of a nested file come last, because the nested file must be loaded first.
 */
#include "lumora/reader/NodeLoader.h"

#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/services/Log.h"
#include "lumora/reader/PropertyValues.h"
#include "lumora/reader/ZUBFile.h"
#include "lumora/reader/ZUBReader.h"
#include "lumora/timelines/AbsolutePosition.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

using namespace engine;

namespace lumora {

Node* NodeLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    return Node::create();
}

const PropertyTable& NodeLoader::getProperties() const {
    using namespace kinds;
    // The base of every other table. A row matches by type as well as by name, so a property
    // called "scale" reaches its setter only with the type ScaleLock.
    static const PropertyTable table({
        {position, "position", [](Node& node, Vec2 position) { node.setPosition(position); }},
        {point, "anchorPoint", &Node::setAnchorPoint},
        {size, "contentSize", &Node::setContentSize},
        {scaleLock, "scale",
         [](Node& node, Vec2 scale) {
             node.setScaleX(scale.x);
             node.setScaleY(scale.y);
         }},
        {floatXY, "skew",
         [](Node& node, Vec2 skew) {
             node.setSkewX(skew.x);
             node.setSkewY(skew.y);
         }},
        {degrees, "rotation", &Node::setRotation},
        {degrees, "rotationX", &Node::setRotationSkewX},
        {degrees, "rotationY", &Node::setRotationSkewY},
        {integer, "tag", &Node::setTag},
        {check, "visible", &Node::setVisible},
        {check, "ignoreAnchorPointForPosition", &Node::setIgnoreAnchorPointForPosition},
        {check, "cascadeOpacityEnabled", &Node::setCascadeOpacityEnabled},
        {check, "cascadeColorEnabled", &Node::setCascadeColorEnabled},
        {byte, "opacity", &Node::setOpacity},
        {color3, "color", &Node::setColor},
    });
    return table;
}

// A node whose properties are read, and what is needed to read them.
struct NodeLoader::Place {
    // Starts as the node itself, but `parseProperties` changes it to the root of the nested file
    // when overrides begin.
    Node* node;
    Node* parent;  // the node's parent; null for the root of a file
    ZUBReader& reader;
    const LumoraInfo::Node& message;
    // Refers to the map that `parseProperties` returns; `handleProperties` fills it.
    ValueMap& custom;
};

ValueMap NodeLoader::parseProperties(Node* node, Node* parent, ZUBReader& reader,
                                     const LumoraInfo::Node& message) const {
    ValueMap custom;
    Place place{node, parent, reader, message, custom};
    // Ordinary properties are always applied. They must all be done before the overrides, since
    // one of them may load the nested file whose root the overrides are meant for.
    for (const LumoraInfo::Property& property : message.properties()) handleProperties(place, property, true);

    // If the node is a placeholder for a nested file, its extra properties override those of the file's root.
    // The reader checks whether the root allows the first override; all later ones are set unchecked.
    auto* const placeholder = dynamic_cast<ZUBFile*>(node);
    for (const LumoraInfo::Property& property : message.extraproperties()) {
        const std::string& name = reader.readCachedString(property.name());
        // Starts as true for each property, so a refused first override does not block the next
        // ones.
        bool apply = true;
        // True at most once: the next line changes `place.node`, after which it no longer equals
        // the placeholder. As long as no nested file is loaded, the extra properties go to the
        // placeholder itself.
        if (placeholder && place.node == placeholder && placeholder->getZUBFileNode()) {
            place.node = placeholder->getZUBFileNode();
            // Asks with the root of the nested file, not with the placeholder. A refused property
            // is still read below, but not set.
            apply = reader.mayOverride(place.node, name);
        }
        // For the root of a file, the extra properties also name what may be overridden from
        // outside. This is the counterpart of the `mayOverride` call above, which runs while the
        // outer file is read.
        if (!placeholder && !parent) reader.declareOverride(node, name);
        handleProperties(place, property, apply);
    }
    return custom;
}

namespace {

// If a timeline changes the property, stores the value that the property is loaded with.
void keepBaseValue(Node* node, ZUBReader& reader, const std::string& name, PropertyType type,
                   const LumoraInfo::Value& message) {
    // Most properties end here: either the type has no base value, or no timeline changes this
    // property.
    if (!ZUBNodePropertyHelper::hasBaseValue(type) || !reader.isAnimated(name)) return;
    ZUBAnimationManager* const manager = reader.getAnimationManager();
    manager->setBaseValue(ZUBNodePropertyHelper::assignProtobufToCCValue(reader, type, message, true), node,
                          name);
    // A sprite frame also needs its frame object and the names of its frame and sheet, which the
    // base value set above does not replace.
    if (type != PropertyType::SpriteFrame) return;
    const std::string& sheet = reader.readCachedString(message.spriteframe().spritesheet());
    const std::string& frame = reader.readCachedString(message.spriteframe().spritefile());
    // With no frame chosen there is nothing to look up, so only the base value is stored.
    if (frame.empty()) return;
    manager->setObject(reader.getSpriteFrameByName(frame, sheet, true), node, name);
    manager->addSpriteFrameForNode(node, name, frame, sheet);
}

// Returns the object that should have the node's handler: the root or the owner of the file. Also adds the
// handler to the list of what the file expects of this object. Returns null if the file asks for no handler,
// or if there is no such object.
template <class Message>
Ref* readTarget(ZUBReader& reader, Node* node, const Message& message, int controlEvents = 0) {
    const auto type = ZUBReader::TargetType(message.selectortarget());
    const std::string& name = reader.readCachedString(message.selectorname());
    // An empty name means that no handler was chosen in the file, so no target is looked up and no
    // callback is listed.
    Ref* const target = name.empty() ? nullptr : reader.getTarget(type);
    if (target) reader.addCallback(type, name, node, controlEvents);
    return target;
}

// Returns the handler that the file asks for, and the object that has it. Both are null if no object has a
// handler of this name.
template <class Record, class Message, class Resolve>
Record readHandler(ZUBReader& reader, Ref* target, const Message& message, Resolve resolve) {
    // Starts empty and is returned like this if there is no target, so a setter can receive a
    // record without a handler.
    Record record;
    if (!target) return record;
    record.selector =
        reader.resolveSelector(target, reader.readCachedString(message.selectorname()), resolve);
    // Set only together with the selector, so a record has both or neither.
    if (record.selector) record.target = target;
    return record;
}

// Returns a name and a flag. With the flag set, the name is that of a frame in the sprite frame
// cache; otherwise no frame of that name is known to be there. An empty frame name gives an empty
// path.
FramePath readFramePath(ZUBReader& reader, const LumoraInfo::SpriteFrame& message) {
    const std::string& sheet = reader.readCachedString(message.spritesheet());
    const std::string& frame = reader.readCachedString(message.spritefile());
    if (frame.empty()) return {};
    SpriteFrameCache* const cache = SpriteFrameCache::getInstance();
    // Where the paths of scene files are ignored, the game has loaded their sheets before.
    if (EngineConfig::getIgnoreCCBPath()) return {frame, cache->find(frame) != nullptr};
    // A frame without a sheet is a picture of its own, so it is named by its path under the root
    // path of the reader.
    if (sheet.empty()) return {reader.getZUBRootPath() + frame, false};
    const std::string file = reader.getZUBRootPath() + sheet;
    // Loads the sheet on first use, so that the frame can then be found in the cache by its bare
    // name.
    if (!cache->hasSheet(file)) cache->addSheet(file);
    return {frame, true};
}

}  // namespace

// Converts one property by its type and passes it to `set`. The conversion also runs when `apply`
// is false, and then only the setter and the custom values are skipped. Side effects such as
// listing a callback or loading a nested file still happen.
void NodeLoader::handleProperties(const Place& place, const LumoraInfo::Property& property,
                                  bool apply) const {
    ZUBReader& reader = place.reader;
    const LumoraInfo::Value& value = property.value();
    const std::string& name = reader.readCachedString(property.name());
    const auto type = static_cast<PropertyType>(property.type());
    // Gets the raw message, because the animation's value is converted separately from the native
    // value that the setter receives. It runs whether or not the property is applied.
    keepBaseValue(place.node, reader, name, type, value);

    // The type of the value is deduced from `kind` alone. That lets the cases below pass braces,
    // null or a convertible value, and a value that does not fit the kind fails to compile.
    const auto set = [&]<class Value>(PropertyKind<Value> kind, const std::type_identity_t<Value>& native) {
        if (!apply) return;
        // `getProperties` is virtual, so this searches the table of the actual loader.
        if (const PropertyRow* row = getProperties().find(kind.type, name)) {
            // A row without a setter ends the search as well: the value is neither kept as custom
            // nor logged.
            if (row->set) row->set(*place.node, &native, reader);
            return;
        }
        // Needed at compile time, since many native types cannot be stored in an engine value. The
        // type is written as `engine::Value` because `Value` is the lambda's own parameter here.
        if constexpr (std::is_constructible_v<engine::Value, Value>) {
            // Being storable is not enough: only these four types become custom values. An unknown
            // Degrees property, for example, is logged although it too carries a single number.
            if (kind.type == PropertyType::Float || kind.type == PropertyType::Integer ||
                kind.type == PropertyType::Check || kind.type == PropertyType::String) {
                // If the file has the same name twice, the later value replaces the earlier one.
                place.custom[name] = engine::Value(native);
                return;
            }
        }
        // An unknown property is not an error that stops loading; the node simply goes without it.
        // Compare the exception at the end for an unknown type.
        log("Unexpected property: '%s'!\n", name.c_str());
    };
    // A function rather than a value, so that the size is asked for only by the two types that can
    // be relative to the container.
    const auto container = [&] { return reader.getAnimationManager()->getContainerSize(place.parent); };
    // Texts are stored as numbers that the reader turns into strings, which is why an integer
    // field is read here.
    const auto string = [&]() -> const std::string& { return reader.readCachedString(value.intvalue()); };
    // Each call reads the nested file again, so it must be called just once for every node that is
    // needed.
    const auto nestedFile = [&] {
        return reader.readNestedFile(string(), place.parent,
                                     reader.readCachedString(place.message.zintrakey()));
    };

    // The switch has no default: a number that matches no case leaves it and reaches the exception
    // at the end. A new property type therefore needs a case here as well as a kind.
    switch (type) {
        // The file stores the position with a corner and a unit for each axis. It is resolved
        // against the size of the container now, so setters receive absolute coordinates.
        case PropertyType::Position: {
            const LumoraInfo::Position& at = value.position();
            return set(kinds::position,
                       getAbsolutePosition({at.x(), at.y()}, PositionReferenceCorner(at.referencecorner()),
                                           PositionUnit(at.xunit()), PositionUnit(at.yunit()), container()));
        }
        case PropertyType::Size: {
            const LumoraInfo::Size& size = value.size();
            return set(kinds::size, getAbsoluteSize({size.width(), size.height()}, SizeUnit(size.widthunit()),
                                                    SizeUnit(size.heightunit()), container()));
        }
        // This type and the next four carry the same two numbers but keep their own kinds, because
        // rows are found by type and name together.
        case PropertyType::Point:
            return set(kinds::point, toValue(value.vec2()));
        case PropertyType::PointLock:
            return set(kinds::pointLock, toValue(value.vec2()));
        case PropertyType::ScaleLock:
            return set(kinds::scaleLock, toValue(value.vec2()));
        case PropertyType::FloatVar:
            return set(kinds::floatVar, toValue(value.vec2()));
        case PropertyType::FloatXY:
            return set(kinds::floatXY, toValue(value.vec2()));
        case PropertyType::FloatXYZ:
            return set(kinds::floatXYZ, toValue(value.vec3()));
        case PropertyType::Degrees:
            return set(kinds::degrees, value.floatvalue());
        case PropertyType::Float:
            return set(kinds::number, value.floatvalue());
        case PropertyType::FloatScale:
            return set(kinds::floatScale, value.floatvalue());
        case PropertyType::Integer:
        // Uses the kind of plain integers, so a loader lists such a property in a row of the kind
        // `integer`.
        case PropertyType::Animation:
            return set(kinds::integer, value.intvalue());
        case PropertyType::IntegerLabeled:
            return set(kinds::integerLabeled, value.intvalue());
        case PropertyType::Percent:
            return set(kinds::percent, value.percent().value());
        case PropertyType::Byte:
            // Keeps only the low eight bits: 255 stays 255, but 256 becomes 0.
            return set(kinds::byte, static_cast<uint8_t>(value.intvalue()));
        case PropertyType::Check:
            return set(kinds::check, value.boolvalue());
        case PropertyType::SeparatorCheck:
            return set(kinds::separatorCheck, value.boolvalue());

        case PropertyType::String:
            return set(kinds::string, string());
        case PropertyType::Text:
            return set(kinds::text, string());
        case PropertyType::FontTTF:
            return set(kinds::fontTTF, string());
        case PropertyType::FntFile:
            // Gets the root path of the reader in front, unlike the other file names in this
            // group, which are passed on as they are in the file.
            return set(kinds::fntFile, reader.getZUBRootPath() + string());
        case PropertyType::SpineSkel:
            return set(kinds::spineSkel, string());
        case PropertyType::SpineAtlas:
            return set(kinds::spineAtlas, string());
        case PropertyType::SpineSkin:
            // The skin is stored in the message as text, not as a number for `readCachedString`.
            return set(kinds::spineSkin, value.stringvalue());
        case PropertyType::PbVertsFile:
            return set(kinds::pbVertsFile, string());
        case PropertyType::MaterialFile:
            return set(kinds::materialFile, string());
        case PropertyType::BakeDataFile:
            return set(kinds::bakeDataFile, string());
        case PropertyType::PolygonFile:
            return set(kinds::polygonFile, string());
        case PropertyType::Localization:
            return set(kinds::localization, toValue(value.localization()));
        case PropertyType::LocalizationV2:
            return set(kinds::localizationV2, toValue(value.localizationv2()));

        case PropertyType::Color3:
            return set(kinds::color3, toValue(value.color3()));
        case PropertyType::Color4:
            return set(kinds::color4, toValue(value.color4()));
        case PropertyType::Color4FVar:
            return set(kinds::color4FVar, toValue(value.color4fvar()));
        case PropertyType::Flip:
            return set(kinds::flip, toValue(value.flip()));
        case PropertyType::BlendFunc:
            return set(kinds::blendFunc, toValue(value.mode()));
        case PropertyType::SpriteFrame: {
            const std::string& frame = reader.readCachedString(value.spriteframe().spritefile());
            const std::string& sheet = reader.readCachedString(value.spriteframe().spritesheet());
            // An empty name still calls the setter, with null, so choosing no frame differs from
            // leaving the property out.
            return set(kinds::spriteFrame,
                       frame.empty() ? nullptr : reader.getSpriteFrameByName(frame, sheet, true));
        }
        case PropertyType::Texture: {
            const std::string& file = string();
            if (file.empty()) return set(kinds::texture, nullptr);
            // The name may belong to a sprite frame, which is tried before a texture file. The
            // value is then set as a sprite frame, so a class that accepts both needs a row of
            // each kind under the same name.
            if (SpriteFrame* frame = reader.getSpriteFrameByName(file, {}, true)) {
                return set(kinds::spriteFrame, frame);
            }
            return set(kinds::texture, TextureCache::getInstance()->load(reader.getZUBRootPath() + file));
        }
        case PropertyType::FrameSet: {
            std::vector<FramePath> paths;
            // The paths keep the order of the file, and an empty frame name still takes its place
            // in the list.
            for (const LumoraInfo::SpriteFrame& frame : value.frameset().frames()) {
                paths.push_back(readFramePath(reader, frame));
            }
            return set(kinds::frameSet, paths);
        }
        case PropertyType::MaterialBall:
            return set(kinds::materialBall, toValue(value.materialball()));
        case PropertyType::PolygonVerts:
            return set(kinds::polygonVerts, toValue(value.polygonverts()));

        case PropertyType::Block:
            // The callback is listed by `readTarget` before the selector is resolved, so it is
            // listed even if no handler is found. The setter is called in either case, possibly
            // with an empty record.
            return set(kinds::block, readHandler<BlockData>(
                                         reader, readTarget(reader, place.node, value.block()), value.block(),
                                         &ZUBSelectorResolver::onResolveZUBCCMenuItemSelector));
        case PropertyType::BlockControl: {
            const LumoraInfo::BlockControl& control = value.block_control();
            Ref* const target = readTarget(reader, place.node, control, control.controlevents());
            auto handler = readHandler<BlockControlData>(reader, target, control,
                                                         &ZUBSelectorResolver::onResolveZUBCCControlSelector);
            // `readHandler` fills in only the target and the selector, so the events are added
            // here.
            handler.controlEvents = control.controlevents();
            // Unlike Block, this type is set only if a handler was found; otherwise the control is
            // left untouched.
            if (handler.selector) set(kinds::blockControl, handler);
            return;
        }
        case PropertyType::Callbacks: {
            Ref* const target = readTarget(reader, place.node, value.callbacks());
            // Passes the name itself instead of resolving it to a selector. The target is null if
            // the name is empty or the reader has no such object.
            return set(kinds::callbacks, {reader.readCachedString(value.callbacks().selectorname()), target});
        }
        case PropertyType::Wise:
            return set(kinds::wise, toValue(value.wise()));

        case PropertyType::ZUBFile:
            return set(kinds::zubFile, nestedFile());
        case PropertyType::TableviewZubFile:
            // Three separate reads, so that the entries do not share one result. Braces evaluate
            // them from left to right.
            return set(kinds::tableviewZubFile, {nestedFile(), nestedFile(), nestedFile()});

        case PropertyType::SkelFrame: {
            const LumoraInfo::SkelFrame& frame = value.skelframe();
            return set(kinds::skelFrame,
                       {reader.readCachedString(frame.animation()), frame.progress(), frame.loop()});
        }
        case PropertyType::BakeAnimation:
            return set(kinds::bakeAnimation, toValue(value.bakeanimation()));
        case PropertyType::MinMaxCurveData:
            return set(kinds::minMaxCurveData, toValue(value.minmaxcurvedata()));
        case PropertyType::MinMaxGradientData:
            return set(kinds::minMaxGradientData, toValue(value.minmaxgradientdata()));
        case PropertyType::EmissionData:
            return set(kinds::emissionData, toValue(value.emissiondata()));

        // Has no conversion here, so it ends in the same exception as an unknown type.
        case PropertyType::KeyframeInteger:
            break;
    }
    // Names the file, the node and the number of the type. The exception also leaves
    // `parseProperties`, so the node's remaining properties are not read and no custom values are
    // returned.
    throw LoadError(format("文件【%s】zintraName【%s】无法解析的属性类型【%d】",
                           reader.getAnimationManager()->getZUBFileName().c_str(),
                           reader.readCachedString(place.message.zintraname()).c_str(), property.type()));
}

}  // namespace lumora
