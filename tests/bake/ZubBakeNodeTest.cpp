/*
 * Plays the puppet's bake file in a real scene and checks frame numbers, points on the screen, and
 * what the listeners hear. The fixture bakes the file and puts one node at (160, 60); the tests
 * drive it with screen.show, whose argument is the seconds that pass. Baked frames count from 1 at
 * 15 a second, so 0.2 seconds after the start is frame 1 + 0.2 * 15 = 4. Several tests show the
 * scene once without time before they let any pass, so that playing begins at the first frame.
 */
#include "bake/ZubBakeNode.h"

#include <gtest/gtest.h>

#include "Puppet.h"
#include "bake/CommandBuff.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/scene/ColorLayer.h"
#include "engine/services/Log.h"
#include "lumora/reader/CustomNodeLoader.h"
#include "support/Screen.h"

using namespace engine;

namespace {

constexpr Color3 black = Color3::black;

// A node that plays the puppet's bake file, in the middle of the screen.
class BakedPuppet : public testing::Test {
protected:
    BakedPuppet() : node(addNode()) {}

    ZubBakeNode* addNode() {
        auto* const added = ZubBakeNode::create();
        added->setBakeDataFile(file);
        added->setTexture(TextureCache::getInstance()->load("puppet.png"));
        added->setPosition(160, 60);
        added->setZBNListener([this](const std::string& animation, ZBN_STATE state) {
            // Riders and followers made by addNode write here too. An entry is the animation's
            // name and the number of the state, such as "wave3" for a pause.
            heard += animation + std::to_string(state) + " ";
        });
        screen.scene->addChild(added);
        return added;
    }

    // Members are made in this order, and addNode uses the screen and the file. The node therefore
    // has to stay last.
    Screen screen;
    const std::string file = bakePuppet();
    std::string heard;
    ZubBakeNode* node;
};

}  // namespace

TEST_F(BakedPuppet, PlaysAndTellsOfIt) {
    std::string events;
    node->setEventCallBack([&events](const std::string& event) { events += event + " "; });
    EXPECT_TRUE(node->playAnimation("wave", false, 1));
    screen.show();
    // Nine steps make 0.9 seconds, past all events of the wave (0.25 and twice 0.5) but short of
    // its end.
    for (int i = 0; i < 9; ++i) screen.show(0.1f);
    EXPECT_EQ(events, "up hit stop ");
    EXPECT_FALSE(node->IscurrentAnimationFinished());
    EXPECT_TRUE(node->pauseCurrentAnimation());
    screen.show(1);
    // 1 + 0.9 * 15 = 14.5: the second that went by during the pause does not count.
    EXPECT_NEAR(node->getRealCurrentBakeFrame(), 14.5f, 0.01f);
    node->resetPlayInfo();
    EXPECT_TRUE(node->currentAnimationIsPaused());
    // The reset keeps the pause but not the place, so the frame is put back by hand.
    node->updateRealCurrentBakeFrame(14.5f);
    EXPECT_TRUE(node->resumeCurrentAnimation());
    // Three frames on from 14.5 is 17.5, beyond the last frame, 16.
    screen.show(0.2f);
    EXPECT_TRUE(node->IscurrentAnimationFinished());
    EXPECT_FALSE(node->pauseCurrentAnimation());
    node->resetPlayInfo();
    // A reset does not bring a finished animation back to life.
    EXPECT_TRUE(node->IscurrentAnimationFinished());
    EXPECT_EQ(heard, "wave3 wave4 wave1 ");

    // A stopped animation tells no more events.
    events.clear();
    node->playAnimation("wave", true, 1);
    // The puppet's droop has no events, so whatever is heard from here on would come from the
    // wave.
    node->playAnimation("droop", true, 1);
    screen.show();
    for (int i = 0; i < 9; ++i) screen.show(0.1f);
    EXPECT_EQ(events, "");
    node->playAnimation("wave", true, 1);
    node->playMixAnimation("droop", true, 0.2f);
    for (int i = 0; i < 9; ++i) screen.show(0.1f);
    EXPECT_EQ(events, "") << "of the animation that it fades from";
    node->stopCurrentAnimation();

    // Rounds go on from where the last one ended.
    heard.clear();
    node->playAnimation("wave", true, 2);
    screen.show(0.51f);
    // At double speed 0.51 seconds are 15.3 frames. From 1 that leads to 16.3, and a round is 15
    // frames long, which leaves 1.3.
    EXPECT_NEAR(node->getRealCurrentBakeFrame(), 1.3f, 0.01f);
    node->playAnimation("droop", false, 1);
    std::string told;
    setLogSink([&](int, const std::string&, const std::string& text) { told = text; });
    EXPECT_TRUE(node->playAnimation("unknown", false, 1)) << "there is a file";
    // The sink refers to a local string, so it must not outlast this test.
    setLogSink({});
    EXPECT_EQ(told, "Bake file puppet has no animation unknown");
    // Playing an unknown name succeeds as long as there is a file, whereas switching to one
    // reports failure.
    EXPECT_FALSE(node->switchAnimation("unknown", false));
    node->resetPlayInfo();
    screen.show(0.1f);
    EXPECT_EQ(screen.at(160, 90), black);
    // State 2 tells that another call took an animation's place: droop that of the wave, the
    // unknown one that of droop. The finished round of the wave is not told.
    EXPECT_EQ(heard, "wave2 droop2 ");
    EXPECT_EQ(node->getAnimDuration("unknown"), 0);
}

