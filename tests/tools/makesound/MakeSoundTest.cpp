/*
 * Runs makesound on short texts and checks what it tells of mistakes and how the sound it writes
 * behaves. For mistakes, a helper compares exit status with output and hands back the message
 * without the file's name. For the sound, the written file is read back as frames and measured.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "programs/runProgram.h"
#include "support/TextFile.h"
#include "support/soundFrames.h"
#include "support/testFolder.h"

namespace {

// What the program tells of a text, behind its name; nothing when it plays it.
std::string mistakeIn(const std::string& text) {
    const TextFile source(text);
    const std::string program = std::string(programFolder) + "/makesound";
    const ProgramEnd end = runProgram({program, source.path, source.path + ".wav"});
    // Silence has to go with status 0 and a message with 1, so callers need to compare only the
    // text.
    EXPECT_EQ(end.status, end.told.empty() ? 0 : 1) << text;
    return end.told.substr(std::min(end.told.size(), source.path.size()));
}

}  // namespace

TEST(MakeSound, RefusesNumbersThatNoSoundCanHave) {
    // The leading newline ends the line under test, and the rest makes a tune that can be played.
    const std::string notes = "\nvoice bell\ntone 1 1 0.1\nplay bell 0 0.1 1 C5 - E5+G5\n";
    // Shows that the notes themselves are accepted, so a mistake told below comes from the line
    // tried.
    EXPECT_EQ(mistakeIn("peak 0.5  # half" + notes), "");
    const std::pair<const char*, const char*> cases[] = {
        {"peak 5", "5 is not from 0 to 1"},          {"peak 0,5", "not a number: 0,5"},
        {"loop -8", "-8 is not from 0.01 to 600"},   {"room", "a number is missing"},
        {"attack -1", "-1 is not from 0 to 60"},     {"tone 1 0.5 0.1 2", "too much: 2"},
        {"play a 0 400 1 C5 D5 E5", "too late: E5"}, {"voice a", "another voice is called a"},
    };
    for (const auto& [line, mistake] : cases)
        EXPECT_EQ(mistakeIn("voice a\n" + std::string(line) + notes), std::string(":2: ") + mistake + "\n");
}

// From one frame to the next, noise that hisses changes nearly as much as it is loud.
TEST(MakeSound, NoiseDoesNotHissAboveItsBrightness) {
    const TextFile source("voice air\nnoise 1000 1 1\nplay air 0 0 1 C5\n");
    const std::string sound = source.path + ".wav";
    ASSERT_EQ(runProgram({std::string(programFolder) + "/makesound", source.path, sound}).status, 0);
    std::ifstream file(sound, std::ios::binary);
    float last = 0, loud = 0, changes = 0;
    for (const engine::SoundFrame& frame : soundFrames({std::istreambuf_iterator<char>(file), {}})) {
        loud += frame[0] * frame[0];
        changes += (frame[0] - last) * (frame[0] - last);
        last = frame[0];
    }
    EXPECT_GT(loud, 0);
    // Both sums are of squares. Frames independent of each other would give a ratio near 2, and a
    // slow, smooth wave one near 0.
    EXPECT_LT(changes / loud, 0.05f);
}
