#pragma once
// Plays the timelines of one loaded scene file.

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"
#include "engine/base/Value.h"
#include "lumora/timelines/ZUBAnimationManagerDelegate.h"
#include "lumora/timelines/ZUBSequence.h"

namespace engine {
class CallFunc;
class Node;
class SpriteFrame;
}  // namespace engine

namespace lumora {

enum class AnimationCompleteType { PLAY_NEXT, COMPLETED, STOPPED };

// The user object of the file's root. One timeline runs at a time, over the whole tree of the file.
class ZUBAnimationManager : public engine::Ref {
public:
    using Callback = std::function<void(engine::Node* root, AnimationCompleteType type)>;
    using Properties = std::map<std::string, engine::RefPtr<ZUBSequenceProperty>>;  // by name
    using Timelines = std::map<int, Properties>;                                    // by timeline id

    static ZUBAnimationManager* create() { return engine::createObject<ZUBAnimationManager>(); }
    ~ZUBAnimationManager() override;
    bool init();

    // The player in the node's user object, or null.
    static ZUBAnimationManager* fromNode(const engine::Node* node);

    // ---- What the reader fills in. Root and owner are not retained.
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
    const engine::Value& getBaseValue(engine::Node* node, const std::string& property);
    void setObject(engine::Ref* object, engine::Node* node, const std::string& property);
    engine::Ref* getObject(engine::Node* node, const std::string& property) const;
    void addSpriteFrameForNode(engine::Node* node, const std::string& property, const std::string& frame,
                               const std::string& sheet);
    void addDisplayFrameKeykframe(ZUBKeyframe* keyframe);

    // All that the file animates on one node goes to the other.
    void moveAnimationsFromNode(engine::Node* from, engine::Node* to);

    // ---- Timelines by name: of two with the same name the first counts.
    int getSequenceId(const std::string& name) const;  // -1: none
    ZUBSequence* getSequence(int id) const;
    float getSequenceDuration(const std::string& name) const;  // seconds; 0 for an unknown name
    std::string getRunningSequenceName() const;                // empty: none
    const std::string& getLastCompletedSequenceName() const { return lastCompletedSequenceName_; }

    // ---- Playing. Names that the file lacks do nothing.
    void runAnimationsForSequenceIdTweenDuration(int id, float tween, const Callback& callback,
                                                 ZUBAnimationManagerDelegate* listener);
    void runAnimationsForSequenceNamedTweenDuration(const std::string& name, float tween,
                                                    const Callback& callback);
    void runAnimationsForSequenceNamed(const std::string& name);
    void runAnimations(const std::string& name, float tween = 0);
    void runAnimations(int id, float tween);
    void runAnimationsWithTag(int id, int tag);
    void runAnimationsWithListen(int id, ZUBAnimationManagerDelegate* listener);

    // Shows the first frame of a timeline, or the loaded state for -1, with nothing running.
    void refreshStatusOnFirstFream(int id, float tween);
    void stopAllNodeAction();

    // Speed of the properties; channels and the end keep their times.
    float getAnimationSpeed() const { return speed_; }
    void setAnimationSpeed(float speed) { speed_ = speed; }  // from the next run on
    void updateSpeed(float speed);                           // at once

    // Retained when it is a counted object. A root that implements the interface is told in its place.
    void setDelegate(ZUBAnimationManagerDelegate* delegate);
    ZUBAnimationManagerDelegate* getDelegate() const { return delegate_; }

    // What a timeline does to one node, moved by an offset, as an action of its own; null when nothing.
    engine::FiniteAction* getNodeAniByName(const std::string& name, engine::Node* node, engine::Vec2 offset);

    // ---- Sprite frames.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault);
    void resetSpriteFrameOfAllChildrenAnimtion();  // takes all frames anew from the cache

private:
    engine::Node* root_ = nullptr;
    engine::Ref* owner_ = nullptr;
    std::string fileName_, rootPath_;
    std::set<std::string> plists_, secondPlists_;
    engine::Size rootContainerSize_;
    engine::RefVector<ZUBSequence*> sequences_;
    int autoPlaySequenceId_ = 0;
    float speed_ = 1;
    ZUBAnimationManagerDelegate* delegate_ = nullptr;
    std::string lastCompletedSequenceName_;
};

}  // namespace lumora
