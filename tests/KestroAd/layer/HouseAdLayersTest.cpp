// House ads on screen, with the pictures that come with the game.

#include <algorithm>

#include "Classes/ZubInterstitialAd/KestroGameOverIconAdLayer.h"
#include "Classes/ZubInterstitialAd/KestroMapIconAdLayer.h"
#include "KestroAd/HouseAdTest.h"
#include "KestroAd/KestroAdController.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/KestroIconLayer.h"
#include "KestroAd/layer/KestroTableViewLayer.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "KestroAd/layer/ZubInterstitialAdLayer.h"
#include "KestroAd/layer/connectHouseAds.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/labels/Label.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/units/AdAdapter.h"
#include "sdk/ads/units/HouseAds.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// A unit of the ad mediation that only notes what it hears.
struct Unit : ad::AdAdapter {
    // The callbacks append their word and a space, so the text keeps both the order and the number
    // of calls: "shown closed " means one showing that then ended, without a click.
    void sdkCallbackOnAdShow() override { heard += "shown "; }
    void sdkCallbackOnAdClicked() override { heard += "clicked "; }
    void sdkCallbackOnAdClosed() override { heard += "closed "; }
    std::string heard;
};

// Searches depth first, the node itself before its children, and returns the first match in child
// order or null. The start node must not be null, as its children are read.
template <class T>
T* find(Node* node) {
    if (auto* const found = dynamic_cast<T*>(node)) return found;
    for (Node* const child : node->getChildren())
        if (T* const found = find<T>(child)) return found;
    return nullptr;
}

}  // namespace

class HouseAdLayersTest : public HouseAdTest {
protected:
    using Window = ScreenOf<540, 960>;

    // The window is a member and so exists before this body changes the view. At FixedWidth the
    // 640 points of the design fill its 540 pixels, so the visible height is 960 * 640 / 540,
    // about 1138 points instead of 1136. The touches below are given in these points.
    HouseAdLayersTest() {
        EngineConfig::setIgnoreCCBPath(true);
        EngineConfig::setOpacityCCBEnable(true);
        Director::getInstance()->getView()->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);
        for (const char* name : {"pebbleFerry", "lanternMoth", "kettleGarden"}) unpack(name);
        connectHouseAds();
    }
    // This body runs before the members are destroyed, so a layer that is still open can report
    // its end to a living unit. Resetting the shared HouseAds afterwards drops its state, which
    // was given the address of that unit.
    ~HouseAdLayersTest() override {
        if (auto* const layer = ZubInterstitialAdLayer::getInstance()) layer->removeSelf();
        ad::HouseAds::current() = {};
    }

    // A place that nobody has used.
    std::string newPlace(const Texts& ads = {"pebbleFerry", "lanternMoth", "kettleGarden"}) {
        // The counter is static, so it goes on through the whole process and no test meets the
        // stored list of an earlier one. The first place is "101".
        static int last = 100;
        return storeAds(std::to_string(++last), ads);
    }

    // Asked by the mediation.
    bool open(const std::string& place) {
        // The place has to be known to HouseAds before it can be opened. A true result says only
        // that an ad will come: the layer appears in a later frame.
        ad::HouseAds::current().addAdInit(place, place);
        return ad::HouseAds::current().openInterstitial(place, &unit);
    }

    // Time goes by in frames of 0.05 seconds, so pass(1) draws about 20 of them. Rounding may
    // leave a tiny rest, which costs one more frame; checks should not depend on the exact number.
    void pass(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) window.show(0.05f);
    }

    // A frame is drawn after the finger goes down and another after it goes up, so the two never
    // fall into the same frame.
    void touch(Vec2 place) {
        Finger finger;
        finger.down(place);
        window.show();
        finger.up();
        window.show();
    }

    // The comparison is exact: a path counts only when it is the folder of the ad with its final
    // slash.
    bool isAmongSearchPaths(const std::string& name) const {
        return std::ranges::count(files.searchPaths(), folder + name + "/") > 0;
    }

    static bool isBannerVisible() { return ad::AdUtils::shared()->getBannerAdUtils()->isBannerVisible(); }

    Window window;
    Unit unit;
};

