#include "engine/sound/SoundFile.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/services/WholeFile.h"
#include "support/soundFrames.h"
#include "support/testFolder.h"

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
