/*
 * Parses a scene file and builds its tree of nodes, parents before children. Each node is made
 * first, then gets its timelines, its place as a member of the root, its properties and its
 * children, in this order. Nested scenes are read by a second reader, which has its own file,
 * manager and root but knows which files are open. Errors deep in the tree set damaged_, which the
 * calling methods check, so that one bad index makes the whole file fail.
 */
#include "engine/oldscene/OldSceneReader.h"

#include <algorithm>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "sceneformat/SceneFile.pb.h"

namespace engine {

using LumoraInfo::PropertyType;

namespace {

const std::string nestedClass = "ZUBFile";

// Properties of the root of a nested scene that are read from the file around it, not from its own file.
const std::set<std::string> placeProperties = {"position", "rotation", "scale", "tag", "visible"};

PropertyType typeOf(int type) {
    return static_cast<PropertyType>(type);
}

// Returns the number for the corner and units of a position; see CCBAnimationManager::getAbsolutePosition.
int positionTypeOf(const LumoraInfo::Position& position) {
    // A corner outside 0 to 3 counts as 0, so the sums below cannot run into the bits of the
    // units.
    const auto within = [](int value, int end) { return value >= 0 && value < end ? value : 0; };
    const int corner = within(position.referencecorner(), 4);
    const int xUnit = position.xunit(), yUnit = position.yunit();
    // Numbers below 8 stand for the common cases, and all other combinations start at 8. Less 8,
    // the lowest two bits hold the corner, the next two the x unit and the next two the y unit.
    // Corner 1 with x unit 1 and y unit 0 gives 8 + 1 + 4 + 0 = 13. An unknown unit becomes 3.
    if (xUnit == 0 && yUnit == 0) return corner;
    if (corner == 0 && xUnit == yUnit && xUnit == 2) return 4;
    if (corner == 0 && xUnit == yUnit && xUnit == 1) return 5;
    const auto unit = [](int value) { return value >= 0 && value < 3 ? value : 3; };
    return 8 + corner + 4 * unit(xUnit) + 16 * unit(yUnit);
}

}  // namespace

Node* OldSceneReader::read(const std::string& file) {
    // Only the outermost file starts with an empty list. Nested scenes enter through the other
    // overload, which keeps the list they were given.
    openFiles_.clear();
    return read(file, Director::getInstance()->getWindowSize());
}

Node* OldSceneReader::read(const std::string& name, Size container) {
    // Each file gets a new manager, and root_ is cleared so that readNode takes the first node it
    // makes as the root.
    manager_ = createObject<CCBAnimationManager>();
    manager_->rootContainerSize_ = container;
    root_ = nullptr;

    const std::string path = FileUtils::getInstance()->fullPath(name);
    const Data data = FileUtils::getInstance()->readBytes(path);
    LumoraInfo::ZubFile file;
    // A file that is already open would nest itself without end. If A nests B and B nests A, the
    // list holds A and B when A comes up again, and that second A counts as damaged. Full paths
    // are compared, so that different names for one file still match.
    const bool nestsItself = std::find(openFiles_.begin(), openFiles_.end(), path) != openFiles_.end();
    {
        // Keeps protobuf from logging its own messages about a broken file. The block ends the
        // silence before any nodes are read.
        const google::protobuf::LogSilencer silence;
        damaged_ = nestsItself || data.isNull() || !file.ParseFromArray(data.bytes(), int(data.size()));
    }
    Node* root = nullptr;
    if (!damaged_) {
        openFiles_.push_back(path);
        // readText needs file_, which points to a local message. So it is set just for the time of
        // reading and cleared before the message goes away.
        file_ = &file;
        readSequences();
        root = readNode(file.root(), nullptr);
        file_ = nullptr;
        openFiles_.pop_back();
    }
    // Damage may show up only after the root has been made, for example through a bad text index
    // in one of its properties. So a root alone does not mean success.
    if (root && !damaged_) return root;
    logOnce((data.isNull() ? "No scene file " : "Damaged scene file ") + name);
    manager_.reset();
    return nullptr;
}

void OldSceneReader::readSequences() {
    for (const LumoraInfo::Sequences& message : file_->sequences()) {
        OldSceneSequence& sequence = manager_->sequences_.emplace_back();
        sequence.name = readText(message.name());
        sequence.id = message.sequenceid();
        sequence.chainedId = message.chainedsequenceid();
        sequence.duration = message.duration();
        for (const LumoraInfo::SoundKeyframe& sound : message.soundkeyframes())
            sequence.sounds.push_back({sound.time(), readText(sound.name())});
    }
    // The id is only stored here. For a nested scene makeNestedScene starts this timeline, while
    // for the outermost file that is left to the caller.
    manager_->autoPlayId_ = file_->autoplaysequenceid();
}

// ---- Nodes

Node* OldSceneReader::readNode(const LumoraInfo::Node& message, const Node* parent) {
    const std::string className = readText(message.classname());
    if (damaged_) return nullptr;
    const bool isNested = className == nestedClass;
    const Piece piece = isNested ? makeNestedScene(message, parent) : makeNode(className, message);
    Node* const node = piece.node;
    // A node of an unknown class is left out together with its children, and the rest of the file
    // is still read. After a damaged nested scene damaged_ is set as well, which ends the reading.
    if (!node) return nullptr;
    // A node is made before its children are read, so the first one is the root. Its piece is kept
    // because the file around a nested scene sets further properties through the same loader.
    if (!root_) {
        root_ = node;
        node->setUserObject(manager_);
        manager_->root_ = node;
        rootPiece_ = piece;
    }
    if (EngineConfig::getOpacityCCBEnable()) node->setCascadeOpacityEnabled(true);
    if (EngineConfig::getColorCCBEnable()) node->setCascadeColorEnabled(true);

    // Timelines must be read before the properties: readProperty stores base values only for
    // properties that it finds in the manager's animated nodes.
    readAnimations(message, node);
    // The root gets the node before the node's properties are set and its children exist.
    assignMember(message, node);
    for (const LumoraInfo::Property& property : message.properties()) {
        // The nested file has already set the other properties of its root, so just those that
        // place the scene are taken from here.
        if (!isNested || placeProperties.contains(readText(property.name())))
            readProperty(property, node, parent, piece.loader);
    }
    for (const LumoraInfo::Property& property : message.extraproperties()) {
        // For a nested scene, only names that its own root lists among its additional properties
        // may be set from outside.
        if (!isNested || piece.openProperties.contains(readText(property.name())))
            readProperty(property, node, parent, piece.loader);
    }
    // A child is added only once everything below it has been read. A null child without damage is
    // skipped, while damage stops the reading at each level up to the root.
    for (const LumoraInfo::Node& childMessage : message.children()) {
        Node* const child = readNode(childMessage, node);
        if (damaged_) return nullptr;
        if (child) node->addChild(child);
    }
    // The root of a nested scene has already been told by the reader of its own file, so it is not
    // told twice.
    if (auto* const listener = dynamic_cast<OldSceneNodeListener*>(node); listener && !isNested)
        listener->onNodeLoaded(node, piece.loader);
    return node;
}

OldSceneReader::Piece OldSceneReader::makeNode(const std::string& className,
                                               const LumoraInfo::Node& message) {
    OldSceneLoader* loader = library_->getLoader(className);
    // The fallback class is used when the library has no loader for the first. Its name is read
    // only then, so a bad index for it does no damage while the first class is known.
    if (!loader) loader = library_->getLoader(readText(message.fallbackclassname()));
    Node* const node = loader ? loader->createNode() : nullptr;
    if (!node) logOnce("Older scene files cannot hold the class " + className);
    Piece piece{node, loader, {}};
    // These names matter only if this node turns out to be the root of a nested scene.
    for (const LumoraInfo::Property& property : message.extraproperties())
        piece.openProperties.insert(readText(property.name()));
    return piece;
}

// Reads a nested scene. The file around it says where the scene's root is placed, so the root loses the
// position, rotation, scale, tag and visibility that the nested file has given it.
OldSceneReader::Piece OldSceneReader::makeNestedScene(const LumoraInfo::Node& message, const Node* parent) {
    // A separate reader is needed because this one is still in the middle of its own file. It gets
    // a copy of the open files to notice scenes that nest each other.
    OldSceneReader nested(library_);
    nested.openFiles_ = openFiles_;
    Node* const node = nested.read(findNestedFile(message), getContainerSize(parent));
    if (!node) {
        // A nested scene that cannot be read makes the file around it fail too, and so on
        // outwards.
        damaged_ = true;
        return {};
    }
    nested.manager_->runAnimations(nested.manager_->getAutoPlaySequenceId());
    // readNode sets these again from the outer file. A value that the outer file leaves out thus
    // stays neutral instead of coming from the nested file.
    node->setPosition({});
    node->setRotation(0);
    node->setScale(1);
    node->setTag(-1);
    node->setVisible(true);
    return nested.rootPiece_;
}

Size OldSceneReader::getContainerSize(const Node* parent) const {
    // The root has no parent, so it is placed within the size given to read: the window for the
    // outermost file, the surrounding node's content size for a nested one.
    return parent ? parent->getContentSize() : manager_->rootContainerSize_;
}

std::string OldSceneReader::findNestedFile(const LumoraInfo::Node& message) {
    for (const LumoraInfo::Property& property : message.properties()) {
        if (typeOf(property.type()) != PropertyType::ZUBFile) continue;
        const std::string name = readText(property.value().intvalue());
        const auto* const files = FileUtils::getInstance();
        if (files->fileExists(name)) return name;

        // The name may still have the suffix of the file that the nested scene was made from. So the suffix
        // of the file around the scene is tried as well.
        const auto suffixOf = [](const std::string& file) {
            const size_t dot = file.rfind('.');
            // A dot counts only in the last part of the path. "a.b/menu" has no suffix, as a slash
            // follows the dot.
            return dot == std::string::npos || file.find('/', dot) != std::string::npos ? ""
                                                                                        : file.substr(dot);
        };
        const std::string stem = name.substr(0, name.size() - suffixOf(name).size());
        // For the name "ui/box.src" in the file "main.bin" this tries "ui/box.bin". If that is
        // missing too, the first name is returned, so the log line shows the name that the scene
        // file gives.
        const std::string sibling = stem + suffixOf(openFiles_.back());
        return files->fileExists(sibling) ? sibling : name;
    }
    return {};
}

void OldSceneReader::assignMember(const LumoraInfo::Node& message, Node* node) {
    Ref* const target = findTarget(message.membervarassignmenttype());
    if (auto* const assigner = dynamic_cast<OldSceneMemberAssigner*>(target))
        assigner->onAssignMember(target, readText(message.membervarassignmentname()), node);
}

Ref* OldSceneReader::findTarget(int target) const {
    // Only 1 selects a target. It is the root of the file being read, not that of a file around
    // it.
    return target == 1 ? root_ : nullptr;
}

// ---- Properties

void OldSceneReader::readProperty(const LumoraInfo::Property& property, Node* node, const Node* parent,
                                  OldSceneLoader* loader) {
    const std::string name = readText(property.name());
    const PropertyType type = typeOf(property.type());
    const auto animated = manager_->nodes_.find(node);
    // An animated property is set on the node like others, but its value is also kept as the base
    // value for timelines. A base position keeps its corner and units, in the form made by
    // readValue.
    if (animated != manager_->nodes_.end() && animated->second.animates(name)) {
        OldSceneKeyframe& base = animated->second.baseValues[name];
        base.value = readValue(property.value(), type, false);
        base.object = readFrame(property.value(), type);
    }
    const OldSceneValue value(property.value(), *this, getContainerSize(parent));
    // An unknown property is only logged and does not make the file count as damaged.
    if (!loader->setProperty(node, name, type, value)) logOnce("Unexpected property: '" + name + "'!");
}

void OldSceneReader::readAnimations(const LumoraInfo::Node& message, Node* node) {
    if (message.animatedproperties().empty()) return;
    CCBAnimationManager::AnimatedNode& animated = manager_->nodes_[node];
    animated.node = node;
    for (const LumoraInfo::SequencePropertyMap& sequence : message.animatedproperties()) {
        OldSceneAnimatedProperties properties;
        for (const LumoraInfo::SequenceProperty& property : sequence.properties()) {
            OldSceneKeyframes& keyframes = properties[readText(property.name())];
            // If a property occurs twice in one sequence, the later keyframes replace the earlier
            // ones instead of joining them.
            keyframes.clear();
            for (const LumoraInfo::Keyframe& keyframe : property.keyframes())
                keyframes.push_back(readKeyframe(keyframe, typeOf(property.type())));
        }
        animated.sequences[sequence.sequenceid()] = std::move(properties);
    }
}

OldSceneKeyframe OldSceneReader::readKeyframe(const LumoraInfo::Keyframe& message, PropertyType type) {
    OldSceneKeyframe keyframe;
    keyframe.time = message.time();
    keyframe.value = readValue(message.value(), type, true);
    keyframe.object = readFrame(message.value(), type);
    keyframe.easing = static_cast<LumoraInfo::EasingType>(message.easing().type());
    const LumoraInfo::EasingOpt& options = message.easing().opt();
    // This easing takes four numbers. For the others only the first option is set.
    if (keyframe.easing == LumoraInfo::EasingType::BezierByTime) {
        const LumoraInfo::Easing4fOpt& four = options.easing4fopt();
        keyframe.easingOptions = {four.x1(), four.y1(), four.x2(), four.y2()};
    } else {
        keyframe.easingOptions[0] = options.easing1fopt().param();
    }
    for (const LumoraInfo::Vec2& point : message.equalpoints())
        keyframe.path.emplace_back(point.x(), point.y());
    return keyframe;
}

// Converts a value to the form that timelines use. Returns null for types of properties that timelines cannot
// change.
Value OldSceneReader::readValue(const LumoraInfo::Value& value, PropertyType type, bool inKeyframe) {
    const auto pair = [&value] {
        return Value(ValueVector{Value(value.vec2().x()), Value(value.vec2().y())});
    };
    switch (type) {
        case PropertyType::Position: {
            // Keyframes hold a position as a plain pair, while the node's own position also has a
            // corner and units, packed into a third number.
            if (inKeyframe) return pair();
            const LumoraInfo::Position& position = value.position();
            return Value(
                ValueVector{Value(position.x()), Value(position.y()), Value(positionTypeOf(position))});
        }
        case PropertyType::Point:
        case PropertyType::ScaleLock:
        case PropertyType::FloatVar:
        case PropertyType::FloatXY:
            return pair();
        case PropertyType::Degrees:
            return Value(value.floatvalue());
        case PropertyType::Check:
            return Value(value.boolvalue());
        case PropertyType::SpriteFrame:
            return Value(ValueVector{Value(readText(value.spriteframe().spritesheet())),
                                     Value(readText(value.spriteframe().spritefile()))});
        case PropertyType::Byte:
        case PropertyType::Animation:
        case PropertyType::KeyframeInteger:
            return Value(value.intvalue());
        case PropertyType::Color3:
            return Value(ValueMap{{"r", Value::byte(value.color3().r())},
                                  {"g", Value::byte(value.color3().g())},
                                  {"b", Value::byte(value.color3().b())}});
        case PropertyType::Text:
            // Texts are stored as indices into the file's string cache.
            return Value(readText(value.intvalue()));
        default:
            return {};
    }
}

SpriteFrame* OldSceneReader::readFrame(const LumoraInfo::Value& value, PropertyType type) {
    if (type != PropertyType::SpriteFrame) return nullptr;
    return findFrame(readText(value.spriteframe().spritesheet()), readText(value.spriteframe().spritefile()));
}

// ---- Texts and pictures

std::string OldSceneReader::readText(int index) {
    // With three strings in the cache, 0 to 2 are valid. Another index marks the file as damaged
    // and gives an empty text, so callers can go on until the next check of damaged_. Call this
    // only while file_ is set.
    if (index >= 0 && index < file_->stringcache_size()) return file_->stringcache(index);
    damaged_ = true;
    return {};
}

SpriteFrame* OldSceneReader::findFrame(const std::string& sheet, const std::string& name) {
    if (name.empty()) return nullptr;
    auto* const frames = SpriteFrameCache::getInstance();
    // Without a sheet, or when sheets are to be ignored, a loaded frame of this name is taken from
    // whichever sheet has it.
    if (sheet.empty() || EngineConfig::getIgnoreCCBPath()) {
        if (SpriteFrame* const known = frames->find(name)) return known;
    }
    auto* const textures = TextureCache::getInstance();
    // No loaded frame has this name, so it is taken as the name of a picture file.
    if (sheet.empty()) return SpriteFrame::create(textures->load(name));
    if (!frames->hasSheet(sheet)) frames->addSheet(sheet);
    // Adding the sheet may have failed, so it is checked again. The search covers this sheet
    // alone, since other sheets may have a frame of the same name.
    if (SpriteFrame* const frame = frames->hasSheet(sheet) ? frames->findIn(name, {sheet}) : nullptr)
        return frame;
    // The configured substitute picture is used when the sheet or the frame is missing.
    const std::string substitute = EngineConfig::getDefaultEmptyPic();
    return substitute.empty() ? nullptr : SpriteFrame::create(textures->load(substitute));
}

}  // namespace engine
