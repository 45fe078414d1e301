/*
 * Plays small banks through the sound engine and checks the samples that reach a recording
 * loudspeaker. Calls from the test are queued until render, or until the engine wakes up; the
 * mixing then happens on a thread of its own, and the end of a post is told on yet another. The
 * fixture therefore collects ended posts under a lock, and tests wait for them before they listen.
 * The sounds are chosen so that samples can be read as numbers: a steady 1000, values rising from
 * 1 to 3000, and clicks of 1, 2 and 3.
 */
#include "soundengine/SoundEngine.h"

#include <gtest/gtest.h>

#include <atomic>
#include <mutex>
#include <set>

#include "BankFolder.h"
#include "engine/services/Log.h"
#include "engine/sound/SoundOutput.h"
#include "support/Loudspeaker.h"

namespace {

constexpr int frames = 3000;  // of every sound but the one-frame clicks

// Some entries are there for their edge cases: circle contains itself, fog and one action name
// things that do not exist, the curve points of theme are not in order, and early has a time
// before its post. With "loops" at 0 a sound runs until it is stopped. In late, the stop stands
// before the play of the same moment, so it does not hit the new click.
const char* const bank = R"json({"format": 1,
    "parameters": {"distance": 0, "height": 0},
    "sounds": {
        "put": {"file": "rising.wav", "curves": [
            {"parameter": "height", "changes": "pitch", "points": [[0, 0], [1, 12]]}]},
        "theme": {"file": "even.wav", "bus": "BGM", "loops": 0, "curves": [
            {"parameter": "distance", "changes": "volume", "points": [[2, -20], [1, 0]]}]},
        "bird": {"file": "even.wav", "range": 900, "loops": 0},
        "click1": {"file": "click1.wav"}, "click2": {"file": "click2.wav"}, "click3": {"file": "click3.wav"}
    },
    "choices": {
        "any": {"random": ["click1", "click2", "click3"]},
        "next": {"inOrder": ["click1", "click2"]},
        "step": {"switch": "ground", "when": {"wood": "click1", "sand": "next"}, "else": "click3"},
        "sky": {"state": "weather", "when": {"rain": "click2", "fog": "nothing"}},
        "circle": {"inOrder": ["circle"]}
    },
    "events": {
        "play_put": [{"play": "put"}], "play_theme": [{"stop": "theme"}, {"play": "theme"}],
        "play_bird": [{"play": "bird"}], "stop_theme": [{"stop": "theme"}],
        "any": [{"play": "any"}], "next": [{"play": "next"}], "step": [{"play": "step"}],
        "sky": [{"play": "sky"}], "circle": [{"play": "circle"}, {"play": "unknown"}],
        "late": [{"play": "click1"}, {"stop": "click2", "after": 0.1}, {"play": "click2", "after": 0.1}],
        "early": [{"play": "click3", "after": -1}],
        "muteSFX": [{"mute": "SFX"}], "unmuteSFX": [{"unmute": "SFX"}],
        "muteBGM": [{"mute": "BGM"}], "unmuteBGM": [{"unmute": "BGM"}],
        "pause": [{"mute": "BGM"}, {"unmute": "BGM", "after": 0.1}]
    }})json";

class SoundEngineTest : public testing::Test {
protected:
    SoundEngineTest() {
        EXPECT_EQ(folder.make("main", {{"bank.json", bank},
                                       {"rising.wav", wavOf(rising(frames))},
                                       {"even.wav", wavOf(std::vector<int16_t>(frames, 1000))},
                                       {"click1.wav", wavOf({1})},
                                       {"click2.wav", wavOf({2})},
                                       {"click3.wav", wavOf({3})}}),
                  "");
        EXPECT_EQ(sounds.start(), SoundEngine::Done);
        sounds.addBasePath(folder.path);
        uint32_t id = 0;
        EXPECT_EQ(sounds.loadBank("main.bnk", id), SoundEngine::Done);
        // The id is the hash of the file name without its ending.
        EXPECT_EQ(id, SoundEngine::idOf("main"));
        sounds.registerObject(1);
    }
    // Callbacks use the members of this fixture. This body runs before the members are destroyed,
    // and no callback comes after stop, so none can find them gone.
    ~SoundEngineTest() override { sounds.stop(); }

    uint32_t post(const std::string& event, uint64_t object = 1) {
        return sounds.postEvent(event, object, SoundEngine::endOfEvent,
                                [this](uint32_t kind, const SoundEngine::EventInfo& info) {
                                    // The callback runs on the engine's thread while the test
                                    // reads the same list.
                                    std::lock_guard guard(lock);
                                    EXPECT_EQ(kind, SoundEngine::endOfEvent);
                                    ended.push_back(info.playingId);
                                    threads.insert(std::this_thread::get_id());
                                });
    }
    std::vector<uint32_t> endedPosts() {
        std::lock_guard guard(lock);
        return ended;
    }
    bool waitForEnds(size_t count) {
        return Loudspeaker::waitUntil([&] { return endedPosts().size() >= count; });
    }

