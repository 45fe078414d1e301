/*
 * Drives animated skeletons from small JSON files written on the spot and checks them in three
 * ways: by the colour of single pixels on a test screen, by the corners of the drawn slots, and by
 * the events and log lines that come out. Most tests build a Doll, which writes the files, creates
 * the node and puts it on stage; then they set animations on numbered tracks and move time with
 * update. Setting an animation does not by itself change the pose, so an update, or entering the
 * stage, has to follow before a check.
 */
#include "skeleton/SkeletonAnimation.h"

#include <zlib.h>

#include "engine/scene/ColorLayer.h"
#include "engine/services/Log.h"
#include "platform/engine/drawing/Pictures.h"
#include "skeleton/Atlas.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// One picture of 8 × 8 points in each of four colours, the last one standing for a picture of 12 × 8 with its
// left third cut off.
void writeAtlas() {
    writePicture("doll.png", 32, 8, [](int x, int) {
        const Color3 colors[] = {Color3::red, Color3::green, {0, 0, 255}, Color3::white};
        return Color4(colors[x / 8]);
    });
    // The region called outside would end at 30 + 8 = 38 in a picture 32 wide. The atlas leaves it
    // out, and a later test counts four regions. For the white one, offsetX is the shift of the
    // centre: 4 missing points on the left and none on the right give (4 − 0) / 2 = 2.
    writePackageFile("doll.atlas", R"({"pages": ["doll.png"], "regions": [
        {"name": "red", "x": 0, "y": 0, "w": 8, "h": 8},
        {"name": "green", "x": 8, "y": 0, "w": 8, "h": 8},
        {"name": "blue", "x": 16, "y": 0, "w": 8, "h": 8},
        {"name": "white", "x": 24, "y": 0, "w": 8, "h": 8, "offsetX": 2, "sourceW": 12},
        {"name": "outside", "x": 30, "y": 0, "w": 8, "h": 8}]})");
}

// An arm that reaches to the right from (50, 50), with a hand at its end.
std::string arm(const std::string& animations, const std::string& version = "4.2") {
    // The arm's scale doubles whatever lies along it, the hand included. The red picture covers x
    // from 50 to 90; the hand sits at 50 + 20 × 2 = 90, and its 8 points reach from 82 to 98, over
    // the end of the arm. Both parameters are pasted in as text, so animations must be JSON
    // members without the braces around them.
    return R"({"version": ")" + version + R"(", "bones": [
            {"name": "root", "x": 50, "y": 50},
            {"name": "arm", "parent": "root", "scaleX": 2},
            {"name": "hand", "parent": "arm", "x": 20}],
        "slots": [
            {"name": "arm", "bone": "arm", "picture": "arm"},
            {"name": "hand", "bone": "hand", "picture": "open"}],
        "skins": {
            "default": {
                "arm": {"arm": {"region": "red", "x": 10, "width": 20, "height": 10}},
                "hand": {"open": {"region": "green"}, "fist": {"region": "white"}}},
            "winter": {"hand": {"open": {"region": "blue"}}}},
        "animations": {)" +
           animations + "}}";
}

// The arm's last key is at 1 but a run lasts 2, so the arm stays up for the second half and the
// event at 1.5 still falls within the run.
const std::string wave = R"("wave": {"duration": 2,
    "bones": {"arm": {"rotate": [{"time": 0, "angle": 0}, {"time": 1, "angle": 90}]}},
    "slots": {"hand": {"picture": [{"time": 1, "name": "fist"}]}},
    "events": [{"time": 0, "name": "begin"}, {"time": 1.5, "name": "hit"}]})";

// The node is held: without a scene nobody else does.
struct Doll {
    explicit Doll(const std::string& skeleton, const std::string& atlas = "doll.atlas") {
        // The files must be there before create reads them.
        writeAtlas();
        writePackageFile("doll.json", skeleton);
        node = spine4::SkeletonAnimation::create("doll.json", atlas);
        screen.scene->addChild(node);
    }
    Color3 at(int x, int y) {
        // A new frame is drawn for each look, so what was changed since the last one is seen.
        // Heights count from the bottom.
        screen.show();
        return screen.at(x, y);
    }

