/*
 * Plays a drag demonstration as endless action loops on up to three nodes. Finger and shadow share
 * a helper that puts position and scale back at the start of each round, while the line runs a
 * simpler loop that only switches its visibility. Nothing links the loops while they run, so they
 * match only if both functions are called in the same frame and each round keeps the same total
 * length.
 */
#include "Classes/classic/effects/GuideFinger.h"

#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Repeat.h"
#include "engine/actions/Sequence.h"
#include "engine/base/WeakPtr.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

// Returns the seconds that `count` steps of 1/30 s take. The loops of finger, shadow and line all last 65
// such steps, so they stay together.
constexpr float frames(int count) {
    return static_cast<float>(count) / 30;
}

// Opacity is not put back here, so steps that change it must end at the value with which they
// began.
void repeat(Node* node, Vec2 start, float scale, std::vector<FiniteAction*> steps) {
    // The callback holds the node weakly, so the node's own endless action does not keep it alive
    // through this capture.
    const auto setUp = [node = WeakPtr<Node>(node), start, scale] {
        node->setPosition(start);
        node->setScale(scale);
    };
    setUp();  // called at once, because the loop begins only in the next frame
    steps.insert(steps.begin(), CallFunc::create(setUp));
    qj::node::runActionNew(node, RepeatForever::create(Sequence::create(steps)));
}

}  // namespace

void playGuideFinger(Node* finger, Node* shadow, Vec2 from, Vec2 to) {
    if (shadow) {
        shadow->setOpacity(0);
        repeat(
            shadow, from, 0.5f,
            {DelayTime::create(frames(9)), FadeTo::create(frames(1), 111), ScaleTo::create(frames(4), 0.9f),
             DelayTime::create(frames(4)), MoveTo::create(frames(18), to), ScaleTo::create(frames(6), 0.5f),
             FadeTo::create(frames(1), 0), DelayTime::create(frames(22))});
    }
    if (finger) {
        const Vec2 rest = from + Vec2(40, -40);
        // Steps 0-10 approach, 10-14 press, 14-18 wait, 18-36 drag, 36-42 lift, 42-47 wait, 47-65
        // return. The shadow's move also fills steps 18-36.
        repeat(finger, rest, 1.2f,
               {MoveTo::create(frames(10), from), ScaleTo::create(frames(4), 1), DelayTime::create(frames(4)),
                MoveTo::create(frames(18), to), ScaleTo::create(frames(6), 1.2f),
                DelayTime::create(frames(5)), EaseOut::create(MoveTo::create(frames(18), rest), 3)});
    }
}

void blinkWithGuideFinger(Node* line) {
    line->setVisible(false);
    // Hide gives both toggles a known start: the line shows from step 17 to 38 of each round.
    qj::node::runActionNew(
        line,
        RepeatForever::create(Sequence::create({Hide::create(), DelayTime::create(frames(17)),
                                                ToggleVisibility::create(), DelayTime::create(frames(21)),
                                                ToggleVisibility::create(), DelayTime::create(frames(27))})));
}
