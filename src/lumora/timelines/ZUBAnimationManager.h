#pragma once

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

// Plays the timelines of one scene file. The root of the file has this player as its user object. One
// timeline runs at a time, for all nodes of the file. Nodes, the owner and reference-counted listeners are
// held weakly, so they may be destroyed at any time.
class ZUBAnimationManager : public engine::Ref {
public:
    using Callback = std::function<void(engine::Node* root, AnimationCompleteType type)>;
    // What one timeline changes on a node. The keys are the names of properties.
    using Properties = std::map<std::string, engine::RefPtr<ZUBSequenceProperty>>;
    // What each timeline changes on a node. The keys are the ids of the timelines.
    using Timelines = std::map<int, Properties>;

    static ZUBAnimationManager* create() { return engine::createObject<ZUBAnimationManager>(); }
    ~ZUBAnimationManager() override;

    // Returns the player that is the node's user object, or null.
    static ZUBAnimationManager* fromNode(const engine::Node* node);

    // ---- Filled in by the reader.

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
    // Returns the sprite sheets in which nodes look up their frames again when sheets have been merged.
    const std::set<std::string>& getSecondPlists() const { return secondPlists_; }

    // Sets the size to which the position and size of a node without a parent refer. Other nodes use their
    // parent's content size.
    void setRootContainerSize(engine::Size size) { rootContainerSize_ = size; }
    engine::Size getRootContainerSize() const { return rootContainerSize_; }
    engine::Size getContainerSize(const engine::Node* parent) const;

    engine::RefVector<ZUBSequence*>& getSequences() { return sequences_; }
    void setSequences(engine::RefVector<ZUBSequence*> sequences) { sequences_ = std::move(sequences); }
    void setAutoPlaySequenceId(int id) { autoPlaySequenceId_ = id; }
    // The id of the timeline that starts by itself, or -1.
    int getAutoPlaySequenceId() const { return autoPlaySequenceId_; }

    void addNode(engine::Node* node, const Timelines& timelines);
    void setBaseValue(const engine::Value& value, engine::Node* node, const std::string& property);
    const engine::Value& getBaseValue(const engine::Node* node, const std::string& property) const;
    void setObject(engine::Ref* object, engine::Node* node, const std::string& property);
    engine::Ref* getObject(const engine::Node* node, const std::string& property) const;
    void addSpriteFrameForNode(engine::Node* node, const std::string& property, const std::string& frame,
                               const std::string& sheet);
    void addDisplayFrameKeykframe(ZUBKeyframe* keyframe) { displayFrames_.pushBack(keyframe); }

    // ---- What the file expects of its root: the names of members, the names of handlers, and the nodes and
    // control events that call the handlers. All lists are in the order of the file. A node that was
    // destroyed is null.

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

    // Moves the animations of `from` to `to`: timelines then animate `to` in place of `from`.
    void moveAnimationsFromNode(engine::Node* from, engine::Node* to);

    // Returns the animated nodes in the order of the file, without those that were destroyed.
    std::vector<engine::Node*> getAnimatedNodes() const;
    const Timelines& getTimelines(const engine::Node* node) const;

    // ---- Timelines by name. If two timelines have the same name, the first one is used.

    int getSequenceId(const std::string& name) const;  // the timeline's id; -1 for an unknown name
    ZUBSequence* getSequence(int id) const;
    float getSequenceDuration(const std::string& name) const;  // length in seconds; 0 for an unknown name
    std::string getRunningSequenceName() const;  // the name of the running timeline; empty if none runs
    const std::string& getLastCompletedSequenceName() const { return lastCompletedSequenceName_; }

    // ---- Playing. A timeline that is already running is stopped first, and its end is reported. With an
    // unknown name nothing happens. With an unknown id the nodes are shown as they were loaded, and the
    // listener is told at once that the timeline was stopped. The listener is told the same if the root has
    // been destroyed.

