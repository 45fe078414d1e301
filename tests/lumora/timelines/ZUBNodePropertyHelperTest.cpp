/*
 * Animates node properties through timelines and checks what the nodes hold at chosen moments. The
 * tests attach tracks of keyframes to a node under a sequence id, register that id with a name,
 * run the name through the manager and then step frames. Two clocks matter here: values that are
 * applied as soon as the timeline runs, and values that actions bring later. The last test calls
 * the helper directly, without a player.
 */
#include "lumora/timelines/ZUBNodePropertyHelper.h"

#include <gtest/gtest.h>

#include "Player.h"
#include "bake/ZubBakeNode.h"
#include "engine/labels/Label.h"
#include "engine/widgets/Control.h"
#include "engine_ext/PLWCCParticleSystem.h"
#include "engine_ext/PolygonClippingNode.h"
#include "engine_ext/WqFrameActionSprite.h"

using namespace engine;
using namespace lumora;

namespace {

using Read = std::function<float(Node*)>;

// The type is named by the caller, which lets a lambda without captures convert to the function
// pointer. A node of another type makes the reference cast throw, so a wrong case fails instead of
// reading a stray value.
template <class T>
Read read(float (*get)(T&)) {
    return [get](Node* node) { return get(dynamic_cast<T&>(*node)); };
}

Value colorOf(int r, int g, int b) {
    return Value(ValueMap{{"r", Value(r)}, {"g", Value(g)}, {"b", Value(b)}});
}

// A right-angled triangle whose second corner is (x, 0). The case reads that corner's x, so going
// from 10 to 20 has to give 15 halfway.
Value polygonOf(float x) {
    return Value(ValueVector{listOf(0, 0), listOf(x, 0), listOf(0, x)});
}

}  // namespace

