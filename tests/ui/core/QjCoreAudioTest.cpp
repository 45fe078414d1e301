/*
 * Checks how the switches, volumes, pauses and fades of QjCoreAudio act on the sounds in
 * AudioEngine, on the settings in UserStore and on the sounds that scenes play. The audio object
 * and the store are shared by all tests, so the fixture clears the stored settings, has them read
 * again and stops the music afterwards. Sounds are followed by their ids, which the fixture finds
 * with a silent probe, or by listening to the samples that come out.
 */
#include "ui/core/QjCoreAudio.h"

#include <gtest/gtest.h>

#include "engine/base/EngineConfig.h"
#include "engine/files/UserStore.h"
#include "engine/sound/AudioEngine.h"
#include "engine_ext/ZubAudio.h"
#include "platform/engine/Stage.h"
#include "platform/engine/files/TestPackage.h"
#include "platform/soundengine/BankFolder.h"
#include "support/Loudspeaker.h"

using namespace engine;
using State = AudioEngine::State;

namespace {

// Long sounds "a.mp3" and "b.ogg", and a player who has changed nothing yet.
class QjCoreAudioTest : public testing::Test {
protected:
    // Once: the sounds of one test may still be decoded during the next.
    static void SetUpTestSuite() {
        // 44100 samples a second for 60 seconds. A minute is far longer than the frames a test
        // runs, so a sound that is gone was stopped and did not just end.
        const std::string minute = wavOf(std::vector<int16_t>(44100 * 60, 100));
        for (const char* name : {"a.mp3", "b.ogg"}) writePackageFile(name, minute);
    }
    QjCoreAudioTest() {
        // The keys must go before initCoreAudio, which takes its state from them; otherwise the
        // switches of the test before would still count.
        for (const char* key : {"KEY_SOUND", "KEY_MUSIC", "SOUND_V", "MUSIC_V"}) store->remove(key);
        audio->initCoreAudio();
    }
    ~QjCoreAudioTest() override { audio->stopAllBG(); }

    // The id of the sound that was started last.
    static int lastId() {
        // Ids rise by one with each sound, so the id before that of the silent probe belongs to
        // the last real one: a probe that gets 8 yields 7. The probe uses up an id itself, so a
        // second call in a row yields the first probe.
        const int next = AudioEngine::play("a.mp3", false, 0);
        AudioEngine::stop(next);
        return next - 1;
    }

    UserStore* const store = UserStore::getInstance();
    QjCoreAudio* const audio = QjCoreAudio::instance();
};

}  // namespace

TEST_F(QjCoreAudioTest, KeepsEffectsOffUntilTheyAreSwitchedOn) {
    EXPECT_TRUE(EngineConfig::getCCBAudioEnable());
    EXPECT_FALSE(audio->switchEFSound());
    audio->setEFSoundVolume(0.5f);
    // A stored 1 means that effects are off. Setting the volume meanwhile must not switch them on.
    EXPECT_EQ(store->getInt("KEY_SOUND"), 1);
    // Reads the settings again as a new start would, to show that the switch is kept in the store
    // and not just in memory.
    audio->initCoreAudio();
    EXPECT_FALSE(EngineConfig::getCCBAudioEnable());
    EXPECT_EQ(audio->playEFSound("a.mp3", -1), 0);

    EXPECT_TRUE(audio->switchEFSound());
    EXPECT_TRUE(EngineConfig::getCCBAudioEnable());
    // A volume of -1 stands for the one that was set, here 0.5, while 0 is taken literally and
    // gives a silent sound.
    const int ids[] = {audio->playEFSound("a.mp3", -1), audio->playEFSound("a.mp3", 0)};
    EXPECT_EQ(AudioEngine::getVolume(ids[0]), 0.5f);
    EXPECT_EQ(AudioEngine::getVolume(ids[1]), 0);
    // No frame has passed since the same request was made, so it gets the id of the sound already
    // playing instead of a second copy.
    EXPECT_EQ(audio->playEFSound("a.mp3", -1), ids[0]) << "once a frame";
    for (const int id : ids) {
        audio->stopEFSound(id);
        EXPECT_EQ(AudioEngine::getState(id), State::None);
    }
}