    // Plays a timeline after a delay of `tween` seconds. Callbacks, sounds and vibration are not delayed.
    void runAnimationsForSequenceIdTweenDuration(int id, float tween, const Callback& callback,
                                                 ZUBAnimationManagerDelegate* listener);
    void runAnimationsForSequenceNamedTweenDuration(const std::string& name, float tween,
                                                    const Callback& callback);
    void runAnimationsForSequenceNamed(const std::string& name) { runAnimations(name); }
    void runAnimations(const std::string& name, float tween = 0);
    void runAnimations(int id, float tween);
    void runAnimationsWithTag(int id, int tag);
    void runAnimationsWithListen(int id, ZUBAnimationManagerDelegate* listener);

    // Shows the first frame of a timeline without playing it. -1 shows the nodes as they were loaded.
    void refreshStatusOnFirstFream(int id, float tween);
    void stopAllNodeAction();

    // Returns the id of the timeline to play when another file asks for `id`. -1 and -2 stand for the
    // timeline that this file plays first.
    int resolveSequenceId(int id) const { return id == -1 || id == -2 ? autoPlaySequenceId_ : id; }

    // How fast timelines change properties; 1 is normal. Callbacks, sounds and the end of a timeline keep
    // their times.
    float getAnimationSpeed() const { return speed_; }
    void setAnimationSpeed(float speed) { speed_ = speed; }  // sets the speed of timelines that start later
    // Sets the speed of the running timeline and of all later ones. Timelines that are running in nested
    // files get this speed, too.
    void updateSpeed(float speed);

    // Sets the object that is told when timelines end. If the root implements the interface, the root is told
    // instead. The delegate is retained if it is a `Ref` other than the root.
    void setDelegate(ZUBAnimationManagerDelegate* delegate);
    ZUBAnimationManagerDelegate* getDelegate() const { return delegate_; }

    // `setAnimationCompletedCallback` and `setCallFunc` store a function that is never called. The end of a
    // timeline is reported to the callback with which it was started, the delegate and the listener.
    void setAnimationCompletedCallback(engine::Ref* target, void (engine::Ref::*callback)());
    void setCallFunc(engine::CallFunc* action, const std::string& name);

    // Returns an action that animates a single node as the timeline does, with all positions moved by
    // `offset`. Properties with a single keyframe are left out. Returns null if the timeline does not animate
    // the node.
    engine::FiniteAction* getNodeAniByName(const std::string& name, engine::Node* node, engine::Vec2 offset);

    // ---- Sprite frames.

    // Looks for a frame in the cache, then in its sheet. If `sheet` is empty, looks for a picture file
    // instead. If nothing is found, returns the default picture with `useDefault`, otherwise null.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault) const;
    void resetSpriteFrameOfAllChildrenAnimtion();  // looks up all frames again, after sheets have changed

private:
    struct FramePath {
        std::string frame, sheet;
    };

    // What the file animates on one node, and the values that the node was loaded with.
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

    // ---- Ends of timelines, and their reports.

    using Report = void (ZUBAnimationManagerDelegate::*)(const std::string& name, int sequenceId, int tag);
    void tell(const Run& run, std::initializer_list<Report> reports, int tag) const;
    void stopRootActions();
    void stopRootNodeAction();
    void sequenceCompleted();
    void playNext(int id, const Callback& callback, float late);
    float dropMissedRounds(int id, float late) const;

    // ---- Steps of starting a timeline.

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
    std::vector<std::shared_ptr<AnimatedNode>> animatedNodes_;  // sorted as the nodes are in the file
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

    Run run_;  // the running timeline; `sequence` is null if none runs
    // The actions that run on the root: first those for callbacks, sounds and vibration, then the one that
    // ends the timeline.
    engine::RefVector<engine::Action*> rootActions_;
    bool starting_ = false;  // whether a timeline is being started
    int previousTag_ = 0, currentTag_ = 0;
    std::string lastCompletedSequenceName_;
};

}  // namespace lumora
