/*
 * Drives the action system with director frames and checks what nodes and callbacks show
 * afterwards. The tests of Actions and Animate put nodes into a fresh scene, start actions on them
 * and let runFrames advance the clock, by 0.1 s a frame unless another length is given. An action
 * started between frames takes its first step at time zero, so what is due after 0.2 s shows in
 * the third frame; the frame counts and expected values rest on this. The Tween tests call the
 * curve functions directly and need no scene.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/actions/ActionManager.h"
#include "engine/actions/Animate.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Repeat.h"
#include "engine/actions/Sequence.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/GLView.h"
#include "platform/engine/Stage.h"

using namespace engine;

namespace {

Node* nodeIn(Scene* scene) {
    Node* node = Node::create();
    scene->addChild(node);
    return node;
}

// Writes its letter when it is called.
CallFunc* note(std::string& text, char letter) {
    // The text is held by reference and must outlive the action; the letter is copied.
    return CallFunc::create([&text, letter] { text += letter; });
}

}  // namespace

TEST(Actions, ALongFrameRunsEveryStepThatIsDue) {
    Node* node = nodeIn(newScene());
    std::string heard;
    // The null entry is left out of the list, and the steps behind it still run.
    node->runAction(Sequence::create(
        {DelayTime::create(1), note(heard, 'a'), nullptr, MoveTo::create(1, {30, 40}), note(heard, 'b')}));
    EXPECT_EQ(node->getNumberOfRunningActions(), 1u);
    runFrames(1);
    EXPECT_EQ(heard, "");
    // This frame of 5 s covers both the delay and the move, so the two calls must come in order
    // within a single step.
    runFrames(1, 5);
    EXPECT_EQ(heard, "ab");
    EXPECT_EQ(node->getPosition(), Vec2(30, 40));
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST(Actions, StepsFollowEachOtherWithoutAnExtraFrame) {
    Node* node = nodeIn(newScene());
    std::string heard;
    node->runAction(Sequence::create({note(heard, 'a'), DelayTime::create(0.2f), note(heard, 'b'),
                                      note(heard, 'c'), DelayTime::create(0.1f), note(heard, 'd')}));
    EXPECT_EQ(heard, "");
    // The frames stand at 0, 0.1, 0.2 and 0.3 s. At 0.2 s the first delay ends and both b and c
    // run at once; at 0.3 s the second delay ends and d follows.
    const char* expected[] = {"a", "a", "abc", "abcd"};
    for (const char* text : expected) {
        runFrames(1);
        EXPECT_EQ(heard, text);
    }
}

// The first step stops all actions of its node while the sequence is still being stepped. Nothing
// behind it may run, whether the sequence stands alone (0) or inside a Spawn (1), a RepeatForever
// (2) or a Speed around an outer sequence (3).
TEST(Actions, WhatIsStoppedTakesNoFurtherStep) {
    Scene* scene = newScene();
    for (int kind = 0; kind < 4; ++kind) {
        Node* node = nodeIn(scene);
        std::string heard;
        auto* stop = CallFunc::create([node] { node->stopAllActions(); });
        FiniteAction* steps = Sequence::create(stop, note(heard, 'x'));
        Action* action = steps;
        if (kind == 1) action = Spawn::create(steps, note(heard, 'y'));
        // The cast holds because steps was made by Sequence::create, whose result is an
        // IntervalAction.
        if (kind == 2) action = RepeatForever::create(static_cast<IntervalAction*>(steps));
        if (kind == 3) action = Speed::create(Sequence::create(steps, note(heard, 'z')), 2);
        // The reference keeps the action alive after the manager has dropped it, so that its
        // target can still be read below.
        const RefPtr<Action> kept(node->runAction(action));
        runFrames(3);
        EXPECT_EQ(heard, "") << kind;
        EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
        EXPECT_EQ(kept->getTarget(), nullptr);
    }
}

// backIn falls below zero before it rises. The delay ends at 0.15 s, so the frame at 0.2 s is the
// first to step the eased action, at 0.05 of its length, where the curve gives about -0.004. A
// step without duration must neither be missed there nor run again when the progress later passes
// zero.
TEST(Actions, WhatHasNoDurationRunsOnceAlsoWhereEasingLeadsBeforeTheStart) {
    Node* node = nodeIn(newScene());
    std::string heard;
    const std::initializer_list<IntervalAction*> kinds = {
        Sequence::create(note(heard, 'a'), DelayTime::create(1)),
        Spawn::create(DelayTime::create(1), note(heard, 'b'))};
    for (IntervalAction* steps : kinds) {
        node->runAction(
            Sequence::create(DelayTime::create(0.15f), EaseByCurve<tween::backIn>::create(steps)));
    }
    // The fifteenth frame stands at 1.4 s, past the end of both sequences at 1.15 s.
    runFrames(15);
    EXPECT_EQ(heard, "ab");
}

TEST(Actions, AnActionMayDestroyItsNodeAndBeStartedAgainInTheNextPass) {
    Scene* scene = newScene();
    Node* node = nodeIn(scene);
    Node* other = nodeIn(scene);
    int rounds = 0;
    std::function<void()> again = [&] {
        ++rounds;
        // Started in the middle of a pass, the new action waits for the next one. Five frames
        // therefore give five rounds; stepping it in the same pass would never come to an end.
        other->runAction(CallFunc::create(again));
    };
    other->runAction(CallFunc::create(again));
    node->runAction(Sequence::create({RemoveSelf::create(), CallFunc::create([] { FAIL(); })}));
    // Draining takes away the pool's hold on the node, so RemoveSelf really destroys it while its
    // own sequence is being stepped. The pointer must not be used after the frames below.
    ReleasePool::drain();
    runFrames(5);
    // One more call is always waiting, and it refers to locals of this test, so it has to be
    // stopped before they go.
    other->stopAllActions();
    EXPECT_EQ(rounds, 5);
    EXPECT_EQ(scene->getChildrenCount(), 1u);
}

// The node y is added first but its action is started second. In the eleventh frame, at 1 s, the
// fade must step before the call; in the order of the nodes the call would still see the opacity
// of 0.9 s, about a tenth of the full value.
TEST(Actions, AllStepInTheOrderInWhichTheyWereStarted) {
    Scene* scene = newScene();
    Node* y = nodeIn(scene);
    Node* x = nodeIn(scene);
    int seen = -1;
    x->runAction(FadeOut::create(1));
    y->runAction(Sequence::create(DelayTime::create(1), CallFunc::create([&] { seen = x->getOpacity(); })));
    runFrames(11);
    EXPECT_EQ(seen, 0);
}

// Three loops of equal length are cut into 1, 7 and 13 delays. The parts are not exact as floats,
// so what is left over at each step and round has to be carried on, or the loops would drift apart
// over a thousand rounds.
TEST(Actions, LoopsStayInStepHoweverTheyAreCut) {
    Scene* scene = newScene();
    const float length = 65.0f / 30;
    std::vector<double> starts(3);
    double now = 0;
    for (int i = 0; i < 3; ++i) {
        std::vector<FiniteAction*> steps{CallFunc::create([&, i] { starts[i] = now; })};
        const int parts = 1 + 6 * i;
        for (int part = 0; part < parts; ++part) steps.push_back(DelayTime::create(length / parts));
        nodeIn(scene)->runAction(RepeatForever::create(Sequence::create(steps)));
    }
    // Begins the first round at time zero. It writes 0, which equals last, so it isn't counted as
    // a round below.
    runFrames(1, 0);
    int rounds = 0;
    double last = 0;
    for (int frame = 0; rounds < 1000; ++frame) {
        const float seconds = 0.004f + 0.013f * static_cast<float>(frame % 3);
        // The clock is moved before the frame runs, so a callback notes the time at which its
        // frame ends. Frames last 0.004, 0.017 and 0.03 s in turn; the longest gives the tolerance
        // of the check below.
        now += seconds;
        runFrames(1, seconds);
        if (starts[0] != last) ++rounds;
        last = starts[0];
    }
    // All begin the thousandth round in the frame in which it is due.
    EXPECT_NEAR(starts[0], 1000 * 65.0 / 30, 0.03);
    EXPECT_EQ(starts[0], starts[1]);
    EXPECT_EQ(starts[0], starts[2]);
}

TEST(Actions, OneThatFollowsAnotherCanLoseNoTime) {
    Node* node = nodeIn(newScene());
    ActionManager* manager = Director::getInstance()->getActionManager();
    node->runAction(
        Sequence::create(DelayTime::create(0.15f), CallFunc::create([&] {
                             // The call is due at 0.15 s but runs in the frame at 0.2 s. Giving
                             // the 0.05 s back makes the move count from 0.15 s: it has run 0.15 s
                             // in the fourth frame, which is x = 15, and 0.25 s in the fifth.
                             manager->startEarlier(node->runAction(MoveTo::create(1, {100, 0})), 0.05f);
                         })));
    runFrames(4);
    EXPECT_NEAR(node->getPositionX(), 15, 1e-4);
    runFrames(1);
    EXPECT_NEAR(node->getPositionX(), 25, 1e-4);
}

TEST(Actions, TweensEndWithExactlyTheirLastValue) {
    Node* node = nodeIn(newScene());
    std::vector<float> values;
    const auto write = [&](float value) { values.push_back(value); };
    node->runAction(FloatTween::create(0, 1, 100, write));
    runFrames(3);
    // A tween without duration writes once, and only its end value. The braces make a list with
    // the one element 100, not a list of 100 elements.
    EXPECT_EQ(values, std::vector<float>{100});
    values.clear();
    node->runAction(FloatTween::create(0.2f, 0.1f, 0.7f, write));
    runFrames(3);
    EXPECT_EQ(values.size(), 3u);
    EXPECT_EQ(values.front(), 0.1f);
    // Compared exactly, since start + (end - start) may miss the end by a rounding error in float.
    EXPECT_EQ(values.back(), 0.7f);
}

TEST(Actions, ChangeTheirPropertyFromItsValueAtTheStart) {
    Scene* scene = newScene();
    const struct {
        // Held by reference, as the action is still to be cloned after its first run is over.
        RefPtr<Action> action;
        // Takes member functions and lambdas alike and turns bytes and flags into float, so one
        // table serves all properties.
        std::function<float(Node*)> value;
        float half, end;
    } cases[] = {
        {MoveTo::create(0.2f, {20, 0}), &Node::getPositionX, 15, 20},
        {MoveBy::create(0.2f, {20, 0}), &Node::getPositionX, 20, 30},
        {JumpTo::create(0.2f, {10, 0}, 8, 1), &Node::getPositionY, 8, 0},
        {ScaleTo::create(0.2f, 3), &Node::getScaleX, 2, 3},
        {ScaleTo::create(0.2f, 1, 3), &Node::getScaleY, 2, 3},
        {RotateTo::create(0.2f, 720), &Node::getRotation, 360, 720},
        {RotateBy::create(0.2f, -90), &Node::getRotation, -45, -90},
        {SkewTo::create(0.2f, 0, 10), &Node::getSkewY, 5, 10},
        {FadeTo::create(0.2f, 55), &Node::getOpacity, 155, 55},
        {TintTo::create(0.2f, 255, 55, 255), [](Node* n) { return n->getColor().g; }, 155, 55},
        {EaseByCurve<tween::quadraticIn>::create(MoveTo::create(0.2f, {20, 0})), &Node::getPositionX, 12.5f,
         20},
        // This easing leads beyond the end and back. Beyond the end the node stays invisible.
        {EaseByCurve<tween::backOut>::create(FadeOut::create(0.2f)), &Node::getOpacity, 0, 0},
        {Speed::create(MoveTo::create(0.4f, {20, 0}), 2), &Node::getPositionX, 15, 20},
        {Hide::create(), &Node::isVisible, 0, 0},
    };
    for (const auto& c : cases) {
        // The original runs first. The clone is thus taken from an action that has already
        // finished on another node, and must still start from the values of its own.
        for (const bool cloned : {false, true}) {
            Node* node = nodeIn(scene);
            // The actions were created before this, so MoveTo reaches 15 halfway only if it reads
            // the 10 when it starts. With quadraticIn it is at 10 + 0.25 * 10 = 12.5.
            node->setPosition(10, 0);
            node->runAction(cloned ? c.action->clone() : c.action.get());
            // Two frames lead to 0.1 s, half of the length. The next two lead to 0.3 s, so the end
            // value must also stay after the action is over.
            runFrames(2);
            EXPECT_NEAR(c.value(node), c.half, 1e-4) << &c - cases;
            runFrames(2);
            EXPECT_NEAR(c.value(node), c.end, 1e-4) << &c - cases;
        }
    }
}

TEST(Actions, MovesByAddUp) {
    Node* node = nodeIn(newScene());
    node->runAction(MoveBy::create(0.4f, {8, 0}));
    node->runAction(MoveBy::create(0.2f, {0, 6}));
    runFrames(3);
    // Moves the node by hand at 0.2 s, when it stands at (4, 6). The running MoveBy must add its
    // remaining 4 to the new place instead of writing a position reckoned from its start: 104 + 4
    // = 108.
    node->setPosition(node->getPosition() + Vec2(100, 0));
    runFrames(5);
    EXPECT_NEAR(node->getPositionX(), 108, 1e-4);
    EXPECT_NEAR(node->getPositionY(), 6, 1e-4);
}

TEST(Actions, AreFoundAndStoppedByTag) {
    Node* node = nodeIn(newScene());
    for (int tag : {1, 2, 1}) node->runAction(DelayTime::create(9))->setTag(tag);
    EXPECT_EQ(node->getActionsByTag(1).size(), 2u);
    // One call stops both actions with this tag; stopping null changes nothing.
    node->stopActionByTag(1);
    node->stopAction(nullptr);
    EXPECT_EQ(node->getNumberOfRunningActions(), 1u);
    // Unlike the list form, the form with two arguments gives no sequence if one of them is null,
    // and runAction hands the null back.
    EXPECT_EQ(node->runAction(Sequence::create(DelayTime::create(1), nullptr)), nullptr);
    EXPECT_EQ(RepeatForever::create(Sequence::create(std::vector<FiniteAction*>{})), nullptr);
}

TEST(Tween, CurvesBeginAtZeroAndEndAtOne) {
    const auto usual = [](tween::ShapedCurve curve) { return [curve](float t) { return curve(t, 0); }; };
    const struct {
        const char* name;
        std::function<float(float)> in, out, inOut;
        float quarter;  // in(0.25)
    } families[] = {
        {"sine", tween::sineIn, tween::sineOut, tween::sineInOut, 0.0761205f},
        {"cubic", tween::cubicIn, tween::cubicOut, tween::cubicInOut, 0.015625f},
        {"exponential", tween::exponentialIn, tween::exponentialOut, tween::exponentialInOut, 0.0055243f},
        {"circle", tween::circleIn, tween::circleOut, tween::circleInOut, 0.0317542f},
        {"back", tween::backIn, tween::backOut, tween::backInOut, -0.0641366f},
        {"bounce", tween::bounceIn, tween::bounceOut, tween::bounceInOut, 0.0273438f},
        {"elastic", usual(tween::elasticIn), usual(tween::elasticOut), usual(tween::elasticInOut),
         -0.0055243f},
    };
    for (const auto& f : families) {
        for (const auto& curve : {f.in, f.out, f.inOut}) {
            // The ends are compared exactly, which the bare formula of some curves would fail:
            // 2^(10(t - 1)) is about 0.001 at t = 0.
            EXPECT_EQ(curve(0), 0) << f.name;
            EXPECT_EQ(curve(1), 1) << f.name;
        }
        EXPECT_NEAR(f.in(0.25f), f.quarter, 1e-5) << f.name;
        // The out curve is the in curve turned about the middle: out(t) = 1 - in(1 - t).
        EXPECT_NEAR(f.out(0.75f), 1 - f.quarter, 1e-5) << f.name;
        EXPECT_NEAR(f.inOut(0.5f), 0.5f, 1e-5) << f.name;
    }
    EXPECT_FLOAT_EQ(tween::rateIn(0.25f, 2), 0.0625f);
    // rateOut takes the root, 0.25^(1/2) = 0.5, and is no mirror image of rateIn, which would give
    // 1 - 0.75^2 = 0.4375.
    EXPECT_FLOAT_EQ(tween::rateOut(0.25f, 2), 0.5f);
}

// The first argument is a time, the x of the curve, and the result is the y found there. Control
// points at x = 1/3 and 2/3 make x run evenly, so y at 0.5 is 0.375 + 0.125 = 0.5. An x outside 0
// to 1 is clamped, while a y may lie beyond.
TEST(Tween, FollowsCurvesGivenByControlPoints) {
    EXPECT_NEAR(tween::bezierByTime(0.5f, 0.25f, 0.1f, 0.25f, 1), 0.8024f, 1e-4);
    EXPECT_NEAR(tween::bezierByTime(0.3f, 0, 0, 1, 1), 0.3f, 1e-4);
    EXPECT_NEAR(tween::bezierByTime(0.5f, 1 / 3.0f, 0, 2 / 3.0f, 1), 0.5f, 1e-4);
    EXPECT_NEAR(tween::bezierByTime(0.25f, -5, 2, 9, 2), tween::bezierByTime(0.25f, 0, 2, 1, 2), 1e-6);
    EXPECT_EQ(tween::bezierByTime(1, 0.1f, 3, 0.2f, 4), 1);
}

TEST(Animate, KeepsTheTimingItWasCreatedWith) {
    Director::getInstance()->setView(GLView::create("test", 8, 8));
    Scene* scene = newScene();
    std::vector<SpriteFrame*> frames;
    const RefPtr<Texture> texture = Texture::create(4, 4, nullptr, true);
    for (int i = 0; i < 3; ++i) frames.push_back(SpriteFrame::create(texture, {0, 0, 1.0f + i, 1}));
    Animation* animation = Animation::create(frames, 0.1f, 2);
    Sprite* sprite = Sprite::create();
    scene->addChild(sprite);
    const auto widthsDuring = [sprite](Action* action) {
        sprite->runAction(action);
        std::string widths;
        for (int i = 0; i < 8; ++i) {
            runFrames(1);
            widths += std::to_string(static_cast<int>(sprite->getContentSize().width));
        }
        return widths;
    };
    const RefPtr<Action> plain(Animate::create(animation));
    // This easing goes back a little before it goes on.
    const RefPtr<Action> eased(EaseByCurve<tween::backIn>::create(Animate::create(animation)));
    // Both actions exist by now and must keep 0.1 s a picture. With the new delay the width would
    // stay at 1 for all eight frames.
    animation->setDelay(9);
    EXPECT_EQ(widthsDuring(plain), "12312333");
    // Two rounds of three pictures last 0.6 s. Up to 0.3 s the eased progress is not above zero
    // and the first picture holds. At 0.4 s it is 0.044, or 0.27 pictures; at 0.5 s it is 0.38, or
    // 2.3 pictures, which shows the third.
    EXPECT_EQ(widthsDuring(eased), "11111333");
    EXPECT_EQ(sprite->getNumberOfRunningActions(), 0u);

    // Animate without an animation must still be an action, one without duration: a null here
    // would leave no sequence, and Hide would never run.
    sprite->runAction(Sequence::create(Animate::create(nullptr), Hide::create()));
    runFrames(1);
    EXPECT_FALSE(sprite->isVisible());
}