    // Declared before the node, so the screen exists before the node is created and outlives the
    // reference to it.
    Screen screen;
    RefPtr<spine4::SkeletonAnimation> node;
};

constexpr Color3 blue{0, 0, 255};

}  // namespace

TEST(Skeleton, PosesItsPicturesOnBones) {
    Doll doll(arm(wave));
    EXPECT_EQ(doll.at(52, 50), Color3::red);
    EXPECT_EQ(doll.at(88, 50), Color3::green) << "the hand, twice as wide as high";
    EXPECT_EQ(doll.at(93, 52), Color3::green);
    // The hand is 8 high and ends at 54, and the arm is already over at 90, so the background
    // shows here.
    EXPECT_EQ(doll.at(93, 55), Color3::black);

    // A quarter turn later the arm points up and the hand is a fist, without its left third.
    doll.node->setAnimation(0, "wave", false);
    doll.node->update(1);
    EXPECT_EQ(doll.at(50, 60), Color3::red);
    EXPECT_EQ(doll.at(70, 50), Color3::black);
    EXPECT_EQ(doll.at(50, 95), Color3::white);
    // A whole fist of 12 points would reach down to 90 − 6 × 2 = 78 and cover this spot. Without
    // its left third it begins at 90 − 2 × 2 = 86, and the arm is seen.
    EXPECT_EQ(doll.at(50, 81), Color3::red);

    // Skins bring their own pictures; the others come from the default one.
    doll.node->clearTracks();
    // Clearing the tracks leaves the last pose standing. Without this the hand would still be a
    // fist at the top of the raised arm.
    doll.node->setToSetupPose();
    doll.node->setSkin("winter");
    std::string told;
    setLogSink([&](int, const std::string&, const std::string& text) { told = text; });
    doll.node->setSkin("unknown");
    // The sink refers to a local string, so it is taken out again before the test ends.
    setLogSink({});
    EXPECT_EQ(told, "Skeleton doll.json has no skin unknown");
    // The failed call has left the winter skin on. That skin has no picture for the arm, so the
    // next check finds the red of the default one.
    EXPECT_EQ(doll.at(93, 52), blue);
    EXPECT_EQ(doll.at(52, 50), Color3::red);

    doll.node->setOpacity(128);
    // Half opaque red over black: 255 × 128 / 255 = 128.
    EXPECT_EQ(doll.at(52, 50), (Color3{128, 0, 0}));
}

TEST(Skeleton, LeavesNothingBehindWhenItHasFaded) {
    writePicture("opaque.jpg", Color4::red, 8, 8);  // has no alpha channel
    writePackageFile("opaque.atlas", R"({"pages": ["opaque.jpg"], "regions": [
        {"name": "red", "x": 0, "y": 0, "w": 8, "h": 8}]})");
    for (const std::string blend : {"multiply", "screen"}) {
        std::string skeleton = arm("");
        // The blend mode goes in just before the arm slot's picture key, the first place where
        // this text occurs.
        skeleton.insert(skeleton.find(R"("picture": "arm")"), R"("blend": ")" + blend + R"(", )");
        Doll doll(skeleton, "opaque.atlas");
        doll.screen.scene->addChild(ColorLayer::create(Color4::grey), -1);
        // Proves that the arm is drawn and changes the grey at all; otherwise the check at opacity
        // 0 would pass with nothing on the screen.
        EXPECT_NE(doll.at(60, 50), (Color3{128, 128, 128})) << blend;
        doll.node->setOpacity(0);
        // These modes mix the picture's colour with what lies behind it. The picture has no alpha
        // of its own, so the node's opacity has to fade the colour as well for the grey to come
        // through unchanged.
        EXPECT_EQ(doll.at(60, 50), (Color3{128, 128, 128})) << blend;
    }
}

