// What tiles leave the board with.

#include "Classes/level/tiles/GemPieceSprite.h"
#include "Classes/level/tiles/block3dGemDropEffect.h"
#include "engine/base/EngineConfig.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "engine/particles/ParticleEmitter.h"
#include "engine/scene/ColorLayer.h"
#include "support/GamePictures.h"
#include "support/Screen.h"

using engine::Node;
using engine::ParticleEmitter;
using engine::RefPtr;
using engine::Vec2;

namespace {

// Lets gems burst and break and checks their colours, pictures and pooling, and that an effect
// ends once. run() takes a node from the effect's pool, fills the parameters and starts it; onEnd
// returns the node to the pool and takes it off the scene. The counters begun and ended tell how
// far that has gone. Both random sources are seeded, so that pictures and counts repeat from run
// to run.
class Effects : public testing::Test {
protected:
    Effects() {
        useGamePictures({"tecVexa_menuLayer.plist"});
        engine::EngineConfig::setParticleVisibleReset(true);
        engine::Random::seed(5);
        std::srand(1);  // particles draw from it
    }

    // As tiles do it.
    template <class Params = block3dEffectRunParams>
    RefPtr<Node> run(const std::shared_ptr<block3dEffect>& effect, Vec2 place, int color) {
        const auto params = std::make_shared<Params>();
        const RefPtr<Node> node = effect->allocOneCoinFromPool();
        params->node = node;
        params->parent = screen.scene;
        params->position = place;
        params->color = color;
        params->onBegin = [this] { return static_cast<float>(++begun); };
        // Holds effect and node, so both last until the burst is over even if the test has dropped
        // them.
        params->onEnd = [this, effect, node] {
            effect->collectOneCoinToPool(node);
            node->removeFromParent();
            return static_cast<float>(++ended);
        };
        effect->onRun(params);
        return node;
    }
    void wait(float seconds) {
        for (; seconds > 0; seconds -= 1.0f / 60) engine::Director::getInstance()->runFrame(1.0f / 60);
        screen.show();
    }
    static size_t countVisible(const Node* node) {
        return static_cast<size_t>(
            std::ranges::count_if(node->getChildren(), [](const Node* child) { return child->isVisible(); }));
    }

    ScreenOf<360, 640> screen;
    int begun = 0, ended = 0;
};

}  // namespace

TEST_F(Effects, ThePoolGrowsByEightAndGivesTheOldestFirst) {
    struct Counted : block3dEffect {
        Node* onCreateOne() override {
            ++made;
            return Node::create();
        }
        int made = 0;
    } effect;
    const RefPtr<Node> first = effect.allocOneCoinFromPool();
    EXPECT_EQ(effect.made, 8);
    // The first request made 8 and left 7. The returned node goes behind them, so it comes back on
    // the eighth request from here, and by then 8 more have been made, although none of these
    // requests met an empty pool.
    effect.collectOneCoinToPool(first);
    for (int i = 0; i < 7; ++i) EXPECT_NE(effect.allocOneCoinFromPool().get(), first.get()) << i;
    EXPECT_EQ(effect.allocOneCoinFromPool().get(), first.get());
    EXPECT_EQ(effect.made, 8 + 8);
}

TEST_F(Effects, AGemBurstsInItsColour) {
    screen.scene->addChild(engine::ColorLayer::create({34, 43, 102, 255}));
    const auto effect = block3dEffect::create();
    for (int color = 0; color < 8; ++color) {
        const int x = 80 + 160 * (color % 4), y = 440 + 240 * (color / 4);
        const RefPtr<Node> node = run(effect, Vec2(static_cast<float>(x), static_cast<float>(y)), color);
        const auto* const sparks = dynamic_cast<ParticleEmitter*>(node->getChildByTag(1)->getChildByTag(3));
        if (color != 3) continue;
        EXPECT_EQ(sparks->startColor, (engine::ColorF{250 / 255.0f, 88 / 255.0f, 159 / 255.0f, 1}));
        EXPECT_EQ(sparks->endColor.a, 0);
    }
    wait(0.2f);
    EXPECT_LOOKS_LIKE(screen, "burst");
    EXPECT_EQ(ended, 0);
    wait(0.6f);
    EXPECT_EQ(begun, 8);
    EXPECT_EQ(ended, 8);
    // What remains is the colour layer; each onEnd has taken its node away.
    EXPECT_EQ(screen.scene->getChildren().size(), 1u);
}

