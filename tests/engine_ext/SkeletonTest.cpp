// What the game adds to skeletons.

#include "engine/drawing/SpriteFrameCache.h"
#include "engine_ext/EditorSkeletonAnimation.h"
#include "engine_ext/SkeletonFiles.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// The page is plain white, because the tests look at places and sizes only. The skeleton uses just
// the box; the arm is there for its rotated flag.
void writeAtlas() {
    writePicture("walker.png", Color4::white, 16, 16);
    writePackageFile("walker.atlas", R"({"pages": ["walker.png"], "regions": [
        {"name": "box", "x": 0, "y": 0, "w": 4, "h": 4},
        {"name": "arm", "x": 4, "y": 0, "w": 12, "h": 4, "rotated": true}]})");
}

// A box that walks 80 points in 0.8 seconds.
void writeWalker(const std::string& version) {
    // The version goes into the file as given and decides which of the two runtimes accepts it.
    // The move is linear at 100 points a second, so 0.4 seconds stand for 40 points.
    writeAtlas();
    writePackageFile("walker.json", R"({"version": ")" + version + R"(", "bones": [{"name": "b"}],
        "slots": [{"name": "s", "bone": "b", "picture": "p"}],
        "skins": {"default": {"s": {"p": {"region": "box"}}}},
        "animations": {"walk": {"duration": 0.8, "bones": {"b": {"move":
            [{"time": 0, "x": 0}, {"time": 0.8, "x": 80}]}}}}})");
}

// Taking the mean of two corners cancels the width of the box and leaves the x of its middle,
// which is that of the bone.
float placeOf(skeleton::SkeletonNode* node) {
    const auto& corners = node->getDrawnSlots().at(0).vertices;
    return (corners.at(0).position.x + corners.at(3).position.x) / 2;
}

}  // namespace

TEST(EditorSkeletonAnimation, WindsToAnyTime) {
    Screen screen;
    writeWalker("4.2");
    auto* const walker = spine4::EditorSkeletonAnimation::createWithJsonFile("walker.json", "walker.atlas");
    screen.scene->addChild(walker);
    const struct {
        SkeletonFrame frame;
        // Without looping, 1.2 seconds stop at the end, at 80; with it, 1.2 - 0.8 = 0.4 gives 40.
        // A negative time counts as the start and is not wrapped to 0.6. The unknown name follows
        // a case that ends at 40, so its 0 shows that the old pose is dropped.
        float place;
    } cases[] = {
        {{"walk", 0.4f, false}, 40}, {{"walk", 1.2f, false}, 80}, {{"walk", 1.2f, true}, 40},
        {{"walk", -1, true}, 0},     {{"walk", 0.4f, true}, 40},  {{"unknown", 0.4f, true}, 0},
    };
    for (const auto& [frame, place] : cases) {
        walker->setFrame(frame);
        // The tenth of a second must not count: if the frame played on by itself, each place
        // before the end would be 10 points too far.
        screen.show(0.1f);
        EXPECT_NEAR(placeOf(walker), place, 0.01f) << frame.animationName << frame.time;
    }
    walker->setFrame({"walk", 0.2f, true});
    // Stepping by hand moves on from the frame: 0.2 + 0.1 seconds give 30 points.
    walker->step(0.1f);
    EXPECT_NEAR(placeOf(walker), 30, 0.01f);
    // Playing begins at the frame's 0.2 seconds again, not at the 0.3 that the step had reached;
    // otherwise the place would be 40.
    walker->setAutoPlay(true);
    screen.show();
    screen.show(0.1f);
    EXPECT_NEAR(placeOf(walker), 30, 0.01f) << "plays on from the frame";

    // Read again it is twice as large and stands still.
    walker->setDataFile("walker.json");
    walker->setAtlasFile("walker.atlas");
    walker->setAnimationScale(2);
    walker->setFrame({"walk", 0.4f, true});
    // 40 points at scale 2 are 80. Had the automatic playing outlived the new files, this tenth of
    // a second would make it 100.
    screen.show(0.1f);
    EXPECT_NEAR(placeOf(walker), 80, 0.01f);
}

TEST(SpineAction, PlaysAFrameForItsTime) {
    Screen screen;
    writeWalker("3");
    auto* const walker = spine::EditorSkeletonAnimation::createWithBinaryFile("walker.json", "walker.atlas");
    screen.scene->addChild(walker);
    // A clone is run, so the copy has to carry both the duration and the frame.
    walker->runAction(spine::SpineAction::create(0.3f, {"walk", 0.1f, true})->clone());
    // A first pass without time lets the action start, so that the next 0.2 seconds count in full:
    // 0.1 + 0.2 gives 30 points.
    screen.show(0);
    screen.show(0.2f);
    EXPECT_NEAR(placeOf(walker), 30, 0.01f);
    // This passes the action's 0.3 seconds. After one more pass the skeleton is back at its start
    // and does not hold the last pose.
    screen.show(0.2f);
    screen.show(0.2f);
    EXPECT_EQ(placeOf(walker), 0);
}

TEST(SkeletonFiles, TellTheirGeneration) {
    writeWalker("3");
    writePackageFile("damaged.json", "{");
    EXPECT_TRUE(spine::SkeletonRenderer::spineFileAvailable("walker.json", "walker.atlas"));
    EXPECT_FALSE(spine4::SkeletonRenderer::spineFileAvailable("walker.json", "walker.atlas"));
    // A file whose version can't be read, damaged or missing, counts as one for spine4. Only a
    // readable older version is turned away there.
    EXPECT_TRUE(spine4::SkeletonRenderer::spineFileAvailable("damaged.json", "walker.atlas"));
    EXPECT_TRUE(spine4::SkeletonRenderer::spineFileAvailable("missing.json", "walker.atlas"));
}

TEST(SkeletonFiles, GiveTheirPicturesToSprites) {
    const Screen screen;
    writeAtlas();
    // Each region becomes a cached frame under its name with .png added. The size stays the
    // upright 12 by 4 although the region is rotated in the page.
    spine::SkeletonRenderer::createSpriteFrame(*skeleton::Atlas::create("walker.atlas"));
    const SpriteFrame* const arm = SpriteFrameCache::getInstance()->find("arm.png");
    ASSERT_TRUE(arm);
    EXPECT_TRUE(arm->isRotated());
    EXPECT_EQ(arm->getRect().size, Size(12, 4));
}
