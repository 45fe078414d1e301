/*
 * Checks whom ZubMusic silences when other music plays, the game launches or an ad comes and goes.
 * The fixture is the delegate itself and merges its callbacks with the recorded setMuteAd calls
 * into one list, which keeps their order.
 */
#include "sdk/ads/pages/ZubMusic.h"

#include "platform/jni/JavaTest.h"

using Texts = std::vector<std::string>;

class ZubMusicTest : public JavaTest, public ZubMusicDelegate {
protected:
    // ZubMusic is shared, so becoming active without other music brings it back to a known state.
    // calls() then drops what that has caused.
    ZubMusicTest() {
        otherMusic(false);
        music.onAppBecomeActive();
        calls();
    }
    ~ZubMusicTest() override { music.musicDelegate = nullptr; }

    void pauseGameMusic() override { add("paused"); }
    void resumeGameMusic() override { add("resumed"); }
    bool isGameMuted() const override { return muted; }

    static void otherMusic(bool plays) { answer("platform.is3rdAppMusicPlaying", plays ? "true" : "false"); }

    kestro::ZubMusic& music = *kestro::ZubMusic::getInstance();
    // With what the ads were told before it.
    void add(const std::string& event) {
        for (const std::string& call : calls()) {
            if (call.find("setMuteAd") == call.npos) continue;
            events.push_back(call.ends_with("true") ? "ads muted" : "ads heard");
        }
        if (!event.empty()) events.push_back(event);
    }
    Texts all() {
        add("");
        return events;
    }

    Texts events;
    bool muted = false;
};

TEST_F(ZubMusicTest, MutesAdsForOtherMusicWithoutADelegate) {
    music.onGameLaunch();
    otherMusic(true);
    music.onGameLaunch();
    music.onAdShowStart();
    music.onAdShowClosed();
    EXPECT_EQ(all(), Texts({"ads heard", "ads muted"}));
}

TEST_F(ZubMusicTest, MakesWayForOtherMusicAndComesBack) {
    music.musicDelegate = this;
    music.onAppBecomeActive();
    EXPECT_TRUE(all().empty());
    otherMusic(true);
    music.onAppBecomeActive();
    EXPECT_FALSE(music.isCanPlayGameMusic());
    // While other music plays, the end of an ad pauses the game once more instead of resuming it,
    // hence the second "paused".
    music.onAdShowClosed();
    otherMusic(false);
    music.onAppBecomeActive();
    EXPECT_TRUE(music.isCanPlayGameMusic());
    EXPECT_EQ(all(), Texts({"paused", "ads muted", "paused", "resumed", "ads heard"}));
}

TEST_F(ZubMusicTest, AMutedGameStaysSilent) {
    music.musicDelegate = this;
    muted = true;
    music.onGameLaunch();
    // The pause comes even for a muted game, but no "resumed" follows it.
    music.onAdShowStart();
    music.onAdShowClosed();
    EXPECT_EQ(all(), Texts({"ads muted", "paused"}));
}