TEST_F(BakedPuppet, ShowsNothingAfterAFailedSwitchWhateverItsListenerPlays) {
    node->setZBNListener([this](const std::string&, ZBN_STATE state) {
        // Only the first stop starts droop. Without the check on heard, stopping droop in turn
        // could start it once more.
        if (state == ZBN_STOP && heard.empty()) {
            heard = "stopped";
            node->playAnimation("droop", true, 1);
        }
    });
    node->playAnimation("wave", true, 1);
    // The listener starts droop in the middle of this call. The failed switch still has the last
    // word, so afterwards nothing is left to pause.
    EXPECT_FALSE(node->switchAnimation("missing", true));
    EXPECT_EQ(heard, "stopped");
    EXPECT_TRUE(node->IscurrentAnimationFinished());
    EXPECT_FALSE(node->pauseCurrentAnimation());
    screen.show(0.1f);
}

TEST_F(BakedPuppet, TellsNoEventsOfWhatItsListenerPlaysDuringASwitch) {
    std::string events;
    node->setEventCallBack([&events](const std::string& event) { events += event + " "; });
    node->setZBNListener([this](const std::string& animation, ZBN_STATE) {
        if (animation == "droop") node->playAnimation("wave", true, 1);
    });
    node->playAnimation("droop", true, 1);
    // Stopping the first droop makes the listener play the wave inside this call. The droop asked
    // for here wins, and none of the wave's events are heard in the 0.9 seconds that follow.
    node->playAnimation("droop", true, 1);
    for (int i = 0; i < 9; ++i) screen.show(0.1f);
    EXPECT_EQ(events, "");
}

TEST_F(BakedPuppet, FadesIntoAnotherAnimation) {
    node->setBakeFrame({"wave", 1, false});
    screen.show();
    const Color3 hat{255, 255, 0};
    // The hat's bone is 50 above the chest. Turned by 50 degrees it stands 38 to the left and 32
    // above it, so at 160 - 38 = 122 and 60 + 60 + 32 = 152.
    EXPECT_EQ(screen.at(122, 152), hat);

    // Half a second later the body has come half of the way from 50 to -50 degrees, and the hat, which the
    // other animation lacks at first, is half gone.
    node->startAutoDraw();
    EXPECT_TRUE(node->playMixAnimation("droop", false, 1));
    // While one fade is running, another is refused.
    EXPECT_FALSE(node->playMixAnimation("wave", false, 1));
    screen.show();
    screen.show(0.5f);
    // Halfway between the two leanings the body stands upright, and this point is 80 above its
    // foot.
    EXPECT_NE(screen.at(160, 140), black);
    // The point lies on the long middle line of the hat in the wave's last frame, 28 from its
    // centre and so within half its width of 35. Half of 255 on black is 127.
    EXPECT_EQ(screen.at(104, 130), (Color3{127, 127, 0})) << "where it was";
    screen.show(0.5f);
    EXPECT_EQ(heard, "wave1 5 ");
    EXPECT_FALSE(node->IscurrentAnimationFinished());
    screen.show(2);
    // After the fade droop goes on by itself, and its end is told like that of any animation
    // played once.
    EXPECT_EQ(heard, "wave1 5 droop1 ");

    // What does not fit is played at once.
    EXPECT_TRUE(node->playMixAnimation("droop", false, 0));
    // A fade of no length starts droop at its first frame.
    EXPECT_EQ(node->getRealCurrentBakeFrame(), 1);
}

