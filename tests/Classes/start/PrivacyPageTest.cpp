/*
 * Drives the privacy page as a player would: small scenes are built, the page is opened from a
 * JSON configuration, and taps and frames are sent to the screen. The answer is kept in the user
 * store, so a page opened later in the same test sees what an earlier one left, while the fixture
 * clears it before each test. Waiting matters, as a second tap can come too soon and the page goes
 * on by itself after its delay.
 */
#include "Classes/start/PrivacyPage.h"

#include "Classes/start/GameApplication.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/UserStore.h"
#include "lumora/reader/SceneTest.h"
#include "platform/engine/drawing/Pictures.h"
#include "players/Screen.h"
#include "support/Finger.h"
#include "support/MakeScene.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using namespace engine;
using json11::Json;

namespace {

// This must be the key that the page itself uses, or the answer of one test would reach the next.
constexpr char storeKey[] = "2022_08_01_BlockPrivacy_By_Qmt";
// These are the positions given to the buttons in the scene below, so both have to change
// together.
constexpr Vec2 gameButton(60, 120), dotButton(160, 120), urlButton(260, 120);

class PrivacyPageTest : public lumora::SceneTest {
protected:
    PrivacyPageTest() {
        // Both scenes have a QCoreLayer at their root, so its loader is registered before any page
        // is opened.
        qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", createObject<QCoreLayerLoader>()}});
        save(R"(
QCoreLayer is CCLayer
    CCControlButton gameButton
        preferedSize: 40 40
        position: 60 120
    CCControlButton dotButton
        preferedSize: 40 40
        position: 160 120
    CCControlButton urlButton
        preferedSize: 40 40
        position: 260 120
)",
             "scenes/page.scene");
        // This scene has no urlButton, which is reason enough for the page not to open.
        save("QCoreLayer is CCLayer\n    CCControlButton gameButton\n    CCControlButton dotButton\n",
             "scenes/poor.scene");
        const std::string folder = FileUtils::getInstance()->searchPaths().front();
        makeScene(folder, "page.scene", "page.lumora");
        makeScene(folder, "poor.scene", "poor.lumora");
        addPicture("yes.png", Color4::white);
        addPicture("no.png", {255, 0, 0, 255});
        UserStore::getInstance()->remove(storeKey);
        wait(0.4f);  // for the last click of the test before
    }

    static void addPicture(const std::string& name, Color4 color) {
        // One colour all over, so that a single pixel tells which of the two pictures is shown.
        Texture* const texture = paintTexture(40, 40, [color](int, int) { return color; });
        SpriteFrameCache::getInstance()->add(SpriteFrame::create(texture), name);
    }

    PrivacyPage* open(int delay, const std::string& file = "page.lumora") {
        const Json config = Json::object{{"now", file},
                                         {"delay", delay},
                                         {"url", "https://policy.example"},
                                         {"dotPicOn", "yes.png"},
                                         {"dotPicOff", "no.png"}};
        Scene* const scene = PrivacyPage::getPrivacyPageScene({config, [this] { ++finished; }});
        // Without a page there is nothing to add to the screen, and the caller gets null.
        if (!scene) return nullptr;
        screen.scene->addChild(scene);
        return screen::front<PrivacyPage>();
    }
    void wait(float seconds) {
        // The limit lies a little above 0, so that a rounding rest does not add a frame: 0.4 s
        // gives 8 frames.
        for (constexpr float frame = 0.05f; seconds > 0.001f; seconds -= frame) screen.show(frame);
    }

    int finished = 0;
};

}  // namespace

TEST_F(PrivacyPageTest, RemembersTheAnswer) {
    const PrivacyPage* page = open(100);
    ASSERT_NE(page, nullptr);
    EXPECT_TRUE(page->hasConsent());
    Finger().tap(dotButton);
    // If this tap counted, it would turn the consent on again.
    Finger().tap(dotButton);  // too soon
    EXPECT_FALSE(page->hasConsent());
    wait(0.4f);
    EXPECT_EQ(screen.at(160, 120), Color3(255, 0, 0)) << "the box shows the answer";

    // The new page has to read the refusal from the store, since consent is what it shows without
    // a stored answer.
    page = open(100);
    EXPECT_FALSE(page->hasConsent());
    Finger().tap(dotButton);
    EXPECT_TRUE(page->hasConsent());
    EXPECT_TRUE(open(100)->hasConsent());
}

TEST_F(PrivacyPageTest, GoesOnByItself) {
    open(1);
    // This stays below the delay of 1 s. The tap then holds the page back beyond that second, and
    // once the click is over it finishes a single time.
    wait(0.9f);
    EXPECT_EQ(finished, 0);
    Finger().tap(dotButton);
    wait(0.2f);
    EXPECT_EQ(finished, 0) << "a click is still being heard";
    wait(0.4f);
    EXPECT_EQ(finished, 1);
}

TEST_F(PrivacyPageTest, OpensTheGameOrThePolicy) {
    const GameApplication application;
    std::string opened;
    // Keeps the address instead of opening it, and answers true as for a success.
    Application::setUrlOpener([&](const std::string& address) { return opened = address, true; });
    open(100);
    Finger finger;
    finger.down(urlButton);
    EXPECT_EQ(opened, "") << "the finger may still leave the button";
    finger.up();
    EXPECT_EQ(opened, "https://policy.example");
    // Lets the click on the policy run out, so that the next tap is heard. Reading the policy must
    // not finish the page.
    wait(0.4f);
    EXPECT_EQ(finished, 0);
    finger.tap(gameButton);
    EXPECT_EQ(finished, 1);
    // The opener refers to a local string and must be gone before that is.
    Application::setUrlOpener({});
}

TEST_F(PrivacyPageTest, IsNotShownWithoutItsButtons) {
    EXPECT_EQ(open(1, "poor.lumora"), nullptr);
    EXPECT_EQ(open(1, "missing.lumora"), nullptr);
}
