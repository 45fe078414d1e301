// Which levels can be won, whatever chance brings.

#include <gtest/gtest.h>

#include <fstream>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

// A goal counts as reachable when the board, or what may come onto it, holds enough for sure;
// otherwise the program must refuse the file.
TEST(MakeLevels, OnlyGoalsThatCanBeReachedAreTaken) {
    // `none` is two rows of 8 squares and `rest` six, so two rows of a case and `rest` make a
    // board of 8 by 8.
    const std::string none = "........\n........\n", rest = none + none + none;
    const std::string nest = ".nn.....\n.Nn.....\n", random = "........\n..?.....\n";
    // `told` is a part of the message, and `other` the name of a further JSON file given to the
    // program. With "a" it clashes with the level.
    const struct {
        std::string goals, tiles, covers, told, other = "board0";
    } cases[] = {
        {"goal Ice 1", nest, "..1.....\n........\n", ""},
        {"goal Ice 2", nest, ".12.....\n.11.....\n", "a wants 2 Ice but has only 1 for sure"},
        {"goal Dice 9\nrandom Dice", random, none, ""},
        {"goal Dice 9\nrandom Dice", none, none, "a wants 9 Dice"},
        {"goal Dice 9\nrandom Star Dice", random, none, "a wants 9 Dice"},
        {"goal bird 4\nrandom bird", random, none, "a wants 4 bird"},
        {"goal Star 3\ngoal Star 3", none, none, "a has the goal Star twice"},
        {"goal Star 3\ngoal score 90", none, none, "a has other goals beside score"},
        {"goal Star 3", none, none, "another file called a", "a"},
        {"goal star 3", none, none, "one.levels:3: nothing to collect is called star"},
        {"goal Star 3 Magnet 3", none, none, "one.levels:3: too much: Magnet"},
        {"goal Star 3\nrandom Star\nrandom Magnet", none, none, "one.levels:5: the level has such a line"},
        {"goal Star 3\nrandom Red", random, none, "one.levels:4: nothing that can come here is called Red"},
    };
    for (const auto& [goals, tiles, covers, told, other] : cases) {
        const NewFolder folder;
        const std::string journey = folder.path / "one.levels";
        std::ofstream file(journey);
        file << "id one\nlevel a\n" << goals << "\n" << tiles << rest << covers << rest;
        // Adds the levels b to l, which makes 12 with a.
        for (char name = 'b'; name <= 'l'; ++name)
            file << "level " << name << "\ngoal Star 1\n" << none << rest;
        // The stream lives on during the run, so it must be closed for the program to see all of
        // the text.
        file.close();
        const ProgramEnd end =
            runProgram({std::string(programFolder) + "/makelevels", folder.path, journey, other + ".json"});
        EXPECT_EQ(end.status, told.empty() ? 0 : 1) << goals << "\n" << end.told;
        EXPECT_NE(end.told.find(told), std::string::npos) << goals << "\n" << end.told;
    }
}
