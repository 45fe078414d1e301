#pragma once
// Plays the timelines of one loaded scene file.

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/RefMap.h"
#include "engine/base/RefVector.h"
#include "engine/base/Value.h"
#include "engine/base/WeakListener.h"
#include "engine/scene/Node.h"
#include "lumora/timelines/ZUBAnimationManagerDelegate.h"
#include "lumora/timelines/ZUBSequence.h"

namespace engine {
class CallFunc;
class SpriteFrame;
}  // namespace engine

namespace lumora {

enum class AnimationCompleteType { PLAY_NEXT, COMPLETED, STOPPED };

// The user object of the file's root. One timeline runs at a time, over the whole tree of the file. Nodes,
// the owner and counted listeners may go at any time: they are held weakly.
class ZUBAnimationManager : public engine::Ref {
public:
    using Callback = std::function<void(engine::Node* root, AnimationCompleteType type)>;
    using Properties = std::map<std::string, engine::RefPtr<ZUBSequenceProperty>>;  // by name
    using Timelines = std::map<int, Properties>;                                    // by timeline id

    static ZUBAnimationManager* create() { return engine::createObject<ZUBAnimationManager>(); }
    ~ZUBAnimationManager() override;
    bool init() { return true; }

    // The player in the node's user object, or null.
    static ZUBAnimationManager* fromNode(const engine::Node* node);

    // ---- What the reader fills in.
    void setRootNode(engine::Node* root) { root_ = root; }
    engine::Node* getRootNode() const { return root_; }
    void setOwner(engine::Ref* owner) { owner_ = owner; }
    engine::Ref* getOwner() const { return owner_; }
    void setZUBFileName(const std::string& name) { fileName_ = name; }
    const std::string& getZUBFileName() const { return fileName_; }
    void setZUBRootPath(const std::string& path) { rootPath_ = path; }
    void setReaderPlist(const std::set<std::string>& plists, const std::set<std::string>& secondPlists) {
        plists_ = plists;
        secondPlists_ = secondPlists;
    }
    const std::set<std::string>& getSecondPlists() const { return secondPlists_; }  // for merged sheets

    // Stands in for the parent's content size where there is no parent.
    void setRootContainerSize(engine::Size size) { rootContainerSize_ = size; }
    engine::Size getRootContainerSize() const { return rootContainerSize_; }
    engine::Size getContainerSize(const engine::Node* parent) const;

    engine::RefVector<ZUBSequence*>& getSequences() { return sequences_; }
    void setSequences(engine::RefVector<ZUBSequence*> sequences) { sequences_ = std::move(sequences); }
    void setAutoPlaySequenceId(int id) { autoPlaySequenceId_ = id; }
    int getAutoPlaySequenceId() const { return autoPlaySequenceId_; }  // -1: none

    void addNode(engine::Node* node, const Timelines& timelines);
    void setBaseValue(const engine::Value& value, engine::Node* node, const std::string& property);
    const engine::Value& getBaseValue(const engine::Node* node, const std::string& property) const;
    void setObject(engine::Ref* object, engine::Node* node, const std::string& property);
    engine::Ref* getObject(const engine::Node* node, const std::string& property) const;
    void addSpriteFrameForNode(engine::Node* node, const std::string& property, const std::string& frame,
                               const std::string& sheet);
    void addDisplayFrameKeykframe(ZUBKeyframe* keyframe) { displayFrames_.pushBack(keyframe); }

    // What the file names for its root, in the order of the file: members, and handlers with the nodes and
    // the control events that call them. Null stands for a node that is gone.
    void setDocumentControllerName(const std::string& name) { documentControllerName_ = name; }
    const std::string& getDocumentControllerName() const { return documentControllerName_; }
    void addDocumentOutletName(const std::string& name) { documentOutletNames_.emplace_back(name); }
    const engine::ValueVector& getDocumentOutletNames() const { return documentOutletNames_; }
    void addDocumentOutletNode(engine::Node* node) { documentOutletNodes_.emplace_back(node); }
    std::vector<engine::Node*> getDocumentOutletNodes() const {
        return {documentOutletNodes_.begin(), documentOutletNodes_.end()};
    }
    void addDocumentCallbackName(const std::string& name) { documentCallbackNames_.emplace_back(name); }
    const engine::ValueVector& getDocumentCallbackNames() const { return documentCallbackNames_; }
    void addDocumentCallbackNode(engine::Node* node) { documentCallbackNodes_.emplace_back(node); }
    std::vector<engine::Node*> getDocumentCallbackNodes() const {
        return {documentCallbackNodes_.begin(), documentCallbackNodes_.end()};
    }
    void addDocumentCallbackControlEvents(int events) { documentCallbackControlEvents_.emplace_back(events); }
    const engine::ValueVector& getDocumentCallbackControlEvents() const {
        return documentCallbackControlEvents_;
    }

    // All that the file animates on one node goes to the other.
    void moveAnimationsFromNode(engine::Node* from, engine::Node* to);

    // In the order of the file, without those that are gone.
    std::vector<engine::Node*> getAnimatedNodes() const;
    const Timelines& getTimelines(const engine::Node* node) const;

    // ---- Timelines by name: of two with the same name the first counts.
    int getSequenceId(const std::string& name) const;  // -1: none
    ZUBSequence* getSequence(int id) const;
    float getSequenceDuration(const std::string& name) const;  // seconds; 0 for an unknown name
    std::string getRunningSequenceName() const;                // empty: none
    const std::string& getLastCompletedSequenceName() const { return lastCompletedSequenceName_; }

    // ---- Playing. What runs already is stopped, and that is reported, first. Unknown names do nothing. An
    // unknown id shows the loaded state, and its listener hears at once that it was stopped.

