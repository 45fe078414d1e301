/*
 * Plays small generated sounds through the audio engine and judges them by the samples that a
 * loudspeaker of the test support records. Playing and decoding go on beside the test, so most
 * checks first wait until a value is heard or a state is reached. The two death tests work in
 * processes of their own, since they change the environment, the file size limit or the log
 * output. Preload answers need scheduler updates, which the tests run by hand.
 */
#include "engine/sound/AudioEngine.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <atomic>
#include <csignal>
#include <set>

#include "../files/TestPackage.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "support/Loudspeaker.h"

using engine::AudioEngine;
using State = engine::AudioEngine::State;

namespace {

// Remembers the range of ids that a test was given, so that its looping sounds end with it and are
// not heard in the next test.
class AudioEngineTest : public testing::Test {
protected:
    // Once: the sounds of one test may still be decoded during the next.
    static void SetUpTestSuite() {
        writePackageFile("rising.wav", wavOf(rising(12000)));
        writePackageFile("even.wav", wavOf(std::vector<int16_t>(12000, 1000)));
        // Values alternate between 30000 and 10000, which shows whether loud sums are scaled or
        // cut off.
        std::vector<int16_t> rough(12000, 10000);
        for (size_t i = 0; i < rough.size(); i += 2) rough[i] = 30000;
        writePackageFile("rough.wav", wavOf(rough));
        writePackageFile("loud.wav", wavOf(std::vector<int16_t>(12000, 30000)));
        // The file exists but ends after its first four bytes, so it is found and then fails to
        // decode.
        writePackageFile("broken.wav", "RIFF");
    }
    ~AudioEngineTest() override {
        // With the starting values 0 and -1 the loop does nothing when a test played no sound.
        for (int id = first; id <= last; ++id) AudioEngine::stop(id);
    }

    int play(const std::string& file, bool loop = false, float volume = 1) {
        const int id = AudioEngine::play(file, loop, volume);
        // A refused sound returns -1 and must not lower the end of the range.
        if (id > 0) last = id;
        if (!first) first = id;
        return id;
    }

    static bool waitForEnd(int id) {
        return Loudspeaker::waitUntil([id] { return AudioEngine::getState(id) == State::None; });
    }

    // From one frame to the next. A large one is a click.
    static int largestStep(const Loudspeaker& speaker) {
        // Left and right values alternate, so a value is compared with the one two places before
        // it, which belongs to the same channel.
        const std::vector<int16_t> heard = speaker.heard();
        int largest = 0;
        for (size_t i = 2; i < heard.size(); ++i)
            largest = std::max(largest, std::abs(heard[i] - heard[i - 2]));
        return largest;
    }

    int first = 0, last = -1;
    Loudspeaker speaker;
};

}  // namespace

TEST(AudioEngineDeathTest, WithoutADeviceSoundsLastAsLong) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const auto start = std::chrono::steady_clock::now();
    // The child process runs only this test, so it writes the sound for itself. A volume of 100 is
    // read back as 1, the upper limit.
    EXPECT_EXIT(
        {
            writePackageFile("even.wav", wavOf(std::vector<int16_t>(12000, 1000)));
            setenv("SDL_AUDIODRIVER", "missing", 1);
            const int id = AudioEngine::play("even.wav", false, 100);
            const bool began = AudioEngine::getState(id) == State::Playing && AudioEngine::getVolume(id) == 1;
            while (AudioEngine::getState(id) != State::None) std::this_thread::yield();
            exit(began ? 0 : 1);
        },
        testing::ExitedWithCode(0), "There is no sound device");
    // Without a device nothing sets the pace, so a sound that ended at once would show here. Only
    // a lower bound is checked, since starting the process takes time as well.
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(200));
}

