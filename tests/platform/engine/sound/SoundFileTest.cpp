#include "engine/sound/SoundFile.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>

#include "engine/services/WholeFile.h"
#include "support/soundFrames.h"
#include "support/testFolder.h"
#include "support/wavOf.h"

using namespace engine;

// Both files hold 0.2 s of a tone of 441 Hz, on one channel at half the output's rate.
TEST(SoundFile, OggAndMp3AreReadInTheFormOfTheOutput) {
    for (const std::string name : {"tone.ogg", "tone.mp3"}) {
        const auto file = readWholeFile(std::string(testFolder) + "/sounds/" + name);
        const std::vector<SoundFrame> frames = soundFrames(file.value());
        ASSERT_EQ(frames.size(), 8820U) << name;

        const std::vector<SoundFrame> tone(frames.begin() + 3000, frames.begin() + 7410);
        int turns = 0;
        for (size_t i = 1; i < tone.size(); ++i) {
            turns += (tone[i][0] < 0) != (tone[i - 1][0] < 0);
            EXPECT_EQ(tone[i][0], tone[i][1]);
        }
        EXPECT_NEAR(turns, 88, 1) << name;
        EXPECT_NEAR((*std::max_element(tone.begin(), tone.end()))[0], 12000, 600) << name;
    }
    EXPECT_FALSE(SoundFile::open(""));
    EXPECT_FALSE(SoundFile::open("no sound at all"));
}

// In a tone of 441 Hz neighbours differ by nearly the same. A crack is a jump.
TEST(SoundFile, EveryRateKeepsItsLoudnessWithoutCracks) {
    constexpr double loud = 10000, turn = 2 * std::numbers::pi * 441;
    for (const uint32_t rate : {8000, 11025, 16000, 22050, 32000, 37800, 44100, 48000, 96000}) {
        std::vector<int16_t> tone(rate);
        for (size_t i = 0; i < tone.size(); ++i) {
            tone[i] =
                static_cast<int16_t>(std::lround(loud * std::sin(turn * static_cast<double>(i) / rate)));
        }
        const std::vector<SoundFrame> frames = soundFrames(wavOf(tone, rate), 2);
        EXPECT_NEAR(frames.size(), 88200, 1) << rate;
        double largest = 0;
        float loudest = 0;
        for (size_t i = 101; i + 100 < frames.size(); ++i) {
            largest =
                std::max<double>(largest, std::abs(frames[i - 1][0] - 2 * frames[i][0] + frames[i + 1][0]));
            loudest = std::max(loudest, frames[i][0]);
        }
        EXPECT_NEAR(loudest, loud, 100) << rate;
        EXPECT_LT(largest, 3 * loud * std::pow(turn / 44100, 2)) << rate;
    }
}

// The values of a damaged file may be anything. Others would be turned down for long after it.
TEST(SoundFile, NoValueIsFarAboveFullScale) {
    std::string wav = wavOf(std::vector<int16_t>(2000));
    wav[20] = 3;  // floats, of which a frame holds one
    wav[22] = 1;
    wav[34] = 32;
    for (const float value : {1e30f, NAN}) {
        for (size_t at = 44; at < wav.size(); at += sizeof value) std::memcpy(&wav[at], &value, sizeof value);
        for (const SoundFrame& frame : soundFrames(wav)) EXPECT_LE(std::abs(frame[0]), 2 * 32768);
    }
}
