/*
 * Plays the classic board's effects on a small screen and checks how they look and what they
 * report. run() makes the effect's node, hooks callbacks that append their names to `heard`, and
 * starts the effect; wait() then draws the frames in which it moves on. One test compares a frame
 * of each effect with a picture and the order of its reports with a list, the other checks that
 * the words of a combo are kept inside the screen.
 */
#include "Classes/classic/effects/HalvoEffects.h"

#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/ColorLayer.h"
#include "lumora/zintra/BTManger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

class HalvoEffects : public testing::Test {
protected:
    HalvoEffects() {
        static const bool isReady = prepare();
        EXPECT_TRUE(isReady);
        screen.scene->addChild(ColorLayer::create({40, 50, 120, 255}));
        // Centred across the design width of 640: 24 + 592 + 24.
        place->setPosition({24, 40});
        place->setContentSize({592, 592});
        screen.scene->addChild(place);
    }

    // What it reports is noted.
    template <class Params>
    void run(const std::shared_ptr<LibEffect>& effect, Params params) {
        // Copied to the heap, because callbacks still come in later frames when this call has
        // returned. The caller's parameters stay as they were.
        const auto run = std::make_shared<Params>(params);
        run->node = effect->onCreateOne();
        // A failed ASSERT leaves just this function; the test itself goes on with the old `node`.
        ASSERT_NE(run->node, nullptr);
        run->parent = place;
        run->anchor = {0.5f, 0.5f};
        const auto note = [this](const char* what) {
            return [this, what] {
                heard += what;
                return 0.0f;
            };
        };
        run->onAniBegin = note("begin ");
        run->onNextAni = note("next ");
        run->onAniEnd = note("end ");
        node = run->node;
        effect->onRun(run);
    }
    void wait(float seconds) {
        // Draws whole frames until the time is used up, so wait(2) takes about 120 of them.
        for (constexpr float frame = 1.0f / 60; seconds > 0; seconds -= frame) screen.show(frame);
    }

    ScreenOf<360, 360> screen;
    Node* place = Node::create();
    Node* node = nullptr;
    std::string heard;

private:
    static bool prepare() {
        Director::getInstance()->getView()->setDesignResolutionSize(640, 640, ResolutionPolicy::FixedWidth);
        EngineConfig::setIgnoreCCBPath(true);
        // The folder must be known before the sheet in it is asked for.
        FileUtils::getInstance()->addSearchPath("res");
        SpriteFrameCache::getInstance()->addSheet("tecVexa_menuLayer.plist");
        BTManger::getInstance()->startGame();
        return true;
    }
};

// Works on a copy, so the same parameters can be placed elsewhere again.
template <class Params>
Params at(Vec2 position, Params params) {
    params.position = position;
    return params;
}

}  // namespace

TEST_F(HalvoEffects, PlayAndReport) {
    struct Case {
        const char* picture;
        std::function<void()> start;
        const char* reports;
        float seen = 0.35f;  // seconds from the start
    };
    HalvoEffectRunParams lines;
    lines.value = 3;
    HalvoEffectRunParams2 row, column;
    row.horizontal = true;
    HalvoEffectRunParams3 combo;
    combo.combo = 4;
    HalvoEffectRunParams6 score;
    score.score = 120;
    const Case cases[] = {
        {"Lines", [&] { run(HalvoEffect::create(), lines); }, "begin next end "},
        {"Row",
         [&] {
             run(HalvoEffect2::create(), at({320, 200}, row));
         },
         "begin next end "},
        {"Column",
         [&] {
             run(HalvoEffect2::create(), at({400, 336}, column));
         },
         "begin next end "},
        {"Combo",
         [&] {
             run(HalvoEffect3::create(), at({320, 400}, combo));
         },
         "begin end "},
        {"Record", [&] { run(HalvoEffect4::create(), HalvoEffectRunParams()); }, "begin next end ", 1},
        {"Cleared", [&] { run(HalvoEffect5::create(), LibEffectRunParams()); }, "begin end "},
        {"Score",
         [&] {
             run(HalvoEffect6::create(), at({320, 400}, score));
         },
         "begin end "},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.picture);
        heard.clear();
        one.start();
        // The first report comes from within the start, before a frame is drawn.
        EXPECT_EQ(heard, "begin ");
        wait(one.seen);
        EXPECT_LOOKS_LIKE(screen, one.picture);
        wait(2);
        EXPECT_EQ(heard, one.reports);
        // Taken away so that it does not show up in the next effect's picture.
        node->removeFromParent();
    }
}

TEST_F(HalvoEffects, ACombosWordsStayOnTheScreen) {
    struct Case {
        Vec2 wanted, shown;
    };
    // The words are 400 x 100, 80 below the position.
    for (const Case& one : {Case{{320, 300}, {320, 300}}, {{40, 300}, {200, 300}}, {{600, 50}, {440, 130}}}) {
        // At 600, 50 the words would reach 600 + 200 = 800 to the right and 50 - 80 - 50 = -80 at
        // the bottom. Moving them 160 left and 80 up gives 440, 130. At x 40 the left edge asks
        // for 200, half their width.
        HalvoEffectRunParams3 combo;
        combo.position = one.wanted;
        run(HalvoEffect3::create(), combo);
        // The wanted position is in world coordinates, while the node's own is relative to
        // `place`, which is offset by 24, 40.
        const Vec2 shown = place->convertToWorldSpace(node->getPosition());
        EXPECT_NEAR(shown.x, one.shown.x, 0.01f);
        EXPECT_NEAR(shown.y, one.shown.y, 0.01f);
    }
}
