/*
 * Starts the finished program as a process of its own and judges it from outside: by its exit
 * status, by what it says on standard error and by the files it leaves. Status 0 means that it
 * ran, 1 that it could not do its work, and 2 that its options could not be read. Each test gets a
 * new folder for its data, so no progress passes from one test to another. Errors are expected as
 * one line for the player, without noise from the engine or the libraries.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/drawing/Image.h"
#include "kvstore/StoreFile.h"
#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

namespace {

const std::filesystem::path bin = programFolder;

// What the last program wrote on standard error.
std::string said;

using Words = std::vector<std::string>;

// Runs the program through env, so the words in environment may be settings like NAME=value as
// well as "-u NAME", which takes a variable away. Each call replaces said, so it has to be looked
// at before the next one.
int play(const Words& options, const Words& environment = {}) {
    Words words = {"env"};
    words.insert(words.end(), environment.begin(), environment.end());
    words.push_back(bin / "play");
    words.insert(words.end(), options.begin(), options.end());
    ProgramEnd end = runProgram(words);
    said = std::move(end.told);
    return end.status;
}

class Play : public testing::Test {
protected:
    // Has to stay above folder, which refers into it: members are set up in the order of their
    // declaration.
    const NewFolder own;
    const std::filesystem::path& folder = own.path;
};

}  // namespace

TEST_F(Play, DrivesTheGameWithoutAPerson) {
    const std::string touches = folder / "touches", picture = folder / "last.png", data = folder / "data";
    // Each line gives a frame, an action and a position. Empty lines are skipped, and one frame
    // may have several touches, like frame 2 here.
    std::ofstream(touches) << "1 down 40 50\n2 move 41 50\n\n2 up 41 50\n";
    EXPECT_EQ(play({"--size", "90x160", "--frames", "3", "--step", "0.02", "--seed", "7", "--touches",
                    touches, "--picture", picture, "--data", data}),
              0);
    engine::Image image;
    ASSERT_TRUE(image.init(picture));
    EXPECT_EQ(image.getWidth(), 90);
    EXPECT_EQ(image.getHeight(), 160);
    EXPECT_TRUE(std::filesystem::is_directory(data + "/files"));
}

// Only what stands above the board: on it a finger moves that shows new players what to do.
TEST_F(Play, ShowsTheSameGameFromAResourcePack) {
    const std::string plain = bin / "assets", packed = folder / "packed", touches = folder / "touches";
    ASSERT_EQ(runProgram({bin / "makepack", "game.blocks", plain, packed}).status, 0);
    // The button that begins a game. A slow machine may show it late; on the board a tap does nothing.
    std::ofstream(touches) << "100 down 90 194\n101 up 90 194\n250 down 90 194\n251 up 90 194\n";
    std::vector<std::string> rows;
    for (const std::string& assets : {plain, packed}) {
        // Each run gets its own data folder, data0 and then data1, so the second also begins as a
        // new player and not with the progress of the first.
        const std::string picture = folder / "last.png",
                          data = folder / ("data" + std::to_string(rows.size()));
        ASSERT_EQ(play({"--size", "180x320", "--frames", "450", "--step", "0.02", "--seed", "7", "--touches",
                        touches, "--picture", picture, "--data", data},
                       {"GAME_ASSETS=" + assets}),
                  0);
        engine::Image image;
        ASSERT_TRUE(image.init(picture));
        // Keeps the first 70 of the 320 rows: 180 pixels of 4 bytes each, 50400 bytes in all.
        rows.emplace_back(reinterpret_cast<const char*>(image.getPixels()), 180 * 70 * 4);
    }
    // Compared within EXPECT_TRUE, so a difference does not print all these bytes.
    EXPECT_TRUE(rows[0] == rows[1]);
}

TEST_F(Play, RunsWithoutJava) {
    EXPECT_EQ(play({"--frames", "2", "--step", "0.02"}, {"GAME_JVM=/nowhere"}), 0);
}

TEST_F(Play, StartsOnlyOnceForAPlayer) {
    const std::string data = folder / "data";
    std::filesystem::create_directories(data);
    // The test itself takes the lock that a running game holds on its data folder, and keeps it
    // until the end.
    const auto first = WriterLock::take(data + "/play.lock");
    ASSERT_TRUE(first);
    EXPECT_EQ(play({"--data", data}), 1);
    // The lock is still held, yet a run with a fixed number of frames starts all the same.
    EXPECT_EQ(play({"--frames", "1", "--data", data}), 0) << "nobody plays there";
}

// The signal of a closed terminal is the first. It is sent once the game listens to it.
TEST_F(Play, EndsInOrderWhenItsTerminalIsClosed) {
    // In bash -c the program is $0 and the data folder $1. SigCgt is a hexadecimal mask of the
    // signals a process handles, and its lowest bit is signal 1, SIGHUP; an odd last digit
    // therefore means that the game is ready for it. The loop waits up to 600 * 0.1 s = 60 s. The
    // final wait makes the game's status that of the script.
    const std::string script = R"("$0" --data "$1" &
for try in {1..600}; do
    grep -q 'SigCgt.*[13579bdf]$' "/proc/$!/status" && break
    sleep 0.1
done
kill -HUP $!
wait $!)";
    EXPECT_EQ(runProgram({"bash", "-c", script, bin / "play", folder / "data"}).status, 0);
    std::ifstream store(folder / "data" / "phone" / "store.txt");
    const std::string kept{std::istreambuf_iterator<char>(store), {}};
    EXPECT_NE(kept.find("ReturnExitGameSec"), kept.npos) << "the game hears that the player leaves";
}

TEST_F(Play, SaysWhenProgressCannotBeKept) {
    const std::string text = folder / "files";
    // A plain file stands where the program needs a folder.
    std::ofstream(text) << "no folder";
    // First the data folder itself is that file, then the file stands in it under the name
    // "files". Both have to lead to the same message with the same path.
    for (const std::filesystem::path& data : {folder / "files", folder}) {
        EXPECT_EQ(play({"--frames", "1", "--data", data}), 1);
        EXPECT_EQ(said, "play: your progress cannot be kept in " + text +
                            "/: Not a directory; choose another folder with --data\n");
    }
}

TEST_F(Play, LeavesAFolderOfOtherFilesAlone) {
    const std::filesystem::path letter = folder / "files" / "letter";
    std::filesystem::create_directories(letter.parent_path());
    std::ofstream(letter) << "Dear friend";
    EXPECT_EQ(play({"--frames", "1", "--data", folder}), 1);
    EXPECT_NE(said.find("/files/ holds other files than the game's; choose"), std::string::npos) << said;
    // Being refused is not enough: the foreign file must also still be there.
    EXPECT_TRUE(std::filesystem::exists(letter));
}

TEST_F(Play, SaysWhenThereIsNothingToSee) {
    // The cases differ in where the display fails: in the second no variable names one, in the
    // third SDL is told to use a driver that does not exist.
    for (const auto& [environment, reason] :
         {std::pair{Words{"GAME_ASSETS=/nowhere"}, "resources are missing in /nowhere/"},
          std::pair{Words{"-u", "SDL_VIDEODRIVER", "-u", "DISPLAY", "-u", "WAYLAND_DISPLAY"},
                    "there is no display"},
          std::pair{Words{"SDL_VIDEODRIVER=nothing"}, "there is no display"}}) {
        EXPECT_EQ(play({"--data", folder}, environment), 1);
        EXPECT_NE(said.find(reason), std::string::npos) << said;
        // One line break means one message: nothing that the engine or SDL reports may come along.
        EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << said;
    }
}

// The driver "dummy" opens windows in which nothing can be drawn.
TEST_F(Play, SaysWhenTheDisplayCannotDrawTheGame) {
    EXPECT_EQ(play({"--data", folder}, {"SDL_VIDEODRIVER=dummy"}), 1);
    EXPECT_NE(said.find("play: the game cannot open a window to draw in; check"), std::string::npos) << said;
}

TEST_F(Play, RefusesWhatItCannotRead) {
    const std::string touches = folder / "touches";
    std::ofstream(touches) << "1 down 40 50\n\n2 up 40\n";
    for (const Words& options :
         {Words{"--size", "90"}, Words{"--frames", "-1"}, Words{"--frames"}, Words{"--step", "inf"},
          Words{"--speed", "2"}, Words{"--picture", "last.gif"}, Words{"--touches", "/nowhere"},
          Words{"--touches", folder}, Words{"--touches", touches}}) {
        EXPECT_EQ(play(options), 2) << testing::PrintToString(options);
        EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << said;
    }
    // said still holds the output of the last case in the loop, so the file of touches has to stay
    // at the end of the list.
    EXPECT_NE(said.find("touches, line 3 is not a touch: 2 up 40;"), said.npos) << said;
    // The option itself can be read, so this ends with 1 and not with 2: the picture fails when it
    // is to be written.
    EXPECT_EQ(play({"--frames", "1", "--picture", "/nowhere/last.png"}), 1);
    EXPECT_NE(said.find("/nowhere/last.png cannot be written\n"), std::string::npos) << said;
    EXPECT_EQ(play({"--help"}), 0);
    // Help that was asked for is no error and must leave standard error empty.
    EXPECT_EQ(said, "");
}
