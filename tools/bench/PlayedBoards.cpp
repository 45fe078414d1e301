#include "PlayedBoards.h"

#include <bit>
#include <cstdint>
#include <random>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/ReShapeFunc.h"
#include "players/Board.h"

namespace {

// Returns the shapes that are dealt. In `drawings`, a shape has a number for each of its rows. The bits of
// the number are the cells of the row, and the lowest bit is the leftmost cell.
Shapes candidates() {
    const std::vector<std::vector<int>> drawings = {
        {1},          {3},       {1, 1},          {7},       {1, 1, 1}, {15},
        {1, 1, 1, 1}, {31},      {1, 1, 1, 1, 1}, {3, 3},    {7, 7},    {3, 3, 3},
        {7, 7, 7},    {1, 3},    {2, 3},          {3, 1},    {3, 2},    {1, 7},
        {4, 7},       {7, 1},    {7, 4},          {1, 1, 3}, {2, 2, 3}, {3, 1, 1},
        {3, 2, 2},    {2, 7},    {7, 2},          {1, 3, 1}, {2, 3, 2}, {3, 6},
        {6, 3},       {1, 3, 2}, {2, 3, 1},       {1, 1, 7}, {7, 1, 1}, {1, 2},
        {2, 1}};
    std::vector<std::vector<engine::Vec2>> shapes;
    for (const std::vector<int>& rows : drawings) {
        shapes.emplace_back();
        for (size_t y = 0; y < rows.size(); ++y)
            for (int x = 0; x < 5; ++x)
                if (rows[y] >> x & 1) shapes.back().emplace_back(x, y);
    }
    return ReShapeFunc::reshapeAllShape(shapes);
}

// Plays games in which random shapes are put anywhere, and returns the last board of each. Each game has
// three moves more than the one before, but ends early if a shape finds no room.
std::vector<BoardGrid> playedBoards() {
    std::mt19937 random(1);
    std::vector<BoardGrid> boards;
    for (int moves = 0; moves < 36; moves += 3) {
        uint64_t board = 0;
        for (int move = 0; move < moves; ++move) {
            const board64::Shape shape(shapes()[random() % shapes().size()]);
            uint64_t anchors = shape.anchors(board);
            if (!anchors) break;
            for (auto skipped = random() % std::popcount(anchors); skipped > 0; --skipped)
                anchors &= anchors - 1;
            board = board64::cleared(board | shape.at(std::countr_zero(anchors)));
        }
        boards.push_back(Board(board).grid());
    }
    return boards;
}

std::vector<Triple> randomTriples(int count) {
    std::mt19937 random(2);
    std::vector<Triple> triples(count);
    for (Triple& triple : triples)
        for (int i = 0; i < 3; ++i) triple.push_back(static_cast<int>(random() % shapes().size()));
    return triples;
}

}  // namespace

const Shapes& shapes() {
    static const Shapes all = candidates();
    return all;
}

const std::vector<BoardGrid>& boards() {
    static const std::vector<BoardGrid> all = playedBoards();
    return all;
}

const std::vector<Triple>& triples() {
    static const std::vector<Triple> all = randomTriples(100);
    return all;
}