TEST_F(BakedPuppet, CarriesOtherNodes) {
    // One is drawn between body and hand and moved on by its host; one follows the hand.
    ZubBakeNode* const rider = addNode();
    rider->playAnimation("wave", false, 1);
    node->addAttachNodeBeforeSlot("hand", rider);
    node->playAnimation("wave", false, 1);
    ZubBakeNode* const follower = addNode();
    follower->setBakeFrame({"droop", 1, false});
    follower->addFatherNodeBindMove("hand", node);
    screen.show();
    screen.show(0.4f);
    // 1 + 0.4 * 15 = 7. If the scene moved the rider on as well as its host, it would be at 13.
    EXPECT_NEAR(rider->getRealCurrentBakeFrame(), 7, 0.01f);
    const Vec2 hand = node->getFatherBoneOffset("hand");
    // After 0.4 seconds the chest has turned by 20 degrees, or 0.35, and the hand has moved by 0.4
    // * -30 = -12. That makes about 25.6. The tolerance allows for corners baked in whole points.
    EXPECT_NEAR(hand.x, 40 * std::cos(0.35f) - 12, 4);
    // The follower stands upright at the end of droop, so two points above its foot is inside its
    // body.
    EXPECT_NE(screen.at(160 + static_cast<int>(hand.x), 62 + static_cast<int>(hand.y)), black);

    node->addAttachNodeBeforeSlot("body", addNode());
    // The node just attached leaves the scene and the pool is emptied. The calls below then have
    // to manage with the slot it was attached to.
    screen.scene->removeChild(screen.scene->getChildren().back());
    ReleasePool::drain();
    node->addAttachNodeBeforeSlot("body", follower);
    node->updateSelfFunc(0, false);
    node->removeAttachNode("body");

    node->removeAttachNode("hand");
    screen.show(0.1f);
    EXPECT_NEAR(rider->getRealCurrentBakeFrame(), 8.5f, 0.01f) << "by itself again";
    // The follower is still bound to this node's hand when the node goes, and one more frame has
    // to run without it.
    screen.scene->removeChild(node);
    screen.show(0.1f);
}

TEST_F(BakedPuppet, CarriesOtherNodesWhileItFades) {
    ZubBakeNode* const rider = addNode();
    rider->setColor({0, 0, 255});
    for (ZubBakeNode* const each : {rider, node}) each->setBakeFrame({"wave", 0, false});
    node->addAttachNodeBeforeSlot("hand", rider);
    node->setBakeFrame({"wave", 0, false});
    node->playMixAnimation("droop", false, 1);
    screen.show();
    // The rider is drawn after the host's body and covers it. A white point here would mean that
    // the fade had left it out.
    EXPECT_EQ(screen.at(160, 90), (Color3{0, 0, 255}));
    node->resetPlayInfo();
    screen.show();
    EXPECT_EQ(screen.at(160, 90), (Color3{0, 0, 255})) << "also when the fade begins again";
}

TEST_F(BakedPuppet, WearsOtherPictures) {
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(TextureCache::getInstance()->load(writePicture(
                                                                 "blue.png", Color4(0, 0, 255, 255))),
                                                             Rect(0, 0, 4, 4)),
                                         "blue");
    node->setBakeFrame({"wave", 0, false});
    screen.show();
    // The hand's centre is at (160 + 40, 60 + 60), and the open hand is 24 high, so this point is
    // well inside it.
    EXPECT_EQ(screen.at(200, 118), Color3::green);
    ZubSkinInfo skin;
    skin.frameName = "blue";
    node->changeSlotTex("hand", skin);
    screen.show();
    EXPECT_EQ(screen.at(200, 118), (Color3{0, 0, 255}));
    node->playMixAnimation("wave", false, 1);
    screen.show();
    EXPECT_EQ(screen.at(200, 118), (Color3{0, 0, 255})) << "while it fades";
    // An empty skin gives the slot its own picture back.
    node->changeSlotTex("hand", {});
    screen.show();
    EXPECT_EQ(screen.at(200, 118), Color3::green);
    node->changeSlotTex("hand", skin);
    node->setFlipX(true);
    screen.show();
    // Flipping mirrors about the node's own x: 40 to the right of 160 becomes 40 to the left.
    EXPECT_EQ(screen.at(120, 118), (Color3{0, 0, 255}));
    EXPECT_EQ(screen.at(200, 118), black);
}

TEST_F(BakedPuppet, FadesWithItsNode) {
    node->setColor({255, 0, 0});
    node->setOpacity(102);
    node->setBakeFrame({"wave", 0, false});
    screen.show();
    EXPECT_EQ(screen.at(160, 90), (Color3{102, 0, 0}));
    // Both sides of this fade show the same picture, so the brightness must stay at 255 * 102 /
    // 255 = 102 and not add up or sink.
    node->playMixAnimation("wave", false, 1);
    screen.show();
    EXPECT_EQ(screen.at(160, 90), (Color3{102, 0, 0}));
}

