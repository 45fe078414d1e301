/*
 * Sends keys and touches to LibKey the way a player's would arrive and checks what they do to the
 * scene, the clock and the outlines around nodes. LibKey is a single instance, so its bindings
 * outlast a test, as does the scheduler's time scale. Held keys act once for each frame shown.
 */
#include "_Lib/debug/LibKey.h"

#include "_Lib/debug/CompoData.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;
using libdebug::LibKey;

namespace {

class LibKeyTest : public testing::Test {
protected:
    LibKeyTest() { LibKey::getInstance()->setEnable(true); }

    void key(KeyCode code, bool pressed) {
        Director::getInstance()->getEventDispatcher()->dispatchKey(code, pressed);
    }
    // Presses the keys in the given order and lets them go after the frames. With 0 frames it is a
    // mere press and release, for bindings that act at once.
    void hold(std::initializer_list<KeyCode> codes, int frames) {
        for (const KeyCode code : codes) key(code, true);
        for (int i = 0; i < frames; ++i) window.show(0.1f);
        for (const KeyCode code : codes) key(code, false);
    }

    // Each inside the one before.
    Node* add(Node* parent, float size) {
        Node* node = Node::create();
        node->setContentSize({size, size});
        parent->addChild(node);
        return node;
    }

    ScreenOf<640, 1136> window;
};

}  // namespace

TEST_F(LibKeyTest, KeysMoveAndZoomTheSceneAndChangeTheClock) {
    using enum KeyCode;
    const Vec2 before = window.scene->getPosition();
    // Ten frames move the scene by one unit each.
    hold({Alt, S, Up}, 10);
    EXPECT_EQ(window.scene->getPosition(), before + Vec2(0, 10));
    // S before Alt works as well as Alt before S. Five frames add 0.01 each, which gives 1.05.
    hold({S, Alt, Equal}, 5);
    EXPECT_NEAR(window.scene->getScale(), 1.05f, 1e-5);
    // Two frames multiply the time scale by 1.3 each: 1.3 * 1.3 = 1.69. The frame after the
    // release must not change it further.
    hold({Alt, T, Equal}, 2);
    EXPECT_NEAR(Director::getInstance()->getScheduler()->getTimeScale(), 1.69f, 1e-5);
    window.show(0.1f);
    EXPECT_NEAR(Director::getInstance()->getScheduler()->getTimeScale(), 1.69f, 1e-5);
    // Later tests share this scheduler and would run at the wrong speed.
    Director::getInstance()->getScheduler()->setTimeScale(1);
}

TEST_F(LibKeyTest, ATouchPicksTheDeepestNodeAndShiftTheNextOne) {
    // The nodes all start at the origin, so (30, 30) lies in outer and inner but not in aside,
    // which ends at 20.
    Node* outer = add(window.scene, 100);
    Node* inner = add(outer, 50);
    Node* aside = add(window.scene, 20);
    inner->setVisible(false);
    const auto outlined = [](const Node* node) {
        const Node* outline = node->getChildByName("LibDebug_key_DrawNode");
        return outline && outline->isVisible();
    };

    Finger().tap({30, 30});  // without Alt a touch is the game's
    EXPECT_FALSE(outlined(inner));
    key(KeyCode::Alt, true);
    Finger().tap({30, 30});
    // Picking a hidden node makes it visible for as long as it is picked; going on to the next
    // hides it again.
    EXPECT_TRUE(outlined(inner) && inner->isVisible());
    EXPECT_FALSE(outlined(outer));
    hold({KeyCode::Shift}, 0);
    EXPECT_TRUE(outlined(outer));
    EXPECT_FALSE(outlined(inner) || inner->isVisible());
    // After outer there is no further node under the touch, so the second Shift leaves nothing
    // outlined.
    hold({KeyCode::Shift}, 0);
    EXPECT_FALSE(outlined(outer) || outlined(inner) || outlined(aside));

    Finger().tap({30, 30});
    key(KeyCode::Alt, false);
    EXPECT_FALSE(inner->isVisible());
    // The one child left is inner in outer: letting go of Alt has removed the outline nodes, not
    // just hidden them.
    EXPECT_EQ(inner->getChildrenCount() + outer->getChildrenCount(), 1u);
    EXPECT_FALSE(libdebug::CompoData::GetFrom(window.scene));
}

TEST_F(LibKeyTest, ABindingMayAddOthers) {
    const auto heard = std::make_shared<std::string>();  // the bindings stay
    LibKey::getInstance()->click({}, {KeyCode::Left}, [heard](bool down) {
        *heard += down ? "down " : "up ";
        // A hundred new bindings make the list grow while LibKey is still going through it. The
        // running callback and its captured text have to survive that, on the press as well as on
        // the release.
        for (int i = 0; i < 100; ++i) LibKey::getInstance()->click({}, {KeyCode::Right}, nullptr);
    });
    hold({KeyCode::Left}, 1);
    EXPECT_EQ(*heard, "down up ");
}