TEST_F(HouseAdLayersTest, AnAdOpensChangesAndCloses) {
    ASSERT_TRUE(open(newPlace()));
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr) << "a moment later";
    pass(1);
    EXPECT_EQ(unit.heard, "shown ");
    // The report comes on its own time, so frames run until it is there instead of for a fixed
    // span.
    EXPECT_TRUE(runFramesUntil([&] { return reports().size() == 1; })) << "the server hears of the show";
    EXPECT_FALSE(isBannerVisible()) << "the ad has the whole screen";
    EXPECT_TRUE(isAmongSearchPaths("pebbleFerry"));
    EXPECT_LOOKS_LIKE(window, "pebbleFerry");
    touch({320, 318});
    EXPECT_EQ(unit.heard, "shown clicked ");
    std::vector<std::string> java = calls();
    EXPECT_TRUE(std::ranges::count(java, "platform.showMarketForKestro,game.pebbleFerry"));

    // The second of the two other ads below.
    touch({386, 160});
    // The frames of the whole second are looked at one by one, as a gap that lasts a single frame
    // would not show in the picture at the end.
    for (int frame = 0; frame < 20; ++frame) {
        window.show(0.05f);
        EXPECT_GT(window.at(5, 5).g, 60) << "no game between them";
    }
    // Changing to another ad tells the unit of a new showing but of no end: "closed " comes once,
    // when the last ad goes.
    EXPECT_EQ(unit.heard, "shown clicked shown ");
    EXPECT_FALSE(isAmongSearchPaths("pebbleFerry"));
    EXPECT_TRUE(isAmongSearchPaths("kettleGarden"));
    EXPECT_EQ(window.scene->getChildrenCount(), 1u);
    EXPECT_LOOKS_LIKE(window, "kettleGarden");

    const Vec2 closeButton(586, 1076);
    touch(closeButton);
    // The closing animation is still running here. Touches on the close button, the ad's own
    // button and the first of the other ads must do nothing now, or the text below would hold a
    // second "closed ", a click or a new showing.
    for (const Vec2 place : {closeButton, Vec2(320, 318), Vec2(254, 160)}) touch(place);
    pass(1);
    EXPECT_EQ(unit.heard, "shown clicked shown closed ");
    EXPECT_TRUE(isBannerVisible());
    EXPECT_EQ(window.scene->getChildrenCount(), 0u);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr);
    EXPECT_FALSE(isAmongSearchPaths("kettleGarden"));
    // The frames of the pictures must leave the shared cache too, not just the layer and the
    // search path.
    EXPECT_EQ(SpriteFrameCache::getInstance()->find("kettleGarden_ground.png"), nullptr);
}

TEST_F(HouseAdLayersTest, ASecondTapOnTheButtonThatBroughtTheAdIsNoClick) {
    ASSERT_TRUE(open(newPlace()));
    // Half a second after opening a touch on the button is still ignored, while the test above
    // waits a full second and its touch counts.
    pass(0.5f);
    touch({320, 318});
    EXPECT_EQ(unit.heard, "shown ");
}

TEST_F(HouseAdLayersTest, AnAdWithoutAClosingTimelineGoesAtOnce) {
    const std::string file = folder + "pebbleFerry/ZubInterstitialAd.ccbi";
    std::string scene = files.readText(file);
    // The scene file stores a name as its length followed by its letters, so byte 5 and "close"
    // find the timeline itself and not a longer name that contains the word. The new name also has
    // five letters, and starting at name + 1 leaves the length byte alone, so everything behind it
    // stays where it was.
    const size_t name = scene.find("\5close");
    ASSERT_NE(name, scene.npos);
    files.writeText(scene.replace(name + 1, 5, "other"), file);
    ASSERT_TRUE(open(newPlace({"pebbleFerry"})));
    pass(1);
    // Only the two frames of the touch pass before the checks: with no timeline to play, the layer
    // may not wait for one.
    touch({586, 1076});
    EXPECT_EQ(unit.heard, "shown closed ");
    EXPECT_EQ(window.scene->getChildrenCount(), 0u);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr);
}

