// Levels that come from files: categories, guide levels, the daily challenge.

#include "Classes/level/board/LevelGame.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "support/SearchedFolder.h"

using engine::Node;
using engine::Vec2;
using json11::Json;

namespace {

// Writes level files into a folder of its own and plays them, as category levels unless a test
// changes the flags. A file must be written before start(), which makes the board that reads it.
class FileGame : public LevelGame {
protected:
    // isCatOrTecLevel stays true from the base class, and that leaves a category level.
    FileGame() { layer->isTecLevel = false; }

    // The drawing's letters are element types, the shapes those of the deal list.
    void write(const std::string& file, const Rows& drawing, const std::vector<int>& shapes,
               const Json::object& properties, const Json::object& guide = {}) {
        // Both layers have 8 by 8 cells. Where the drawing or the list ends early the 0 stays,
        // which means no tile or no shape.
        std::vector<int> blocks(64), deals(64);
        for (size_t y = 0; y < drawing.size(); ++y)
            for (size_t x = 0; x < drawing[y].size(); ++x) blocks[y * 8 + x] = typeOf(drawing[y][x]);
        // Shape 0 is stored as 201, so it can be told from the 0 of an empty cell.
        for (size_t i = 0; i < shapes.size(); ++i) deals[i] = 201 + shapes[i];
        const auto layer = [](const char* name, const std::vector<int>& data, const Json::object& own) {
            return Json::object{{"name", name}, {"data", data}, {"properties", own}};
        };
        Json::object all = properties;
        all["mapVer"] = 1;
        folder.write(file, Json(Json::object{{"width", 8},
                                             {"height", 8},
                                             {"properties", all},
                                             {"layers", Json::array{layer("块层", blocks, {}),
                                                                    layer("覆盖层", std::vector<int>(64), {}),
                                                                    layer("出块1", deals, guide)}}})
                               .dump());
    }

    const SearchedFolder folder;
};

}  // namespace

TEST_F(FileGame, ACategoryDealsItsListAndThenByChance) {
    write("group148_catlevel_level7.json", {"", "1"}, {pair(), dot(), pair(), dot()},
          {{"goal1", "Normal#9"}});
    start();
    EXPECT_EQ(delegate.told, "start7 ");
    EXPECT_EQ(rows()[1], "1.......");
    // These three are not from the file. Once they are used up, the board turns to its list.
    deal({dot(), dot(), dot()});
    for (int slot = 0; slot < 3; ++slot) put(slot, {static_cast<float>(2 * slot), 2});
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(board->getShapes()[0]->getPatternIdxArr(), (std::vector<int>{-1, pair()}));
    // Pair, dot and pair take columns 0 to 1, 2, and 4 to 5, so none blocks another. Of the four
    // entries in the list, one is left for the next round.
    for (int slot = 0; slot < 3; ++slot) put(slot, {static_cast<float>(2 * slot), 3});
    EXPECT_EQ(dealt(), "x..") << "the end of the list";
    put(0, {0, 4});
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(layer->told, "deal ") << "no one else was asked";
}

TEST_F(FileGame, ALineBlowsUpInTheShapesColourButForItsOwnPlainTiles) {
    write("group148_catlevel_level7.json", {"1111111."}, {dot()}, {{"goal1", "Normal#9"}});
    start();
    deal({dot(), dot(), dot()});
    for (int slot = 0; slot < 3; ++slot) put(slot, {static_cast<float>(2 * slot), 4});
    put(0, {7, 0});  // the list has dealt it
    wait(0.1f);
    std::string row = "........";
    // The tile layer is searched instead of the board, because the question is which tiles still
    // have a node while the line is being cleared. The layer may hold other nodes too, hence the
    // cast.
    for (Node* const node : params.tileLayer->getChildren()) {
        const auto* const tile = dynamic_cast<CVexaTileLv*>(node);
        if (tile && tile->getCell().y == 0) row[static_cast<size_t>(tile->getCell().x)] = 'x';
    }
    EXPECT_EQ(row, "xxxxxxx.") << "its effect is played on a tile";
}