    // A tween keeps first frames, properties and the end waiting, but not the channels.
    void runAnimationsForSequenceIdTweenDuration(int id, float tween, const Callback& callback,
                                                 ZUBAnimationManagerDelegate* listener);
    void runAnimationsForSequenceNamedTweenDuration(const std::string& name, float tween,
                                                    const Callback& callback);
    void runAnimationsForSequenceNamed(const std::string& name) { runAnimations(name); }
    void runAnimations(const std::string& name, float tween = 0);
    void runAnimations(int id, float tween);
    void runAnimationsWithTag(int id, int tag);
    void runAnimationsWithListen(int id, ZUBAnimationManagerDelegate* listener);

    // Shows the first frame of a timeline, or the loaded state for -1, with nothing running.
    void refreshStatusOnFirstFream(int id, float tween);
    void stopAllNodeAction();

    // Other files name the first timeline of this one by -1 or -2.
    int resolveSequenceId(int id) const { return id == -1 || id == -2 ? autoPlaySequenceId_ : id; }

    // Speed of the properties; channels and the end keep their times.
    float getAnimationSpeed() const { return speed_; }
    void setAnimationSpeed(float speed) { speed_ = speed; }  // from the next run on
    void updateSpeed(float speed);                           // at once

    // Retained when it is a counted object. A root that implements the interface is told in its place.
    void setDelegate(ZUBAnimationManagerDelegate* delegate);
    ZUBAnimationManagerDelegate* getDelegate() const { return delegate_; }

    // Kept until they are replaced or the player goes, but never called: ends are told to the callback of a
    // run, to the delegate and to the listener.
    void setAnimationCompletedCallback(engine::Ref* target, void (engine::Ref::*callback)());
    void setCallFunc(engine::CallFunc* action, const std::string& name);

    // What a timeline does to one node, moved by an offset, as an action of its own; null when nothing.
    engine::FiniteAction* getNodeAniByName(const std::string& name, engine::Node* node, engine::Vec2 offset);

    // ---- Sprite frames: from the cache, a sheet or a picture of its own; else the default picture, if
    // wanted; else null.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault) const;
    void resetSpriteFrameOfAllChildrenAnimtion();  // takes all frames anew from the cache

private:
    struct FramePath {
        std::string frame, sheet;
    };

    // What the file animates on one node, and how that was when loaded.
    struct AnimatedNode {
        engine::WeakPtr<engine::Node> node;
        Timelines timelines;
        engine::ValueMap baseValues;
        engine::RefMap<std::string, engine::Ref*> objects;
        std::map<std::string, FramePath> frames;
    };

    struct Run {
        engine::RefPtr<ZUBSequence> sequence;
        Callback callback;
        engine::WeakListener<ZUBAnimationManagerDelegate> listener;
    };

    AnimatedNode& enter(engine::Node* node);
    const AnimatedNode& find(const engine::Node* node) const;

    // ---- Ends and their reports.
    using Report = void (ZUBAnimationManagerDelegate::*)(const std::string& name, int sequenceId, int tag);
    void tell(const Run& run, std::initializer_list<Report> reports, int tag) const;
    void stopRootActions();
    void stopRootNodeAction();
    void sequenceCompleted();
    void playNext(int id, const Callback& callback, float late);
    float dropMissedRounds(int id, float late) const;

    // ---- Steps of a start.
    bool start(const std::function<void()>& prepare);
    void resetAllChildrenAnimtion(int id, float tween, bool run);
    void setFirstFrame(engine::Node* node, const ZUBSequenceProperty& property, float tween);
    void setAnimatedProperty(const std::string& name, engine::Node* node, const engine::Value& value,
                             engine::Ref* object, float tween);
    void runAction(engine::Node* node, const ZUBSequenceProperty& property, float tween);
    engine::FiniteAction* actionForCallbackChannel(const ZUBSequenceProperty* channel) const;
    engine::FiniteAction* actionForSoundChannel(const ZUBSequenceProperty* channel) const;
    engine::FiniteAction* actionForWiseChannel(const ZUBSequenceProperty* channel) const;
    engine::FiniteAction* actionForShakeChannel(const ZUBSequenceProperty* channel) const;

    engine::WeakPtr<engine::Node> root_;
    engine::WeakPtr<engine::Ref> owner_;
    std::string fileName_, rootPath_;
    std::set<std::string> plists_, secondPlists_;
    engine::Size rootContainerSize_;

    engine::RefVector<ZUBSequence*> sequences_;
    int autoPlaySequenceId_ = 0;
    std::vector<std::shared_ptr<AnimatedNode>> animatedNodes_;  // in the order of the file
    std::unordered_map<const engine::Node*, std::shared_ptr<AnimatedNode>> byNode_;
    engine::RefVector<ZUBKeyframe*> displayFrames_;

    std::string documentControllerName_;
    engine::ValueVector documentOutletNames_, documentCallbackNames_, documentCallbackControlEvents_;
    std::vector<engine::WeakPtr<engine::Node>> documentOutletNodes_, documentCallbackNodes_;

    float speed_ = 1;
    ZUBAnimationManagerDelegate* delegate_ = nullptr;
    engine::RefPtr<engine::Ref> keptDelegate_;
    engine::RefPtr<engine::Ref> completedTarget_;
    void (engine::Ref::*completedCallback_)() = nullptr;
    engine::RefMap<std::string, engine::Ref*> callFuncs_;

    Run run_;                                         // without a sequence: none
    engine::RefVector<engine::Action*> rootActions_;  // of the last run: its channels, then its end
    bool starting_ = false;                           // another timeline is on its way
    int previousTag_ = 0, currentTag_ = 0;
    std::string lastCompletedSequenceName_;
};

}  // namespace lumora
