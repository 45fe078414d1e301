/*
 * Follows how the game's music and the sound of ads give way to music from another app. The
 * fixture is the delegate itself: calls to it and to the mute hook land in one list of events, so
 * their order can be compared. The answer about other music must be set before the music object is
 * told of a launch or a return.
 */
#include "sdk/core/ZubMusic.h"

#include "platform/jni/JavaTest.h"
#include "sdk/bridge/ServicesAbove.h"

using Texts = std::vector<std::string>;

class ZubMusicTest : public JavaTest, public ZubMusicDelegate {
protected:
    ZubMusicTest() {
        ServicesAbove::connected().setMuteAd = [this](bool mute) {
            events.push_back(mute ? "ads muted" : "ads heard");
        };
        // The music object is shared by all tests, so it is brought back to "no other music"
        // first, and the events of that are dropped.
        otherMusic(false);
        music.onAppBecomeActive();
        events.clear();
    }
    ~ZubMusicTest() override {
        // The shared object outlives the fixture and must not keep a pointer to it.
        music.musicDelegate = nullptr;
        ServicesAbove::connected() = {};
    }

    void pauseGameMusic() override { events.push_back("paused"); }
    void resumeGameMusic() override { events.push_back("resumed"); }
    bool isGameMuted() const override { return muted; }

    static void otherMusic(bool plays) { answer("platform.is3rdAppMusicPlaying", plays ? "true" : "false"); }

    kestro::ZubMusic& music = *kestro::ZubMusic::getInstance();
    Texts events;
    bool muted = false;
};

TEST_F(ZubMusicTest, MutesAdsForOtherMusicWithoutADelegate) {
    music.onGameLaunch();
    otherMusic(true);
    music.onGameLaunch();
    music.onAdShowStart();
    music.onAdShowClosed();
    // Only the two launches report anything; without a delegate the ad's start and end pass in
    // silence.
    EXPECT_EQ(events, Texts({"ads heard", "ads muted"}));
}

TEST_F(ZubMusicTest, MakesWayForOtherMusicAndComesBack) {
    music.musicDelegate = this;
    music.onAppBecomeActive();
    // Coming back while nothing has changed tells nobody.
    EXPECT_TRUE(events.empty());
    otherMusic(true);
    music.onAppBecomeActive();
    EXPECT_FALSE(music.isCanPlayGameMusic());
    music.onAdShowClosed();
    otherMusic(false);
    music.onAppBecomeActive();
    EXPECT_TRUE(music.isCanPlayGameMusic());
    EXPECT_EQ(events, Texts({"paused", "ads muted", "paused", "resumed", "ads heard"}));
}

TEST_F(ZubMusicTest, AMutedGameStaysSilent) {
    music.musicDelegate = this;
    muted = true;
    music.onGameLaunch();
    music.onAdShowStart();
    music.onAdShowClosed();
    // The end of the ad brings no "resumed", since the game itself is muted.
    EXPECT_EQ(events, Texts({"ads muted", "paused"}));
}
