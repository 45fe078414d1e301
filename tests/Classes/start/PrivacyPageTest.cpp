#include "Classes/start/PrivacyPage.h"

#include "Classes/start/GameApplication.h"
#include "engine/files/UserStore.h"
#include "lumora/reader/SceneTest.h"
#include "support/MakeScene.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using namespace engine;
using json11::Json;

namespace {

constexpr char storeKey[] = "2022_08_01_BlockPrivacy_By_Qmt";

class PrivacyPageTest : public lumora::SceneTest {
protected:
    PrivacyPageTest() {
        qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", createObject<QCoreLayerLoader>()}});
        save(R"(
QCoreLayer is CCLayer
    CCControlButton gameButton
    CCControlButton dotButton
    CCControlButton urlButton
)",
             "scenes/page.scene");
        save("QCoreLayer is CCLayer\n    CCControlButton gameButton\n", "scenes/poor.scene");
        const std::string folder = FileUtils::getInstance()->searchPaths().front();
        makeScene(folder, "page.scene", "page.lumora");
        makeScene(folder, "poor.scene", "poor.lumora");
        UserStore::getInstance()->remove(storeKey);
        wait(0.4f);  // for the last click of the test before
    }

    PrivacyPage* open(int delay, const std::string& file = "page.lumora") {
        const Json config = Json::object{{"now", file}, {"delay", delay}, {"url", "https://policy.example"}};
        PrivacyPage* const page = PrivacyPage::create({config, [this] { ++finished; }});
        if (page) screen.scene->addChild(page);
        return page;
    }
    void wait(float seconds) {
        for (constexpr float frame = 0.05f; seconds > 0.001f; seconds -= frame) screen.show(frame);
    }

    int finished = 0;
};

}  // namespace

TEST_F(PrivacyPageTest, RemembersTheAnswer) {
    PrivacyPage* page = open(100);
    ASSERT_NE(page, nullptr);
    EXPECT_TRUE(page->hasConsent());
    page->clickDotButton(page, Control::TouchDown);
    page->clickDotButton(page, Control::TouchUpInside);
    page->clickDotButton(page, Control::TouchUpInside);  // too soon
    EXPECT_FALSE(page->hasConsent());
    EXPECT_FALSE(open(100)->hasConsent());
    wait(0.4f);
    page->clickDotButton(page, Control::TouchUpInside);
    EXPECT_TRUE(open(100)->hasConsent());
}

TEST_F(PrivacyPageTest, GoesOnByItself) {
    PrivacyPage* const page = open(1);
    wait(0.9f);
    EXPECT_EQ(finished, 0);
    page->clickDotButton(page, Control::TouchUpInside);
    wait(0.2f);
    EXPECT_EQ(finished, 0) << "a click is still being heard";
    wait(0.4f);
    EXPECT_EQ(finished, 1);
}

TEST_F(PrivacyPageTest, OpensTheGameOrThePolicy) {
    const GameApplication application;
    std::string opened;
    Application::setUrlOpener([&](const std::string& address) { return opened = address, true; });
    PrivacyPage* const page = open(100);
    page->clickUrlButton(page, Control::TouchUpInside);
    wait(0.4f);
    page->clickGameButton(page, Control::TouchUpInside);
    EXPECT_EQ(opened, "https://policy.example");
    EXPECT_EQ(finished, 1);
    Application::setUrlOpener({});
}

TEST_F(PrivacyPageTest, IsNotShownWithoutItsButtons) {
    EXPECT_EQ(open(1, "poor.lumora"), nullptr);
    EXPECT_EQ(open(1, "missing.lumora"), nullptr);
    EXPECT_EQ(PrivacyPage::getPrivacyPageScene({}), nullptr);
}
