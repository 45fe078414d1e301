/*
 * Checks the game board, which keeps each entity twice: in a table of entities and as a number in
 * a tile map. Stone is an entity that moves without animation. Board builds a board from rows of
 * text, and its rows() turns the table back into text while comparing it with the map, so a test
 * that reads the rows also checks that both agree. The tests cover moving and removing, empty
 * cells, shuffling, falling, scaling, and the pictures drawn behind the board.
 */
#include "Classes/board/CBoard.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "_Lib/BuildSettings.h"
#include "engine/base/Clock.h"
#include "engine/base/ReleasePool.h"
#include "engine/events/Touch.h"
#include "engine/labels/Label.h"
#include "support/QuietBoards.h"
#include "support/Screen.h"

using engine::Vec2;

namespace {

// Takes its new cell at once, as a travelling entity does.
class Stone : public CEntity {
public:
    static Stone* create(CBoard* board, Vec2 cell, int value) {
        return engine::createObject<Stone>(board, cell, value);
    }
    using CEntity::init;
    // This overload would hide the inherited ones, hence the using line above.
    bool init(CBoard* onBoard, Vec2 at, int number) {
        setPosAndBoard(at, onBoard);
        setValue(number);
        return true;
    }
    // Jumps to the cell and never calls the callback. The steps are only added up, so a test can
    // tell how far the board sent the stone.
    void moveTo(Vec2 newCell, int steps, const std::function<void()>&) override {
        moveToInstant(newCell);
        travelled += steps;
    }
    int travelled = 0;
};

// Owns a layer and a board on it. The arrow operator leads to the board itself, so board->x() asks
// the game board and board.x() this helper.
struct Board {
    // One text a row, a digit for an entity of that value.
    explicit Board(const std::vector<std::string>& rows) {
        // The width is taken from the first row, so there must be one, and the others should be as
        // long.
        board->initWithMapCfg({.mapSz = {static_cast<float>(rows[0].size()), static_cast<float>(rows.size())},
                               .tileSz = {20, 20},
                               .defValue = -1,
                               .mapOffset = {},
                               .containerSz = {320, 240},
                               .containerOffset = {}});
        board->setGameLayer(layer, false, true);
        for (size_t y = 0; y < rows.size(); ++y)
            for (size_t x = 0; x < rows[y].size(); ++x)
                if (rows[y][x] != '.') add({static_cast<float>(x), static_cast<float>(y)}, rows[y][x] - '0');
    }

    Stone* add(Vec2 cell, int value) {
        Stone* const stone = Stone::create(board, cell, value);
        // The cell {-1, -1} stands for none given, so the stone goes to the cell it got in init.
        board->insertTile(stone, {-1, -1});
        layer->addChild(stone);
        return stone;
    }

    // What the table holds. The map must say the same.
    std::vector<std::string> rows() const {
        std::vector<std::string> rows(static_cast<size_t>(board->getMap().getMapSz().height));
        // Characters are appended, so the cells of a row have to come from left to right.
        // Returning false lets the walk go on.
        board->eachTile([&](Vec2 cell, CEntity* entity, int line) {
            // An empty cell is -1 in the map, which is the defValue set above.
            EXPECT_EQ(board->getMap().tileGidAt(cell), entity ? entity->getValue() : -1);
            if (entity) {
                EXPECT_EQ(entity->getCell(), cell);
            }
            rows[static_cast<size_t>(line)] += entity ? static_cast<char>('0' + entity->getValue()) : '.';
            return false;
        });
        return rows;
    }

    CBoard* operator->() const { return board; }

    // Declared before the board and so destroyed after it, which lets the board still reach its
    // layer while it goes.
    engine::RefPtr<engine::Node> layer = engine::Node::create();
    engine::RefPtr<CBoard> board = engine::createObject<CBoard>();
};

using Rows = std::vector<std::string>;
using Cells = std::vector<Vec2>;

}  // namespace

TEST(CBoard, KeepsTableAndMapInStep) {
    Board board({"1..", ".2."});
    CEntity* const one = board->tileAt({0, 0});
    EXPECT_EQ(board->tileAt({3, 0}), nullptr);
    EXPECT_EQ(board->tileAtDir({0, 1}, eDirUp), one);
    EXPECT_EQ(one->serialize().dump(), R"({"pos": {"x": 0, "y": 0}, "value": 1})");

    board->moveTileInstant(one, {2, 1});
    EXPECT_EQ(board.rows(), (Rows{"...", ".21"}));
    const Vec2 corner = board->getMap().getMapOffset();
    // Tiles are 20 x 20 and the y axis points up. Column 2 has its centre at 50, and row 1 of two
    // is the lower one with its centre at 10.
    EXPECT_EQ(one->getPosition(), corner + Vec2(50, 10));
    board->changeTileValue(one, 5);
    EXPECT_EQ(board.rows(), (Rows{"...", ".25"}));

    // One that has lost its place takes nothing out.
    Stone* const newcomer = board.add({2, 1}, 7);
    board->removeTile(one);
    EXPECT_EQ(board.rows(), (Rows{"...", ".27"}));
    board->removeTile(newcomer);
    EXPECT_EQ(board.rows(), (Rows{"...", ".2."}));

    const engine::RefPtr<engine::Touch> touch = new engine::Touch(0, corner + Vec2(30, 10));
    touch->release();
    // 30 / 20 gives column 1, and a height of 10 lies in the lower row.
    EXPECT_EQ(board->touchAt(touch), std::pair(Vec2(1, 1), board->tileAt({1, 1})));
    board->removeAllTiles();
    EXPECT_EQ(board.rows(), (Rows{"...", "..."}));
    EXPECT_TRUE(board->beAllBlankPos());
}

