#pragma once

#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/RefMap.h"
#include "engine/base/Value.h"
#include "engine/drawing/LogOnce.h"
#include "engine/files/Data.h"
#include "lumora/reader/NodeLoaderLibrary.h"
#include "lumora/timelines/AbsolutePosition.h"
#include "lumora/timelines/SceneOwner.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "sceneformat/SceneFile.pb.h"

namespace engine {
class Scene;
class SpriteFrame;
}  // namespace engine

namespace lumora {

class ZUBFile;

// Thrown when a scene file cannot be read at all. The outermost read catches it, logs it and returns null.
class LoadError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Builds the node tree of one scene file, with its timelines, and binds it to its owner. A reader can be used
// only once. The file says which member variables receive its nodes and which handlers receive its events,
// and whether its root or its owner has them. That object is asked first, then `assigner` for members and
// `resolver` for handlers. `assigner`, `resolver` and `listener` may be null.
class ZUBReader : public engine::Ref, public CachedStrings {
public:
    // The timeline players of all files that were read. The key is the root of the file.
    using AnimationManagers = engine::RefMap<engine::Node*, ZUBAnimationManager*>;
    using ZintraManagers = engine::RefMap<engine::Node*, ZintraZubManager*>;
    using FrameNames = std::map<std::string, std::vector<std::string>>;
    using TargetType = LumoraInfo::TargetType;

    explicit ZUBReader(NodeLoaderLibrary* library = nullptr, ZUBMemberVariableAssigner* assigner = nullptr,
                       ZUBSelectorResolver* resolver = nullptr, NodeLoaderListener* listener = nullptr);

    // ---- Reading. The functions return null if the file is missing or cannot be read. The root of the file,
    // and of each nested file, gets its timeline player as user object, and the timeline that the file plays
    // first is started.

    // Reads a scene file and returns its root, which is laid out in `container`. ".lumora" is added to a name
    // without any ".".
    engine::Node* readNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr,
                                        engine::Size container = getWindowSize());
    engine::Node* readNodeGraphFromData(const LumoraInfo::ZubFile& file, engine::Ref* owner,
                                        engine::Size container);
    engine::Scene* createSceneWithNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr,
                                                    engine::Size container = getWindowSize());

    // Reads the timelines and frame names of a file, but not its nodes.
    bool readFrameNamesFromFile(const std::string& name);
    const FrameNames& getBatchFrameNames() const { return frameNames_; }

    // ---- Settings, which are made before a file is read.

    // Sets the text that is put in front of the names of pictures, sheets and nested files.
    void setZUBRootPath(const std::string& path);
    const std::string& getZUBRootPath() const { return rootPath_; }

    // Sets the sprite sheets of the file. Frames are looked up in `plists` or, after a merge of sheets, in
    // `secondPlists`.
    void setPlist(const std::set<std::string>& plists, const std::set<std::string>& secondPlists);
    const std::set<std::string>& getPlists() const { return plists_; }

    // Positions and sizes in scene files are multiplied by this factor, percentages are not. Set it before
    // scenes are opened: their timelines use it whenever they play.
    static float getResolutionScale() { return resolutionScale; }
    static void setResolutionScale(float scale) { resolutionScale = scale; }

    // Returns the bytes of a file and keeps them for later calls. Returns null if the file cannot be read.
    static std::shared_ptr<const engine::Data> getBytesFromZUBFileByName(const std::string& name);
    static void releaseAllZUBFileCache() { fileBytes_.clear(); }

    // Returns the name without its last "." and what follows that.
    static std::string deletePathExtension(const std::string& name) {
        return name.substr(0, name.rfind('.'));
    }

    // ---- The file that is being read.

    ZUBAnimationManager* getAnimationManager() const { return animationManager_; }
    const AnimationManagers& getAnimationManagers() const { return load_->animationManagers; }
    engine::Ref* getOwner() const { return owner_; }

    // Returns the manager of this file's trees. Returns null if neither this file nor one that was read
    // before it has trees.
    ZintraZubManager* getZintraZubManager() const { return zintraManager_; }

    // Returns the managers of all files with trees. The key is the root of the file.
    std::shared_ptr<const ZintraManagers> getZintraZubManagerMapPtr() const {
        return {load_, &load_->zintraManagers};
    }
    bool isZintraNode() const { return file_ && file_->zintra().hastrees(); }

    // ---- What the file expects of its owner: the names of members, the names of handlers, and the nodes and
    // control events that call the handlers. All lists are in the order of the file. The timeline player has
    // such lists for the root.

    void addOwnerOutletName(const std::string& name) { ownerOutletNames_.emplace_back(name); }
    const engine::ValueVector& getOwnerOutletNames() const { return ownerOutletNames_; }
    void addOwnerOutletNode(engine::Node* node) {
        if (node) ownerOutletNodes_.pushBack(node);
    }
    const engine::RefVector<engine::Node*>& getOwnerOutletNodes() const { return ownerOutletNodes_; }
    void addOwnerCallbackName(const std::string& name) { ownerCallbackNames_.emplace_back(name); }
    const engine::ValueVector& getOwnerCallbackNames() const { return ownerCallbackNames_; }
    void addOwnerCallbackNode(engine::Node* node) {
        if (node) ownerCallbackNodes_.pushBack(node);
    }
    const engine::RefVector<engine::Node*>& getOwnerCallbackNodes() const { return ownerCallbackNodes_; }
    void addOwnerCallbackControlEvents(int events) { ownerCallbackControlEvents_.emplace_back(events); }
    const engine::ValueVector& getOwnerCallbackControlEvents() const { return ownerCallbackControlEvents_; }
    void addDocumentCallbackName(const std::string& name) {
        animationManager_->addDocumentCallbackName(name);
    }
    void addDocumentCallbackNode(engine::Node* node) { animationManager_->addDocumentCallbackNode(node); }
    void addDocumentCallbackControlEvents(int events) {
        animationManager_->addDocumentCallbackControlEvents(events);
    }

    // ---- Functions for node loaders.

    const std::string& readCachedString(int index) const override;

    // Looks for a frame in the cache, then in its sheet. If `sheet` is empty, looks for a picture file
    // instead. If nothing is found, returns the default picture with `useDefault`, otherwise null.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault) const {
        return animationManager_->getSpriteFrameByName(frame, sheet, useDefault);
    }

    // Returns the file's root or owner, as `type` says. Returns null for all other types.
    engine::Ref* getTarget(TargetType type) const;

    // Adds a handler to the lists of what the file expects of `target`. `events` is 0 if the node is not a
    // control.
    void addCallback(TargetType target, const std::string& name, engine::Node* node, int events);

    // Looks for a handler in the target, then in the resolver of this reader. Returns null if neither has it.
    template <class Selector>
    Selector resolveSelector(engine::Ref* target, const std::string& name,
                             Selector (ZUBSelectorResolver::*ask)(engine::Ref*, const std::string&)) const {
        auto* const own = dynamic_cast<ZUBSelectorResolver*>(target);
        Selector found = own ? (own->*ask)(target, name) : nullptr;
        if (!found && resolver_) found = (resolver_->*ask)(target, name);
        if (!found && own)
            engine::logOnce("Nobody has the handler " + name + " of scene " +
                            animationManager_->getZUBFileName());
        return found;
    }

    // Reads another scene file and returns its root, which has a timeline player of its own. Returns null if
    // the file is missing or cannot be read.
    engine::Node* readNestedFile(const std::string& name, engine::Node* parent, const std::string& zintraKey);

    bool isAnimated(const std::string& property) const { return animatedProperties_.contains(property); }

    // Allows scene files that nest this file to override a property of this file's root.
    void declareOverride(engine::Node* root, const std::string& property) {
        load_->overridable[root].insert(property);
    }
    bool mayOverride(engine::Node* root, const std::string& property) const {
        return load_->overridable[root].contains(property);
    }