TEST_F(BakedPuppet, LeavesNothingBehindWhenItHasFaded) {
    std::string skeleton = readFile(folders::package() + "puppet.json");
    const std::string hand = R"("picture": "open")";
    // Only the hand's slot has this text, so the hand alone is multiplied with what is behind it.
    skeleton.insert(skeleton.find(hand), R"("blend": "multiply", )");
    writePackageFile("shade.json", skeleton);
    node->setBakeDataFile(bakeAll(*spine4::SkeletonAnimation::create("shade.json", "puppet.atlas"), "shade"));
    screen.scene->addChild(ColorLayer::create(Color4::grey), -1);
    node->setBakeFrame({"wave", 0, false});
    screen.show();
    // Green times a grey of 128 keeps only half of the green. With opacity 0 the grey below has to
    // come through unchanged, and not darkened.
    EXPECT_EQ(screen.at(200, 118), (Color3{0, 128, 0}));
    node->setOpacity(0);
    screen.show();
    EXPECT_EQ(screen.at(200, 118), (Color3{128, 128, 128}));
}

TEST_F(BakedPuppet, IsBuiltFromScenesInAnyOrder) {
    auto* const late = ZubBakeNode::create();
    late->setBakeFrame({"wave", 0, false});
    late->setTexture(node->getTexture());
    late->setPosition(100, 60);
    screen.scene->addChild(late);
    screen.show();
    // The frame was set before there was a file. Nothing is drawn yet, but the setting is kept
    // until the file comes.
    EXPECT_EQ(screen.at(100, 90), black);
    late->setBakeDataFile(file);
    screen.show();
    EXPECT_NE(screen.at(100, 90), black);
}

TEST_F(BakedPuppet, StandsStillAtAMomentThatFollowsAnAnimation) {
    auto* const loaded =
        static_cast<ZubBakeNode*>(createObject<lumora::ZubBakeNodeLoader>()->createNode(nullptr, nullptr));
    loaded->setBakeDataFile(file);
    loaded->setBakeFrame({"wave", 0, true});
    screen.scene->addChild(loaded);
    screen.show();
    screen.show(0.2f);
    EXPECT_NEAR(loaded->getRealCurrentBakeFrame(), 4, 0.01f);
    loaded->playAnimation("wave", true, 1);
    // 0.2 seconds into droop is frame 4, and it is still frame 4 after the 0.4 seconds below.
    loaded->setBakeFrame({"droop", 0.2f, true});
    screen.show(0.2f);
    screen.show(0.2f);
    EXPECT_NEAR(loaded->getRealCurrentBakeFrame(), 4, 0.01f);
    loaded->playAnimation("wave", true, 1);
    screen.show();
    screen.show(0.2f);
    EXPECT_NEAR(loaded->getRealCurrentBakeFrame(), 4, 0.01f);
}

TEST_F(BakedPuppet, PlaysAgainWhenItReturnsToTheScene) {
    // Keeps the node alive while it has no parent.
    const RefPtr<ZubBakeNode> kept = node;
    node->playAnimation("wave", true, 1);
    node->removeFromParent();
    screen.scene->addChild(node);
    node->playAnimation("wave", true, 1);
    screen.show();
    screen.show(0.2f);
    EXPECT_NEAR(node->getRealCurrentBakeFrame(), 4, 0.01f);
}

TEST_F(BakedPuppet, MayBeDroppedWhenItsFirstPictureIsTheLast) {
    node->switchAnimation("wave", false);
    ZubSpineBakeManage::getInstance()->getAnimateByName("puppet", "wave")->setLastDrawOverTime(-15);
    // The node leaves its parent from within its own call, possibly with the last reference to it.
    // The picture begun in that frame still has to be drawn.
    node->setZBNListener([this](const std::string&, ZBN_STATE) { node->removeFromParent(); });
    node->_startSelfDraw();
    screen.show();
    EXPECT_NE(screen.at(160, 90), black) << "what is being drawn stays";
    screen.show();
    EXPECT_EQ(screen.at(160, 90), black);
}

TEST(DrawCommands, AreFreeAgainAfterTheFrame) {
    const Screen screen;
    CommandBuff* const pool = CommandBuff::getInstance();
    pool->reset();
    const TrianglesCommand* const first = pool->nextFreeCommand();
    // With the first one, 10001 commands are now taken. The next must still be a new one, as the
    // first is in use until the frame ends.
    for (int i = 1; i < 10001; ++i) pool->nextFreeCommand();
    EXPECT_NE(pool->nextFreeCommand(), first);
    Director::getInstance()->runFrame(0);
    EXPECT_EQ(pool->nextFreeCommand(), first);
}