TEST(CBoard, LetsGoOfItsEntities) {
    Board board({"1234", "5678"});
    const engine::WeakPtr<CEntity> stone = board->tileAt({0, 0});
    // Shuffling moves the stones about and must not leave a reference behind.
    board->randomBoard(false, true);
    board->removeAllTiles();
    // Newly created objects may be held by the pool until it is drained, and the weak pointer
    // would still find the stone.
    engine::ReleasePool::drain();
    EXPECT_EQ(stone.get(), nullptr);

    board.add({0, 0}, 1);
    // Letting go of the board takes its stones off the layer, though the layer itself lives on.
    board.board.reset();
    EXPECT_TRUE(board.layer->getChildren().empty());
}

TEST(CBoard, TellsEmptyCells) {
    const Board board({"12", "..", "3."});
    EXPECT_EQ(board->blankPosArr(), (Cells{{0, 1}, {1, 1}, {1, 2}}));
    EXPECT_EQ(board->blankPosArr(false, {{1, 1}}), (Cells{{0, 1}, {1, 2}}));
    EXPECT_TRUE(board->isBlankAt(board->randomBlankPos()));
    // The function names the entities to leave out, so the one with value 2 is missing.
    EXPECT_EQ(board->tilesArr(false, [](CEntity* entity) { return entity->getValue() == 2; }),
              (std::vector{board->tileAt({0, 0}), board->tileAt({0, 2})}));
    // Cells are grouped by value, with empty ones under -1. The given cell {1, 1} is skipped.
    EXPECT_EQ(board->gidStatInfo({{1, 1}}),
              (std::map<int, Cells>{{-1, {{0, 1}, {1, 2}}}, {1, {{0, 0}}}, {2, {{1, 0}}}, {3, {{0, 2}}}}));

    const Board full({"1"});
    EXPECT_FALSE(full->hasBlankPos());
    EXPECT_EQ(full->randomBlankPos(), Vec2(-1, -1));
}

TEST(CBoard, ShufflesAlikeWithinASecond) {
    double now = 1000;
    // The source refers to a local variable, so it must be taken back before the test ends.
    engine::Clock::setSource([&now] { return now; });
    const Board board({"........"});
    const Cells first = board->blankPosArr(true);
    // 1000 and 1000.5 lie in the same second and give the same shuffle; 1001.5 does not.
    now += 0.5;
    EXPECT_EQ(board->blankPosArr(true), first);
    EXPECT_NE(first, board->blankPosArr());
    now += 1;
    EXPECT_NE(board->blankPosArr(true), first);
    engine::Clock::setSource(nullptr);
}

TEST(CBoard, LetsEntitiesFall) {
    Board board({"12.", "...", ".3.", "..."});
    // The count is 4 although the stone can fall only three cells. The last argument is a cell not
    // to go beyond, and {-1, -1} sets no limit.
    EXPECT_EQ(board->findFarthestPosition({0, 0}, eDirDown, {-1, -1}).count, 4);
    EXPECT_EQ(board->findFarthestPosition({0, 0}, eDirDown, {0, 2}).farthest, Vec2(0, 2));
    EXPECT_EQ(board->findFarthestPosition({0, 0}, eDirUp, {-1, -1}).next, Vec2(0, -1));

    // Stone 1 falls three cells and stone 3 one. Stone 2 then lands on top of stone 3 after two,
    // so the lower stones of a column have to go first.
    CBoard::Fall fall = board->dealHeavy(eDirDown);
    EXPECT_EQ(board.rows(), (Rows{"...", "...", ".2.", "13."}));
    EXPECT_TRUE(fall.moved);
    EXPECT_EQ(fall.maxSteps, 3);
    EXPECT_EQ(fall.entities.size(), 3u);
    EXPECT_EQ(static_cast<Stone*>(board->tileAt({1, 2}))->travelled, 2);
    fall = board->dealHeavy(eDirDown);
    EXPECT_FALSE(fall.moved);
    EXPECT_TRUE(fall.entities.empty());

    // Whole columns close the gaps towards the left; the first one stays.
    Board columns({"...5.", ".2.4.", ".1.3."});
    // Column 1 moves one step to the left and column 3 two, each keeping its stones in order.
    fall = columns->dealHeavy2(eDirDown, 0, false, eDirLeft);
    EXPECT_EQ(columns.rows(), (Rows{".5...", "24...", "13..."}));
    EXPECT_EQ(fall.maxSteps, 2);
}

