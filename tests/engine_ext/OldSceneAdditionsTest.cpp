/*
 * Composes scenes with a writer, saves them as a file, reads them back through the scene library
 * and looks at the nodes that come out. The first test checks plain properties; the others let a
 * timeline of one second run and compare the nodes at chosen moments. For these, playIn() reads
 * the scene, puts it on the stage, starts "play" and draws once, so the first keyframes are in
 * force before a test lets time pass.
 */
#include "engine_ext/OldSceneAdditions.h"

#include "engine/drawing/SpriteFrameCache.h"
#include "engine/oldscene/CCBAnimationManager.h"
#include "engine/oldscene/OldSceneReader.h"
#include "engine_ext/CCBActions.h"
#include "engine_ext/EXControlButton.h"
#include "engine_ext/PLWCCParticleSystem.h"
#include "engine_ext/WqFrameActionSprite.h"
#include "platform/engine/drawing/Pictures.h"
#include "platform/engine/oldscene/SceneWriter.h"
#include "support/Screen.h"

using namespace engine;
using Type = LumoraInfo::PropertyType;

namespace {

Node* read(const SceneWriter& writer) {
    writer.save("ad.ccbi");
    return OldSceneReader(createOldSceneLibrary()).read("ad.ccbi");
}

// With a timeline "play" of one second.
struct PlayedScene : SceneWriter {
    explicit PlayedScene(const std::string& rootClass) : SceneWriter(rootClass) { addTimeline(1, "play", 1); }
    Node* playIn(Screen& screen) {
        Node* const root = read(*this);
        screen.scene->addChild(root);
        CCBAnimationManager::fromNode(root)->runAnimations("play");
        screen.show();
        return root;
    }
};

}  // namespace

TEST(OldSceneAdditions, HoldTheGamesNodes) {
    const Screen screen;
    SceneWriter writer("EXControlButton");
    LumoraInfo::Node& button = writer.root();
    // The key is spelled this way in the scene format, so it has to stay as it is.
    writer.size(button, "preferedSize", 80, 40);
    writer.add(button, Type::Float, "scaleRatio").set_floatvalue(1.5f);
    writer.add(button, Type::Check, "zoomOnTouchDown").set_boolvalue(false);
    writer.add(button, Type::Check, "enabled").set_boolvalue(false);
    LumoraInfo::Node& sparks = writer.addChild(button, "PLWParticleSystem");
    writer.pair(writer.add(sparks, Type::FloatVar, "life"), 2, 1);

    const auto* const made = dynamic_cast<EXControlButton*>(read(writer));
    ASSERT_TRUE(made);
    EXPECT_EQ(made->getContentSize(), Size(80, 40));
    EXPECT_EQ(made->getScaleRatio(), 1.5f);
    EXPECT_FALSE(made->getZoomOnTouchDown());
    EXPECT_FALSE(made->isEnabled());
    const auto* const emitter = dynamic_cast<PLWCCParticleSystemQuad*>(made->getChildren()[0]);
    ASSERT_TRUE(emitter);
    EXPECT_EQ(emitter->life.variance, 1);
}

