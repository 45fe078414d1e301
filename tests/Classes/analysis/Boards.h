#pragma once
// Boards and shapes drawn as text: rows are divided by '/', '#' is a filled cell.

#include <random>
#include <string>

#include "Classes/analysis/ReShapeFunc.h"

inline BoardGrid emptyBoard(int width = 8, int height = 8) {
    return BoardGrid(height, std::vector<int>(width, -1));
}

inline BoardGrid drawnBoard(const std::string& drawing) {
    BoardGrid board(1);
    for (const char cell : drawing) {
        if (cell == '/')
            board.emplace_back();
        else
            board.back().push_back(cell == '#' ? 1 : -1);
    }
    return board;
}

inline std::vector<Reshape> drawnShapes(const std::vector<std::string>& drawings) {
    std::vector<std::vector<engine::Vec2>> shapes;
    for (const std::string& drawing : drawings) {
        const BoardGrid cells = drawnBoard(drawing);
        shapes.emplace_back();
        for (size_t y = 0; y < cells.size(); ++y)
            for (size_t x = 0; x < cells[y].size(); ++x)
                if (cells[y][x] == 1) shapes.back().emplace_back(x, y);
    }
    return ReShapeFunc::reshapeAllShape(shapes);
}

// A board as it may stand in a game: about this share of the cells filled, and no full line.
inline BoardGrid randomBoard(std::mt19937& random, double share, int side = 8) {
    BoardGrid board(side, std::vector<int>(side, -1));
    for (auto& row : board)
        for (int& cell : row) cell = std::bernoulli_distribution(share)(random) ? 1 : -1;
    for (int i = 0; i < side; ++i) board[i][(i * 7 + 1) % side] = -1;
    return board;
}

// One of each kind: dots, bars, corners, squares, crosses and a ring.
inline std::vector<Reshape> manyShapes() {
    return drawnShapes({"#", "##", "#/#/#", "#####", "########", "#./##", "###/#../#..", "##/##",
                        "###/###/###", ".#./###/.#.", "#.#/###", "###/#.#/###", "#../.#./..#"});
}

// Sets the size of the board under analysis. Its end sets 8 x 8 cells again.
struct BoardSize {
    explicit BoardSize(int side) { use(side); }
    ~BoardSize() { use(8); }
    static void use(int side) {
        BOARD_X = BOARD_Y = side;
        generateCodeMask(side, side);
    }
};
