/*
 * Saves small animated scenes and checks what LumoraAnim makes of them: the two ends of the
 * recorded flight, the action that repeats it, also between other points, and null for files of a
 * shape it does not accept. Both cases start from the scene that flight() builds and change it
 * where they need to. The movement is checked by running the action on nodes in the scene and
 * showing frames for set lengths of time.
 */
#include "lumora/reader/LumoraAnim.h"

#include "lumora/reader/SceneTest.h"

using namespace engine;
using namespace lumora;

namespace {

class LumoraAnimTest : public SceneTest {
protected:
    // From (10, 0) by way of (20, 10) to (30, 0), growing to half its size.
    SceneBuilder flight() {
        SceneBuilder scene;
        scene.addTimeline(0, "fly", 1);
        LumoraInfo::Node& child = scene.addChild(scene.root(), "CCNode");
        // The resting position of the node, apart from the keyframes of the track below.
        scene.add(child, PropertyType::Position, "position").mutable_position()->set_x(10);
        const auto move = [](LumoraInfo::SequenceProperty& track, float time, float x, float y) {
            LumoraInfo::Vec2& value = *SceneBuilder::addKeyframe(track, time).mutable_vec2();
            value.set_x(x);
            value.set_y(y);
        };
        LumoraInfo::SequenceProperty& position = scene.addTrack(child, 0, PropertyType::Position, "position");
        // The track begins at 10.7, yet the start point and the first moment are expected at 10,
        // so the fraction must not show up in either.
        move(position, 0, 10.7f, 0);
        move(position, 0.5f, 20, 10);
        move(position, 1, 30, 0);
        LumoraInfo::SequenceProperty& scale = scene.addTrack(child, 0, PropertyType::ScaleLock, "scale");
        move(scale, 0, 0, 0);
        // The scale has no keyframe after half a second. It has to stay at 0.5 while the position
        // moves on to the end at 1.
        move(scale, 0.5f, 0.5f, 0.5f);
        return scene;
    }
};

}  // namespace

TEST_F(LumoraAnimTest, FliesBetweenAnyTwoPoints) {
    save(flight(), "fly.zubanim");
    // Asked for with another ending than the file has; the ending must be replaced by .zubanim.
    LumoraAnim* const anim = LumoraAnim::createFromAnimFile("fly.lumora");
    ASSERT_TRUE(anim);
    EXPECT_EQ(anim->startPosition, Vec2(10, 0));
    EXPECT_EQ(anim->endPosition, Vec2(30, 0));

    // Once as recorded, once doubled and turned round.
    Node* const nodes[] = {Node::create(), Node::create()};
    for (Node* node : nodes) screen.scene->addChild(node);
    // This action is taken before the points are changed. It must keep to the recorded flight,
    // although the second action comes from the same object.
    nodes[0]->runAction(anim->getAction());
    anim->startPosition = {100, 100};
    // The recorded way is (20, 0) and the new one (-40, 0): twice as long and turned by 180°. The
    // middle point, (10, 10) from the start, becomes (-20, -20) and so lies at (80, 80).
    anim->endPosition = {60, 100};
    nodes[1]->runAction(anim->getAction());
    const struct {
        // Time since the moment before, not since the start: the steps of 0, 0.25, 0.25 and 0.5
        // reach 0, 0.25, 0.5 and 1 second.
        float seconds;
        Vec2 recorded, turned;
        float scale;
    } moments[] = {
        {0, {10, 0}, {100, 100}, 0},
        {0.25f, {15, 5}, {90, 90}, 0.25f},
        {0.25f, {20, 10}, {80, 80}, 0.5f},
        {0.5f, {30, 0}, {60, 100}, 0.5f},
    };
    for (const auto& moment : moments) {
        screen.show(moment.seconds);
        EXPECT_LT(nodes[0]->getPosition().distance(moment.recorded), 1e-3);
        EXPECT_LT(nodes[1]->getPosition().distance(moment.turned), 1e-3);
        EXPECT_NEAR(nodes[0]->getScale(), moment.scale, 1e-3);
    }
}

TEST_F(LumoraAnimTest, RefusesFilesOfAnotherForm) {
    SceneBuilder two = flight();
    // A second timeline makes it unclear which one is the flight, so the file is refused.
    two.addTimeline(1, "again", 1);
    save(two, "two.zubanim");
    SceneBuilder still = flight();
    // Takes away the first track, which is the position; what is left scales the node but does not
    // move it.
    still.root().mutable_children(0)->mutable_animatedproperties(0)->mutable_properties()->DeleteSubrange(0,
                                                                                                          1);
    save(still, "still.zubanim");
    for (const char* name : {"missing", "two", "still"}) {
        // Emptied for each name, so that the count below belongs to this file alone.
        log.clear();
        EXPECT_EQ(LumoraAnim::createFromAnimFile(name), nullptr);
        EXPECT_EQ(log.size(), 1u) << name;
    }
}
