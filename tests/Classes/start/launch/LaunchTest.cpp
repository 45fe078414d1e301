// The whole game from its launch on, over several starts.

#include <GLES2/gl2.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <string>
#include <vector>

#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/GameAppController.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/blockGroups.h"
#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/start/GameApplication.h"
#include "KestroAd/KestroAdController.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/ZubInterstitialAdLayer.h"
#include "_Lib/CGConst.h"
#include "_Lib/LibVersion.h"
#include "audio/QmtWwise.h"
#include "audio/ZubWise.h"
#include "engine/base/Clock.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/Texture.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/sound/AudioEngine.h"
#include "engine/sound/SoundOutput.h"
#include "engine_ext/ZubAd.h"
#include "engine_ext/ZubAudio.h"
#include "hot_update/HotUpdateState.pb.h"
#include "jni/Java.h"
#include "json11/parseOrNull.h"
#include "jvm/StartJava.h"
#include "lumora/zintra/BTManger.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "players/Screen.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroFile.h"
#include "sdk/game/GameAds.h"
#include "sdk/hot_update/StateFiles.h"
#include "soundengine/SoundEngine.h"
#include "support/QuietBoards.h"
#include "support/SearchedFolder.h"
#include "support/Starts.h"
#include "ui/compo/CompoEvent.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/core/QjLog.h"

using namespace engine;

