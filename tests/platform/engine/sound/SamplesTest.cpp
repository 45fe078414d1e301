/*
 * Decodes one tone from two formats and checks length, pitch, loudness and that both channels
 * agree. Data that is no sound must give no samples.
 */
#include "engine/sound/Samples.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/services/WholeFile.h"
#include "engine/sound/SoundOutput.h"
#include "support/Loudspeaker.h"
#include "support/testFolder.h"

using namespace engine;

// Both files hold 0.2 s of a tone of 441 Hz, on one channel at half the output's rate.
TEST(Samples, OggAndMp3AreDecodedToTheFormOfTheOutput) {
    SoundOutput::open();
    for (const std::string name : {"tone.ogg", "tone.mp3"}) {
        const auto file = readWholeFile(std::string(testFolder) + "/sounds/" + name);
        const auto samples = decodeSound(file.value());
        ASSERT_TRUE(samples) << name;
        EXPECT_NEAR(samples->size() / 2, 8820, 3000) << name << ": mp3 adds silence";

        // Takes 4410 frames from the middle, away from silence at the ends. That is 0.1 s at 44100
        // frames per second, or 44.1 waves with two changes of sign each, about 88.
        const Samples tone(samples->begin() + 2 * 3000, samples->begin() + 2 * 7410);
        int turns = 0;
        for (size_t i = 2; i < tone.size(); i += 2) {
            turns += (tone[i] < 0) != (tone[i - 2] < 0);
            EXPECT_EQ(tone[i], tone[i + 1]);
        }
        EXPECT_NEAR(turns, 88, 1) << name;
        EXPECT_NEAR(*std::max_element(tone.begin(), tone.end()), 12000, 600) << name;
    }
    EXPECT_FALSE(decodeSound(""));
    EXPECT_FALSE(decodeSound("no sound at all"));
}
