/*
 * Checks that the event for a merged batch file makes the sprites read from it fetch their frames
 * again by name, while sprites of a nested batch file wait for the event of their own file. Both
 * sprites use the same frame name, so one new cache entry and two separate events show which
 * sprite follows which file.
 */
#include "lumora/reader/ZUBBatchNode.h"

#include "SceneTest.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"

using namespace engine;

namespace lumora {

using ZUBBatchNodeTest = SceneTest;

// An outer and a nested batch file with one sprite each.
TEST_F(ZUBBatchNodeTest, AMergeRenewsTheFramesOfItsFileOnly) {
    auto* const frames = SpriteFrameCache::getInstance();
    frames->add(SpriteFrame::create(Texture::getWhite()), "gem.png");
    const auto addSprite = [](SceneBuilder& scene) {
        LumoraInfo::Node& sprite = scene.addChild(scene.root(), "CCSprite");
        scene.add(sprite, PropertyType::SpriteFrame, "displayFrame")
            .mutable_spriteframe()
            ->set_spritefile(scene.string("gem.png"));
        // Set so that the case can see that renewing the frame leaves the sprite's blending alone.
        scene.add(sprite, PropertyType::BlendFunc, "blendFunc").mutable_mode()->set_src(770);
    };
    SceneBuilder inner;
    addSprite(inner);
    save(inner, "inner.batchlumora");
    SceneBuilder outer;
    addSprite(outer);
    outer.add(outer.addChild(outer.root(), "ZUBFile"), PropertyType::ZUBFile, "zubFile")
        .set_intvalue(outer.string("inner"));
    save(outer, "outer.batchlumora");
    const RefPtr<Node> root = read("outer.batchlumora");
    ASSERT_TRUE(root);
    auto& outerSprite = dynamic_cast<Sprite&>(*root->getChildren()[0]);
    // Children keep the order of the file: the outer sprite comes first, then the root of the
    // nested file, which holds the inner sprite.
    auto& innerSprite = dynamic_cast<Sprite&>(*root->getChildren()[1]->getChildren()[0]);
    // Keeps the old frame alive after it is replaced, so that no new frame can get its address and
    // confuse the comparison.
    const RefPtr<SpriteFrame> old = innerSprite.getSpriteFrame();

    SpriteFrame* const merged = SpriteFrame::create(Texture::getWhite());
    // Replaces the cache entry of that name; the sprites go on holding the old frame until their
    // event arrives.
    frames->add(merged, "gem.png");
    ZUBBatchNodeManager::getInstance()->dispatchEvent("outer.batchlumora");

    EXPECT_EQ(outerSprite.getSpriteFrame(), merged);
    EXPECT_EQ(outerSprite.getBlendFunc().src, 770u);
    EXPECT_EQ(innerSprite.getSpriteFrame(), old);
    ZUBBatchNodeManager::getInstance()->dispatchEvent("inner.batchlumora");
    EXPECT_EQ(innerSprite.getSpriteFrame(), merged);
    // The cache outlives the case.
    frames->remove("gem.png");
}

}  // namespace lumora
