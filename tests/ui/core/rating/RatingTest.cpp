/*
 * Drives the two rating popups and the sound buttons of a QGameLayer as a player would. Each popup
 * comes from a scene file written by the test: its buttons are members of the popup, while their
 * handlers are those of the screen that opens it. Presses go through real control events, and the
 * results are read from labels, pictures, stored settings and the calls that reach Java. The
 * answers are kept in UserStore, so the fixture has to clear them before each test.
 */
#include <gtest/gtest.h>

#include "engine/files/UserStore.h"
#include "engine/labels/Label.h"
#include "engine/sound/AudioEngine.h"
#include "engine/widgets/ControlButton.h"
#include "platform/engine/drawing/Pictures.h"
#include "platform/jni/JavaTest.h"
#include "sceneformat/SceneBuilder.h"
#include "support/Screen.h"
#include "ui/core/CGString.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/core/QGameLayer.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/ccb.h"

using namespace engine;
using LumoraInfo::PropertyType;
using LumoraInfo::SceneBuilder;
using Texts = std::vector<std::string>;

namespace {

// The picture of a star that is not lit, and that of a lit one.
constexpr char plain[] = "rate_btn_xingxing.png", chosen[] = "rate_btn_xingxing_2.png";

// Adds a named node. Target 1 is the root of the file, 2 the screen that opens it.
LumoraInfo::Node& add(SceneBuilder& file, const char* className, const std::string& member, int target) {
    LumoraInfo::Node& node = file.addChild(file.root(), className);
    node.set_membervarassignmenttype(target);
    node.set_membervarassignmentname(file.string(member));
    return node;
}

// The button belongs to the popup, target 1, but its handler is looked up on the screen, target 2.
// That is why tests find the button on the popup and see the effect on the screen.
void addButton(SceneBuilder& file, const std::string& member, const char* handler) {
    LumoraInfo::Node& button = add(file, "CCControlButton", member, 1);
    LumoraInfo::BlockControl& click =
        *file.add(button, PropertyType::BlockControl, "ccControl").mutable_block_control();
    click.set_selectorname(file.string(handler));
    click.set_selectortarget(2);
    click.set_controlevents(Control::TouchUpInside);
}

void savePopup(SceneBuilder& file, const std::string& name) {
    file.addTimeline(1, "inAni", 0.2f);
    file.addTimeline(2, "closeAni", 0.2f);
    writePackageFile(name, file.file.SerializeAsString());
}

// Opens members of QGameLayer to the tests, which need to see the popups and the current music and
// to set the button sound.
class GameScreen : public QGameLayer {
public:
    static GameScreen* create() { return createObject<GameScreen>(); }
    using QGameLayer::buttonSound;
    using QGameLayer::currentMusic;
    using QGameLayer::ratePopup;
    using QGameLayer::ratePopup2;
};

class RatingTest : public JavaTest {
protected:
    RatingTest() {
        // The name goes into "Rate %s" and into the subject of the mail, so both can be checked
        // against "Blocks".
        answer("NativeUtils.getAppName", "Blocks");
        for (const char* key : {"rateClicked", "rateClicked2", "KEY_SOUND", "KEY_MUSIC", "MUSIC_V"}) {
            UserStore::getInstance()->remove(key);
        }
        // Must follow the removal of the keys, so that the audio starts from its defaults.
        QjCoreAudio::instance()->initCoreAudio();
        writePackageFile("loc.plist",
                         "<plist><dict><key>en</key><dict>"
                         "<key>framework.rating.content</key><string>Like it?</string>"
                         "<key>framework.rating2.title</key><string>Rate %s</string>"
                         "<key>framework.rating2.submit</key><string>Submit</string>"
                         "<key>framework.rating2.feedback</key><string>Tell us</string>"
                         "</dict></dict></plist>");
        CGString::instance()->setUpLoc("loc.plist");
        qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", createObject<QCoreLayerLoader>()}});
        window.scene->addChild(screen);
        // Throws away the calls made during the set-up, so that a test sees only its own.
        calls();
    }