    // What the event plays, one value a click; 0 for silence.
    int clickOf(const std::string& event) {
        // Hears only what comes after this point, so earlier clicks do not count.
        const Loudspeaker fresh;
        const size_t before = endedPosts().size();
        post(event);
        sounds.render();
        // A post ends even if it played nothing, so this also works for silence.
        EXPECT_TRUE(waitForEnds(before + 1));
        fresh.listen();
        const auto heard = fresh.sounds();
        return heard.empty() ? 0 : heard.front();
    }

    // The last value that came out on either side, once earlier changes have been heard.
    std::pair<int, int> levels() {
        sounds.render();
        // 2048 frames are long enough for the short fades of stops and mutes to be over. The
        // values alternate between left and right, so the last two are one frame.
        speaker.listen(2048);
        const auto heard = speaker.heard();
        return {heard[heard.size() - 2], heard.back()};
    }

    SoundEngine& sounds = *SoundEngine::getInstance();
    BankFolder folder;
    Loudspeaker speaker;
    std::mutex lock;
    std::vector<uint32_t> ended;
    std::set<std::thread::id> threads;
};

using Levels = std::pair<int, int>;

std::thread::id mixingThread() {
    // Static, because the function added below is not removed here and may still write after this
    // call has returned.
    static std::atomic<std::thread::id> id;
    engine::SoundOutput::add([](std::span<float>) { id = std::this_thread::get_id(); });
    Loudspeaker::waitUntil([] { return id.load() != std::thread::id(); });
    return id;
}

}  // namespace

TEST_F(SoundEngineTest, AMutedSoundPlaysOnUnheardAndEveryPostEndsOnce) {
    const uint32_t put = post("play_put");
    EXPECT_GE(put, SoundEngine::firstPlayingId);
    sounds.render();
    EXPECT_TRUE(waitForEnds(1));
    speaker.listen();
    EXPECT_EQ(speaker.sounds(), onBothSides(rising(frames)));

    const Loudspeaker muted;
    const uint32_t mute = post("muteSFX"), unheard = post("play_put");
    EXPECT_EQ(endedPosts().size(), 1u) << "nothing takes effect before the next frame";
    sounds.render();
    EXPECT_TRUE(waitForEnds(3));
    muted.listen();
    EXPECT_EQ(muted.sounds().size(), 0u);
    // Muting has nothing to play and ends at once; the unheard sound ends after its full length,
    // so it comes last although both were rendered together.
    EXPECT_EQ(endedPosts(), (std::vector<uint32_t>{put, mute, unheard}));

    // One thread tells of every end, and it is neither the test's nor the one that mixes, so a
    // slow callback does not hold up the sound.
    EXPECT_EQ(threads.size(), 1u);
    EXPECT_FALSE(threads.contains(std::this_thread::get_id()));
    EXPECT_FALSE(threads.contains(mixingThread()));
}

TEST_F(SoundEngineTest, BusesAreMutedWhileTheirSoundsRun) {
    post("play_theme");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    post("play_theme");
    // Two themes at once would add up to 2000.
    EXPECT_EQ(levels(), Levels(1000, 1000)) << "the first one was stopped";
    post("muteSFX");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    post("muteBGM");
    EXPECT_EQ(levels(), Levels(0, 0));
    post("unmuteBGM");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    post("pause");
    sounds.render();
    EXPECT_TRUE(Loudspeaker::waitUntil([&] { return speaker.last() == 0; }));
    EXPECT_TRUE(Loudspeaker::waitUntil([&] { return speaker.last() == 1000; }));
}

TEST_F(SoundEngineTest, AFadeIsAStraightLine) {
    const uint32_t theme = post("play_theme");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    sounds.stopPlaying(theme, 100);
    sounds.render();
    EXPECT_TRUE(waitForEnds(1));
    speaker.listen();
    const auto heard = speaker.heard();
    // Searching backwards finds the last sample that is not silent, and a larger index then goes
    // further back in time. 50 ms are 2205 frames or 4410 values, and there a fade of 100 ms from
    // 1000 must stand at 500.
    const auto end = std::find_if(heard.rbegin(), heard.rend(), [](int16_t value) { return value != 0; });
    for (const int milliseconds : {0, 20, 50, 80, 100}) {
        EXPECT_NEAR(end[2 * 44100 * milliseconds / 1000], 10 * milliseconds, 2);
    }
}

