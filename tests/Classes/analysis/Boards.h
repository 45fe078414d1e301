#pragma once
// Boards and shapes drawn as text for the tests: '#' is a filled cell, everything else an empty one.

#include <random>
#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/ReShapeFunc.h"

inline BoardGrid emptyBoard(int width = 8, int height = 8) {
    return BoardGrid(height, std::vector<int>(width, -1));
}

inline BoardGrid drawn(const std::vector<std::string>& rows) {
    BoardGrid board;
    for (const std::string& row : rows) {
        board.emplace_back();
        for (const char cell : row) board.back().push_back(cell == '#' ? 1 : -1);
    }
    return board;
}

inline BoardGrid randomBoard(std::mt19937& random, double filledShare, int width = 8, int height = 8) {
    BoardGrid board = emptyBoard(width, height);
    for (auto& row : board)
        for (int& cell : row)
            if (std::bernoulli_distribution(filledShare)(random)) cell = 1;
    return board;
}

// Candidates from pictures, such as shapes({{"##", "#."}, {"###"}}).
inline std::vector<Reshape> shapes(const std::vector<std::vector<std::string>>& pictures) {
    std::vector<std::vector<engine::Vec2>> cells;
    for (const auto& picture : pictures) {
        cells.emplace_back();
        for (size_t y = 0; y < picture.size(); ++y)
            for (size_t x = 0; x < picture[y].size(); ++x)
                if (picture[y][x] == '#')
                    cells.back().emplace_back(static_cast<float>(x), static_cast<float>(y));
    }
    return ReShapeFunc::reshapeAllShape(cells);
}

// One of each kind: dots, bars, corners, squares, crosses and a ring.
inline std::vector<Reshape> manyShapes() {
    return shapes({{"#"},
                   {"##"},
                   {"#", "#", "#"},
                   {"#####"},
                   {"########"},
                   {"#.", "##"},
                   {"###", "#..", "#.."},
                   {"##", "##"},
                   {"###", "###", "###"},
                   {".#.", "###", ".#."},
                   {"#.#", "###"},
                   {"###", "#.#", "###"},
                   {"#..", ".#.", "..#"}});
}