// Each device writes into a file, and is lost at once, since files may not grow. While nobody runs frames, as
// in the background, the loss is noticed again and again. SDL 3 reports no loss, since it goes on with
// another device by itself.
TEST(AudioEngineDeathTest, OneDeviceIsOpenedInPlaceOfEachLostOne) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // The limit is set before the device is opened, so its first write already fails. SIGXFSZ
    // would end the process by default; ignored, it leaves just the failed write.
    EXPECT_EXIT(
        {
            static int devices = 0;
            SDL_LogSetOutputFunction(
                [](void*, int, SDL_LogPriority, const char* text) {
                    // SDL logs this text when its disk driver opens a file, so the count is the
                    // number of devices opened.
                    if (std::string(text).find("Writing to file") != std::string::npos) ++devices;
                },
                nullptr);
            static std::atomic<int> stretches = 0;
            setenv("SDL_DISKAUDIOFILE", (engine::folders::package() + "sound").c_str(), 1);
            signal(SIGXFSZ, SIG_IGN);
            const rlimit nothing{};
            setrlimit(RLIMIT_FSIZE, &nothing);
            engine::SoundOutput::open();
            engine::SoundOutput::add([](std::span<float>) { ++stretches; });
            bool isLost = false;
            for (int loss = 0; loss < 2; ++loss) {
                // Waits for 110 more stretches without running a frame. They must keep coming
                // after the loss, or this loop would not end, and no further device may be opened
                // meanwhile.
                const int end = stretches + 110;
                while (stretches < end) std::this_thread::yield();
                constexpr SDL_AudioDeviceID first = 2;  // SDL keeps 1 for itself
                // The last reading decides what is expected at exit: three openings, the first and
                // one for each of two losses, or a single one where no loss is reported.
                isLost = SDL_GetAudioDeviceStatus(first) == SDL_AUDIO_STOPPED;
                // The frame lets a new device take the place of the lost one before the next
                // round.
                engine::Director::getInstance()->getScheduler()->update(0);
            }
            exit(devices == (isLost ? 3 : 1) ? 0 : 1);
        },
        testing::ExitedWithCode(0), "");
}

TEST_F(AudioEngineTest, APausedSoundKeepsItsPlace) {
    const int id = play("rising.wav");
    EXPECT_GT(id, 0);
    AudioEngine::pause(id);  // before it is decoded
    speaker.listen();
    EXPECT_EQ(speaker.sounds().size(), 0u);
    EXPECT_EQ(AudioEngine::getState(id), State::Paused);

    AudioEngine::resume(id);
    EXPECT_EQ(AudioEngine::getState(id), State::Playing);
    EXPECT_TRUE(speaker.waitUntil([&] { return speaker.last() != 0; }));
    AudioEngine::pause(id);
    // Long enough for the sound to fade out, as a pause does not cut it off at once.
    speaker.listen(2048);
    EXPECT_EQ(speaker.last(), 0);
    AudioEngine::resume(id);
    EXPECT_TRUE(waitForEnd(id));
    speaker.listen();
    // The rising values end at 12000, so the last one heard shows that the end of the file was
    // reached. Each value of the file stands for two at the output, hence about 24000 in all.
    EXPECT_EQ(speaker.sounds().back(), 12000);
    EXPECT_NEAR(speaker.sounds().size(), 2 * 12000, 40) << "nothing is left out or heard twice";
}

TEST_F(AudioEngineTest, ASoundOnTheLeftIsNotHeardOnTheRight) {
    std::string wav = wavOf(std::vector<int16_t>(6000, 1000), 22050);
    constexpr size_t header = 44;
    // A frame is a pair of 16-bit values, left first. The loop clears bytes 46 and 47, then 50 and
    // 51, and so on, which silences the right side.
    for (size_t right = header + 2; right < wav.size(); right += 4) wav[right] = wav[right + 1] = 0;
    writePackageFile("left.wav", wav);
    EXPECT_TRUE(waitForEnd(play("left.wav")));
    speaker.listen();
    const std::vector<int16_t> heard = speaker.heard();
    int loudest[2] = {};
    // Even places belong to the left channel and odd ones to the right.
    for (size_t i = 0; i < heard.size(); ++i)
        loudest[i % 2] = std::max<int>(loudest[i % 2], std::abs(heard[i]));
    EXPECT_GE(loudest[0], 1000);
    EXPECT_EQ(loudest[1], 0);
}

