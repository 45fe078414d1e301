/*
 * Tests cached animations, preloading, sprite sheets and copies of files. The fixture writes four
 * small pictures whose widths differ, so a width tells which picture a frame or sprite shows.
 * Animations and sheets go into caches that outlive a single call, so the tests look there for
 * what was added, replaced or removed.
 */
#include "ui/qj/res.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/AnimationCache.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Pictures.h"
#include "platform/engine/net/Frames.h"
#include "support/Screen.h"
#include "ui/qj/other.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

// The pictures "a_0.png" to "a_3.png", each a point wider than the one before.
class Res : public testing::Test {
protected:
    Res() {
        for (int i = 0; i < 4; ++i) writePicture("a_" + std::to_string(i) + ".png", Color4::red, i + 1, 1);
    }

    // The animation must be in the cache, since the result of `find` is used unchecked.
    static std::vector<float> widthsOf(const std::string& animation) {
        std::vector<float> widths;
        for (const SpriteFrame* frame : AnimationCache::getInstance()->find(animation)->getFrames()) {
            widths.push_back(frame->getOriginalSize().width);
        }
        return widths;
    }

    Screen screen;
};

}  // namespace

TEST_F(Res, AnimationsBeginAtAnyFrame) {
    // `first` wraps around within `count`: 6 and -1 of 4 frames begin at 2 and 3. Missing pictures
    // are passed over: 3, 4, 5, 0, 1, 2 leaves the widths 4, 1, 2, 3. A pattern without a number
    // repeats its one picture.
    const struct {
        const char* pattern;
        int count, first;
        std::vector<float> widths;
    } cases[] = {
        {"a_%d.png", 4, 2, {3, 4, 1, 2}},
        {"a_%d.png", 4, 6, {3, 4, 1, 2}},
        {"a_%d.png", 4, -1, {4, 1, 2, 3}},
        {"a_%d.png", 0, 2, {}},
        {"a_%d.png", 6, 3, {4, 1, 2, 3}},  // two are missing
        {"a_%", 2, 0, {}},
        {"a_1.png", 2, 0, {2, 2}},
    };
    for (const auto& [pattern, count, first, widths] : cases) {
        SCOPED_TRACE(pattern);
        // All cases use the same name, so each must replace the animation cached before it.
        qj::res::cacheAnimationAni(pattern, count, first, 0.5f, "drop", 3);
        EXPECT_EQ(widthsOf("drop"), widths);
    }
    EXPECT_EQ(AnimationCache::getInstance()->find("drop")->getLoops(), 3u);
}

TEST_F(Res, PreloadEndsOnceForAllPictures) {
    int calls = 0;
    // The missing picture has to count as done too, or the callback would never come.
    qj::res::preloadMultiTexturesAsync(
        {"a_0", "missing", "a_1"}, [&] { ++calls; }, ".png");
    EXPECT_TRUE(runFramesUntil([&] { return calls > 0; }));
    // One more frame gives a wrong second call the chance to show up.
    screen.show();
    EXPECT_EQ(calls, 1);
    // With nothing to load, the callback comes at once, before another frame runs.
    qj::res::preloadMultiTexturesAsync(
        {}, [&] { ++calls; }, "");
    EXPECT_EQ(calls, 2);
}

TEST_F(Res, SheetsComeAndGoByName) {
    writePackageFile(
        "ui.plist",
        "<plist><dict><key>image</key><string>a_3.png</string><key>frames</key><dict>"
        "<key>piece.png</key><dict><key>w</key><integer>2</integer><key>h</key><integer>1</integer>"
        "</dict></dict></dict></plist>");
    qj::res::cachePlists({"ui"}, false, "");
    Sprite* const sprite = qj::sprite::getSpriteU("piece.png");
    EXPECT_EQ(sprite->getContentSize(), Size(2, 1));
    // The sheet was cached as "ui" and is removed as "ui.plist": both names mean the same file.
    qj::res::unCachePlists({"ui.plist"}, true, "");
    EXPECT_EQ(SpriteFrameCache::getInstance()->find("piece.png"), nullptr);

    // The game has a substitute for missing pictures. A sprite with a picture keeps that instead.
    for (const char* substitute : {"a_0.png", ""}) {
        EngineConfig::setDefaultEmptyPic(substitute);
        EXPECT_FALSE(qj::sprite::setSpriteU(sprite, "piece.png"));
        // The sprite keeps its size of 2 by 1, although its frame has left the cache.
        EXPECT_EQ(sprite->getContentSize(), Size(2, 1));
    }
    // No sheet holds this name, so the picture comes from the file, 3 points wide.
    EXPECT_TRUE(qj::sprite::setSpriteU(sprite, "a_2.png"));
    EXPECT_EQ(sprite->getContentSize(), Size(3, 1));
    qj::sprite::spSetColor4b(sprite, {1, 2, 3, 4});
    EXPECT_EQ(sprite->getColor(), (Color3{1, 2, 3}));
    EXPECT_EQ(sprite->getOpacity(), 4);
}

TEST_F(Res, FilesAreCopiedFromTheSearchPaths) {
    const std::string copy = folders::package() + "copy.png";
    EXPECT_TRUE(qj::other::copy_file("a_0.png", copy));
    EXPECT_EQ(readFile(copy), readFile(folders::package() + "a_0.png"));
    EXPECT_FALSE(qj::other::copy_file("missing.png", copy + "2"));
    // A failed copy must not leave an empty file behind.
    EXPECT_FALSE(std::filesystem::exists(copy + "2"));
    // Fails because the target's folder does not exist and is not created.
    EXPECT_FALSE(qj::other::copy_file("a_0.png", folders::package() + "missing folder/copy.png"));
}
