#pragma once
// Plays the timelines of one older scene file.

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
    RefPtr<Ref> object;                                               // the sprite frame that the value names
    LumoraInfo::EasingType easing = LumoraInfo::EasingType::Instant;  // towards the next one
    std::array<float, 4> easingOptions{};
    std::vector<Vec2> path;  // to the next position, in the units of positions; empty for a straight one
};
using OldSceneKeyframes = std::vector<OldSceneKeyframe>;                      // in order of time
using OldSceneAnimatedProperties = std::map<std::string, OldSceneKeyframes>;  // by the property's name

struct OldSceneSequence {
    struct Sound {
        float time;
        std::string file;
    };
    std::string name;
    int id = 0;
    int chainedId = -1;  // starts when this one ends; -1: none
    float duration = 0;
    std::vector<Sound> sounds;
};

// Lives as long as whoever keeps it; the root of its file does. The nodes are not kept.
class CCBAnimationManager : public Ref {
public:
    CCBAnimationManager();
    bool init() { return true; }

    // The manager of a file whose root this is; null for other nodes.
    static CCBAnimationManager* fromNode(const Node* node);

    int getSequenceId(const std::string& name) const;          // -1 when unknown
    float getSequenceDuration(const std::string& name) const;  // 0 when unknown
    int getAutoPlaySequenceId() const { return autoPlayId_; }  // -1: none. The owner starts it
    bool isRunningSequence() const;

    // Stops the one that runs. In the tween time the nodes go over to its first keyframes, and to their base
    // values where it does not animate them; then it begins. Unknown ones change nothing.
    void runAnimations(int id, float tween = 0);
    void runAnimations(const std::string& name, float tween = 0) {
        runAnimations(getSequenceId(name), tween);
    }

    // Told once at the end of each sequence, when it may be replaced and the whole tree destroyed. Not kept.
    void setDelegate(CCBAnimationManagerDelegate* delegate) { delegate_ = delegate; }

    // ---- What timelines are made of, for additions.

    // A null value when the property is not animated. That of "position" is [x, y, type].
    const Value& getBaseValue(const Node* node, const std::string& property) const;

    // Null for a node that the timeline does not animate.
    const OldSceneAnimatedProperties* getAnimatedProperties(const Node* node, int sequenceId) const;

    Size getRootContainerSize() const { return rootContainerSize_; }
    Size getContainerSize(const Node* node) const;  // of the parent, else of the root's container

    // Types 0 to 3 count from the bottom left, top left, top right and bottom right corner, 4 in percent, 5
    // in scaled points; higher ones combine these.
    static Vec2 getAbsolutePosition(Vec2 value, int type, Size parentSize);

    // Sequences come back as they are; unknown types are logged and change nothing.
    static IntervalAction* getEaseAction(IntervalAction* action, LumoraInfo::EasingType type,
                                         const std::array<float, 4>& options);

    // From one keyframe to the next. `from` is null on the way into a timeline, where time counts from 0.
    // Null, after a log line, for a property without a factory.
    using ActionFactory = std::function<IntervalAction*(
        const OldSceneKeyframe* from, const OldSceneKeyframe& to, Node* node, float seconds)>;
    IntervalAction* getAction(const OldSceneKeyframe* from, const OldSceneKeyframe& to,
                              const std::string& property, Node* node) const;

    // What a node does in a timeline, for playing it at another place: its positions lie `offset` away. Null
    // when nothing of the node changes there.
    FiniteAction* getNodeAniByName(const std::string& name, Node* node, Vec2 offset) const;

    // For all files. A later one replaces an earlier.
    static void addActionFactory(const std::string& property, ActionFactory factory);

private:
    friend class OldSceneReader;

    struct AnimatedNode {
        WeakPtr<Node> node;
        std::map<std::string, OldSceneKeyframe> baseValues;
        std::map<int, OldSceneAnimatedProperties> sequences;  // by id

        bool animates(const std::string& property) const;  // in any sequence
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

    int actionTag_;  // on every action that this manager starts
    std::vector<OldSceneSequence> sequences_;
    int autoPlayId_ = -1;
    std::map<const Node*, AnimatedNode> nodes_;
    WeakPtr<Node> root_;
    Size rootContainerSize_;
    const OldSceneSequence* running_ = nullptr;
    CCBAnimationManagerDelegate* delegate_ = nullptr;
};

}  // namespace engine