namespace {

void playFrames(int count, float seconds = 1.0f / 60) {
    for (int i = 0; i < count; ++i) Director::getInstance()->runFrame(seconds);
}

// Searches for new shapes take real time.
template <class Condition>
bool waitFor(Condition condition) {
    // Gives up after 500 rounds of one frame and 10 ms of real time, about five seconds or more.
    // The condition is asked once more at the end, even after it has held, so it must bear being
    // called again.
    for (int i = 0; i < 500 && !condition(); ++i) {
        playFrames(1);
        usleep(10000);
    }
    return condition();
}

// Each phase is followed by ten frames, so that the game can react before the next one. All phases
// belong to the same finger, number 1.
void touch(TouchPhase phase, Vec2 point) {
    Director::getInstance()->getView()->touch(phase, 1, point);
    playFrames(10);
}

void tap(Vec2 point) {
    touch(TouchPhase::Began, point);
    touch(TouchPhase::Ended, point);
}

// A page that is still coming in takes no touches yet.
void tap(const std::string& text) {
    // A failed assertion leaves only this function; the test that called it goes on.
    ASSERT_TRUE(waitFor([&] { return screen::findText(text); })) << text;
    playFrames(60);
    // The text is looked up again, as it may have moved during the 60 frames.
    tap(screen::middleOf(screen::findText(text)));
}

// What the window shows while no time passes.
std::vector<uint8_t> takePicture() {
    const Size size = Director::getInstance()->getView()->getFrameSize();
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    std::vector<uint8_t> pixels(static_cast<size_t>(width * height * 4));
    // Draws first, as glReadPixels takes what the framebuffer holds now. Rows come from the bottom
    // up, so the first pixel is the lower left corner.
    Director::getInstance()->drawScene();
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

// The home page has one large button. Gives the board of the game, once there are shapes on it.
CVexaBoard* launch() {
    // Static, because callers go on playing after this function has returned.
    static GameApplication application;
    EXPECT_TRUE(application.launch("Test"));
    playFrames(90);
    const Size size = Director::getInstance()->getWindowSize();
    const Vec2 playButton(size.width / 2, size.height / 2 - 120);
    tap(playButton);
    // Stays null if no board comes to the front in time; callers then get null after the failed
    // expectation.
    CVexaBoard* board = nullptr;
    EXPECT_TRUE(waitFor([&] {
        board = screen::front<CVexaBoard>();
        return board && !board->shouldRefreshShape();
    }));
    // Another two seconds of game time pass before a caller touches the board.
    playFrames(120);
    return board;
}

class Launch : public StartsOnNewData {};

}  // namespace

TEST_F(Launch, ANewPlayerGetsAGroupAndLuck) {
    start([] {
        // The same key serves twice: what an older version left there is gone after the first
        // launch, while the text written at the end of this start must survive the second.
        UserStore::getInstance()->setText("block_gamesave_block3_gametype6", "an older version's level");
        int ads = 0;
        // Counts the ads instead of showing them. It is set before the launch, so that an ad
        // during the launch would count too.
        PageAds::current().showInterstitial = [&ads](const std::string&, const auto&) { ++ads; };
        launch();
        EXPECT_EQ(ads, 0);
        EXPECT_GT(findDealtGroup(g_group)->share, 0) << g_group;
        EXPECT_EQ(_blockGroups()->getGroupID(), g_group);
        EXPECT_EQ(LibVersion::getVersion(), 129);
        EXPECT_EQ(UserStore::getInstance()->getText("block_gamesave_block3_gametype6"), "");
        // Luck is given once: 10 here, and 0 when the next start asks.
        EXPECT_EQ(GAC::GameAppController::getInstance()->getData()->takeLucky(), 10);
        EXPECT_TRUE(_block3dLevelDirector()->mirvane->getHoursToNextLevels()) << "new levels will come";

        std::string reported;
        // Reports are on for this one event only, and the sink keeps its type. The sink refers to
        // a local string, so they are off again before the function ends.
        g_log.setEnable(true);
        g_log.fieldsSink = [&](const std::string&, const std::string&, const QjLog::Fields& fields) {
            reported = fields.at("type");
        };
        _block3dLevelDirector()->delegate->onEvent_blockStart(1);
        EXPECT_EQ(reported, std::to_string(g_group)) << "reports of levels name the player's group";
        g_log.setEnable(false);

        // The next start must find this group instead of the one dealt to the player.
        _blockGroups()->setGroupID(20);
        UserStore::getInstance()->setText("block_gamesave_block3_gametype6", "this version's level");
        Application::getInstance()->enterBackground();
    });
    start([] {
        launch();
        EXPECT_TRUE(_group20.isCurrent);
        EXPECT_EQ(UserStore::getInstance()->getText("block_gamesave_block3_gametype6"),
                  "this version's level");
        EXPECT_EQ(GAC::GameAppController::getInstance()->getData()->takeLucky(), 0);
    });
}

// Has to be stored before launch(), which then meets a player who is at level 5 already.
constexpr const char* pastTheGuide = R"({"ver": "1.1", "_lvlsPlaying": {"level_othl8_normal": 5}})";

// A shape is dragged onto the board; then the program dies without a word.
TEST_F(Launch, AGameGoesOnAfterTheProgramWasKilled) {
    // Both starts use this path: the first leaves its state there, and the second compares its own
    // with it.
    const std::string file = folders::writable() + "state";
    start([&] {
        UserStore::getInstance()->setText("block_gameCfg", pastTheGuide);
        CVexaBoard* const board = launch();
        // Taken before the drag, since the slot holds no shape once the drag has succeeded.
        const Vec2 slot = screen::middleOf(board->getShapes()[0]);
        touch(TouchPhase::Began, slot);
        touch(TouchPhase::Moved, slot + Vec2(100, 100));
        touch(TouchPhase::Moved, slot + Vec2(200, 200));
        touch(TouchPhase::Ended, slot + Vec2(200, 200));
        playFrames(60);
        // The empty slot and the score show that the shape was really placed. Otherwise the second
        // start might only compare two untouched games.
        EXPECT_EQ(board->getShapes()[0], nullptr);
        EXPECT_GT(board->getGame().score, 0);
        // The file serves the comparison only. The game is not sent to the background here, so the
        // next start depends on what was saved during play.
        FileUtils::getInstance()->writeText(board->getStateData().dump(), file);
    });
    start([&] {
        const json11::Json before = json11::parseOrNull(FileUtils::getInstance()->readText(file));
        CVexaBoard* const board = launch();
        const json11::Json now = board->getStateData();
        for (const char* part : {"_board", "_shape", "score"}) EXPECT_EQ(now[part], before[part]) << part;
        // A part that is absent reads as null, and two nulls are equal. The board must therefore
        // have rows for the comparison above to mean something.
        EXPECT_FALSE(before["_board"].array_items().empty());
    });
}

TEST_F(Launch, PlayersWithAChoiceReachThePrivacySettings) {
    for (const auto& [country, hasChoice] : {std::pair("DE", true), {"US", false}}) {
        start([&country = country, &hasChoice = hasChoice] {
            // Country and progress are stored before the launch, so that the game finds them when
            // it starts.
            UserStore::getInstance()->setText("awu_2oi2_ci2", country);
            UserStore::getInstance()->setText("block_gameCfg", pastTheGuide);
            launch();
            EXPECT_EQ(KestroSdk::getInstance()->isPrivacySettingsButtonEnabled(), hasChoice) << country;
            // Java must be running before the phone's side can be called.
            startJava();
            Java::call<void>("phone/Phone", "start", std::string(), false);
            const auto expectInMenu = [&](const char* page) {
                tap(Vec2(60, 1077));
                playFrames(60);
                ASSERT_TRUE(screen::findText("Continue")) << page;
                // The entry for privacy is reached by its distance from the Continue button. The
                // tap is made for both countries, and where there is no choice it must not lead to
                // the call.
                tap(screen::middleOf(screen::findText("Continue")) + Vec2(42, 124));
                const std::string calls = Java::call<std::string>("phone/Phone", "calls").value_or("");
                EXPECT_EQ(calls.find("nativeManualShowGDPR") != calls.npos, hasChoice)
                    << page << ": " << calls;
            };
            // The menu is opened from the classic game and from a level, as each has to offer the
            // entry by itself.
            expectInMenu("classic game");
            tap("Home");
            tap("Levels");
            tap("Level");
            playFrames(60);
            expectInMenu("level");
        });
    }
}

TEST_F(Launch, WhatPlayersSwitchIsKept) {
    for (const bool before : {true, false}) {
        start([before] {
            // Launches without the helper above, which would go on from the home page into the
            // game.
            static GameApplication application;
            ASSERT_TRUE(application.launch("Test"));
            playFrames(90);
            // Each start switches once and expects the opposite of what it found. The first goes
            // from on to off and the second from off to on, which works only if the first change
            // was kept.
            EXPECT_EQ(g_snd->switchBGMusic(), !before) << "music";
            EXPECT_EQ(g_snd->switchEFSound(), !before) << "sound effects";
            EXPECT_EQ(g_data->isGooglePrivacyEnable(), before);
            // Comes last, as the next start is the one that looks at its effect: the privacy
            // setting is true in the first start and false in the second.
            tap(Vec2(Director::getInstance()->getWindowSize().width / 2 - 100, 70));
        });
    }
}

TEST_F(Launch, OneGroupHasLargeEffects) {
    start([] {
        // Set before the launch, so that the game is built for this group.
        _blockGroups()->setGroupID(19);
        auto* const screen = dynamic_cast<CVexaGameLayer*>(launch()->getParent());
        ASSERT_NE(screen, nullptr);
        for (const char* place : {"行列消节点", "连消节点", "多消节点", "破纪录节点", "清屏节点"})
            EXPECT_NE(screen->getEffectAnchor(place), nullptr) << place;
    });
}

// The trees of scenes go on after every ad, also where there is none to show.
TEST_F(Launch, ScenesReachAdsAndSounds) {
    start([] {
        launch();
        const SearchedFolder trees;
        // The reward is set by the last step, so its arrival also shows that none of the four ad
        // calls before it held up the tree.
        trees.write("ads.xml", R"xml(<tree>
            <do call="showInterstitialAds('', 'Nowhere')"/>
            <do call="getInterstitialAdsState('Nowhere')"/>
            <do call="showRewardVideoAds('', 'Nowhere')"/>
            <do call="getRewardVideoAdsState('Nowhere')"/>
            <check test="getGlobalString('rewardVideo') eq 'missing'"/>
            <if test="videoIsSuccess"><else><do call="setCustomDataVar('', 'reward', 'none')"/></else></if>
        </tree>)xml");
        const RefPtr<lumora::ZintraZubManager> scene(lumora::ZintraZubManager::create());
        scene->runBehaviacTree("ads", {}, {});
        EXPECT_TRUE(waitFor([&scene] {
            ZintraErrorInfo error;
            // The scene is not added to the running one, so each round has to update it by hand.
            scene->update(0);
            return scene->getCustomString("reward", error) == "none";
        }));

        // A network may give up an older video while another one is shown.
        std::vector<AdCallback> rewards, failures;
        PageAds::current().hasVideo = [](const std::string&) { return true; };
        // Nothing is shown. The callbacks are kept, so that the test can answer the two requests
        // in an order of its own.
        PageAds::current().showVideo = [&](const std::string&, const AdCallback& rewarded, const AdCallback&,
                                           const AdCallback& notShown) {
            rewards.push_back(rewarded);
            failures.push_back(notShown);
        };
        for (int i = 0; i < 2; ++i)
            zubprotocol::ZubAd::getInstance()->showVideo(
                "Nowhere", [] {}, [] {});
        // The older video fails only after the newer one was asked for, and then the newer one is
        // rewarded. The result must be that of the newer one.
        failures[0]();
        rewards[1]();
        ZintraErrorInfo error;
        EXPECT_EQ(BTManger::getInstance()->getGlobalDataVar("rewardVideo", error), "shown");

        const std::string event = "over", bank = "Scenes.bnk";
        zubprotocol::ZubAudio::getInstance()->playAudio(event, bank);
        // The same event is posted again by another way. That it is suppressed proves that the
        // first call reached the sound engine.
        const ZWReturn again = ZubWise::getInstance()->postEvent(event, false, nullptr);
        EXPECT_EQ(again.postMode, ZWReturn::Suppressed) << "it plays already";
    });
}

// Each part has tests of its own; here the launched game tells them.
TEST_F(Launch, APauseStopsSoundsAndReachesAllWhoSave) {
    start([] {
        launch();
        const int music = AudioEngine::play("bk.mp3", true);
        const auto playScenesSound = [] {  // 1.8 seconds
            return SoundEngine::getInstance()->postEvent("play", QmtWwise::listener);
        };
        // Posting the event is itself the condition: it is tried until the engine takes it, and
        // once more by the last check in waitFor.
        ASSERT_TRUE(waitFor(playScenesSound));
        // Static and atomic, as the listener is called while this thread sleeps, and nothing here
        // takes it out when the function ends.
        static std::atomic<int> stretches = 0;
        static std::atomic<bool> isLastHeard = false;
        SoundOutput::add([](std::span<float> mix) {
            // One sample other than 0 is enough. The answer is stored before the count goes up, so
            // whoever sees the new count also sees an answer at least as new.
            isLastHeard = std::ranges::any_of(mix, [](float value) { return value != 0; });
            ++stretches;
        });
        const auto isHeard = [] {
            // Waits for three more stretches, since one that was mixed before the change may still
            // be on its way.
            const int later = stretches + 3;
            while (stretches < later) usleep(1000);
            return isLastHeard.load();
        };
        int saves = 0;
        // One listener sits at the dispatcher and one at the running scene. A count of 2 below
        // means that the pause reached both ways of listening.
        Director::getInstance()->getEventDispatcher()->addCustomListener(g_const.evtEnterBackground,
                                                                         [&](CustomEvent*) { ++saves; });
        CompoEvent::GetOrCreateFrom(Director::getInstance()->getRunningScene())
            ->addOneListener(CompoEvent::ToBackgroundEvent, [&](Node*, CustomEvent*) { ++saves; });

        SoundEngine::getInstance()->render();  // the sound begins, and must last until it is heard again
        Application::getInstance()->enterBackground();
        EXPECT_FALSE(isHeard());
        EXPECT_EQ(AudioEngine::getState(music), AudioEngine::State::Paused);
        EXPECT_TRUE(ad::AdConditionGameResume::shared()->getOnPauseState());
        EXPECT_NE(UserStore::getInstance()->getText("LevelActionStatistics_Temp_LevelAction_Data"), "");
        EXPECT_EQ(saves, 2);

        Application::getInstance()->enterForeground();
        EXPECT_EQ(AudioEngine::getState(music), AudioEngine::State::Playing);
        // The music ends first, so that it cannot be mistaken for the scenes' sound.
        AudioEngine::stop(music);
        EXPECT_TRUE(isHeard()) << "the scenes' sound goes on";
        EXPECT_FALSE(ad::AdConditionGameResume::shared()->getOnPauseState());
    });
}

TEST_F(Launch, HouseAdsAreThereAfterAGameAndOnTheWayBackToIt) {
    start([] {
        startJava();  // the list of house ads is read when the phone's side asks for it
        Java::call<void>("phone/Phone", "start", std::string(), false);
        launch();
        EXPECT_TRUE(waitFor([] {
            // The wait also drives the phone's side, by 0.1 s a round, until the ads are ready and
            // there is one for this place.
            Java::call<void>("phone/Phone", "tick", 0.1);
            return ad::AdUtils::shared()->isInitialized() && KestroAdController::getInstance()->isHasAd("10");
        }));
        EXPECT_FALSE(KestroTableViewAdController::getInstance()->getKestro()->findOfferedIcons().empty());

        // Ten frames of a whole second each pass these seconds at once.
        playFrames(10, 1);  // ads are loaded some seconds after the launch
        // Time stands still for the ads, since they stay away if the frames after the return are slow.
        Clock::setSource([now = Clock::seconds()] { return now; });
        // Leaves the game and comes back, then looks for an ad in front after one second of
        // frames.
        const auto isGreeted = [] {
            Application::getInstance()->enterBackground();
            Application::getInstance()->enterForeground();
            playFrames(60);
            return screen::front<ZubInterstitialAdLayer>() != nullptr;
        };
        EXPECT_FALSE(isGreeted()) << "no ads during the guide";
        // The level is all that changes between the two returns, so it alone decides whether there
        // is an ad.
        KestroFile::getInstance()->setMaxLevel(4);
        EXPECT_TRUE(isGreeted());
    });
}

TEST_F(Launch, ShowsThePicturesOfAnUpdate) {
    start([] {
        static GameApplication application;
        ASSERT_TRUE(application.launch("Test"));
        FileUtils* const files = FileUtils::getInstance();
        // This start leaves behind what a finished update would: a folder with a picture, a state
        // that names the patch and its version, and the version of the app it was made for.
        const std::string folder = files->writablePath() + "qx_hot_update/";
        files->createFolder(folder + "p");
        // The picture is a copy of the game's own, so its looks tell nothing; the next start goes
        // by the path of the texture.
        files->writeBytes(files->readBytes("pGame.png"), folder + "p/pGame.png");
        QXHotUpdate::LocalState state;
        state.add_patches()->set_patchname("p");
        state.mutable_patches(0)->set_version(1);
        QXHotUpdate::serializeHotUpdateState(state, folder + "qx_hot_update_local_state.bin");
        UserStore::getInstance()->setInt("hot_update_app_version",
                                         KestroPlatform::getInstance()->getAppVersion());
    });
    start([] {
        const SearchedFolder settings;
        // Reads the usual settings before the changed copy is written, and adds a host on the
        // machine itself, so the start does not depend on a server elsewhere.
        const std::string text = FileUtils::getInstance()->readText("assets/res/app.txt");
        settings.write("app.txt", text + "\n[hot_update]\nhost = http://127.0.0.1:1\n");
        static GameApplication application;
        ASSERT_TRUE(application.launch("Test"));
        const SpriteFrame* const tile = SpriteFrameCache::getInstance()->find("0orth1.png");
        ASSERT_TRUE(tile);
        EXPECT_TRUE(tile->getTexture()->getPath().ends_with("/qx_hot_update/p/pGame.png"));
    });
}

// A phone may take the graphics memory away while the game is in the background.
TEST_F(Launch, EveryPageLooksTheSameInANewGLContext) {
    start([] {
        static GameApplication application;
        ASSERT_TRUE(application.launch("Test"));
        const auto expectSamePicture = [](const char* page) {
            // Gives the page time to come in before its picture is taken.
            playFrames(40);
            const std::vector<uint8_t> before = takePicture();
            // The context is renewed between leaving and coming back, as on a phone. No frames are
            // played between the two pictures, so an animation cannot account for a difference.
            application.enterBackground();
            ASSERT_TRUE(Director::getInstance()->getView()->renewContext());
            application.enterForeground();
            EXPECT_TRUE(takePicture() == before) << page;
        };
        expectSamePicture("home");
        g_data->setLevel(9);  // new players see a guide
        tap("Play");
        expectSamePicture("classic game");  // its shapes come with light and sparks
        // Opens the pause menu, whose Home button leads on to the other pages.
        tap(Vec2(60, 1077));
        expectSamePicture("pause");
        tap("Home");
        tap("Levels");
        expectSamePicture("journey");
        tap("Level");
        expectSamePicture("level");
    });
}

// Wide screens show the whole height of the design, tall ones its whole width. The sky reaches every corner.
TEST_F(Launch, FitsTheDesignIntoEveryScreen) {
    // The last member is the expected size in units of the design, not in pixels.
    struct Case {
        int width, height;
        Size design;
    };
    // The design is 640 by 1136. At 540 by 960 the width decides: 540 / 640 is 0.84375, and 960 /
    // 0.84375 gives 1137.78. At 960 by 540 the height decides: 960 * 1136 / 540 gives 2019.56. At
    // 400 by 800 it is the width again, with 800 / 0.625 = 1280.
    for (const Case& one :
         {Case{540, 960, {640, 1137.78f}}, {960, 540, {2019.56f, 1136}}, {400, 800, {640, 1280}}}) {
        start([&] {
            // Must come before the launch, which opens the window with this size.
            GLView::setDefaultFrameSize(one.width, one.height);
            static GameApplication application;
            EXPECT_TRUE(application.launch("Test"));
            const Size size = Director::getInstance()->getWindowSize();
            EXPECT_NEAR(size.width, one.design.width, 0.01f);
            EXPECT_NEAR(size.height, one.design.height, 0.01f);
            const auto expectSky = [&one](const char* page) {
                playFrames(40);
                // The first byte is the red part of the lower left pixel. Where the sky does not
                // reach that corner, it stays 0.
                EXPECT_NE(takePicture()[0], 0) << page << ", " << one.width << " wide: a black corner";
            };
            expectSky("home");
            tap("Play");
            expectSky("classic game");
        });
    }
}
