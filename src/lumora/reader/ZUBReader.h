#pragma once
// Builds the node tree of a scene file, with its timelines, and binds it to its owner.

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

// Gives up the whole read. It never leaves the outermost one, which logs it and has no scene.
class LoadError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Reads one file, once. Names of members and handlers are resolved by the object that the file names, its
// root or the owner, and after that by the three interfaces given here; each may be null.
class ZUBReader : public engine::Ref, public CachedStrings {
public:
    using AnimationManagers = engine::RefMap<engine::Node*, ZUBAnimationManager*>;  // by root of a file
    using ZintraManagers = engine::RefMap<engine::Node*, ZintraZubManager*>;
    using FrameNames = std::map<std::string, std::vector<std::string>>;
    using TargetType = LumoraInfo::TargetType;

    explicit ZUBReader(NodeLoaderLibrary* library = nullptr, ZUBMemberVariableAssigner* assigner = nullptr,
                       ZUBSelectorResolver* resolver = nullptr, NodeLoaderListener* listener = nullptr);

    // ---- Reading. Null when there is no such file or it cannot be read. Every root of a file carries its
    // timeline player as user object, and its first timeline runs.

    // A name without any "." gets ".lumora". The container is what the root is laid out in.
    engine::Node* readNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr,
                                        engine::Size container = getWindowSize());
    engine::Node* readNodeGraphFromData(const LumoraInfo::ZubFile& file, engine::Ref* owner,
                                        engine::Size container);
    engine::Scene* createSceneWithNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr,
                                                    engine::Size container = getWindowSize());

    // Timelines and frame names of a file, without its nodes.
    bool readFrameNamesFromFile(const std::string& name);
    const FrameNames& getBatchFrameNames() const { return frameNames_; }

    // ---- Settings, before a file is read.
    void setZUBRootPath(const std::string& path);  // in front of pictures, sheets and nested files
    const std::string& getZUBRootPath() const { return rootPath_; }

    // Sheets in which frames are looked for, and those that are after a merge.
    void setPlist(const std::set<std::string>& plists, const std::set<std::string>& secondPlists);
    const std::set<std::string>& getPlists() const { return plists_; }

    // Multiplies the lengths of all files read from now on; percentages stay.
    static float getResolutionScale() { return resolutionScale; }
    static void setResolutionScale(float scale) { resolutionScale = scale; }

    // The bytes of a file, kept for the next caller. Null for one that cannot be read.
    static std::shared_ptr<const engine::Data> getBytesFromZUBFileByName(const std::string& name);
    static void releaseAllZUBFileCache() { fileBytes_.clear(); }

    // What stands before the last ".", or the whole name.
    static std::string deletePathExtension(const std::string& name) {
        return name.substr(0, name.rfind('.'));
    }

    // ---- The file being read.
    ZUBAnimationManager* getAnimationManager() const { return animationManager_; }
    const AnimationManagers& getAnimationManagers() const { return load_->animationManagers; }
    engine::Ref* getOwner() const { return owner_; }

    // The trees' manager of this file, null when neither it nor a file above has trees; and all managers of
    // files with trees.
    ZintraZubManager* getZintraZubManager() const { return zintraManager_; }
    std::shared_ptr<const ZintraManagers> getZintraZubManagerMapPtr() const {
        return {load_, &load_->zintraManagers};
    }
    bool isZintraNode() const { return file_ && file_->zintra().hastrees(); }

    // What the file names for its owner, in the order of the file: members, and handlers with the nodes and
    // the control events that call them. The timeline player has the same for the root.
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

    // ---- For loaders.
    const std::string& readCachedString(int index) const override;

    // From the cache, a sheet or a picture of its own; else the default picture, if wanted; else null.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault) const {
        return animationManager_->getSpriteFrameByName(frame, sheet, useDefault);
    }

    // Null for all but the root and the owner.
    engine::Ref* getTarget(TargetType type) const;

    // Enters a handler in the lists of its target. The events are 0 for a node that is no control.
    void addCallback(TargetType target, const std::string& name, engine::Node* node, int events);

    // Asks the target, then the resolver of this reader.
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

    // The root of another file, complete, with a player of its own. Null when there is no such file.
    engine::Node* readNestedFile(const std::string& name, engine::Node* parent, const std::string& zintraKey);

    // For a node that cannot do without such a root.
    LoadError createNestedFileError(const LumoraInfo::Node& message) const;

    bool isAnimated(const std::string& property) const { return animatedProperties_.contains(property); }

    // Files that nest a file may override what its root has declared.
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

    // ---- The tree.
    engine::Node* readFile(const std::string& zintraKey = {});
    engine::Node* readNodeGraph(engine::Node* parent, const LumoraInfo::Node& message);
    void setRootNodeForOrtherManger(engine::Node* node);
    engine::Node* replacePlaceholder(ZUBFile* placeholder, const LumoraInfo::Node& message);
    void assignZintraName(const LumoraInfo::Node& message, engine::Node* node);
    void assignZUBMemberVariable(const LumoraInfo::Node& message, engine::Node* node);
    void assignCustomProperty(const engine::ValueMap& properties, engine::Node* node);
    void playFirstTimeline();

    // ---- Other blocks of the file.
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

    const ZUBReader* parent_ = nullptr;  // of a nested file
    const LumoraInfo::ZubFile* file_ = nullptr;
    bool batch_ = false;
    FrameNames frameNames_;
    std::set<std::string> animatedProperties_;  // of the node being read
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
