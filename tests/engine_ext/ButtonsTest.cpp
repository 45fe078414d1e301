/*
 * Presses two kinds of button with a simulated finger and checks the scale, the highlight and the
 * order of sounds and callbacks that follow. One helper places both buttons, so a finger at (100,
 * 100) lies on the button and one at (200, 100) beside it. The second test lends its own speaker
 * to a shared audio instance, collects sounds and callbacks in one string, and hands over another
 * implementation at the end.
 */
#include "engine_ext/ZUBNodeButton.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;
using lumora::ZUBNodeButton;

namespace {

// 40 points wide around (100, 100).
template <class Button>
Button* addButton(Node* parent) {
    auto* const button = Button::create();
    button->setPreferredSize({40, 40});
    button->setPosition(100, 100);
    parent->addChild(button);
    return button;
}

struct Speaker : zubprotocol::ZubAudioImpl {
    std::string heard;
    void playAudio(const std::string& event, const std::string& bank, bool flag,
                   const std::vector<zubprotocol::AudioParam>& params) override {
        // The flag is written as 0 or 1 and the parameters only as their number: "press" in
        // "ui.bnk" with true and two of them becomes "press ui.bnk 1 2, ".
        heard += event + " " + bank + " " + std::to_string(flag) + " " + std::to_string(params.size()) + ", ";
    }
};

}  // namespace

TEST(EXControlButton, GrowsWhileTheFingerIsOnIt) {
    const Screen screen;
    auto* const button = addButton<EXControlButton>(screen.scene);
    const auto scaleAfterZoom = [&] {
        // Four frames of 0.025 are 0.1 seconds, enough for the zoom to end. The two frames run
        // below stop on the way, where the scale must still lie between 1 and 1.1.
        runFrames(4, 0.025f);
        return button->getScaleX();
    };
    Finger finger;
    finger.down({100, 100});
    runFrames(2, 0.025f);
    EXPECT_GT(button->getScaleX(), 1);
    EXPECT_LT(button->getScaleX(), 1.1f);
    EXPECT_FLOAT_EQ(scaleAfterZoom(), 1.1f);
    finger.move({200, 100});
    EXPECT_FLOAT_EQ(scaleAfterZoom(), 1);
    finger.move({100, 100});
    EXPECT_FLOAT_EQ(scaleAfterZoom(), 1.1f);
    // Selecting brings the scale back to 1 even while the finger is still inside.
    button->setSelected(true);
    EXPECT_FLOAT_EQ(scaleAfterZoom(), 1);
    finger.up();
    button->setSelected(false);

    button->setZoomOnTouchDown(false);
    finger.down({100, 100});
    EXPECT_TRUE(button->isHighlighted());
    EXPECT_FLOAT_EQ(scaleAfterZoom(), 1);
    finger.up();
    screen.scene->setVisible(false);
    finger.down({100, 100});
    EXPECT_FALSE(button->isHighlighted()) << "nobody sees it";
}

TEST(ZUBNodeButton, SoundsWhenATouchBeginsAndWhenItEndsInside) {
    const Screen screen;
    const auto speaker = std::make_shared<Speaker>();
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(speaker);
    auto* const button = addButton<ZUBNodeButton>(screen.scene);
    button->addTarget(
        button, [&](Ref*, Control::EventType) { speaker->heard += "told, "; },
        Control::TouchDown | Control::TouchUpInside);
    // Reading empties the string, so each check sees just what came after the one before.
    const auto heard = [&] { return std::exchange(speaker->heard, ""); };

    button->setTouchDownAudioData("press", "ui.bnk", std::vector<zubprotocol::AudioParam>(2), true);
    // An empty bank keeps this sound silent, as an empty event does for the touch down below; the
    // callback is told in both cases.
    button->setTouchUpInsideAudioData("click", "", {}, false);
    Finger().tap({100, 100});
    EXPECT_EQ(heard(), "press ui.bnk 1 2, told, told, ");
    button->setTouchDownAudioData("", "ui.bnk", {}, true);
    button->setTouchUpInsideAudioData("click", "ui.bnk", {}, false);
    Finger().tap({100, 100});
    EXPECT_EQ(heard(), "told, click ui.bnk 0 0, told, ");
    Finger().down({100, 100}).move({200, 100}).up();
    EXPECT_EQ(heard(), "told, ");
    button->sendEvent(Control::TouchUpInside);
    EXPECT_EQ(heard(), "told, ") << "no finger, no sound";
    button->setEnabled(false);
    Finger().tap({100, 100});
    EXPECT_EQ(heard(), "");

    zubprotocol::ZubAudio::getInstance()->setAudioImpl(nullptr);
    button->setEnabled(true);
    Finger().tap({100, 100});
    EXPECT_EQ(heard(), "told, told, ");
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(std::make_shared<zubprotocol::ZubAudioImpl>());
}
