/*
 * Runs the makepictures program on a small drawing with lists and palettes, and compares all that
 * it tells. The first test changes the palette and the list in each round, the second one the
 * neighbour of the sheet that is made. A right input must be made without a word.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

TEST(MakePictures, MistypedColoursAreToldWithTheirLine) {
    const NewFolder folder;
    std::ofstream(folder.path / "dot.svg")
        << R"(<svg width="8" height="8"><circle r="4" fill="{face}"/></svg>)";
    const std::string palette =
        "\xef\xbb\xbflight = #ffffff\r\ndark = #000000\r\nskyBottom = #0000ff\r\ncoral = ";
    const struct {
        std::string color, face, told;
    } cases[] = {
        {"#ff8060", "coral-20", ""},
        {"#ff8060", "corall", "./a.list:2: no colour of the palette: corall\n"},
        {"#ff8060\r\ndark = #000033", "coral", "palette.txt:5: another colour is called dark\n"},
        {"#ff8060", "coral\r\ndot.png dot.svg face=dark", "./a.list:3: another picture is called dot.png\n"},
        {"#ff8060", "coral\r\n{a|b|c}.png dot.svg face={dark|light}",
         "./a.list:3: one {a|b} has more choices than another\n"},
        {"#ff8060", "coral\r\ntwin.png = dto.png", "./a.list: there is no picture dto.png for twin.png\n"},
        {"#ff806", "coral", "palette.txt:4: not a colour: coral = #ff806\n"},
    };
    const std::string program = std::string(programFolder) + "/makepictures";
    for (const auto& [color, face, told] : cases) {
        // The folder is shared by all cases; opening the files anew empties them, so nothing of
        // the case before remains.
        std::ofstream(folder.path / "palette.txt") << palette << color << "\r\n";
        std::ofstream(folder.path / "a.list") << "# Dots\r\ndot.png dot.svg face=" << face << "\r\n";
        const ProgramEnd end =
            runProgram({"env", "-C", folder.path, program, "./a.list", "palette.txt", ".", "stamp"});
        // The whole output is compared, so one more message or a missing line break fails.
        EXPECT_EQ(end.told, told);
        EXPECT_EQ(end.status, told.empty() ? 0 : 1);
    }
}

// Two sheets may both have dot.png as long as it is the same picture.
TEST(MakePictures, NoTwoSheetsHaveDifferentPicturesOfOneName) {
    const NewFolder folder;
    std::ofstream(folder.path / "palette.txt") << "light = #ffffff\ndark = #000000\nskyBottom = #0000ff\n";
    std::ofstream(folder.path / "dot.svg") << R"(<svg width="8" height="8"/>)";
    std::ofstream(folder.path / "a.sheet") << "dot.png dot.svg face=dark\n";
    const std::string program = std::string(programFolder) + "/makepictures";
    // First b.sheet agrees with a.sheet, then it differs in the colour. The program is given
    // a.sheet alone and must still name its neighbour.
    for (const auto& [face, told] :
         {std::pair("dark", ""),
          std::pair("light", "./a.sheet:1: b.sheet has another picture called dot.png\n")}) {
        std::ofstream(folder.path / "b.sheet") << "dot.png dot.svg face=" << face << "\n";
        const ProgramEnd end =
            runProgram({"env", "-C", folder.path, program, "./a.sheet", "palette.txt", ".", "stamp"});
        EXPECT_EQ(end.told, told);
    }
}