TEST_F(SoundEngineTest, ActionsAreTimedToTheFrame) {
    post("late");
    sounds.render();
    EXPECT_TRUE(waitForEnds(1));
    speaker.listen();
    const auto heard = speaker.heard();
    const auto first = std::find(heard.begin(), heard.end(), 1),
               second = std::find(heard.begin(), heard.end(), 2);
    // 0.1 s are 4410 frames of two values each.
    EXPECT_EQ(second - first, 2 * 4410);
    EXPECT_EQ(clickOf("early"), 3) << "at once";
}

TEST_F(SoundEngineTest, ChoicesFollowTheirRules) {
    int last = 0;
    std::set<int> picked;
    for (int i = 0; i < 12; ++i) {
        const int click = clickOf("any");
        // The start value 0 stands for silence, so the first round also shows that something was
        // played.
        EXPECT_NE(click, last) << "never the same twice in a row";
        picked.insert(last = click);
    }
    EXPECT_GE(picked.size(), 2u);
    for (const int click : {1, 2, 1}) EXPECT_EQ(clickOf("next"), click);

    EXPECT_EQ(clickOf("step"), 3);
    sounds.setSwitch("ground", "wood", 1);
    EXPECT_EQ(clickOf("step"), 1);
    sounds.setSwitch("ground", "sand", 1);
    // The choice next has given 1, 2, 1 so far. Reached through step it goes on with 2, so its
    // place is kept by the choice and not by the event.
    EXPECT_EQ(clickOf("step"), 2) << "the choice within goes on in its order";
    sounds.setSwitch("ground", "", 1);
    EXPECT_EQ(clickOf("step"), 1);

    // No state has been set and this choice has no "else", so nothing plays.
    EXPECT_EQ(clickOf("sky"), 0);
    sounds.setState("weather", "rain");
    EXPECT_EQ(clickOf("sky"), 2);
    sounds.setState("weather", "fog");
    EXPECT_EQ(clickOf("sky"), 0) << "this member is not known";
    // The choice leads back to itself. It has to be given up as silence, and the post must still
    // end.
    EXPECT_EQ(clickOf("circle"), 0);
}

TEST_F(SoundEngineTest, ParametersOfThePlayingIdCountBeforeThoseOfTheObject) {
    const uint32_t theme = post("play_theme");
    sounds.setParameter("distance", 2, 1);
    // At 2 the curve gives −20 dB, a tenth of 1000.
    EXPECT_EQ(levels(), Levels(100, 100));
    sounds.setParameterOfPlaying("distance", 1.5f, theme);
    // Halfway between the points lies −10 dB, a factor of 0.316. The object's own value is still 2
    // and would give 100.
    EXPECT_EQ(levels(), Levels(316, 316));
    sounds.setParameterOfPlaying("distance", -7, theme);
    // Below the first point the curve stays level, at 0 dB here.
    EXPECT_EQ(levels(), Levels(1000, 1000));
    sounds.stopAll(1);
    sounds.render();
    EXPECT_TRUE(waitForEnds(1));

    const Loudspeaker octave;
    sounds.setParameter("height", 1, 1);
    post("play_put");
    sounds.render();
    EXPECT_TRUE(waitForEnds(2));
    octave.listen();
    std::vector<int16_t> everySecond;
    // 12 semitones double the speed, so every other sample is left out: 1, 3, 5 and so on.
    for (int i = 1; i < frames; i += 2) everySecond.push_back(static_cast<int16_t>(i));
    EXPECT_EQ(octave.sounds(), onBothSides(everySecond));
}

TEST_F(SoundEngineTest, PositionedSoundsComeFromTheirPlace) {
    const engine::Vec3 up(0, 1, 0), forth(0, 0, 1);
    sounds.registerObject(5, "bird");
    // Registering the same object again does no harm.
    sounds.registerObject(5);
    post("play_bird", 5);
    const struct {
        engine::Vec3 position;
        Levels levels;
    } cases[] = {
        {{0, 0, 0}, {1000, 1000}}, {{0, -450, 0}, {500, 500}}, {{225, 0, 0}, {375, 750}},
        {{-600, 0, 0}, {333, 0}},  {{540, 720, 0}, {0, 0}},    {{5000, 0, 0}, {0, 0}},
    };
    for (const auto& [position, expected] : cases) {
        sounds.setPosition(5, up, forth, position);
        EXPECT_EQ(levels(), expected) << position.x << ", " << position.y;
    }
}