TEST_F(FileGame, AGuideLevelLeadsStepByStep) {
    write("group148_catlevel_level7_guide.json", {"", "", "1111111."}, {dot(), dot(), dot()},
          {{"guide", 1}, {"goal1", "Normal#7"}},
          {{"sBlanks", 1}, {"order", "10"}, {"spos0", "11"}, {"spos1", "50"}, {"se_0_0", "Star"}});
    params.skipGuide = false;
    start();
    EXPECT_EQ(delegate.told, "") << "a guide is not reported";
    // Three shapes are listed, but sBlanks keeps one of the three slots empty.
    EXPECT_EQ(dealt(), "xx.");
    // se_0_0 has turned the single cell of the first shape into a star. When this shape fills the
    // last gap of row 2, the row holds seven plain tiles, the number in Normal#7.
    EXPECT_EQ(board->getShapes()[0]->getTypeArr(), std::vector<int>{eEleStar});
    EXPECT_FALSE(pickUp(1)) << "the guide has not begun";
    wait(2);
    EXPECT_EQ(layer->told, "guide ");
    EXPECT_FALSE(pickUp(0)) << "the second shape comes first";

    // put() aims the corner of a shape, while the board names the target of the point from which
    // getPosArr() counts. The corner is added to get from one to the other.
    const Vec2 corner = cornerOf(board->getShapes()[1]->getPosArr());
    ASSERT_TRUE(pickUp(1));
    carryTo({5, 5});
    EXPECT_FALSE(held->getGhost()->isVisible());
    letGo();
    // This gives the refused shape time to return to its slot.
    wait(1);
    EXPECT_EQ(dealt(), "xx.") << "another cell was meant";
    put(1, board->getNextShapeArmTpos() + corner);
    wait(0.5f);
    EXPECT_EQ(layer->told, "guide next ");
    // The order "10" asks for slot 1 and then for slot 0, so slot 0 is next.
    EXPECT_EQ(board->getNextShapeOpIdx(), 0);

    // A guide under way is not kept as a saved game, so even this call must leave the key without
    // data.
    board->saveWhenAppTerminate();
    EXPECT_TRUE(CDataJsonSer::_loadData(stateKey, false).is_null());
    put(0, {7, 2});
    wait(3);
    EXPECT_EQ(layer->told, "guide next guided ");
}

TEST_F(FileGame, AGuideThatCannotBeFollowedIsOver) {
    const struct {
        const char *order, *cell;
        std::vector<int> shapes;
    } cases[] = {{"9", "11", {dot(), dot()}},  // no such slot
                 {"2", "11", {dot(), dot()}},  // nothing is dealt there
                 {"0", "xy", {dot(), dot()}},  // no such cell
                 {"0", "11", {9999, dot()}}};  // no such shape
    params.skipGuide = false;
    for (const auto& [order, cell, shapes] : cases) {
        write("group148_catlevel_level7_guide.json", {"1"}, shapes, {{"guide", 1}, {"goal1", "Normal#9"}},
              {{"sBlanks", 1}, {"order", order}, {"spos0", cell}});
        start();
        // With -1 no slot is asked for, and play goes on as in a plain level: the dot in slot 1
        // may be put on a cell of the player's choice.
        EXPECT_EQ(board->getNextShapeOpIdx(), -1) << order << cell;
        put(1, {5, 5});
        EXPECT_EQ(rows()[5], ".....1..") << order << cell;
    }
}

TEST_F(FileGame, ALevelThatWasLeftGoesOnWithoutItsGuide) {
    write("group148_catlevel_level7.json", {"1"}, {dot()}, {{"goal1", "Normal#9"}, {"goal2", "Star#2"}});
    write("group148_catlevel_level7_guide.json", {}, {dot()}, {{"guide", 1}, {"goal1", "Ice#1"}});
    start();
    deal({dot(), dot(), dot()});
    put(0, {3, 3});
    // The saved game has slot 0 used up. That tells the second start from a fresh one, which would
    // not show ".xx".
    board->saveWhenAppTerminate();
    params.skipGuide = false;
    start();
    EXPECT_FALSE(board->isGuiding());
    EXPECT_EQ(dealt(), ".xx");
    // Two stars are still wanted, as in the plain file; the guide's file asks for ice.
    EXPECT_EQ(board->getNum2Goal(eEleStar, false), 2);
}

// The shapes of these levels bring neither bombs nor crowns.
TEST_F(FileGame, BombsAndCrownsComeByThemselvesNowAndThen) {
    params.replay = true;
    for (const auto& [goal, letter] : {std::pair("TimerBomb#5", 'B'), {"SpecialBlock#5", 'S'}}) {
        write("group148_catlevel_level7.json", {}, {dot()}, {{"goal1", goal}});
        int turns = 0, arrived = 0;
        // The loop runs until both outcomes have been seen. If the first game brings a tile,
        // arrived and turns are both 1 and it goes on; a second game without one makes them 1 and
        // 2, and it stops. If a tile came in each game or in none, it would run to 100 and one of
        // the checks below would fail.
        for (; turns < 100 && (arrived == 0 || arrived == turns); ++turns) {
            start();
            // The strategy is reported as done without handing over any shapes, so what put()
            // takes from slot 0 is the board's own deal.
            board->onShapeRefreshEndByStrategy();
            put(0, {3, 3});
            for (const std::string& row : rows())
                arrived += static_cast<int>(std::ranges::count(row, letter));
        }
        EXPECT_GT(arrived, 0) << goal;
        EXPECT_LT(arrived, turns) << goal;
    }
}