TEST_F(HouseAdLayersTest, AnAdThatIsClosedBeforeItOpensLeavesNoPictures) {
    ASSERT_TRUE(open(newPlace()));
    pass(1);
    // Looks for a picture named like its folder, such as /pebbleFerry/pebbleFerry. with its dot.
    // The dot keeps pebbleFerry_adIcon from being taken for it.
    const auto isLoaded = [](const std::string& name) {
        return TextureCache::getInstance()->describe().find("/" + name + "/" + name + ".") !=
               std::string::npos;
    };
    EXPECT_TRUE(isLoaded("pebbleFerry"));
    // The games of a list are two indexes apart: pebbleFerry is at 0, lanternMoth at 2 and
    // kettleGarden at 4. The call loads the pictures at once but opens the ad later, and
    // removeSelf comes in between. The unit therefore never hears of a second showing, and the
    // pictures of both ads have to go.
    ZubAdLayerController::getInstance()->changeInterstitialAdIndexLayer(4);
    EXPECT_TRUE(isLoaded("kettleGarden"));
    ZubInterstitialAdLayer::getInstance()->removeSelf();
    pass(1);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr);
    EXPECT_FALSE(isLoaded("pebbleFerry") || isLoaded("kettleGarden"));
    EXPECT_EQ(unit.heard, "shown closed ");
}

TEST_F(HouseAdLayersTest, ANewListChangesNothingOnTheScreen) {
    ASSERT_TRUE(open(newPlace()));
    pass(1);
    KestroAd& place = *ZubAdLayerController::getInstance()->getKestroAd();
    offer({"kettleGarden", "pebbleFerry"});
    place.requestAdArray("phone");
    // Two games make 4 entries where three made 6, so this waits for the new list. It has no index
    // 4 any more, and its first game is another one; an open ad that looked up its game by index
    // would now go wrong.
    ASSERT_TRUE(runFramesUntil([&] { return place.getAdMaxNum() == 4; }));
    // Calls noted earlier are fetched and dropped first, so that the count is that of this touch
    // alone.
    const auto opensPageOf = [this](const std::string& game) {
        calls();
        touch({320, 318});
        return std::ranges::count(calls(), "platform.showMarketForKestro,game." + game) == 1;
    };
    EXPECT_TRUE(opensPageOf("pebbleFerry"));
    touch({386, 160});
    pass(1);
    EXPECT_TRUE(opensPageOf("kettleGarden"));
}

TEST_F(HouseAdLayersTest, NothingBelowAnAdHearsTouchesAndKeys) {
    int heard = 0;
    auto* const keys = KeyboardListener::create();
    keys->onKeyReleased = [&heard](KeyCode, Event*) { ++heard; };
    auto* const touches = TouchListener::create();
    // Counts the touch and claims it, since the result is always true.
    touches->onTouchBegan = [&heard](Touch*, Event*) { return ++heard > 0; };
    EventDispatcher& dispatcher = *Director::getInstance()->getEventDispatcher();
    Node* const below = Node::create();
    window.scene->addChild(below);
    dispatcher.addListener(keys, below);
    dispatcher.addListener(touches, below);
    ASSERT_TRUE(open(newPlace()));
    pass(1);
    touch({10, 10});
    // With false the key is released, which is what the listener counts. Back and Menu are
    // swallowed by the ad.
    dispatcher.dispatchKey(KeyCode::Back, false);
    dispatcher.dispatchKey(KeyCode::Menu, false);
    EXPECT_EQ(heard, 0);
    EXPECT_NE(ZubInterstitialAdLayer::getInstance(), nullptr) << "the back key does not close it";
    // Another key does get through. This also proves that the listener works, without which the
    // zero above would mean nothing.
    dispatcher.dispatchKey(KeyCode::S, false);
    EXPECT_EQ(heard, 1);
}

