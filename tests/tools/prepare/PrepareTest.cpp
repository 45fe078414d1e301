/*
 * Runs tools/prepare on a tiny CMake project that borrows the game's own scripts and presets. The
 * fixture builds this project once in its constructor, so each test begins with a finished build,
 * disturbs something and prepares again. Exit statuses and the files in build/release then show
 * what happened.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

namespace fs = std::filesystem;

namespace {

// The build copies each text, and makes another file of one of them. Two at once would stumble over the
// folder "busy".
constexpr char project[] = R"(
cmake_minimum_required(VERSION 3.25)
project(texts NONE)
file(GLOB texts CONFIGURE_DEPENDS *.txt)
foreach(text ${texts})
  get_filename_component(name ${text} NAME_WE)
  add_custom_command(OUTPUT ${name} COMMAND cp ${text} ${name} DEPENDS ${text})
  list(APPEND made ${name})
endforeach()
add_custom_command(OUTPUT user COMMAND mkdir busy COMMAND sleep 0.2 COMMAND rmdir busy COMMAND cp needed user
                   DEPENDS needed)
add_custom_target(texts ALL DEPENDS ${made} user)
)";

struct Prepare : testing::Test {
    Prepare() {
        const fs::path game = fs::path(testFolder) / "../../..";
        fs::create_directories(first / "tools");
        for (const char* file : {"CMakePresets.json", "tools/install", "tools/prepare", "tools/turn"})
            fs::copy(game / file, first / file);
        std::ofstream(first / "CMakeLists.txt") << project;
        // Opening a stream is enough to create an empty file. The two texts beside CMakeLists.txt
        // are what the project's glob finds.
        for (const char* file : {"tools/packages.txt", "needed.txt", "other.txt"})
            std::ofstream(first / file);
        // GoogleTest's ASSERT macros return from the function and can't be used in a constructor,
        // so a failure here is noted and the test still runs.
        EXPECT_EQ(prepare(first), 0);
    }

    static int prepare(const fs::path& checkout) { return runProgram({checkout / "tools/prepare"}).status; }

    // Runs a line of a shell in the checkout.
    int run(const std::string& line) const {
        return runProgram({"env", "-C", first, "bash", "-c", line}).status;
    }

    const NewFolder folder;
    // Has to stay below folder, since members are initialised in the order they are declared.
    const fs::path first = folder.path / "first";
};

}  // namespace

TEST_F(Prepare, ACopiedCheckoutCleansItsOwnBuildAlone) {
    const fs::path copy = folder.path / "copy";
    // With -a the times of the files are kept, and the build folder comes along with whatever
    // paths of the first checkout it has stored.
    ASSERT_EQ(runProgram({"cp", "-a", first, copy}).status, 0);
    fs::remove(copy / "other.txt");
    EXPECT_EQ(prepare(copy), 0);
    EXPECT_TRUE(fs::exists(copy / "build/release/needed"));
    EXPECT_FALSE(fs::exists(copy / "build/release/other"));
    EXPECT_TRUE(fs::exists(first / "build/release/needed"));
    EXPECT_TRUE(fs::exists(first / "build/release/other"));
}

TEST_F(Prepare, AFileThatHasGoneIsMissedByWhatNeedsIt) {
    // The file "needed" from the first build still lies in the build folder, but must not hide
    // that its source is gone.
    fs::remove(first / "needed.txt");
    EXPECT_NE(prepare(first), 0);
}

TEST_F(Prepare, TwoAtOnceBuildOneAfterTheOther) {
    fs::remove_all(first / "build");
    // The second run stays in the foreground, and wait passes on the status of the first, so 0
    // means that both succeeded. The build was removed to give them work that can collide.
    EXPECT_EQ(run("tools/prepare & tools/prepare && wait $!"), 0);
}

TEST_F(Prepare, UsesDebiansProgramsWhateverComesFirstInPath) {
    fs::create_directory(first / "others");
    // Both links lead to a program that always fails, so using either would spoil the build.
    for (const char* program : {"cmake", "ninja"})
        fs::create_symlink("/bin/false", first / "others" / program);
    fs::remove_all(first / "build");
    EXPECT_EQ(run("PATH=$PWD/others:$PATH tools/prepare"), 0);
}

// Such a folder comes from another release of Debian.
TEST_F(Prepare, LooksAgainForProgramsThatHaveGone) {
    EXPECT_EQ(
        run("sed -i 's|=/usr/bin/ninja$|=/usr/bin/gone|' build/release/CMakeCache.txt && tools/prepare"), 0);
    // grep fails when no line matches, so the path that has gone must have been replaced in the
    // cache.
    EXPECT_NE(run("grep /usr/bin/gone build/release/CMakeCache.txt"), 0);
}
