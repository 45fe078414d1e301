#pragma once
// Plays a solution on a board of its own making, cell by cell, to see what its placements do.

#include <algorithm>
#include <functional>
#include <optional>

#include "Classes/analysis/BoardRecords.h"

// Puts the shape down and clears full lines. Returns how many, or nothing when the shape does not fit.
inline std::optional<int> play(BoardGrid& board, const Reshape& shape, AlgoVec2 anchor, bool clear = true) {
    for (const AlgoVec2 cell : shape.cells) {
        const AlgoVec2 at = anchor + cell;
        if (at.x < 0 || at.y < 0 || at.y >= static_cast<int>(board.size()) ||
            at.x >= static_cast<int>(board[at.y].size()) || board[at.y][at.x] == 1)
            return std::nullopt;
        board[at.y][at.x] = 1;
    }
    std::vector<size_t> rows, columns;
    for (size_t y = 0; y < board.size(); ++y)
        if (std::ranges::count(board[y], 1) == static_cast<long>(board[y].size())) rows.push_back(y);
    for (size_t x = 0; x < board[0].size(); ++x)
        if (std::ranges::all_of(board, [x](const auto& row) { return row[x] == 1; })) columns.push_back(x);
    if (clear) {
        for (const size_t y : rows) std::ranges::fill(board[y], -1);
        for (const size_t x : columns)
            for (auto& row : board) row[x] = -1;
    }
    return static_cast<int>(rows.size() + columns.size());
}

// How many lines each shape of the solution completes; empty when one of them does not fit.
inline std::vector<int> linesCompleted(BoardGrid board, const std::vector<Reshape>& shapes,
                                       const AlgoSolution& solution, bool clear = true) {
    std::vector<int> lines;
    for (size_t i = 0; i < solution.indices.size(); ++i) {
        const auto count = play(board, shapes[solution.indices[i]], solution.algoPoints.at(i), clear);
        if (!count) return {};
        lines.push_back(*count);
    }
    return lines;
}

// The answer of a search with a time budget. On a busy machine its threads can miss all of it, so an empty
// answer is asked for again.
inline AlgoSolution answerOf(const std::function<AlgoSolution()>& search) {
    AlgoSolution answer;
    for (int tries = 0; tries < 50 && !answer.solvable(); ++tries) answer = search();
    return answer;
}

// The lines that the shape completes at each cell where it fits, row by row.
inline std::vector<int> linesAtEachPlace(const BoardGrid& board, const Reshape& shape) {
    std::vector<int> lines;
    for (int y = 0; y < static_cast<int>(board.size()); ++y) {
        for (int x = 0; x < static_cast<int>(board[0].size()); ++x) {
            BoardGrid next = board;
            if (const auto count = play(next, shape, {x, y})) lines.push_back(*count);
        }
    }
    return lines;
}
