/*
 * Checks that a sprite finds its frame in the shared cache by prefix, number and .png. Setting the
 * number does the lookup; a new prefix waits for the next number.
 */
#include "engine_ext/WqFrameActionSprite.h"

#include "engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

TEST(WqFrameActionSprite, ShowsTheFrameOfItsNumber) {
    const Screen screen;
    auto* const cache = SpriteFrameCache::getInstance();
    for (const char* name : {"star_2.png", "star_-1.png", "moon_2.png"})
        cache->add(SpriteFrame::create(paintTexture(4, 4, [](int, int) { return Color4::white; })), name);
    auto* const sprite = WqFrameActionSprite::create();
    EXPECT_FALSE(sprite->getSpriteFrame());
    // This reads the name straight from the frame, so it may be used only once a number has been
    // found.
    const auto show = [sprite](int index) {
        sprite->setFrameIndex(index);
        return sprite->getSpriteFrame()->getName();
    };
    sprite->setFrameNamePrefix("star_");
    EXPECT_EQ(show(2), "star_2.png");
    EXPECT_EQ(show(3), "star_2.png") << "there is no such frame";
    // The minus sign becomes part of the name, so a negative number is looked up like the others.
    EXPECT_EQ(show(-1), "star_-1.png");
    sprite->setFrameNamePrefix("moon_");
    EXPECT_EQ(sprite->getSpriteFrame()->getName(), "star_-1.png");
    EXPECT_EQ(show(2), "moon_2.png");
}
