/*
 * Tests a board whose entities may each fill several cells. The fixture makes an empty board of 5
 * by 5 cells, a Block enters it on construction, and gids() draws the value layer, top row first,
 * so that moves, falls and removals can be compared as text.
 */
#include "Classes/level/board/CBoardNN.h"

#include <gtest/gtest.h>

using engine::Vec2;
using Cells = std::vector<Vec2>;

namespace {

class Block : public CEntityNN {
public:
    Block(CBoardNN* board, const Cells& cells, int kind) {
        // insertTile() gets nothing but the entity, so its cells and value have to be set before
        // that call.
        setPosAndBoard(cells, board);
        setValue(kind);
        autorelease();
        board->insertTile(this);
    }
};

class Blocks : public testing::Test {
protected:
    Blocks() {
        MapCfgKernal layout;
        layout.mapSz = {5, 5};
        layout.tileSz = {10, 10};
        layout.defValue = -1;
        board->initWithMapCfg(layout);
    }
    std::string gids() const {
        std::string text;
        for (const auto& row : board->getMap().getGidLayer()) {
            for (const int value : row) text += value < 0 ? "." : std::to_string(value);
            text += ' ';
        }
        return text;
    }
    engine::RefPtr<CBoardNN> board = [] {
        auto* const made = new CBoardNN;
        made->autorelease();
        return made;
    }();
};

}  // namespace

TEST_F(Blocks, ALargeEntityStandsInAllItsCells) {
    auto* const large = new Block(board, {{1, 1}, {1, 2}}, 7);
    EXPECT_EQ(board->tileAt({1, 2}), large);
    // The board keeps one entry for each cell, so a single entity of two cells counts twice here.
    EXPECT_EQ(board->posInfo().entities.size(), 2u);
    EXPECT_EQ(gids(), "..... .7... .7... ..... ..... ");
    EXPECT_EQ(CEntityNN::getDLTpos(large->getCells()), Vec2(1, 2));
    EXPECT_EQ(large->serialize().dump(), R"({"poses": [{"x": 1, "y": 1}, {"x": 1, "y": 2}], "value": 7})");

    board->changeTileValue(large, 8);
    // The target is meant for the cell that getDLTpos() names: (1, 2) goes to (3, 4), a shift of
    // (2, 2), which takes (1, 1) to (3, 3).
    board->moveTileInstant(large, {3, 4});
    EXPECT_EQ(gids(), "..... ..... ..... ...8. ...8. ");
    EXPECT_EQ(large->getCells(), (Cells{{3, 3}, {3, 4}}));
    // Column 3 has its middle at 3 * 10 + 5 = 35. Height is counted from the bottom: the two
    // lowest rows reach from 0 to 20, so their middle is 10.
    EXPECT_EQ(large->getPosition(), Vec2(35, 10));

    board->removeTile(large);
    EXPECT_TRUE(board->beAllBlankPos());
}

TEST_F(Blocks, WhatStandsElsewhereIsNotRemoved) {
    auto* const below = new Block(board, {{0, 0}, {1, 0}}, 1);
    new Block(board, {{0, 0}}, 2);
    // The second block has taken (0, 0), so removing the first one changes nothing, not even its
    // other cell (1, 0).
    board->removeTile(below);
    EXPECT_EQ(gids().substr(0, 5), "21...");
}

TEST_F(Blocks, EntitiesFallOntoEachOther) {
    new Block(board, {{2, 0}}, 1);
    new Block(board, {{2, 3}}, 2);
    const CBoard::Fall fall = board->dealHeavy(eDirDown);
    EXPECT_EQ(gids(), "..... ..... ..... ..1.. ..2.. ");
    // The upper block drops from row 0 to row 3, the lower one only from row 3 to row 4, and the
    // longer way counts.
    EXPECT_EQ(fall.maxSteps, 3);
    EXPECT_FALSE(board->dealHeavy(eDirDown).moved);
}
