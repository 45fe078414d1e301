/*
 * Tests how labels group digits, count up or down to a number, and shrink to fit a box. Counter
 * puts a label on a screen and records its text at each callback of the pulse action. Since the
 * tests choose the length of each frame, the number of recorded texts shows how long a count took.
 */
#include "ui/qj/label.h"

#include <gtest/gtest.h>

#include <climits>

#include "support/Screen.h"

using namespace engine;
using qj::label::labelNumPulseAction;

namespace {

// A label on stage, and all it has shown.
struct Counter {
    explicit Counter(const std::string& text) : label(Label::createWithSystemFont(text, "", 20)) {
        screen.scene->addChild(label);
    }
    // Starts a count with "x" before the number. `note` reads the label when it is called, so
    // `shown` holds what could be seen at each step.
    void count(int target, float seconds, float delay = 0) {
        const auto note = [this] { shown.push_back(label->getString()); };
        labelNumPulseAction(label, target, seconds, "x", "", note, true, delay, nullptr);
    }
    void run(int frames) {
        for (int i = 0; i < frames; ++i) screen.show(1 / 60.f);
    }

    // Declared before the label, so that the screen exists when the label is created and added to
    // its scene.
    Screen screen;
    Label* label;
    std::vector<std::string> shown;
};

}  // namespace

TEST(Label, ShowsNumbersInGroupsOfThree) {
    // INT_MIN has no positive counterpart in an int, so a plain change of sign would overflow.
    const std::pair<int, const char*> cases[] = {
        {0, "0"},          {100, "100"},        {-100, "-100"},         {1000, "1,000"},
        {-1000, "-1,000"}, {100000, "100,000"}, {1234567, "1,234,567"}, {INT_MIN, "-2,147,483,648"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(qj::label::number2dotstring(number), text);
}

TEST(Label, CountsFromWhatItShows) {
    Counter counter("x1,200");
    counter.count(1500, 0.3f);
    counter.run(30);
    // 0.3 s at 60 frames a second makes 18 steps; the other 12 frames add nothing.
    ASSERT_EQ(counter.shown.size(), 18u);
    EXPECT_EQ(counter.shown.front(), "x1,200");
    EXPECT_EQ(counter.shown.back(), "x1,500");
    // Comparing as text works here because all numbers from 1,200 to 1,500 have the same length.
    EXPECT_TRUE(std::is_sorted(counter.shown.begin(), counter.shown.end()));
}

TEST(Label, CountsOnWhenAskedAgain) {
    Counter counter("x0");
    counter.count(100, 0.5f);
    counter.run(10);
    const std::string reached = counter.shown.back();
    counter.shown.clear();
    // The new count replaces the running one: 0.1 s gives exactly 6 texts, beginning with the
    // number reached so far. The target INT_MAX shows that the steps do not overflow.
    counter.count(INT_MAX, 0.1f);
    counter.run(60);
    EXPECT_EQ(counter.shown.front(), reached);
    EXPECT_EQ(counter.label->getString(), "x2,147,483,647");
    EXPECT_EQ(counter.shown.size(), 6u);
}

TEST(Label, CountsInTimeWhereFramesAreSlow) {
    Counter counter("x0");
    counter.count(100, 0.3f);
    // Nine frames last 0.45 s, more than the 0.3 s asked for. A count that took 18 frames
    // regardless of time would be only halfway.
    for (int i = 0; i < 9; ++i) counter.screen.show(0.05f);
    EXPECT_EQ(counter.shown.back(), "x100");
}

// An ad over the game pauses it.
TEST(Label, CountsOnAfterAPause) {
    Counter counter("x0");
    counter.count(100, 0.5f);
    counter.run(10);
    counter.label->pause();
    // The pause lasts a second, longer than the whole count. Afterwards 10 + 5 of 30 frames have
    // counted, so the number is still below 50.
    counter.run(60);
    counter.label->resume();
    counter.run(5);
    EXPECT_LT(std::stoi(counter.label->getString().substr(1)), 50);
    counter.run(30);
    EXPECT_EQ(counter.label->getString(), "x100");
}

TEST(Label, ShowsTheTargetAtOnceWithoutADuration) {
    Counter counter("x7");
    counter.count(50, 0.2f);
    // No frame has run since the first count began, so only "x9" is recorded.
    counter.count(9, 0);
    EXPECT_EQ(counter.shown, std::vector<std::string>({"x9"}));
    counter.count(8, 0, 0.5f);
    EXPECT_EQ(counter.label->getString(), "x9");
    counter.run(60);
    EXPECT_EQ(counter.shown, std::vector<std::string>({"x9", "x8"}));
}

TEST(Label, ShrinksTextsIntoTheirBox) {
    Counter counter("");
    Label* const label = counter.label;
    qj::label::setLabelAutoLayout(label, "wide text", {-1, -1});
    EXPECT_EQ(label->getScale(), 1);
    const Size size = label->getContentSize();
    // The height has room to spare, so the halved width alone sets the scale to 0.5.
    qj::label::setLabelAutoLayout(label, "wide text", {size.width / 2, size.height * 3});
    EXPECT_FLOAT_EQ(label->getScale(), 0.5f);
    qj::label::setLabelAutoLayout(label, "wide text wide text", {-1, 0});
    EXPECT_LT(label->getScale(), 0.3f);
    // A box with room to spare brings the scale back to 1 but does not enlarge the text.
    qj::label::setLabelAutoLayout(label, "wide text", size * 2);
    EXPECT_EQ(label->getScale(), 1);
}