TEST_F(Effects, ABurstWithoutItsSceneEndsAllTheSame) {
    struct Missing : block3dEffect {
        // A bare node, without the children that a burst plays on. Begin and end must still come
        // once each, or the node would never return to the pool.
        Node* onCreateOne() override { return Node::create(); }
    };
    run(std::make_shared<Missing>(), {320, 500}, 1);
    wait(0.1f);
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(ended, 1);
}

TEST_F(Effects, PiecesOfAGemFallOffTheScreen) {
    screen.scene->addChild(engine::ColorLayer::create({34, 43, 102, 255}));
    const auto effect = block3dGemDropEffect::create();
    effect->onCache();
    for (int color = 0; color < 8; ++color)
        run<block3dGemDropEffectRunParams>(
            effect, Vec2(80 + 160 * static_cast<float>(color % 4), 500 + 300 * static_cast<float>(color / 4)),
            color);
    wait(0.3f);
    EXPECT_LOOKS_LIKE(screen, "pieces");
    wait(4);
    EXPECT_EQ(begun, 8);
    EXPECT_EQ(ended, 8);

    // The same nodes again: pieces that a burst does not need stay hidden.
    for (int i = 0; i < 16; ++i) {
        const RefPtr<Node> node = run<block3dGemDropEffectRunParams>(effect, {320, 100}, 1);
        // A node keeps its pieces between bursts and gets more only when it has too few: with 8
        // there, a burst of 6 leaves 8, two of them hidden, and one of 10 makes 10.
        const size_t before = node->getChildren().size();
        EXPECT_EQ(countVisible(node), 0u);
        wait(0.05f);
        const size_t flying = countVisible(node);
        EXPECT_TRUE(flying >= 6 && flying <= 10) << flying;
        EXPECT_EQ(node->getChildren().size(), std::max(flying, before));
    }
    wait(2);
    EXPECT_EQ(ended, 24);

    effect->onUnCache();
    // onUnCache() is the counterpart of onCache(): afterwards the animation is gone from the
    // shared cache.
    EXPECT_EQ(engine::AnimationCache::getInstance()->find("2024_2_26_gem_bomb7_10"), nullptr);
}

TEST_F(Effects, APieceBouncesAtMostOnce) {
    int bounces = 0;
    for (int i = 0; i < 50; ++i) {
        GemPieceSprite* const piece = GemPieceSprite::create();
        screen.scene->addChild(piece);
        piece->setPosition(100, 400);
        int gone = 0, rises = 0;
        // Both moves are an angle and a length: 14 up less 3 down is 11, 3 % off leaves 10.67, and
        // the fraction is cut, so the first step goes from 400 to 410.
        piece->playMoveAni({90, 14}, {270, 3}, [&gone] { ++gone; });
        EXPECT_EQ(piece->updatePos(), Vec2(100, 410)) << "3 % of 11 are lost, and what is left of a point";
        bool falls = false;
        // The lower bound ends the loop should the piece never report its end.
        for (float last = 410; gone == 0 && last > -1000; last = piece->getPositionY()) {
            wait(1.0f / 30);
            // A bounce is a rise right after a fall; the climb at the start does not count.
            if (falls && piece->getPositionY() > last) ++rises;
            falls = piece->getPositionY() < last;
        }
        // Time for a second end call to show itself, which would make gone 2.
        wait(0.1f);
        EXPECT_EQ(gone, 1);
        EXPECT_LE(rises, 1);
        bounces += rises;
        piece->removeFromParent();
    }
    EXPECT_GT(bounces, 5);
    EXPECT_LT(bounces, 25);
}