TEST_F(QjCoreAudioTest, GoesOnWithTheMusicWhereItWas) {
    audio->playBGMusic("a.mp3", true);
    const int music = lastId();
    EXPECT_FALSE(audio->switchBGMusic());
    EXPECT_EQ(AudioEngine::getState(music), State::Paused);
    // Coming back to the app must not wake music that the player has switched off.
    audio->onResume();
    EXPECT_EQ(AudioEngine::getState(music), State::Paused);
    audio->playBGMusic("b.ogg", true);  // waits for its turn
    // The first probe got music + 1. If the waiting "b.ogg" had been started, the result would be
    // higher.
    EXPECT_EQ(lastId(), music + 1);     // the first question's own

    EXPECT_TRUE(audio->switchBGMusic());
    EXPECT_EQ(AudioEngine::getState(music), State::Playing);
    // Switching on resumes the paused music and starts the waiting one as well, so both play from
    // here on.
    const int waited = lastId();
    EXPECT_EQ(AudioEngine::getState(waited), State::Playing);
    audio->onPause();
    EXPECT_EQ(AudioEngine::getState(waited), State::Paused) << "it is the last one, though it had to wait";
    audio->onResume();

    audio->setBGMusicVolume(0.25f);
    EXPECT_EQ(store->getFloat("MUSIC_V"), 0.25f);
    // The new volume reaches music that is already playing, not just what starts later.
    EXPECT_EQ(AudioEngine::getVolume(music), 0.25f);
    audio->stopAllBG();
    EXPECT_EQ(AudioEngine::getState(music), State::None);
    EXPECT_EQ(AudioEngine::getState(waited), State::None);
}

TEST_F(QjCoreAudioTest, FadesInSteps) {
    audio->setBGMusicVolume(0.3f);
    audio->playBGMusic("a.mp3", true);
    const int music = lastId();
    // Runs one frame per step and notes the volume after it in percent. Adding 0.5 rounds to the
    // nearest number, since a float such as 0.3 may come out just below 30 and would be cut to 29.
    const auto volumes = [music](int steps) {
        std::vector<int> percents;
        runFrames(1, 0);  // a new timer's first frame counts no time
        for (int i = 0; i < steps; ++i) {
            runFrames(1, 0.15f);
            percents.push_back(static_cast<int>(AudioEngine::getVolume(music) * 100 + 0.5f));
        }
        return percents;
    };
    audio->fadeInAllMusic(0.1f);
    // The argument is the change of volume per step, so 0.1 climbs to 10, 20 and 30, then stays at
    // the volume that was set.
    EXPECT_EQ(volumes(4), std::vector({10, 20, 30, 30}));
    // Steps of 0.2 lead from 30 to 10 and then to 0. The music keeps playing at 10 and is paused
    // once it reaches silence.
    audio->fadeOutAllMusic(0.2f);
    EXPECT_EQ(volumes(1), std::vector({10}));
    EXPECT_EQ(AudioEngine::getState(music), State::Playing);
    EXPECT_EQ(volumes(1), std::vector({0}));
    EXPECT_EQ(AudioEngine::getState(music), State::Paused);

    // The later fade ends the earlier one.
    audio->fadeInAllMusic(0.1f);
    EXPECT_EQ(volumes(2), std::vector({10, 20}));
    audio->onPause();
    audio->fadeInAllMusic(0.1f);
    EXPECT_EQ(AudioEngine::getState(music), State::Playing);
    EXPECT_EQ(AudioEngine::getVolume(music), 0) << "begins anew";
    EXPECT_EQ(volumes(1), std::vector({30}));
    audio->fadeOutAllMusic(0.1f);
    EXPECT_EQ(volumes(3), std::vector({20, 10, 0}));

    // Music that is off stays silent, and is as loud as it should be once it is on again.
    audio->switchBGMusic();
    // The fade raises the volume to 30 in a single step although the music stays paused.
    audio->fadeInAllMusic(0.3f);
    EXPECT_EQ(AudioEngine::getState(music), State::Paused);
    EXPECT_EQ(volumes(1), std::vector({30}));
    audio->switchBGMusic();
    EXPECT_EQ(AudioEngine::getState(music), State::Playing);
}