TEST(Skeleton, PlaysItsTracks) {
    Doll doll(arm(wave + R"(, "stretch": {"bones": {"hand": {"move": [{"time": 0.5, "x": 10}]}}})"));
    spine4::SkeletonAnimation& node = *doll.node;
    // Averages the four corners of the second drawn slot, the hand, and rounds to whole points. In
    // the setup pose this gives (90, 50).
    const auto reach = [&node] {  // the middle of the hand
        Vec2 sum;
        for (const Vertex& vertex : node.getDrawnSlots()[1].vertices)
            sum += Vec2(vertex.position.x, vertex.position.y) * 0.25f;
        return Vec2(std::round(sum.x), std::round(sum.y));
    };
    EXPECT_EQ(node.getAnimationNames(), (std::vector<std::string>{"wave", "stretch"}));
    EXPECT_EQ(node.getDuration("wave"), 2);
    EXPECT_EQ(node.getDuration("unknown"), 0);

    // A still first frame: set, update by 0, clear.
    const skeleton::TrackEntry* const entry = node.setAnimation(0, "stretch", false);
    ASSERT_TRUE(entry);
    // No duration is given in this animation, so it ends at its last key.
    EXPECT_EQ(entry->getAnimationEnd() - entry->getAnimationStart(), 0.5f);
    node.update(0.5f);
    node.clearTrack(0);
    node.update(1);
    // The hand moved from 20 to 30 along the doubled arm, 50 + 30 × 2 = 110. It stays there
    // although its track is gone and time goes on.
    EXPECT_EQ(reach(), Vec2(110, 50));

    // Higher tracks lie over lower ones; an unknown name leaves a track as it was.
    node.setAnimation(1, "wave", false);
    node.setAnimation(0, "stretch", false);
    std::string told;
    setLogSink([&](int, const std::string&, const std::string& text) { told = text; });
    EXPECT_FALSE(node.setAnimation(1, "unknown", true));
    setLogSink({});
    EXPECT_EQ(told, "Skeleton doll.json has no animation unknown");
    node.update(1);
    // Both tracks show: the upper one turns the arm up, the lower one moves the hand out to 30,
    // and the fist's middle lies 2 further out because of its cut side. 50 + (30 + 2) × 2 = 114.
    // Had the unknown name emptied track 1, the arm would lie flat.
    EXPECT_EQ(reach().y, 114);

    // One that does not loop holds its last pose, until the next one comes.
    node.clearTracks();
    node.setAnimation(0, "wave", true);
    // The delay counts from the end of the run before it, so this one starts at 2 + 1 = 3 and not
    // at 1.
    node.addAnimation(0, "stretch", false, 1);
    node.update(2.5f);
    // At 2.5 the second run of the wave is at 0.5, where the arm stands at 45 degrees: 50 + 40 ×
    // 0.707 is about 78 on both axes. The hand is open again, as the key for the fist comes later
    // in the run.
    EXPECT_EQ(reach(), Vec2(78, 78));
    node.update(0.25f);
    EXPECT_GT(reach().y, 80);
    node.update(0.75f);
    // At 3.5 the queued animation has reached its key at 0.5, and the turn of the wave is gone
    // from the arm.
    EXPECT_EQ(reach(), Vec2(110, 50));

    // What was shown fades away.
    node.setEmptyAnimation(0, 1);
    node.update(0.5f);
    // Halfway through the fade the hand is halfway between 110 and its setup place at 90.
    EXPECT_EQ(reach(), Vec2(100, 50));
    node.update(0.5f);
    EXPECT_EQ(reach(), Vec2(90, 50));
}