// A bomb is due within these six turns, but no tile is plain.
TEST_F(FileGame, OnlyPlainTilesBecomeBombs) {
    write("group148_catlevel_level7.json", {"a", "", "", "", "", "", "", "a"}, {dot()},
          {{"goal1", "TimerBomb#9"}, {"refreshAlg", 2}});
    start();
    // Six dots in row 3 leave two of its columns free, so no line is completed that could change
    // the picture.
    for (int turn = 0; turn < 6; ++turn) {
        deal({dot()});
        put(0, {static_cast<float>(turn), 3});
    }
    EXPECT_EQ(rows()[0] + rows()[7], "a.......a.......");
}

// A crown would be due within these six turns.
TEST_F(FileGame, NoMoreCrownsComeThanTheGoalNeeds) {
    write("group148_catlevel_level7.json", {"S"}, {dot()}, {{"goal1", "SpecialBlock#1"}, {"refreshAlg", 2}});
    start();
    for (int turn = 0; turn < 6; ++turn) {
        deal({dot()});
        put(0, {static_cast<float>(turn), 3});
    }
    // The crown in the drawing already covers the goal of one, so the count must not grow.
    EXPECT_EQ(board->manger<CTileSpecialBlockManger>()->getTileCnt(), 1);
}

// This level always brings a crown when there is none.
TEST_F(FileGame, ACrownInFlightDoesNotReachTheNextGame) {
    write("group148_catlevel_level7.json", {}, {dot()}, {{"goal1", "SpecialBlock#5"}, {"refreshAlg", 3}});
    start();
    board->onShapeRefreshEndByStrategy();
    ASSERT_TRUE(pickUp(0));
    carryTo({7, 7});
    letGo();
    // The flight is awaited frame by frame, for a second at most, because one long wait could miss
    // it and find the crown already landed.
    for (int frame = 0; frame < 60 && params.flyLayer->getChildren().empty(); ++frame) wait(1.0f / 60);
    ASSERT_FALSE(params.flyLayer->getChildren().empty());
    params.replay = true;
    start();
    EXPECT_TRUE(params.flyLayer->getChildren().empty());
    // A flight lasts less than this, so a crown left over from the old game would have landed on
    // the new board by now.
    wait(1);
    EXPECT_EQ(rows(), Rows(8, "........"));
}

TEST_F(FileGame, ACrownThatHasFlownInCanBeCleared) {
    write("group148_catlevel_level7.json", {}, {dot()}, {{"goal1", "SpecialBlock#5"}, {"refreshAlg", 3}});
    start();
    board->onShapeRefreshEndByStrategy();
    put(0, {3, 3});
    wait(1);
    // This is a reference to the manager's own list, not a copy. That is why the same name shows
    // the list empty after the crown has gone; crowns[0] must not be used from then on.
    const std::vector<CVexaTileLv*>& crowns = board->manger<CTileSpecialBlockManger>()->getTiles();
    ASSERT_EQ(crowns.size(), 1u);
    std::set<const CVexaTileLv*> hits;
    board->disappearTileAt(crowns[0]->getCell(), 0, false, hits);
    EXPECT_TRUE(crowns.empty());
}

// The challenge names its shapes by their places in the catalogue. Their cells count for the goal.
TEST_F(FileGame, TheDailyChallengeEndsWithItsShapes) {
    // With these flags level 7 is read from dc_v2_7.json and not from the category's file.
    layer->fromDailyChallenge = true;
    layer->isCatOrTecLevel = false;
    write("dc_v2_7.json", {"1"}, {0, 0}, {{"goal1", "Normal#1"}});
    start();
    EXPECT_EQ(dealt(), "....");
    const int cells = static_cast<int>(_blockShapeslv()->patternsStyle[0].cells.size());
    // The file asks for 1, and the cells of both listed shapes are added to it. If the shape had
    // three cells, the goal would be 1 + 2 * 3 = 7.
    EXPECT_EQ(board->getGoals()[0].second, 1 + 2 * cells);
    deal({0});
    put(0, {2, 2});
    wait(0.2f);
    // One shape is placed, and the game is lost without a second request for shapes.
    EXPECT_EQ(layer->told, "deal lost ");
}