TEST_F(QjCoreAudioTest, PlaysTheSoundsOfScenes) {
    const BankFolder folder;
    const char* const bank = R"json({"format": 1,
        "sounds": {"a": {"file": "a.wav"}, "rain": {"file": "a.wav", "loops": 0},
                   "theme": {"file": "a.wav", "loops": 0, "bus": "BGM"}},
        "events": {"a": [{"play": "a"}], "rain": [{"play": "rain"}], "theme": [{"play": "theme"}],
                   "muteSFX": [{"mute": "SFX"}], "unmuteSFX": [{"unmute": "SFX"}],
                   "muteBGM": [{"mute": "BGM"}], "unmuteBGM": [{"unmute": "BGM"}]}})json";
    // The one sample of 1000 serves as a counter: two copies at once add up to 2000, and silence
    // is 0.
    ASSERT_EQ(folder.make("Scenes", {{"bank.json", bank}, {"a.wav", wavOf({1000})}}), "");
    for (const char* file : {"Scenes.bnk", "Scenes.txt"}) writePackageFile(file, folder.read(file));
    installSounds();
    const auto scenes = zubprotocol::ZubAudio::getInstance();
    const auto hear = [](const auto& play) {
        const Loudspeaker speaker;
        play();
        runFrames(1);
        Loudspeaker::listen();
        const std::vector<int16_t> heard = speaker.sounds();
        return heard.empty() ? 0 : heard.front();
    };
    // The sound is asked for by name alone and then with its bank, which makes two copies. The
    // unknown name must add nothing.
    const auto playAll = [&] {
        scenes->playAudio(std::string("a"));
        scenes->playAudio(std::string("a"), std::string("Scenes.bnk"));
        scenes->playAudio(std::string("missing"));
    };
    // Two requests in the same frame with the flag false give just one copy, hence 1000 and not
    // 2000.
    const auto playOnce = [&] {
        const std::vector<zubprotocol::AudioParam> none;
        for (int i = 0; i < 2; ++i)
            scenes->playAudio(std::string("a"), std::string("Scenes.bnk"), false, none);
    };
    audio->stopAllBG();
    EXPECT_EQ(hear(playOnce), 1000);
    EXPECT_EQ(hear(playAll), 2000);
    audio->switchEFSound();
    EXPECT_EQ(hear(playAll), 0);
    audio->switchEFSound();
    EXPECT_EQ(hear(playAll), 2000);

    // A scene's music needs both switches.
    scenes->playAudio(std::string("theme"));
    audio->switchBGMusic();
    EXPECT_EQ(hear([] {}), 0);
    audio->switchBGMusic();
    // The theme was not started again, so it must have gone on unheard while the music was off.
    EXPECT_GT(hear([] {}), 0);
    audio->switchEFSound();
    runFrames(1);
    EXPECT_EQ(hear([] {}), 0);
    audio->switchEFSound();

    // A sound without end falls silent with the others.
    scenes->playAudio(std::string("rain"));
    audio->switchEFSound();
    EXPECT_EQ(hear([] {}), 0);
    audio->switchEFSound();
    EXPECT_GT(hear([] {}), 0);
    // The sounds and the name hook outlive the fixture, so they are taken out again for the tests
    // that follow.
    scenes->setAudioImpl(nullptr);
    AudioEngine::setFileNameHook(nullptr);
}

TEST_F(QjCoreAudioTest, PlaysOggTwins) {
    // As long as the setting is off, names come back unchanged.
    EXPECT_EQ(getFileNameToOgg("b.mp3"), "b.mp3");
    EngineConfig::setAndroidMp3ReplaceOgg(true);
    EXPECT_EQ(getFileNameToOgg("b.mp3"), "b.ogg");
    EXPECT_EQ(getFileNameToOgg("b"), "b.ogg");
    // There is no "a.ogg" in the package, so the name stays. "b.ogg" does exist and is chosen both
    // for "b.mp3" and for a name without an ending.
    EXPECT_EQ(getFileNameToOgg("a.mp3"), "a.mp3");
    AudioEngine::setFileNameHook(getFileNameToOgg);
    // No "b.mp3" was written, so the sound can play only because the hook leads to its twin.
    const int twin = AudioEngine::play("b.mp3");
    EXPECT_EQ(AudioEngine::getState(twin), State::Playing);
    AudioEngine::stop(twin);
    EngineConfig::setAndroidMp3ReplaceOgg(false);
    AudioEngine::setFileNameHook(nullptr);
}