TEST(Skeleton, FadesOnWhenToldToFadeOutAgain) {
    Doll doll(arm(R"("raised": {"bones": {"root": {"move": [{"y": 40}]}}})"));
    doll.node->setAnimation(0, "raised", false);
    // The root is raised by 40 and a fade of one second loses 10 in a quarter of it. Starting over
    // with each call would give 30, then 30 × 0.75 = 22.5; the 20 shows that the running fade goes
    // on. 46 is the hand's lower edge in the setup pose.
    for (const float height : {30, 20, 10, 0, 0}) {
        doll.node->setEmptyAnimation(0, 1);
        doll.node->update(0.25f);
        EXPECT_EQ(doll.node->getDrawnSlots()[1].vertices[1].position.y - 46, height);
    }
}

TEST(Skeleton, TellsTheEventsOnItsWay) {
    Doll doll(arm(wave));
    std::string heard;
    doll.node->setEventCallback([&heard](const std::string& event) { heard += event + " "; });
    doll.node->setAnimation(0, "wave", true);
    for (int i = 0; i < 9; ++i) doll.node->update(0.5f);
    // Nine steps make 4.5 seconds: begin at 0, 2 and 4, hit at 1.5 and 3.5. The next hit would
    // come at 5.5.
    EXPECT_EQ(heard, "begin hit begin hit begin ");

    // Who stops at an event hears no later one, even of the same frame.
    const std::function<void()> stops[] = {
        [&doll] { doll.node->setEventCallback({}); }, [&doll] { doll.node->clearTracks(); },
        [&doll] { doll.node->setEmptyAnimation(0, 1); },
        [&doll] { doll.node->setAnimation(0, "wave", false); }, [&doll] { doll.node->removeFromParent(); }};
    for (const auto& stop : stops) {
        heard.clear();
        // Set anew in each round, because the first way of stopping takes the callback away.
        doll.node->setEventCallback([&](const std::string& event) {
            heard += event + " ";
            stop();
        });
        doll.node->setAnimation(0, "wave", false);
        // One step passes both events, at 0 and at 1.5, so the second is already due when the
        // first is told.
        doll.node->update(2);
        EXPECT_EQ(heard, "begin ");
    }
}

TEST(Skeleton, LoopsOfNearlyNoLengthEnd) {
    // A step of 0.5 holds about 5 × 10^29 of these runs, and adding 1e-30 to 0.5 leaves a float
    // unchanged. Going from run to run, for the events or for the queued animation, would not come
    // to an end.
    Doll doll(arm(R"("blink": {"duration": 1e-30, "events": [{"name": "open"}]})"));
    doll.node->setAnimation(0, "blink", true);
    doll.node->addAnimation(0, "blink", true);
    for (int i = 0; i < 3; ++i) doll.node->update(0.5f);
    EXPECT_EQ(doll.at(52, 50), Color3::red);
}

TEST(Skeleton, IsUpdatedOnStage) {
    Doll doll(arm(wave));
    doll.node->setAnimation(0, "wave", false);
    doll.screen.show(0.5f);
    doll.screen.show(0.5f);
    doll.screen.show(0.5f);
    EXPECT_EQ(doll.at(50, 95), Color3::white);
    doll.node->unscheduleUpdate();
    doll.node->setAnimation(0, "wave", false);
    doll.screen.show(0.1f);
    // Without the scheduled update the new animation is set but not applied, so the old pose is
    // still drawn.
    EXPECT_EQ(doll.at(50, 95), Color3::white);

    doll.node->removeFromParent();
    doll.screen.scene->addChild(doll.node);
    // The raised fist has its corners at 86 and above. A corner below 60 means that entering the
    // stage has applied the first frame, with no update called here.
    EXPECT_LT(doll.node->getDrawnSlots()[1].vertices[0].position.y, 60) << "it begins as it enters";
}