TEST_F(SoundEngineTest, WhatIsStoppedEndsOnce) {
    sounds.registerObject(2);
    const uint32_t first = post("play_theme"), second = post("play_theme", 2), bird = post("play_bird", 2);
    sounds.unregisterObject(2);
    EXPECT_EQ(post("play_theme", 2), 0u);
    EXPECT_EQ(post("unknown"), 0u);
    // Three sounds of 1000 each. Those of the removed object play on, though it takes no new
    // posts.
    EXPECT_EQ(levels(), Levels(3000, 3000));

    const uint32_t stop = post("stop_theme");
    sounds.stopPlaying(14);
    EXPECT_EQ(levels(), Levels(2000, 2000)) << "only that of the posting object";
    sounds.stopPlaying(second);
    // Asking again with a longer fade does not stretch the stop under way. 500 ms would be 22050
    // frames, far more than levels listens to.
    sounds.stopPlaying(second, 500);
    EXPECT_EQ(levels(), Levels(1000, 1000));
    EXPECT_EQ(sounds.unloadBank("main.bnk"), SoundEngine::Done);
    EXPECT_EQ(sounds.unloadBank("main.bnk"), SoundEngine::Failed);
    // Unloading the bank has stopped the bird, the last sound still running.
    EXPECT_EQ(levels(), Levels(0, 0));
    EXPECT_EQ(post("play_theme"), 0u);
    EXPECT_TRUE(waitForEnds(4));
    // The sound that was stopped ends before the post that stopped it.
    EXPECT_EQ(endedPosts(), (std::vector<uint32_t>{first, stop, second, bird}));
}

TEST_F(SoundEngineTest, AStoppedSoundDoesNotClick) {
    post("play_theme");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    const Loudspeaker stopped;
    post("stop_theme");
    EXPECT_EQ(levels(), Levels(0, 0));
    const auto heard = stopped.heard();
    // Compares values of the same side, two apart. Steps of at most 3 mean that going from 1000 to
    // 0 takes at least 334 frames.
    for (size_t i = 2; i < heard.size(); ++i) ASSERT_LE(std::abs(heard[i] - heard[i - 2]), 3);
}

TEST_F(SoundEngineTest, WhileSuspendedTimeStandsStill) {
    post("play_theme");
    EXPECT_EQ(levels(), Levels(1000, 1000));
    post("play_put");
    sounds.suspend();
    EXPECT_EQ(levels(), Levels(0, 0));
    // Accepted while suspended, but it takes effect and ends only after waking up.
    post("muteBGM");
    sounds.render();
    EXPECT_EQ(endedPosts().size(), 0u);
    sounds.wakeUp();
    EXPECT_TRUE(waitForEnds(2));
    speaker.listen();
    // The theme is muted by now, so the last sample heard is that of put alone; otherwise the
    // theme would go on after it.
    EXPECT_EQ(speaker.sounds().back(), frames) << "the rest follows";

    post("play_put");
    sounds.render();
    sounds.stop();
    EXPECT_FALSE(sounds.isStarted());
    // Gives the sound the time in which it would have ended.
    speaker.listen(frames);
    EXPECT_EQ(endedPosts().size(), 2u) << "no notice comes after the stop";
}

TEST_F(SoundEngineTest, BanksComeFromTheFolderAddedLastAndCanBeLoadedInTheBackground) {
    std::filesystem::create_directories(folder.path + "/newer");
    // Only this one of the two banks of the same name has the event new, so posting it later tells
    // which folder was searched first.
    EXPECT_EQ(folder.make("newer/other", {{"bank.json", R"({"format": 1, "events": {"new": []}})"}}), "");
    EXPECT_EQ(folder.make("other", {{"bank.json", R"({"format": 1})"}}), "");
    sounds.addBasePath(folder.path + "/newer");

    std::string answers;
    std::atomic<int> count = 0;
    int cookie = 0;
    const auto note = [&](uint32_t id, const void* memory, SoundEngine::Result result, void* given) {
        EXPECT_EQ(memory, nullptr);
        EXPECT_EQ(given, &cookie);
        // The text is added before the count goes up. The test reads it only after seeing the
        // count, so no lock is needed.
        answers += (id == SoundEngine::idOf("other") ? "other " : "? ") + std::to_string(result) + "; ";
        ++count;
    };
    EXPECT_EQ(sounds.loadBank("other.bnk", note, &cookie), SoundEngine::Done);
    // Loading a bank twice succeeds but does not count twice: below, the first unload removes it
    // and the second fails.
    sounds.loadBank("other.bnk", note, &cookie);
    sounds.loadBank("missing.bnk", note, &cookie);
    EXPECT_TRUE(Loudspeaker::waitUntil([&] { return count == 3; }));
    // Posted but not rendered until the bank has been unloaded, so the last check meets a post
    // whose event no longer exists.
    EXPECT_NE(post("new"), 0u);
    sounds.unloadBank("other.bnk", note, &cookie);
    sounds.unloadBank("other.bnk", note, &cookie);
    EXPECT_TRUE(Loudspeaker::waitUntil([&] { return count == 5; }));
    EXPECT_EQ(answers, "other 1; other 1; ? 2; other 1; other 2; ");
    EXPECT_EQ(post("new"), 0u);
    sounds.render();
    EXPECT_TRUE(waitForEnds(1)) << "its bank is gone, and the post ends all the same";
}