private:
    // What the readers of a file and of all files nested in it share.
    struct Load {
        AnimationManagers animationManagers;
        ZintraManagers zintraManagers;
        std::map<engine::Node*, std::set<std::string>> overridable;
    };

    explicit ZUBReader(const ZUBReader& parent, const LumoraInfo::ZubFile& file);

    static engine::Size getWindowSize();

    // ---- Nodes.

    engine::Node* readFile(const std::string& zintraKey = {});
    engine::Node* readNodeGraph(engine::Node* parent, const LumoraInfo::Node& message);
    void setRootNodeForOrtherManger(engine::Node* node);
    engine::Node* replacePlaceholder(ZUBFile* placeholder, const LumoraInfo::Node& message);
    void assignZintraName(const LumoraInfo::Node& message, engine::Node* node);
    void assignZUBMemberVariable(const LumoraInfo::Node& message, engine::Node* node);
    void assignCustomProperty(const engine::ValueMap& properties, engine::Node* node);
    void playFirstTimeline();

    // ---- Names of pictures, and the manager of the behaviour trees.

    void readFrameNames();
    void readFileLumora(const std::string& zintraKey);
    void joinManagersAbove(const std::string& zintraKey);

    // ---- Timelines.

    void readSequences();
    void readCallbackKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readSoundKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readWiseKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readShakeKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readAnimatedProperties(engine::Node* node, const LumoraInfo::Node& message);
    ZUBKeyframe* readKeyframe(LumoraInfo::PropertyType type, const LumoraInfo::Keyframe& message);

    const ZUBReader* parent_ = nullptr;  // the reader of the outer file; null for the outermost file
    const LumoraInfo::ZubFile* file_ = nullptr;
    bool batch_ = false;
    FrameNames frameNames_;
    // The properties that timelines change on the node that is being read.
    std::set<std::string> animatedProperties_;
    std::set<std::string> plists_;
    std::string rootPath_;
    engine::RefPtr<engine::Ref> owner_;
    engine::ValueVector ownerOutletNames_, ownerCallbackNames_, ownerCallbackControlEvents_;
    engine::RefVector<engine::Node*> ownerOutletNodes_, ownerCallbackNodes_;
    engine::RefPtr<NodeLoaderLibrary> library_;
    ZUBMemberVariableAssigner* assigner_;
    ZUBSelectorResolver* resolver_;
    NodeLoaderListener* listener_;
    engine::RefPtr<ZUBAnimationManager> animationManager_;
    engine::RefPtr<ZintraZubManager> zintraManager_;
    std::shared_ptr<Load> load_ = std::make_shared<Load>();

    static inline std::map<std::string, std::shared_ptr<const engine::Data>> fileBytes_;
};

}  // namespace lumora
