/*
 * Moves a scroll view by calls and by a finger and checks its content offset. The offset is where
 * the content's lower left corner lies in the view, so scrolling towards the far end makes it
 * negative: content of 300 in a view of 100 runs from 0 to 100 - 300 = -200. Glides and timed
 * moves advance only with the frames that runFrames plays, so they are checked after a chosen
 * number of them.
 */
#include "engine/widgets/ScrollView.h"

#include <gtest/gtest.h>

#include "engine/base/EngineConfig.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"

using namespace engine;

namespace {

ScrollView* addView(int direction, Size view, Size content) {
    Scene* scene = newScene();
    auto* scroll = ScrollView::create(view);
    scroll->setDirection(direction);
    scroll->setContentSize(content);
    scene->addChild(scroll);
    return scroll;
}

struct Counter : ScrollViewDelegate {
    int calls = 0;
    void scrollViewDidScroll(ScrollView*) override { ++calls; }
};

}  // namespace

TEST(ScrollView, ContentKeepsWithinItsBoundsUnlessItBounces) {
    auto* view = addView(ScrollView::Both, {100, 100}, {300, 50});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, 50));  // lower than the view: at its top
    // While bouncing is on, an offset set by a call is taken as it is. Without it, x stops at -200
    // and y stays at 50.
    view->setContentOffset({-500, 0});
    EXPECT_EQ(view->getContentOffset(), Vec2(-500, 0));
    view->setBounceable(false);
    view->setContentOffset({-400, 0});
    EXPECT_EQ(view->getContentOffset(), Vec2(-200, 50));
    // Scaled by 2 the content is 600 wide, so the limit moves to 100 - 600 = -500, while the
    // content size stays unscaled.
    view->getContainer()->setScale(2);
    view->setContentOffset({-900, 0});
    EXPECT_EQ(view->getContentOffset(), Vec2(-500, 0));
    EXPECT_EQ(view->getContentSize(), Size(300, 50));
}

TEST(ScrollView, ItsContentCanBeReplaced) {
    auto* view = addView(ScrollView::Both, {100, 100}, {100, 100});
    view->addChild(Node::create(), 0, 5);
    view->removeChild(5);
    view->addChild(Node::create());
    view->addChild(Node::create());
    view->removeAllChildren();
    auto* child = Node::create();
    view->addChild(child);
    EXPECT_TRUE(child->isRunning());
    EXPECT_EQ(view->getContainer()->getChildrenCount(), 1u);
    view->removeChild(child);
    EXPECT_FALSE(child->getParent());

    // The old container becomes a part of the new one.
    Node* const old = view->getContainer();
    Node* const wrapper = Node::create();
    old->removeFromParent();
    wrapper->addChild(old);
    // The view parts with its old container here, but must leave it under the parent it has by
    // now.
    view->setContainer(wrapper);
    EXPECT_EQ(old->getParent(), wrapper);
}

