// Weights as spreadsheets save them.

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "Classes/dealing/ShapeTemplateManager.h"
#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

using namespace std::string_literals;

namespace {

// Each test builds this fixture anew and so starts with both folders empty, but calls of make
// within one test share them: the sheets are overwritten in sources, and what a good run wrote
// stays in target.
struct MakeShapes : testing::Test {
    ProgramEnd make(const std::string& weights, const std::string& letters = "A 0\nB 1 2\n") const {
        std::ofstream(sources.path / "letters.txt") << letters;
        std::ofstream(sources.path / "weights.csv") << weights;
        const std::string program = std::string(programFolder) + "/makeshapes";
        // Starting in sources lets both sheets go by their bare names, and these are how the
        // expected messages begin.
        return runProgram({"env", "-C", sources.path, program, target.path, "letters.txt", "weights.csv"});
    }

    const NewFolder sources, target;
};

}  // namespace

TEST_F(MakeShapes, MistakesInWeightsAreToldWithTheirLine) {
    struct Case {
        std::string weights, told;
    };
    for (const auto& [weights, told] : {
             // The suffix s keeps the zero bytes, where a plain literal would end at the first. A
             // zero behind each letter is how UTF-16 looks when read as bytes.
             Case{"i\0d\0,\0A\0,\0B\0\n\0"s, "weights.csv:1: no column A "},
             Case{"id,A,B\n12,1,0\n9,4,8.5\n", "weights.csv:3: column B needs a whole number, not '8.5'"},
             Case{"id,A,B\n,4,8\n", "weights.csv:2: column id needs a whole number, not ''"},
             Case{"id,A,B\n9,4,0\n", "weights.csv:2: this row needs every letter, also B"},
             Case{"id,A,B\n9,4,8\n9,8,4\n", "weights.csv:3: another row 9"},
             Case{"id,A,B,C\n9,4,8,8\n", "weights.csv:1: no shape has the letter C"},
             Case{"id,A,B,A\n9,4,8,8\n", "weights.csv:1: two columns A"},
             Case{"", "weights.csv has no row 9"},
         }) {
        const ProgramEnd end = make(weights);
        EXPECT_EQ(end.status, 1) << weights;
        EXPECT_TRUE(end.told.starts_with(told)) << end.told;
        // All cases share target, so one refused sheet that left a file behind would show here.
        EXPECT_TRUE(std::filesystem::is_empty(target.path)) << weights;
    }
}

TEST_F(MakeShapes, ALetterNeedsEnoughForAllItsShapes) {
    const std::string letters = "A 0\nB 1 2 3 4 5 6 7 8 9\n";
    // The expected weights fit eight times a letter's number, divided among its shapes and rounded
    // down. B with 1 gives 8 / 9 = 0 for each shape, so it is refused; with 2 it gives 16 / 9 = 1,
    // and A gives 8.
    EXPECT_EQ(make("id,A,B\n9,1,1\n", letters).told,
              "weights.csv:2: column B needs at least 2 for its 9 shapes, or 0\n");
    ASSERT_EQ(make("id,A,B\n9,1,2\n12,1,0\n", letters).status, 0);
    ShapeTemplateManager templates;
    templates.init(target.path / "AllBlockShapes.json", target.path / "weights.csv");
    EXPECT_EQ(templates.getShapesGroup(9).weights, (std::vector{8, 1, 1, 1, 1, 1, 1, 1, 1, 1}));
}

TEST_F(MakeShapes, SheetsMayComeFromAnySpreadsheet) {
    // The sheets differ in byte order mark, line ends, separators, quotes and spaces, and hold
    // unused columns and an empty row. An empty cell counts as 0, so row 12 leaves out shape 0,
    // the only one of A.
    for (const char* weights : {
             "\xef\xbb\xbfid,A,B\r\n9,4,8\r\n12,,8\r\n,,\r\n",
             "id;use;A;B\n9;all, of course;4;8\n12;;;8\n",
             "\"id\", \"use\", \"A\", \"B\",\n\"9\",\"x, 1\", 4 ,\"8\",\n12,,0,8,\n",
         }) {
        const ProgramEnd end = make(weights);
        ASSERT_EQ(end.status, 0) << end.told;
        ShapeTemplateManager templates;
        templates.init(target.path / "AllBlockShapes.json", target.path / "weights.csv");
        EXPECT_EQ(templates.getShapesGroup(9).globalIds, (std::vector{0, 1, 2})) << weights;
        // A has 4 * 8 / 1 = 32 for its one shape, B has 8 * 8 / 2 = 32 for each of its two.
        EXPECT_EQ(templates.getShapesGroup(9).weights, (std::vector{32, 32, 32})) << weights;
        EXPECT_EQ(templates.getShapesGroup(12).globalIds, (std::vector{1, 2})) << weights;
    }
}