TEST(CBoard, DealsItsEntitiesOutAnew) {
    for (const bool instant : {true, false}) {
        Board board({"12.", "3.4"});
        const Cells occupied = board->posInfo().entityCells;
        // With true the stones change places among the occupied cells only. With false just the
        // set of values is checked, as the cells may differ.
        board->randomBoard(true, instant);
        EXPECT_EQ(board->posInfo().entityCells, occupied);
        board->randomBoard(false, instant);
        std::vector<int> values;
        for (const CEntity* entity : board->tilesArr()) values.push_back(entity->getValue());
        std::ranges::sort(values);
        EXPECT_EQ(values, (std::vector{1, 2, 3, 4}));
        // Called for the checks inside it; the text is not needed.
        board.rows();
    }
}

TEST(CBoard, FitsItsContainer) {
    const Board board({"....", "...."});  // 80 x 40 in 320 x 240
    // The width allows 320 / 80 = 4 and the height 240 / 40 = 6. Each call scales the layer anew,
    // so the scale of the last one stays.
    EXPECT_EQ(board->autoScaleGameLayer(1, 0), 4);
    EXPECT_EQ(board->autoScaleGameLayer(2, 0), 6);
    EXPECT_EQ(board->autoScaleGameLayer(0, 40), 2);
    EXPECT_EQ(board.layer->getScale(), 2);
}

TEST(CBoard, DrawsPicturesBehindEmptyCells) {
    Screen screen;
    // GAME_DATA must be set, since a path cannot be made from a null pointer.
    const std::filesystem::path folder = std::getenv("GAME_DATA");
    std::filesystem::create_directories(folder);
    const std::string picture = folder / "dot.png";
    engine::Image dot;
    dot.init(16, 16, std::vector<uint8_t>(16 * 16 * 4, 255).data(), false);
    ASSERT_TRUE(dot.save(picture));

    Board board({"1..", "..."});
    screen.scene->addChild(board.layer);
    Cells cells;
    std::vector<int> turns;
    board->createBkSpritesCross(
        picture, {picture, ""},
        [&](engine::Sprite* sprite, Vec2 cell, int index) {
            EXPECT_EQ(sprite->getPosition(), board->position(cell, eAnchorCenter));
            cells.push_back(cell);
            turns.push_back(index);
        },
        0);
    // These are the empty cells with an even x + y. The cell {0, 0} is even too but holds an
    // entity, and the odd cells get no sprite and no callback.
    EXPECT_EQ(cells, (Cells{{2, 0}, {1, 1}}));
    EXPECT_EQ(turns, (std::vector{0, 0}));

    EXPECT_EQ(board->createBoardBk("", 0, false, 0), nullptr);
    // The middle of a board of 60 x 40.
    EXPECT_EQ(board->createBoardBk(picture, 0, false, 0)->getPosition(),
              board->getMap().getMapOffset() + Vec2(30, 20));
    board->tileAt({0, 0})->setSpriteImg(picture);
    EXPECT_EQ(board->tileAt({0, 0})->getSprite()->getParent(), board->tileAt({0, 0}));
}

TEST(CBoard, ShowsItsGridWhileDebugging) {
    Screen screen;
    // A global switch, turned off before the boards are set up and on again below, so that other
    // tests do not see the change.
    g_release = false;
    // Holds the boards until the picture is compared; without a reference they could be gone
    // before the screen is drawn.
    std::vector<engine::RefPtr<CBoard>> boards;
    for (const int orientation : {eMapOrth, eMapHexCol, eMapIso, eMapHexRow}) {
        engine::Node* const layer = engine::Node::create();
        // Spreads the boards over two columns and two rows by the number of the orientation.
        // Number 3, for example, lands at 170, 130.
        layer->setPosition(10.f + 160 * (orientation % 2), 10.f + 120 * (orientation / 2));
        layer->setContentSize({140, 100});
        screen.scene->addChild(layer);
        boards.emplace_back(engine::createObject<CBoard>());
        boards.back()->initWithMapCfg({.mapSz = {4, 3},
                                       .tileSz = {32, 28},
                                       .mapOrientation = orientation,
                                       .mapOffset = {},
                                       .containerSz = {140, 100},
                                       .containerOffset = {}});
        boards.back()->setGameLayer(layer, true, false);
    }
    g_release = true;
    screen.show();
    EXPECT_TRUE(screen.looksLike("grids"));
}