TEST(ScrollView, DragsAlongItsDirectionThenGlidesAndComesBack) {
    auto* view = addView(ScrollView::Horizontal, {100, 100}, {1000, 100});
    Counter counter;
    view->setDelegate(&counter);
    Finger finger;
    // 6 points along the direction are too few to start a drag, and the 40 across it do not count.
    // Once started, the content follows from where the finger went down: 70 - 90 = -20.
    finger.down({90, 50}).move({84, 90});
    EXPECT_EQ(view->getContentOffset(), Vec2());
    finger.move({70, 90});
    EXPECT_EQ(view->getContentOffset(), Vec2(-20, 0));
    EXPECT_EQ(counter.calls, 1);

    runFrames(2, 1.f / 60);
    finger.move({50, 50});
    runFrames(1, 1.f / 60);
    finger.up();
    runFrames(10, 1.f / 60);
    // The finger itself pulled only to 50 - 90 = -40; the rest is the glide.
    const float gliding = view->getContentOffset().x;
    EXPECT_LT(gliding, -60);
    runFrames(300, 1.f / 60);
    const float resting = view->getContentOffset().x;
    EXPECT_LT(resting, gliding);
    runFrames(10, 1.f / 60);
    EXPECT_EQ(view->getContentOffset().x, resting);

    // Pulled past its start, it comes back in 0.15 s.
    view->setContentOffset({0, 0});
    finger.down({10, 50}).move({60, 50});
    EXPECT_EQ(view->getContentOffset().x, 50);
    // The finger rests before it lifts, so that no speed is left for a glide. The way back takes 9
    // frames, which the 11 below cover.
    runFrames(20, 1.f / 60);
    finger.up();
    runFrames(11, 1.f / 60);
    EXPECT_EQ(view->getContentOffset(), Vec2());

    finger.down({90, 50}).cancel();
    finger.down({90, 50}).move({40, 50});
    EXPECT_EQ(view->getContentOffset().x, -50) << "a cancelled touch holds it no longer";
    finger.up().down({40, 50}).up();
    runFrames(2, 1.f / 60);
    EXPECT_EQ(view->getContentOffset().x, -50) << "a touch stops the glide";
}

TEST(ScrollView, MapLimitsHoldTheContentWhileItBounces) {
    auto* view = addView(ScrollView::Horizontal, {100, 100}, {300, 100});
    struct Case {
        float min, max, x;
        bool beyond;
    };
    // -1 switches a limit off. The minimum bounds the pull past the start, so 50 passes and 51
    // does not. The maximum is added past the far end: -200 - 30 = -230 passes and -231 does not.
    for (const Case& c : {Case{-1, -1, 999, false}, Case{50, -1, 50, false}, Case{50, -1, 51, true},
                          Case{50, -1, -999, false}, Case{-1, 30, -230, false}, Case{-1, 30, -231, true}}) {
        view->setMapMinOffset(c.min);
        view->setMapMaxOffset(c.max);
        EXPECT_EQ(view->checkIsCanMove({c.x, 0}), c.beyond) << c.min << " " << c.max << " " << c.x;
        // Starts from a known offset, because a refused one leaves the content where it was
        // instead of moving it to the limit.
        view->setContentOffset({-10, 0});
        view->setContentOffset({c.x, 0});
        EXPECT_EQ(view->getContentOffset().x, c.beyond ? -10 : c.x);
    }
    // In this direction the limit of 30 set last no longer applies.
    view->setDirection(ScrollView::Both);
    EXPECT_FALSE(view->checkIsCanMove({-999, 0}));

    view->setDirection(ScrollView::Horizontal);
    EngineConfig::setScrollViewContentOffsetForceLessThanZero(true);
    view->setContentOffset({20, 0});
    // The setting is global, so it is put back before the check and later tests do not inherit it.
    EngineConfig::setScrollViewContentOffsetForceLessThanZero(false);
    EXPECT_EQ(view->getContentOffset().x, 0);
}

TEST(ScrollView, MovesToAnOffsetInTheTimeGiven) {
    auto* view = addView(ScrollView::Vertical, {100, 100}, {100, 400});
    Counter counter;
    view->setDelegate(&counter);
    view->setContentOffset({0, -100}, 1);
    runFrames(6);
    EXPECT_NEAR(view->getContentOffset().y, -50, 0.01);
    runFrames(6);
    EXPECT_EQ(view->getContentOffset().y, -100);
    EXPECT_EQ(counter.calls, 10);

    // The content shrinks on the way.
    view->setContentOffset({0, -300}, 1);
    runFrames(6);
    // The new limit is 100 - 250 = -150, nearer than both the -200 reached by now and the goal of
    // -300.
    view->setContentSize({100, 250});
    runFrames(1);
    EXPECT_EQ(view->getContentOffset().y, -150);
    runFrames(9);
    EXPECT_EQ(view->getContentOffset().y, -150);
}