TEST_F(HouseAdLayersTest, TheGameStandsStillBelowAnAd) {
    std::string touches;
    int frames = 0;
    auto* const listener = TouchListener::create();
    listener->onTouchBegan = [&](Touch*, Event*) { return touches += "down ", true; };
    listener->onTouchEnded = [&](Touch*, Event*) { touches += "up "; };
    listener->onTouchCancelled = [&](Touch*, Event*) { touches += "cancelled "; };
    Node* const page = Node::create();
    Node* const board = Node::create();
    Node* const waiting = Node::create();
    page->addChild(board);
    page->addChild(waiting);
    window.scene->addChild(page);
    Director::getInstance()->getEventDispatcher()->addListener(listener, board);
    board->schedule([&frames](float) { ++frames; }, "count");
    // Paused before any ad comes. When the ad goes, only what it had paused itself may run again,
    // so this node has to stay paused.
    waiting->pause();

    ASSERT_TRUE(open(newPlace()));
    Finger finger;
    // The layer is not there yet when the finger goes down, so the board gets the touch. The ad
    // then comes up and cancels it, and the later lifting of the finger no longer reaches the
    // board.
    finger.down({100, 1000});
    pass(0.5f);
    finger.up();
    EXPECT_EQ(touches, "down cancelled ");
    const int framesBefore = frames;
    pass(1);
    EXPECT_EQ(frames, framesBefore);
    ZubInterstitialAdLayer::getInstance()->removeSelf();
    pass(0.5f);
    EXPECT_GT(frames, framesBefore);
    EXPECT_TRUE(waiting->isPaused()) << "by the game itself";
    // The callbacks refer to local variables of this test, so the page goes before those do.
    page->removeFromParent();
}

TEST_F(HouseAdLayersTest, AnAdEndsWithItsScene) {
    ASSERT_TRUE(open(newPlace()));
    pass(0.5f);
    // Nobody closes the ad here: the layer has to notice that its scene goes, tell the unit and
    // take back its search path.
    Director::getInstance()->replaceScene(Scene::create());
    pass(0.5f);
    EXPECT_EQ(unit.heard, "shown closed ");
    EXPECT_FALSE(isAmongSearchPaths("pebbleFerry"));
}

TEST_F(HouseAdLayersTest, WhoeverWaitsForAnAdHearsWhenAnotherOneComes) {
    const std::string place = newPlace(), other = newPlace();
    ASSERT_TRUE(open(place));
    // Both openings happen before a frame is drawn, so the first ad is given up without ever being
    // shown and its unit hears only "closed ". The same unit serves both places, which is why one
    // text holds the calls of both. Opening the first place again then ends the second ad, which
    // had been shown.
    ASSERT_TRUE(open(other));
    EXPECT_EQ(unit.heard, "closed ");
    pass(0.5f);
    ASSERT_TRUE(open(place));
    EXPECT_EQ(unit.heard, "closed shown closed ");
    pass(0.5f);
    EXPECT_EQ(unit.heard, "closed shown closed shown ");
}

// The other ads wait until this one has ended.
TEST_F(HouseAdLayersTest, AnAdWithADamagedSceneEndsAtOnce) {
    const std::string place = newPlace({"pebbleFerry"});
    files.writeText("damaged", folder + "pebbleFerry/ZubInterstitialAd.ccbi");
    // The damage is found only when the scene is loaded, so opening still succeeds. The unit then
    // hears "closed " without "shown ", and so does not wait forever. A place with an empty list,
    // in contrast, is refused at once.
    ASSERT_TRUE(open(place));
    pass(0.5f);
    EXPECT_EQ(unit.heard, "closed ");
    EXPECT_FALSE(open(newPlace({}))) << "no ads at all";
}

