#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Value.h"
#include "engine/base/WeakPtr.h"
#include "engine/scene/Node.h"
#include "sceneformat/PropertyType.h"

namespace engine {

class CCBAnimationManagerDelegate;

struct OldSceneKeyframe {
    float time = 0;
    Value value;
    RefPtr<Ref> object;  // the sprite frame that `value` names; null for other properties
    // How the value moves to the next keyframe.
    LumoraInfo::EasingType easing = LumoraInfo::EasingType::Instant;
    std::array<float, 4> easingOptions{};
    // The points through which the position moves until the next keyframe, from the first to the last, in the
    // units of `value`. Empty for a straight way.
    std::vector<Vec2> path;
};
using OldSceneKeyframes = std::vector<OldSceneKeyframe>;  // the keyframes of one property, sorted by time
// The keyframes of each animated property of a node, by the property's name.
using OldSceneAnimatedProperties = std::map<std::string, OldSceneKeyframes>;

struct OldSceneSequence {
    struct Sound {
        float time;
        std::string file;
    };
    std::string name;
    int id = 0;
    int chainedId = -1;  // the sequence that starts when this one ends; -1: none
    float duration = 0;
    std::vector<Sound> sounds;
};

// Plays the timelines of a scene file of the older format. The root node of the file keeps the manager alive.
// The manager does not keep the nodes alive.
class CCBAnimationManager : public Ref {
public:
    CCBAnimationManager();

    // Returns the manager of the scene file whose root this node is; null for other nodes.
    static CCBAnimationManager* fromNode(const Node* node);

    int getSequenceId(const std::string& name) const;          // returns -1 for an unknown name
    float getSequenceDuration(const std::string& name) const;  // in seconds; 0 for an unknown name
    // Returns the id of the sequence that should play as soon as the file has been read; -1 when there is
    // none. The manager does not start it by itself.
    int getAutoPlaySequenceId() const { return autoPlayId_; }
    bool isRunningSequence() const;

    // Stops the running sequence and starts the one with this id. In the first `tween` seconds, properties
    // move to the values with which the new sequence begins. Properties that the new sequence does not
    // animate move to their base values. An unknown id changes nothing.
    void runAnimations(int id, float tween = 0);
    void runAnimations(const std::string& name, float tween = 0) {
        runAnimations(getSequenceId(name), tween);
    }

    // Sets the delegate, which is told each time a sequence has reached its end. The delegate may then start
    // another sequence or destroy the whole tree of nodes. The manager does not keep the delegate alive.
    void setDelegate(CCBAnimationManagerDelegate* delegate) { delegate_ = delegate; }

    // ---- For code that adds animated properties or reads timelines.

    // Returns the value that the scene file gives to an animated property. The property has this value in all
    // sequences that do not animate it. Returns null when no sequence animates the property. The value of
    // "position" is [x, y, type], where `type` is that of getAbsolutePosition.
    const Value& getBaseValue(const Node* node, const std::string& property) const;

    // Returns the properties of a node that a sequence animates, with their keyframes. Returns null when the
    // sequence does not animate the node.
    const OldSceneAnimatedProperties* getAnimatedProperties(const Node* node, int sequenceId) const;

    Size getRootContainerSize() const { return rootContainerSize_; }
    // Returns the content size of the node's parent. For a root without a parent, returns the size that the
    // scene was read for: the size of the window or, for a nested scene, of the node around it.
    Size getContainerSize(const Node* node) const;

    // Converts a position to points from the bottom left. `type` tells how the position is given. 0 to 3: in
    // points from the bottom left, top left, top right or bottom right corner. 4: in percent of `parentSize`.
    // 5: in scaled points. Other types: 8 + corner + 4 * PositionUnit of x + 16 * PositionUnit of y.
    static Vec2 getAbsolutePosition(Vec2 value, int type, Size parentSize);

    // Returns an action that runs `action` with this easing. A Sequence is returned unchanged. If the type is
    // unknown, logs that and returns `action` unchanged.
    static IntervalAction* getEaseAction(IntervalAction* action, LumoraInfo::EasingType type,
                                         const std::array<float, 4>& options);

    // A function that makes the action that leads from one keyframe to the next. `from` is null on the way to
    // the first keyframe.
    using ActionFactory = std::function<IntervalAction*(
        const OldSceneKeyframe* from, const OldSceneKeyframe& to, Node* node, float seconds)>;
    // Returns the action that leads a property from one keyframe to the next. Returns null, after a log line,
    // for a property without a factory.
    IntervalAction* getAction(const OldSceneKeyframe* from, const OldSceneKeyframe& to,
                              const std::string& property, Node* node) const;

    // Returns an action that animates the node as the sequence `name` does, but with all positions moved by
    // `offset`. Null when the sequence does not animate the node.
    FiniteAction* getNodeAniByName(const std::string& name, Node* node, Vec2 offset) const;

    // Lets the timelines of all scene files change this property, by the actions that the factory makes. A
    // later factory for the same property replaces an earlier one. A factory for "position" is never used.
    static void addActionFactory(const std::string& property, ActionFactory factory);

private:
    friend class OldSceneReader;

    struct AnimatedNode {
        WeakPtr<Node> node;
        std::map<std::string, OldSceneKeyframe> baseValues;
        std::map<int, OldSceneAnimatedProperties> sequences;  // animated properties, by id of the sequence

        bool animates(const std::string& property) const;  // whether any sequence animates this property
    };

    const AnimatedNode* find(const Node* node) const;
    Vec2 getPlace(const Node* node, Vec2 keyframe) const;
    IntervalAction* getMove(const OldSceneKeyframe* from, const OldSceneKeyframe& to, Node* node,
                            float seconds) const;
    const OldSceneSequence* findSequence(int id) const;
    void enter(const AnimatedNode& animated, const OldSceneSequence& sequence, float tween);
    void show(Node* node, const std::string& property, const OldSceneKeyframe& keyframe, float tween);
    void animate(Node* node, const std::string& property, const OldSceneKeyframes& keyframes, float tween);
    void playSounds(const OldSceneSequence& sequence);
    void complete();

    int actionTag_;  // marks every action that this manager starts
    std::vector<OldSceneSequence> sequences_;
    int autoPlayId_ = -1;
    std::map<const Node*, AnimatedNode> nodes_;
    WeakPtr<Node> root_;
    Size rootContainerSize_;
    const OldSceneSequence* running_ = nullptr;
    CCBAnimationManagerDelegate* delegate_ = nullptr;
};

}  // namespace engine
