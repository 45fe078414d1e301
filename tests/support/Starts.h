#pragma once

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/services/Folders.h"

// Starts of the game for tests: each in a process of its own, on the data that the earlier ones have left.
// The test program itself starts nothing, so each child makes everything anew.
class StartsOnNewData : public testing::Test {
protected:
    StartsOnNewData() {
        std::filesystem::remove_all(engine::folders::writable());
        std::filesystem::remove_all(engine::folders::stores());
        std::filesystem::create_directories(engine::folders::writable());
    }

    // Checks inside `play` count as the test's own.
    template <class Play>
    static void start(Play play) {
        EXPECT_EQ(outcomeOf(fork(), play), 0);
    }

    // Ends the process hard after some time.
    template <class Play>
    static void startAndKill(int microseconds, Play play) {
        const pid_t child = fork();
        if (child != 0) {
            usleep(microseconds);
            kill(child, SIGKILL);
        }
        const int outcome = outcomeOf(child, play);
        EXPECT_TRUE(WIFSIGNALED(outcome) && WTERMSIG(outcome) == SIGKILL) << "ended by itself: " << outcome;
    }

private:
    template <class Play>
    static int outcomeOf(pid_t child, Play play) {
        if (child == 0) {
            play();
            _exit(HasFailure());
        }
        int outcome = 0;
        waitpid(child, &outcome, 0);
        return outcome;
    }
};