TEST_F(HouseAdLayersTest, TheLogTellsWhyAnIconStaysAway) {
    const std::string icon = folder + "pebbleFerry/pebbleFerry_adIcon.ccbi";
    // The file stays a readable scene, but its root has another class. Such an icon must give null
    // and a single line in the log.
    files.writeBytes(files.readBytes("KestroTableViewCell.ccbi"), icon);
    const LogLines log;
    EXPECT_EQ(KestroIconLayer::Layer(icon), nullptr);
    EXPECT_EQ(log.lines, Texts{"engine: The root of " + icon + " is not of the class pebbleFerry_adIcon"});
}

TEST_F(HouseAdLayersTest, AnAdNeedsNoIcon) {
    files.removeFile(folder + "pebbleFerry/pebbleFerry_adIcon.plist");
    ASSERT_TRUE(open(newPlace()));
    pass(1);
    ASSERT_EQ(unit.heard, "shown ");
    ZubInterstitialAdLayer::getInstance()->removeSelf();
    // A missing icon file must not make the ad count as broken and its folder be removed.
    EXPECT_TRUE(files.folderExists(folder + "pebbleFerry")) << "it can be shown again";
}

TEST_F(HouseAdLayersTest, OnlyAnAdThatCanBeShownTakesThePlaceOfAnother) {
    ASSERT_TRUE(open(newPlace()));
    pass(0.5f);
    ZubAdLayerController& controller = *ZubAdLayerController::getInstance();
    files.removeFolder(folder + "lanternMoth");
    // The second request replaces the first before that one opens, and its own folder is gone. So
    // neither ad comes, and the one on the screen stays without a word to the unit.
    controller.changeInterstitialAdIndexLayer(4);
    controller.changeInterstitialAdIndexLayer(2);
    pass(0.5f);
    EXPECT_NE(ZubInterstitialAdLayer::getInstance(), nullptr) << "that one has no pictures";
    EXPECT_EQ(unit.heard, "shown ");

    // This folder is still there, so the ad is accepted and takes the place of the open one. Its
    // scene then fails to load, and nothing is left on the screen.
    files.writeText("damaged", folder + "kettleGarden/ZubInterstitialAd.ccbi");
    controller.changeInterstitialAdIndexLayer(4);
    pass(0.5f);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr);
    EXPECT_EQ(unit.heard, "shown closed ");
    EXPECT_FALSE(isAmongSearchPaths("kettleGarden"));
}

TEST_F(HouseAdLayersTest, LongMarksOfIconsDoNotRunIntoEachOther) {
    const LocalizationLookups usual = localizationLookups();
    // The lookups are shared by all texts, so the usual ones are kept and put back once the marks
    // have been made.
    localizationLookups().first = [](const std::string&, const LocalizationModel&) { return "Advertentie"; };
    KestroTableViewAdController::getInstance()->init(newPlace());
    auto* const row = KestroGameOverIconAdLayer::Layer();
    ASSERT_TRUE(row);
    window.scene->addChild(row);
    window.show();
    pass(0.6f);  // the icons slide into view
    localizationLookups() = usual;
    const auto* const mark = find<Label>(row);
    ASSERT_TRUE(mark);
    EXPECT_EQ(mark->getString(), "Advertentie");
    // The content size leaves out the scale, so the product is the width on the screen. A mark 208
    // wide, for example, has to be scaled to less than a half.
    EXPECT_LT(mark->getContentSize().width * mark->getScaleX(), 104) << "the icons are 104 apart";
}