TEST(Skeleton, LoadsOnceBothFilesAreKnown) {
    const Screen screen;
    writeAtlas();
    writePackageFile("doll.json", arm(wave, "3"));
    // Counts those calls of initialize that leave the node with data, so a call made while one
    // file is still missing does not count.
    struct Counted : spine::SkeletonAnimation {
        void initialize() override {
            SkeletonAnimation::initialize();
            loads += getData() != nullptr;
        }
        int loads = 0;
    };
    for (const bool atlasFirst : {false, true}) {
        auto* const node = createObject<Counted>();
        if (atlasFirst) node->setAtlasFile("doll.atlas");
        node->setDataFile("doll.json");
        if (!atlasFirst) node->setAtlasFile("doll.atlas");
        EXPECT_EQ(node->loads, 1);
        EXPECT_EQ(node->getDrawnSlots().size(), 2u);
        EXPECT_FALSE(dynamic_cast<spine4::SkeletonAnimation*>(static_cast<Node*>(node)));
        // A failed load drops the old skeleton instead of keeping it; the node then draws nothing
        // and can still be updated.
        node->setDataFile("missing.json");
        EXPECT_FALSE(node->getData());
        node->update(1);
        EXPECT_TRUE(node->getDrawnSlots().empty());
    }

    // One that was made from files is built again with another of them.
    auto* const node = spine::SkeletonAnimation::create("missing.json", "doll.atlas");
    node->setDataFile("doll.json");
    EXPECT_TRUE(node->getData());
}

TEST(Skeleton, RefusesOtherVersionsAndDamagedFiles) {
    const Screen screen;
    writeAtlas();
    const auto* const atlas = skeleton::Atlas::create("doll.atlas");
    ASSERT_TRUE(atlas);
    EXPECT_EQ(atlas->getRegions().size(), 4u);
    // Writes the same file anew for each case and gives back the message of the loader, or "good".
    const auto load = [&](const std::string& content) {
        writePackageFile("doll.json", content);
        std::string error;
        return skeleton::SkeletonData::load("doll.json", *atlas, 1, "4.2", error) ? "good" : error;
    };
    EXPECT_EQ(load(arm("", "3")), "Skeleton version 3 does not match runtime version 4.2");

    // Packed files hold the same.
    const std::string text = arm(wave);
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
             text.size());
    // Four letters mark a packed file and a zlib stream follows. The buffer was made for the worst
    // case, so it is cut to the size that compress reported.
    packed = "SKLB" + packed.substr(0, size);
    EXPECT_EQ(load(packed), "good");
    EXPECT_EQ(load(packed.substr(0, packed.size() / 2)), "Damaged skeleton doll.json");
    // The brace that closes the text is its last character, so none of these beginnings is whole
    // JSON.
    for (size_t length = 0; length < text.size(); length += 7)
        EXPECT_NE(load(text.substr(0, length)), "good");

    const auto slot = [](const std::string& points, const std::string& triangles) {
        return R"({"version": "4.2", "bones": [{"name": "b"}], "slots": [{"name": "s", "bone": "b"}], "skins":
            {"default": {"s": {"p": {"region": "red", "points": [)" +
               points + R"(], "triangles": [)" + triangles + "]}}}}}";
    };
    const std::string point = R"({"u": 0, "v": 0, "bones": [{"bone": "b", "x": 1, "weight": 0.5}]})";
    // One point allows index 0 alone, which is why 0, 0, 1 is refused below. Weights need not add
    // up to 1.
    EXPECT_EQ(load(slot(point, "0, 0, 0")), "good");
    EXPECT_EQ(load(slot(point, "0, 0, 1")), "Damaged skeleton doll.json: a triangle lies outside its mesh");
    EXPECT_EQ(load(slot(R"({"bones": [{"bone": "x"}]})", "")),
              "Damaged skeleton doll.json: there is no bone x");
    // A bone cannot be its own parent: the name is not yet known when its parent is looked up.
    EXPECT_EQ(load(R"({"version": "4.2", "bones": [{"name": "b", "parent": "b"}]})"),
              "Damaged skeleton doll.json: there is no bone b");
    EXPECT_EQ(load(R"({"version": "4.2", "bones": [{"name": "b"}], "skins": {"default": {"s": {"p":
            {"region": "red"}}}}})"),
              "Damaged skeleton doll.json: there is no slot s");
}