    // Presses a button of a layer as a finger would, and lets a timeline end.
    void press(const QCoreLayer* layer, const std::string& button) {
        // The button is looked up before any frame runs, and the layer is not used afterwards, so
        // the popup may go away during the frames. Four frames of 0.1 seconds outlast its
        // timelines of 0.2.
        layer->getMember<ControlButton>(button)->sendEvent(Control::TouchUpInside);
        for (int i = 0; i < 4; ++i) window.show(0.1f);
    }

    Screen window;
    // A plain pointer: the scene of the window holds the layer once the constructor has added it.
    GameScreen* const screen = GameScreen::create();
};

}  // namespace

TEST_F(RatingTest, PlainPopupComesUntilTheStoreWasOpened) {
    SceneBuilder file("QCoreLayer");
    // Target 2 makes the label a member of the screen, so it is read from there and not from the
    // popup.
    add(file, "CCLabelTTF", "lbRateContent", 2);
    addButton(file, "go", "onRateGoClick");
    addButton(file, "close", "onRateCloseClick");
    savePopup(file, "rateLayer.lumora");

    screen->openRatingLayer();
    ASSERT_TRUE(screen->ratePopup);
    EXPECT_EQ(screen->getMember<Label>("lbRateContent")->getString(), "Like it?");
    // Asking again while the popup is open must not add a second one.
    screen->openRatingLayer();
    EXPECT_EQ(screen->getChildrenCount(), 1u);
    Texts sounds;
    screen->buttonSound = "btn.mp3";
    // The hook is used to listen: it notes the file of each sound that is asked for and returns
    // the name unchanged.
    AudioEngine::setFileNameHook([&](const std::string& file) { return sounds.emplace_back(file); });
    // Going to the store makes no button sound and leaves the popup open, so it can still be
    // closed below.
    press(screen->ratePopup, "go");
    EXPECT_EQ(calls(), Texts({"NativeUtils.goRating"}));
    EXPECT_EQ(sounds, Texts());
    press(screen->ratePopup, "close");
    EXPECT_EQ(sounds, Texts({"btn.mp3"}));
    // The hook refers to a local variable, so it must be gone before the test returns.
    AudioEngine::setFileNameHook(nullptr);
    EXPECT_EQ(screen->getChildrenCount(), 0u);
    EXPECT_FALSE(screen->ratePopup);
    // The store has been opened, so the popup no longer comes, although closing it alone would not
    // be a reason.
    screen->openRatingLayer();
    EXPECT_FALSE(screen->ratePopup);
}

TEST_F(RatingTest, StarsLeadToTheStoreOrToAMail) {
    for (const char* picture : {plain, chosen}) writePicture(picture, Color4::red);
    SceneBuilder file("QCoreLayer");
    for (const char* label : {"lbTitle", "lbTip", "lbRateTitle"}) add(file, "CCLabelTTF", label, 1);
    for (int star = 1; star <= 5; ++star) addButton(file, "btnStar" + std::to_string(star), "onStarClick");
    addButton(file, "btnRate", "onRateGoClick2");
    savePopup(file, "rateLayer_2.lumora");

    // The last star pressed decides. 5 and then 3 lights three stars and leads to a mail; 3 and
    // then 5 lights all five and leads to the store.
    const struct {
        Texts presses;
        const char* caption;
        int lit;
        const char* call;
    } cases[] = {
        {{"btnStar5", "btnStar3"},
         "Tell us",
         3,
         "NativeUtils.sendMail,me@example.com,Feedback for Blocks,Please tell us what you didn't like:\n"},
        {{"btnStar3", "btnStar5"}, "Submit", 5, "NativeUtils.goRating"},
    };
    for (const auto& [presses, caption, lit, call] : cases) {
        SCOPED_TRACE(caption);
        // Each case starts as a player who has not answered yet; otherwise the second case might
        // get no popup.
        UserStore::getInstance()->remove("rateClicked2");
        screen->openRatingLayer2("me@example.com");
        // Kept apart because the screen clears its own pointer when the popup closes.
        QCoreLayer* const popup = screen->ratePopup2;
        ASSERT_TRUE(popup);
        EXPECT_EQ(popup->getMember<Label>("lbTitle")->getString(), "Rate Blocks");
        // There is nothing to send before a star is chosen, so the button starts disabled and is
        // enabled by the first press.
        EXPECT_FALSE(popup->getMember<ControlButton>("btnRate")->isEnabled());
        for (const std::string& star : presses) press(popup, star);
        EXPECT_TRUE(popup->getMember<ControlButton>("btnRate")->isEnabled());
        EXPECT_EQ(popup->getMember<Label>("lbRateTitle")->getString(), caption);
        for (int star = 1; star <= 5; ++star) {
            auto* const button = popup->getMember<ControlButton>("btnStar" + std::to_string(star));
            const SpriteFrame* const frame = button->getBackgroundSpriteFrameForState(Control::Normal);
            // With lit = 3, stars 1 to 3 must show the chosen picture and 4 and 5 the plain one.
            // The file name is printed if a star is wrong.
            EXPECT_EQ(frame->getTextureFile().ends_with(chosen), star <= lit) << frame->getTextureFile();
        }
        calls();
        // Sent without running frames, so the popup is still there for the second press, which
        // must not open the store or the mail again.
        popup->getMember<ControlButton>("btnRate")->sendEvent(Control::TouchUpInside);
        press(popup, "btnRate");  // while the popup closes
        // Counts the one call that matters, so other calls to Java do not disturb the result.
        EXPECT_EQ(std::ranges::count(calls(), call), 1);
        EXPECT_FALSE(screen->ratePopup2);
        screen->openRatingLayer2("");
        EXPECT_FALSE(screen->ratePopup2);
    }
}