TEST_F(HouseAdLayersTest, IconsAtTheEndOfAGameOpenTheirAds) {
    KestroTableViewAdController::getInstance()->init(newPlace());
    auto* const row = KestroGameOverIconAdLayer::Layer();
    ASSERT_TRUE(row);
    row->setPosition(320, 600);
    window.scene->addChild(row);
    window.show();
    // The three icons of 104 points each start one row's width to the left: 3 * 104 = 312. They
    // are still moving after 0.5 seconds and at rest after 0.6.
    EXPECT_EQ(find<TableView>(row)->getContentOffset(), Vec2(-312, 0));
    pass(0.5f);
    EXPECT_LT(find<TableView>(row)->getContentOffset().x, 0);
    pass(0.1f);
    EXPECT_EQ(find<TableView>(row)->getContentOffset(), Vec2()) << "three icons take 0.55 seconds";
    pass(0.5f);
    EXPECT_LOOKS_LIKE(window, "icons");

    // The middle of the row is the second icon, lanternMoth, whose index is 2.
    touch({320, 600});
    pass(1);
    EXPECT_EQ(ZubAdLayerController::getInstance()->getCurAdIndex(), 2);
    EXPECT_TRUE(ad::AdConditionGameResume::shared()->_adOnScreen);
    EXPECT_EQ(find<KestroTableViewLayer>(ZubInterstitialAdLayer::getInstance())->isVisible(), true);
    touch({586, 1076});
    pass(1);
    EXPECT_FALSE(ad::AdConditionGameResume::shared()->_adOnScreen);

    // Each still opens its own when a new list has come and an ad was opened since.
    KestroAd& place = *KestroTableViewAdController::getInstance()->getKestro();
    offer({"kettleGarden", "pebbleFerry", "lanternMoth"});
    place.requestAdArray("phone");
    // The new list is as long as the old one, so its first game tells when it has come, not its
    // length.
    ASSERT_TRUE(runFramesUntil([&] { return place.getAd(0)[0] == "game.kettleGarden"; }));
    // The middle icon still stands for lanternMoth, which is now third in the list and so at index
    // 4. The second round makes sure that opening an ad has not tied the icon to something else.
    for (int time = 0; time < 2; ++time) {
        touch({320, 600});
        pass(1);
        EXPECT_EQ(ZubAdLayerController::getInstance()->getCurAdIndex(), 4);
        touch({586, 1076});
        pass(1);
    }

    // Without ads there is no row, also when it comes back.
    KestroTableViewAdController::getInstance()->init(newPlace({}));
    // Keeps the row alive while it has no parent, as removing it could otherwise free it. The
    // empty list is noticed when the row enters the scene again.
    const RefPtr<Node> kept(row);
    row->removeFromParent();
    window.scene->addChild(row);
    pass(1);
    EXPECT_FALSE(row->isVisible());
}

TEST_F(HouseAdLayersTest, TheIconOnTheScreenIsTheNextOneEachTime) {
    KestroIconAdController::getInstance()->init(newPlace({"lanternMoth"}));
    auto* const icon = KestroMapIconAdLayer::Layer();
    ASSERT_TRUE(icon);
    icon->setPosition(100, 100);
    window.scene->addChild(icon);
    window.show();
    EXPECT_TRUE(icon->isVisible());
    // The icon stands at x = 100 and reaches 88 points to the right: 188 still hits it, 189 does
    // not.
    touch({189, 100});
    pass(0.5f);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr) << "one point beside it";
    icon->setVisible(false);
    touch({188, 100});
    pass(0.5f);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr) << "hidden";
    icon->setVisible(true);
    touch({188, 100});
    pass(0.5f);
    ASSERT_NE(ZubInterstitialAdLayer::getInstance(), nullptr);
    EXPECT_FALSE(find<KestroTableViewLayer>(ZubInterstitialAdLayer::getInstance())->isVisible())
        << "there is no other ad";
    // The icon stays alive outside the scene, so a touch listener it had left behind would still
    // open an ad here.
    const RefPtr<Node> kept(icon);
    icon->removeFromParent();
    ZubInterstitialAdLayer::getInstance()->removeSelf();
    touch({110, 110});
    pass(0.5f);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr) << "gone";

    // One that was never on a screen hears nothing either.
    KestroMapIconAdLayer::Layer();
    window.show();
    touch({10, 10});
    pass(0.5f);
    EXPECT_EQ(ZubInterstitialAdLayer::getInstance(), nullptr);
}
