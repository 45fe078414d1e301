/*
 * Steps a counting action by hand on a label and compares the text at the start, on the way and
 * after the end.
 */
#include "engine_ext/LbNumberIncrease.h"

#include "engine/labels/Label.h"
#include "platform/engine/Stage.h"
#include "support/Screen.h"

using namespace engine;

TEST(LbNumberIncrease, CountsByFramesAndEndsExactly) {
    const Screen screen;
    Director::getInstance()->setAnimationInterval(1 / 60.0f);
    const struct {
        float seconds;
        int from, to;
        std::string first, middle, last;
    } cases[] = {
        {1, 0, 100, "0", "50", "100"},
        {1, 10, -10, "10", "0", "-10"},
        {1, 7, 7, "7", "7", "7"},
        {0, 3, 9, "3", "9", "9"},
    };
    for (const auto& [seconds, from, to, first, middle, last] : cases) {
        Label* const label = Label::create();
        zubaction::LbNumberIncrease* const action = zubaction::LbNumberIncrease::create(seconds, from, to);
        action->startWithTarget(label);
        EXPECT_EQ(label->getString(), first);
        // Calls count here, not the time passed in: one second at 60 frames is 60 calls, so after
        // 30 the way from 0 to 100 stands at 50. With zero seconds the end is already reached by
        // then.
        for (int i = 0; i < 30; ++i) action->update(0);
        EXPECT_EQ(label->getString(), middle);
        for (int i = 0; i < 60; ++i) action->update(0);
        EXPECT_EQ(label->getString(), last) << "not past the end";
        action->stop();
        EXPECT_EQ(label->getString(), last);
    }
}