TEST_F(AudioEngineTest, InstancesAddUpAtTheirVolumes) {
    const int loud = play("even.wav", true, 100);
    const int soft = play("even.wav", true, 0.25f);
    EXPECT_EQ(AudioEngine::getVolume(loud), 1);
    EXPECT_EQ(AudioEngine::getVolume(soft), 0.25f);
    // The volume of 100 counts as 1, so the sum is 1000 * 1 + 1000 * 0.25 = 1250.
    EXPECT_TRUE(speaker.waitUntil([&] { return speaker.last() == 1250; }));
    speaker.listen(30000);
    EXPECT_EQ(speaker.last(), 1250) << "both go on without end";

    // A volume below 0 silences the sound but does not stop it: its state stays Playing.
    AudioEngine::setVolume(soft, -1);
    AudioEngine::stop(loud);
    EXPECT_EQ(AudioEngine::getState(loud), State::None);
    EXPECT_EQ(AudioEngine::getState(soft), State::Playing);
    speaker.listen(2048);
    EXPECT_EQ(speaker.last(), 0);
}

// As the steps of a counting score, of which several fall into the time of one stretch.
TEST_F(AudioEngineTest, SoundsInQuickSuccessionBeginOneAfterTheOther) {
    for (int i = 0; i < 10; ++i) {
        play("even.wav");
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_TRUE(waitForEnd(last));
    speaker.listen();
    const std::vector<int16_t> heard = speaker.heard();
    // Sounds that began together would raise the sum by several steps at once. Starts kept apart
    // leave more different levels to be heard.
    const std::set<int16_t> loudnesses(heard.begin(), heard.end());
    EXPECT_GT(loudnesses.size(), 5u) << "not all at once";
}

TEST_F(AudioEngineTest, TooMuchIsTurnedDownAndNotCutOff) {
    // Together the files alternate between 60000 and 40000, both above the 32767 that a sample can
    // hold. Cutting off would make both 32767. Scaling by 32767 / 60000 keeps the lower one at
    // about 21844.
    for (const char* name : {"rough.wav", "loud.wav"}) play(name, true);
    // Takes the lower of two neighbouring frames, since the newest may be a peak. The place -3 is
    // the same channel one frame earlier.
    const auto softer = [&] { return std::min(speaker.last(), speaker.heard().end()[-3]); };
    EXPECT_TRUE(speaker.waitUntil(
        [&] { return speaker.last() != 0 && std::abs(softer() - 40000 * 32767 / 60000) <= 5; }));
}

TEST_F(AudioEngineTest, NoChangeClicks) {
    const int id = play("even.wav", true);
    EXPECT_TRUE(speaker.waitUntil([&] { return speaker.last() == 1000; }));
    // Made only once the sound is at its full level, so that its recording holds just the changes
    // below.
    const Loudspeaker changes;
    const auto hear = [&](auto change, int expected) {
        change(id);
        changes.listen(2048);
        EXPECT_EQ(changes.last(), expected);
    };
    hear(AudioEngine::pause, 0);
    hear(AudioEngine::resume, 1000);
    hear([](int) { AudioEngine::enterBackground(); }, 0);
    // Pausing during the background must outlast the return to the foreground, so the next line
    // expects silence until the sound itself is resumed.
    AudioEngine::pause(id);
    hear([](int) { AudioEngine::enterForeground(); }, 0);
    hear(AudioEngine::resume, 1000);
    hear(AudioEngine::stop, 0);
    // With steps of 1, going between 0 and 1000 takes 1000 frames, which fits into the 2048
    // listened to after each change.
    EXPECT_EQ(largestStep(changes), 1);
}

TEST_F(AudioEngineTest, TheBackgroundPausesJustWhatPlays) {
    const int playing = play("even.wav", true), paused = play("even.wav", true);
    // Only one of the two is heard, so the level is 1000 before the background and after it. 2000
    // would mean that the paused one was woken too.
    AudioEngine::pause(paused);
    EXPECT_TRUE(speaker.waitUntil([&] { return speaker.last() == 1000; }));
    AudioEngine::enterBackground();
    EXPECT_EQ(AudioEngine::getState(playing), State::Paused);
    speaker.listen(2048);
    EXPECT_EQ(speaker.last(), 0);
    AudioEngine::enterForeground();
    EXPECT_EQ(AudioEngine::getState(playing), State::Playing);
    EXPECT_EQ(AudioEngine::getState(paused), State::Paused);
    speaker.listen(2048);
    EXPECT_EQ(speaker.last(), 1000);
}

TEST_F(AudioEngineTest, WhatCannotPlayIsSilent) {
    EXPECT_EQ(play("missing.wav"), -1);
    // Decoding happens after the call, so the first attempt still gets an id and ends by itself.
    // The second is refused, as the failure is known by then.
    const int broken = play("broken.wav");
    EXPECT_TRUE(waitForEnd(broken));
    EXPECT_EQ(play("broken.wav"), -1);

    const int id = play("even.wav", true);
    // Ids follow one another without gaps, and the refused sound below uses none up. The next
    // sound after it therefore gets id + channels.
    for (int i = 1; i < AudioEngine::channels; ++i) EXPECT_EQ(play("even.wav", true), id + i);
    EXPECT_EQ(play("even.wav"), -1) << "all channels are busy";
    AudioEngine::stop(id);
    EXPECT_EQ(play("even.wav"), id + AudioEngine::channels) << "ids are never used again";

    // Besides -1 and 0 these are an id already stopped and one far beyond those given. Calls with
    // them must do nothing.
    for (const int unknown : {-1, 0, id, 1 << 30}) {
        AudioEngine::resume(unknown);
        AudioEngine::setVolume(unknown, 1);
        EXPECT_EQ(AudioEngine::getVolume(unknown), 0);
        EXPECT_EQ(AudioEngine::getState(unknown), State::None);
    }
}

TEST_F(AudioEngineTest, PreloadAnswersOnceOnTheMainThread) {
    std::string answers;
    const auto note = [&](const char* name) {
        return [&answers, name](bool good) { answers += std::string(name) + (good ? "+ " : "- "); };
    };
    const auto runFrame = [] { engine::Director::getInstance()->getScheduler()->update(0); };
    const auto waitForAnswers = [&](size_t count) {
        return Loudspeaker::waitUntil([&] {
            // Answers are handed over by the scheduler, so each try runs a frame. Each answer ends
            // in a space, which is what is counted.
            runFrame();
            return std::count(answers.begin(), answers.end(), ' ') >= static_cast<std::ptrdiff_t>(count);
        });
    };

    AudioEngine::setFileNameHook(
        [](const std::string& name) { return name == "even.mp3" ? "even.wav" : name; });
    // Earlier tests may have left these sounds decoded or marked as broken, so they are forgotten
    // first.
    for (const char* name : {"even.mp3", "broken.wav"}) AudioEngine::uncache(name);
    // Both names lead to one file through the hook, and each request still gets its own answer.
    // The one without a function adds none.
    AudioEngine::preload("even.mp3", note("twin"));
    AudioEngine::preload("even.wav", note("even"));
    AudioEngine::preload("even.wav");
    AudioEngine::preload("broken.wav", note("broken"));
    EXPECT_TRUE(waitForAnswers(3));
    // Both results are known without decoding, yet the answers must wait for a frame like the
    // others.
    AudioEngine::preload("missing.wav", note("missing"));
    AudioEngine::preload("even.mp3", note("again"));
    EXPECT_EQ(answers, "twin+ even+ broken- ") << "never inside the call";
    EXPECT_TRUE(waitForAnswers(5));
    // One more frame would bring to light an answer given twice.
    runFrame();
    EXPECT_EQ(answers, "twin+ even+ broken- missing- again+ ");
    // The hook is shared by the whole engine and would rename files in later tests.
    AudioEngine::setFileNameHook(nullptr);
}