// Two seaweeds, the second one a second later in its animation: a striped mesh bends along three bones.
TEST(Skeleton, LooksLikeItsPicture) {
    Screen screen;
    writePicture("weed.png", 32, 96, [](int x, int y) {
        const bool edge = x < 3 || x >= 29 || y < 3 || y >= 93;
        return edge        ? Color4(20, 80, 40, 255)
               : y / 8 % 2 ? Color4(90, 200, 90, 255)
                           : Color4(60, 150, 80, 255);
    });
    writePackageFile(
        "weed.atlas",
        R"({"pages": ["weed.png"], "regions": [{"name": "weed", "x": 0, "y": 0, "w": 32, "h": 96}]})");

    // Rows of points from the top down; each hangs on the joints next to it.
    std::string points, triangles;
    const auto number = [](float value) { return std::to_string(value); };
    for (int row = 0; row <= 12; ++row) {
        const float height = 150 - 12.5f * static_cast<float>(row);
        // The place along the bones, counted in joints, 50 points apart. Row 6 has height 75, so
        // joint is 1.5, low is 1 and weight is 0.5: the point hangs half on b1, 25 above it, and
        // half on b2, 25 below it. Limiting low to 1 keeps low + 1 at b2; the top row gets weight
        // 1 there.
        const float joint = std::min(height / 50, 2.0f);
        const int low = std::min(static_cast<int>(joint), 1);
        const float weight = joint - static_cast<float>(low);
        for (const float side : {-1.0f, 1.0f}) {
            const auto influence = [&](int bone, float share) {
                return R"({"bone": "b)" + std::to_string(bone) + R"(", "x": )" + number(side * 20) +
                       R"(, "y": )" + number(height - 50 * static_cast<float>(bone)) + R"(, "weight": )" +
                       number(share) + "}";
            };
            points += std::string(points.empty() ? "" : ",") + R"({"u": )" + number(side / 2 + 0.5f) +
                      R"(, "v": )" + number(static_cast<float>(row) / 12) + R"(, "bones": [)" +
                      influence(low, 1 - weight) + "," + influence(low + 1, weight) + "]}";
        }
        if (row == 0) continue;
        // Each row adds a left and a right point, so this is the left one of the row above. Row 1
        // gives the triangles 0, 1, 2 and 2, 1, 3, which share the diagonal of their quad.
        const int corner = 2 * row - 2;
        for (const int step : {0, 1, 2, 2, 1, 3})
            triangles += (triangles.empty() ? "" : ",") + std::to_string(corner + step);
    }
    // The curve is symmetric about its middle, so the poses at 0.5 and 1.5 seconds have opposite
    // angles.
    const auto sway = [](const char* bone, int angle) {
        return std::string("\"") + bone + R"(": {"rotate": [{"time": 0, "angle": )" + std::to_string(-angle) +
               R"(, "curve": [0.4, 0, 0.6, 1]}, {"time": 2, "angle": )" + std::to_string(angle) + "}]}";
    };
    writePackageFile("weed.json", R"({"version": "4.2", "bones": [{"name": "b0"},
        {"name": "b1", "parent": "b0", "y": 50}, {"name": "b2", "parent": "b1", "y": 50}],
        "slots": [{"name": "weed", "bone": "b0", "picture": "weed"}],
        "skins": {"default": {"weed": {"weed": {"region": "weed", "points": [)" +
                                      points + R"(], "triangles": [)" + triangles + R"(]}}}},
        "animations": {"sway": {"bones": {)" +
                                      sway("b0", 10) + "," + sway("b1", 30) + "," + sway("b2", 45) + "}}}}");
    for (const float seconds : {0.5f, 1.5f}) {
        auto* weed = spine4::SkeletonAnimation::create("weed.json", "weed.atlas");
        weed->setPosition(seconds * 160, 30);
        weed->setAnimation(0, "sway", true);
        weed->update(seconds);
        screen.scene->addChild(weed);
    }
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "seaweed");
}
