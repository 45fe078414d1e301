/*
 * Checks how trees measure waits and how tree files are opened and read. The first test replaces
 * the clock and shows frames by hand, so counted frames and measured seconds can be told apart.
 * The second goes straight to the file manager.
 */
#include "lumora/zintra/BTManger.h"

#include "engine/base/Clock.h"
#include "engine/time/Scheduler.h"
#include "lumora/zintra/TreeTest.h"

using namespace engine;
using namespace lumora;

TEST_F(TreeTest, WaitsCountFromTheStartOfTheGame) {
    double now = 1000;
    Clock::setSource([&now] { return now; });
    BTManger::getInstance()->startGame();
    run(R"(<wait seconds="1.5"/>)");
    const std::string seconds = last;
    run(R"(<wait frames="3"/>)");
    const std::string frames = last;

    screen.show(0.02f);
    screen.show(0.02f);
    EXPECT_EQ(TreeWorkspace::getInstance()->frame(), 2);
    now += 1;
    screen.show(0.02f);
    screen.show(0.02f);
    // Four frames of 0.02 would make 0.08 seconds, but the time follows the clock, which moved by
    // 1.
    EXPECT_EQ(TreeWorkspace::getInstance()->time(), 1);
    EXPECT_EQ(statusOf(frames), TreeStatus::Success);
    EXPECT_EQ(statusOf(seconds), TreeStatus::Running);
    // A clock set back by an hour must not take away time already counted. The second before it
    // and the half after it add up to the 1.5 that the tree waits for.
    now -= 3600;
    screen.show(0.02f);
    now += 0.5;
    screen.show(0.02f);
    screen.show(0.02f);
    EXPECT_EQ(statusOf(seconds), TreeStatus::Success);

    // Both singletons outlive the test, and the clock source refers to a local variable, so it has
    // to be taken out before the test returns.
    Director::getInstance()->getScheduler()->unscheduleUpdate(BTManger::getInstance());
    Clock::setSource({});
}

TEST_F(TreeTest, TreeFilesAreReadInPieces) {
    BTManger::getInstance();
    save("abcde", "tree.xml");
    TreeFileManager* const files = TreeFileManager::getInstance();
    EXPECT_EQ(files->FileOpen("/none.xml", TreeFileManager::Mode::Read), nullptr);
    EXPECT_EQ(files->FileOpen("/none", TreeFileManager::Mode::Read), nullptr);
    TreeFile* const file = files->FileOpen("/tree.xml", TreeFileManager::Mode::Read);
    ASSERT_NE(file, nullptr);
    EXPECT_EQ(file->GetSize(), 5u);
    EXPECT_TRUE(files->FileExists("tree.xml"));
    EXPECT_EQ(files->FileGetSize("tree.xml"), 5);
    char text[8] = "-------";
    EXPECT_EQ(file->Read(nullptr, 3), 0u);
    // The result does not count bytes: reading 3, then the last 2 of 9 asked for, and then nothing
    // all give 1. Only the missing buffer gives 0, and bytes behind the end stay as they were.
    EXPECT_EQ(file->Read(text, 3), 1u);
    EXPECT_EQ(file->Read(text + 3, 9), 1u);
    EXPECT_EQ(file->Read(text + 5, 1), 1u) << "nothing is left";
    EXPECT_STREQ(text, "abcde--");
    files->FileClose(file);
}