TEST(AnimatedProperties, ChangeAtOnceAndByActions) {
    Player player;
    const auto node = [] { return RefPtr<Node>(Node::create()); };
    const auto particles = [] { return RefPtr<Node>(PLWCCParticleSystemQuad::create()); };
    using Particles = ParticleEmitter;
    // Numbers are blended plainly: rotation goes from 350 to 10 through 180, not the short way
    // over 360. Switches such as visible keep the first value until the second keyframe is
    // reached, and frameIndex drops its fraction, so 2.5 reads as 2. Speed packs two numbers into
    // one: halfway it is 75 + 10 / 1000 = 75.01. The start radius is read together with the start
    // spin, so a track that also wrote the spin would spoil the sum.
    const struct {
        const char* name;
        RefPtr<Node> node;
        Value from, to;
        Read value;
        float first, half, end;  // at the first keyframe, halfway and at the second one
    } cases[] = {
        {"opacity", node(), Value(200), Value(100), &Node::getOpacity, 200, 150, 100},
        {"color", node(), colorOf(0, 0, 0), colorOf(0, 100, 0),
         [](Node* n) -> float { return n->getColor().g; }, 0, 50, 100},
        {"rotation", node(), Value(350.0f), Value(10.0f), &Node::getRotation, 350, 180, 10},
        {"rotationX", node(), Value(0.0f), Value(10.0f), &Node::getRotationSkewX, 0, 5, 10},
        {"rotationY", node(), Value(0.0f), Value(10.0f), &Node::getRotationSkewY, 0, 5, 10},
        {"scale", node(), listOf(1, 2), listOf(1, 4), &Node::getScaleY, 2, 3, 4},
        {"skew", node(), listOf(1, 2), listOf(1, 4), &Node::getSkewY, 2, 3, 4},
        {"visible", node(), Value(true), Value(false), &Node::isVisible, 1, 1, 0},
        {"enabled", RefPtr<Node>(Control::create()), Value(true), Value(false),
         read<Control>([](Control& c) -> float { return c.isEnabled(); }), 1, 1, 0},
        {"useMaterial", RefPtr<Node>(Sprite::create()), Value(false), Value(true),
         read<Sprite>([](Sprite& s) -> float { return s.getMaterialEnable(); }), 0, 0, 1},
        {"frameIndex", RefPtr<Node>(WqFrameActionSprite::create()), Value(5), Value(0),
         read<WqFrameActionSprite>([](WqFrameActionSprite& s) -> float { return s.getFrameIndex(); }), 5, 2,
         0},
        {"polygonVerts", RefPtr<Node>(PolygonClippingNode::create()), polygonOf(10), polygonOf(20),
         read<PolygonClippingNode>([](PolygonClippingNode& p) { return p.getPolygonVerts().at(1).x; }), 10,
         15, 20},
        {"speed", particles(), listOf(50, 0), listOf(100, 20),
         read<Particles>([](Particles& p) { return p.getSpeed() + p.getSpeedVar() / 1000; }), 50, 75.01f,
         100.02f},
        {"startRadius", particles(), listOf(50, 0), listOf(100, 20),
         read<Particles>([](Particles& p) { return p.getStartRadius() + p.startSpin.value; }), 50, 75, 100},
        {"life", particles(), listOf(1, 0), listOf(3, 0),
         read<Particles>([](Particles& p) { return p.life.value; }), 1, 2, 3},
        {"gravity", particles(), listOf(0, 1), listOf(0, 3),
         read<Particles>([](Particles& p) { return p.getGravity().y; }), 1, 2, 3},
        {"posVar", particles(), listOf(0, 1), listOf(0, 3),
         read<Particles>([](Particles& p) { return p.posVar.y; }), 1, 2, 3},
        // Nodes without such a property are left alone.
        {"speed", node(), listOf(50, 0), listOf(100, 20), &Node::getOpacity, 255, 255, 255},
    };
    // All nodes share sequence 1, so a single run below drives every case at the same time.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        player.addChild(c.node);
        player.animate(c.node, 1, track(c.name, {keyframe(0, c.from), keyframe(1, c.to)}));
    }
    player.add(1, "a", 1);
    player.manager->runAnimations("a");
    // No frame has passed yet, so running the timeline must itself have put the values of the
    // first keyframes in place.
    for (const auto& c : cases) EXPECT_NEAR(c.value(c.node), c.first, 1e-3) << c.name;
    // The first frame adds no time, and each one after it a tenth of a second. Six frames
    // therefore stand at 0.5 and the five that follow at 1.
    runFrames(6);
    for (const auto& c : cases) EXPECT_NEAR(c.value(c.node), c.half, 1e-3) << c.name;
    runFrames(5);
    for (const auto& c : cases) EXPECT_NEAR(c.value(c.node), c.end, 1e-3) << c.name;
}

TEST(AnimatedProperties, PositionsFollowTheirPath) {
    Player player;
    player.root->setContentSize({100, 100});
    Node* node = player.addChild();
    // The keyframe's own value and the (99, 99) of the next one differ from the path on purpose,
    // so the end shows which of them the node follows.
    ZUBKeyframe* first = keyframe(0, listOf(0, 0));
    first->setEqualPoints({{0, 0}, {10, 0}, {20, 0}});
    player.animate(node, 1, track("position", {first, keyframe(1, listOf(99, 99))}));
    // Counted from the top left corner.
    const ValueVector base{Value(0), Value(0), Value(1), Value(0), Value(0)};
    player.manager->setBaseValue(Value(base), node, "position");
    player.add(1, "a", 1);
    player.manager->runAnimations("a");
    runFrames(1, 0);
    // A quarter of the time covers half of the first of two equal stretches, which is x = 5. The
    // root is 100 high and y is 0 from the top, so the node stands at 100.
    runFrames(1, 0.25f);
    EXPECT_EQ(node->getPosition(), Vec2(5, 100));
    // This goes past the end of the timeline, 0.25 + 1, and the node has to rest on the last point
    // of the path instead of running on.
    runFrames(1, 1);
    EXPECT_EQ(node->getPosition(), Vec2(20, 100));
}