TEST_F(RatingTest, SoundButtonsShowWhatIsOn) {
    const char* const pictures[] = {"btnEffect.png", "btnEffectOff.png", "btnMusic.png", "btnMusicOff.png"};
    for (const char* picture : pictures) writePicture(picture, Color4::red);
    for (const char* member : {"btnEffect", "btnMusic"}) {
        ControlButton* const button = ControlButton::create();
        screen->addChild(button);
        // Hands the buttons over by name, as the loading of a scene file would, so that the layer
        // can change their pictures.
        screen->onAssignZUBMemberVariable(screen, member, button);
    }
    // Finds the handler by its name and calls it without a sender, so the handlers tested here
    // must do without one.
    const auto press = [this](const char* handler) {
        const auto method = screen->onResolveZUBCCControlSelector(screen, handler);
        (screen->*method)(nullptr, Control::TouchUpInside);
    };
    const auto shows = [this](const char* member, const std::string& picture) {
        auto* const button = screen->getMember<ControlButton>(member);
        return button->getBackgroundSpriteFrameForState(Control::Normal)->getTextureFile().ends_with(picture);
    };
    screen->_ctrlMusic(true, "", 1);
    screen->_ctrlMusic(true, "song.mp3", 1);
    press("onEffect");
    press("onMusic");
    EXPECT_TRUE(shows("btnEffect", "btnEffectOff.png"));
    EXPECT_TRUE(shows("btnMusic", "btnMusicOff.png"));
    // The song is remembered although music is off, and its volume of 1 is stored.
    EXPECT_EQ(screen->currentMusic, "song.mp3");
    EXPECT_EQ(UserStore::getInstance()->getFloat("MUSIC_V"), 1);
    // One handler turns both effects and music back on, and it leaves the music volume at 0.3
    // instead of the 1 from before.
    press("onEffectWithMuisc");
    EXPECT_TRUE(shows("btnEffect", "btnEffect.png"));
    EXPECT_TRUE(QjCoreAudio::instance()->isMusicOn());
    EXPECT_FLOAT_EQ(UserStore::getInstance()->getFloat("MUSIC_V"), 0.3f);
    // Both lookups must give null: the first asks for an unknown name, the second passes the scene
    // as the target instead of the screen.
    EXPECT_EQ(screen->onResolveZUBCCControlSelector(screen, "unknown"), nullptr);
    EXPECT_EQ(screen->onResolveZUBCCControlSelector(window.scene, "onRate"), nullptr);
}
