/*
 * Checks easing by numbers: each eased move goes from 0 to 1 along x, so the position after a
 * quarter of the time is the value of the curve itself. The actions are driven by hand through
 * start, update and stop, without a scene or a clock.
 */
#include "lumora/timelines/Easing.h"

#include <gtest/gtest.h>

#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/scene/Node.h"

using namespace engine;
using namespace lumora;
using Type = LumoraInfo::EasingType;

namespace {

// Where a node is on its way from 0 to 1 after a quarter of the time.
float placeAtAQuarter(Action* action) {
    const RefPtr<Node> node(Node::create());
    action->startWithTarget(node);
    action->update(0.25f);
    const float place = node->getPositionX();
    // The node dies with this function, so the action has to let go of it first. The same action
    // can then be started again, cloned or reversed.
    action->stop();
    return place;
}

}  // namespace

TEST(Easing, GoesByTheKeyframesTypeAndOptions) {
    // With option 2, types 2 to 4 give 0.25 squared = 0.0625, its square root 0.5, and half of 0.5
    // squared = 0.125. Negative places are curves that first swing back behind the start. Types 36
    // and -1 leave the progress at 0.25.
    const struct {
        int type;
        ZUBKeyframe::EasingOptions options;
        float place;
    } cases[] = {
        {0, {}, 1},           {1, {}, 0.25f},        {2, {2}, 0.0625f},
        {3, {2}, 0.5f},       {4, {2}, 0.125f},      {5, {}, -0.0055243f},
        {8, {}, 0.0273438f},  {11, {}, -0.0641366f}, {14, {}, 0.0761205f},
        {17, {}, 0.0055243f}, {20, {}, 0.0317542f},  {23, {}, 0.0625f},
        {26, {}, 0.015625f},  {29, {}, 0.0039063f},  {32, {}, 0.0009766f},
        {33, {}, 0.7626953f}, {34, {}, 0.015625f},   {35, {0.25f, 0.1f, 0.25f, 1}, 0.4085f},
        {36, {}, 0.25f},      {-1, {}, 0.25f},
    };
    for (const auto& c : cases) {
        const RefPtr<MoveTo> move(MoveTo::create(1, {1, 0}));
        const RefPtr<Action> eased(getEaseAction(move, static_cast<Type>(c.type), c.options));
        EXPECT_NEAR(placeAtAQuarter(eased), c.place, 1e-3) << c.type;
    }
    // For a sequence, Instant hands back the very same object instead of a wrapper.
    Sequence* const sequence = Sequence::create(DelayTime::create(1), MoveTo::create(0, {1, 0}));
    EXPECT_EQ(getEaseAction(sequence, Type::Instant, {}), sequence);
}

TEST(Easing, TimeCurvesAreCopiedAndReversed) {
    EaseBezierByTimeAction* ease = EaseBezierByTimeAction::create(MoveBy::create(1, {1, 0}));
    ease->setBezierParamer(0.25f, 0.1f, 0.25f, 1);
    const float place = placeAtAQuarter(ease);
    EXPECT_EQ(placeAtAQuarter(ease->clone()), place);

    // What is left after three quarters is what the reverse does in a quarter.
    EXPECT_NEAR(placeAtAQuarter(ease->reverse()), tween::bezierByTime(0.75f, 0.25f, 0.1f, 0.25f, 1) - 1,
                1e-3);
    EXPECT_EQ(ZUBEaseInstant::create(MoveTo::create(1, {}))->reverse(), nullptr);
    EXPECT_EQ(EaseBezierByTimeAction::create(nullptr), nullptr);
}
