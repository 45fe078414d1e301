/*
 * Writes small tile sheets and weight tables to text files, loads them, and checks which shapes a
 * template offers and with what weight. A tile in the names layer gives a shape its letter, and
 * the table's column for that letter gives the weight its shapes share. Further tests load broken
 * sheets and a shape without cells, which must not disturb the intact shapes.
 */
#include "Classes/dealing/ShapeTemplateManager.h"

#include <gtest/gtest.h>

#include "support/TextFile.h"

using json11::Json;

namespace {

// Shapes of one cell, whose letters are given as tiles. One of them may lack its cell.
std::string sheetOf(const std::vector<int>& letterTiles, size_t damaged = SIZE_MAX) {
    constexpr int width = ShapeTemplate::sheetWidth;
    std::vector<int> cells(6 * width), names(6 * width + 1);
    for (size_t i = 0; i < letterTiles.size(); ++i) {
        // Each shape has a block six tiles wide, with its cell in column 3 of row 2 and its letter
        // in the top left corner. Tile 7 is not read as a cell.
        cells[2 * width + 6 * i + 3] = i == damaged ? 7 : 1;
        names[6 * i] = letterTiles[i];
    }
    const int count = static_cast<int>(letterTiles.size());
    return Json(Json::object{{"properties", Json::object{{"shapeCnt", count}}},
                             {"layers", Json::array{Json::object{{"name", "shapes"}, {"data", cells}},
                                                    Json::object{{"name", "names"}, {"data", names}}}}})
        .dump();
}

}  // namespace

TEST(ShapeTemplateManager, ShapesOfALetterShareItsWeight) {
    const TextFile sheet(sheetOf({401, 402, 401, 411, 400, 401, 427, 412}));
    // Row 12 lacks a column and row 13 has two too many; both still load.
    const TextFile weights(
        "id,A,K,B\r\n9,20,0,10\r\n0,1,1,1\r\nnote,1,1,1\r\n\r\n12,1,2\r\n13,0,0,3,4,5\r\n");
    ShapeTemplateManager templates;
    templates.init(sheet.path, weights.path);

    EXPECT_TRUE(templates.setTemplateID(9));
    EXPECT_EQ(templates.getTemplateSG().globalIds, (std::vector{0, 2, 5, 1}));
    // Weights are scaled by 8: the 20 of A becomes 160, or 53 for each of its three shapes, and
    // the 10 of B becomes 80. K has weight 0 and is left out.
    EXPECT_EQ(templates.getWeights(), (std::vector{53, 53, 53, 80}));
    EXPECT_EQ(templates.getAllShapes()[0], (std::vector<engine::Vec2>{{3, 2}}));
    EXPECT_EQ(templates.getShapesGroup(12).globalIds, (std::vector{0, 2, 5, 3}));
    EXPECT_EQ(templates.getShapesGroup(13).globalIds, std::vector{1});

    EXPECT_TRUE(templates.getShapesGroup(0).globalIds.empty());
    EXPECT_FALSE(templates.setTemplateID(0));
    EXPECT_EQ(templates.getShapesCount(), 4);

    // Tiles 400 and 427 lie just outside the letters, which run from 401 to 426, and get colour 1.
    const int colours[] = {6, 1, 6, 1, 1, 6, 1, 5};  // the last is "L"
    for (int id = 0; id < 8; ++id) EXPECT_EQ(templates.getShapeColorGlobal(id), colours[id]) << id;
}

TEST(ShapeTemplateManager, ADamagedSheetEndsBehindItsLastShape) {
    const TextFile weights("id,A\n9,1\n");
    struct Case {
        const char* sheet;
        int count;
    };
    // The last sheet claims two billion shapes but holds one cell, so the claimed count must not
    // be relied on.
    for (const auto& [text, count] :
         {Case{"", 0}, Case{"{\"layers\": 3}", 0},
          Case{R"({"properties": {"shapeCnt": -4}, "layers": [{"name": "shapes", "data": [1]}]})", 0},
          Case{R"({"properties": {"shapeCnt": 2000000000}, "layers": [{"name": "names", "data": [401]},
                   {"name": "shapes", "data": [1, "x"]}, {"name": "names", "data": [401]}]})",
               1}}) {
        const TextFile sheet(text);
        ShapeTemplateManager templates;
        templates.init(sheet.path, weights.path);
        EXPECT_EQ(templates.getShapesCountGlobal(), count) << text;
        EXPECT_EQ(templates.getShapesGroup(9).globalIds.size(), count > 0 ? 1u : 0u);
        EXPECT_EQ(templates.getShapeTposesGlobal(0).size(), count > 0 ? 1u : 0u);
        EXPECT_TRUE(templates.getShapeTposesGlobal(1).empty());
        EXPECT_TRUE(templates.getShapeTposesGlobal(-1).empty());
    }
}

TEST(ShapeTemplateManager, AShapeWithoutCellsTakesNoOtherWithIt) {
    const TextFile sheet(sheetOf({401, 402, 401}, 0));
    const TextFile weights("id,A,B\n9,1,1\n");
    ShapeTemplateManager templates;
    templates.init(sheet.path, weights.path);
    EXPECT_EQ(templates.getShapesCountGlobal(), 3);
    EXPECT_EQ(templates.getShapesGroup(9).globalIds, (std::vector{2, 1}));
    // Shape 0 has letter A too, but without a cell it takes no share, so shape 2 gets the full 8.
    EXPECT_EQ(templates.getShapesGroup(9).weights, (std::vector{8, 8}));
}