TEST(AnimatedProperties, WhatGoesOnByItselfBeginsAtItsFirstKeyframe) {
    Player player;
    Label* label = Label::create();
    ZubBakeNode* baked = ZubBakeNode::create();
    // The casts give the list one element type, since the two pointers differ.
    for (Node* node : {static_cast<Node*>(label), static_cast<Node*>(baked)}) player.addChild(node);
    const Value frame(ValueVector{Value("walk"), Value(3.0f), Value(true)});
    player.animate(label, 1, track("string", {keyframe(0.2f, Value("now")), keyframe(0.4f, Value("later"))}));
    player.animate(baked, 1, track("bakeAnimation", {keyframe(0.2f, frame)}));
    player.manager->setBaseValue(Value("loaded"), label, "string");
    player.add(1, "a", 1);
    player.manager->runAnimations("a");
    // The keyframe lies at 0.2, yet the baked animation is set before any frame has passed and
    // needs no action.
    EXPECT_EQ(baked->getBakeFrame().animationName, "walk");
    EXPECT_EQ(baked->getNumberOfRunningActions(), 0u);
    // The frames stand at 0, 0.1, 0.2, 0.3 and 0.4 seconds. The base value shows until the
    // keyframe at 0.2, and each text changes on the very frame of its keyframe.
    for (const char* text : {"loaded", "loaded", "now", "now", "later"}) {
        runFrames(1);
        EXPECT_EQ(label->getString(), text);
    }
}

TEST(AnimatedProperties, ANestedFilesTimelineIsPlayedByTheOuterOne) {
    Player player;
    player.add(1, "a", 1);
    Node* const nested = player.addChild();
    const RefPtr<ZUBAnimationManager> inner = ZUBAnimationManager::create();
    inner->setRootNode(nested);
    // The outer timeline knows only the node, so the user object is its way to the nested manager.
    nested->setUserObject(inner);
    const RefPtr<ZUBSequence> loop(ZUBSequence::create());
    loop->setSequenceId(3);
    loop->setName("loop");
    loop->setDuration(5);
    inner->getSequences().pushBack(loop);
    inner->setAutoPlaySequenceId(3);
    // The value is not the id of the nested sequence, which is 3. What starts is the sequence set
    // to play by itself.
    player.animate(nested, 1, track("animation", {keyframe(0.2f, Value(-2))}));
    player.manager->runAnimations("a");
    runFrames(2);
    EXPECT_EQ(inner->getRunningSequenceName(), "");
    runFrames(1);
    EXPECT_EQ(inner->getRunningSequenceName(), "loop");
    // Putting the outer sequence back to its first frame must also stop the nested one, as its
    // keyframe has not been reached there.
    player.manager->refreshStatusOnFirstFream(1, 0);
    EXPECT_EQ(inner->getRunningSequenceName(), "");

    // One that only moves the nested file lets it play to its end, even if it is stopped itself before that.
    player.add(2, "move", 1);
    player.animate(nested, 2, track("rotation", {keyframe(0, Value(0.0f)), keyframe(1, Value(90.0f))}));
    inner->runAnimations("loop");
    player.manager->runAnimations("move");
    runFrames(5);
    player.manager->stopAllNodeAction();
    // With the five frames before, this makes 51. The first adds no time, so 5 seconds have
    // passed, just the length of the loop.
    runFrames(46);
    EXPECT_EQ(inner->getLastCompletedSequenceName(), "loop");
}

TEST(AnimatedProperties, UnknownNamesAreLeftOut) {
    Node* node = Node::create();
    const RefPtr<ZUBAnimationManager> manager = ZUBAnimationManager::create();
    // A name the helper does not know gives no action, and setting it does nothing. A known name
    // without a previous keyframe gives an action that lasts until the time of its keyframe, here
    // 2.
    EXPECT_EQ(ZUBNodePropertyHelper::getAction(manager, nullptr, keyframe(1, Value(1)), "alpha", node),
              nullptr);
    ZUBNodePropertyHelper::setAnimatedProperty(manager, "alpha", node, Value(1), nullptr);
    EXPECT_EQ(ZUBNodePropertyHelper::getAction(manager, nullptr, keyframe(2, Value(1)), "opacity", node)
                  ->getDuration(),
              2);
}