TEST(OldSceneAdditions, GoThroughThePicturesOfAFrameSprite) {
    Screen screen;
    // Each picture is as wide as its number, so the width of the sprite tells which one it shows.
    for (int i = 2; i <= 7; ++i) {
        SpriteFrameCache::getInstance()->add(
            SpriteFrame::create(paintTexture(i, i, [](int, int) { return Color4::white; })),
            "coin_" + std::to_string(i) + ".png");
    }
    for (const auto& [from, to] : {std::pair(2, 7), {7, 2}}) {
        PlayedScene scene("WqFrameActionSprite");
        LumoraInfo::Node& node = scene.root();
        // A string property holds a number that stands for the text, which string() hands out.
        scene.add(node, Type::String, "frameNamePrefix").set_intvalue(scene.string("coin_"));
        // The value outside the timeline. The keyframes start at 2 or 7, so a width of 3 at the
        // beginning would mean that they are not in force.
        scene.add(node, Type::Byte, "frameIndex").set_intvalue(3);
        LumoraInfo::SequenceProperty& track = scene.addTrack(node, 1, Type::Byte, "frameIndex");
        scene.addKeyframe(track, 0).set_intvalue(from);
        scene.addKeyframe(track, 1).set_intvalue(to);
        const Node* const sprite = scene.playIn(screen);
        // Steps of 0.2 seconds over five pictures make one picture a step: 2, 3, 4 and on to 7, or
        // 7, 6, 5 and down to 2.
        for (int i = 0; i <= 5; ++i) {
            EXPECT_EQ(sprite->getContentSize().width, static_cast<float>(from + (to > from ? i : -i)));
            screen.show(0.2f);
        }
    }
    // A plain node has no frame index, and the action must get through its steps on it all the
    // same. The RefPtr keeps the node alive, as it has no parent.
    const RefPtr<Node> other = Node::create();
    CCBFrameIndexTo* const action = CCBFrameIndexTo::create(1, 0, 4);
    action->startWithTarget(other);
    action->update(1);
    EXPECT_EQ(action->reverse(), nullptr);
}

// Every pair, from what the system has to what the keyframe says.
TEST(OldSceneAdditions, ChangeTheSettingsOfParticles) {
    Screen screen;
    PlayedScene scene("CCNode");
    LumoraInfo::Node& root = scene.root();
    const char* const pairs[] = {"posVar",    "gravity",         "speed",       "life",
                                 "startSize", "endSize",         "startSpin",   "endSpin",
                                 "angle",     "tangentialAccel", "radialAccel", "startRadius",
                                 "endRadius", "rotatePerSecond"};
    for (const char* const className : {"CCParticleSystemQuad", "PLWParticleSystem"}) {
        LumoraInfo::Node& node = scene.addChild(root, className);
        float value = 0;
        for (const char* const name : pairs) {
            // Each pair gets a value of its own, 10 for posVar, 20 for gravity and so on up to
            // 140, so settings that were mixed up would show. Both systems start again from 10.
            value += 10;
            scene.pair(scene.add(node, Type::FloatVar, name), value, 0);
            LumoraInfo::SequenceProperty& track = scene.addTrack(node, 1, Type::FloatVar, name);
            scene.pair(scene.addKeyframe(track, 0), value, 0);
            scene.pair(scene.addKeyframe(track, 1), value + 2, 1);
        }
    }
    // The order has to be the same as in `pairs`, since the lists are compared place by place.
    const auto settingsOf = [](const Node* node) {
        const auto& e = dynamic_cast<const ParticleEmitter&>(*node);
        std::vector<Vec2> all = {e.posVar, e.getGravity(), {e.getSpeed(), e.getSpeedVar()}};
        for (const Varied& v : {e.life, e.startSize, e.endSize, e.startSpin, e.endSpin, e.angle})
            all.emplace_back(v.value, v.variance);
        all.emplace_back(e.getTangentialAccel(), e.getTangentialAccelVar());
        all.emplace_back(e.getRadialAccel(), e.getRadialAccelVar());
        all.emplace_back(e.getStartRadius(), e.getStartRadiusVar());
        all.emplace_back(e.getEndRadius(), e.getEndRadiusVar());
        all.emplace_back(e.getRotatePerSecond(), e.getRotatePerSecondVar());
        return all;
    };
    const Node* const played = scene.playIn(screen);
    // Half of the timeline: gravity, the second pair, goes from (20, 0) to (22, 1) and stands at
    // (21, 0.5).
    screen.show(0.5f);
    std::vector<Vec2> half, start;
    for (size_t i = 1; i <= std::size(pairs); ++i) {
        start.emplace_back(10.0f * static_cast<float>(i), 0);
        half.push_back(start.back() + Vec2(1, 0.5f));
    }
    EXPECT_EQ(settingsOf(played->getChildren()[0]), half);
    // The second child is read from the same kind of keyframes but keeps its starting values: this
    // animation leaves such a system alone.
    EXPECT_EQ(settingsOf(played->getChildren()[1]), start) << "not the game's own kind";
}
