/*
 * Turns the corner cells of a placement into offsets, and keeps boards in text files as rows of
 * numbers. The loaders add to what the caller's list already holds, and a file that cannot be
 * opened adds nothing.
 */
#include "Classes/analysis/DataProcess.h"

#include <fstream>
#include <sstream>

namespace {

// Returns the numbers of a line, up to the first word that is not a number.
std::vector<int> readRow(const std::string& line) {
    std::istringstream numbers(line);
    std::vector<int> row;
    for (int value; numbers >> value;) row.push_back(value);
    return row;
}

}  // namespace

void DataProcess::processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution) {
    // The cells are overwritten in place, so a second call would subtract the offsets again. Each
    // cell needs an entry in `indices`.
    for (size_t i = 0; i < solution.algoPoints.size(); ++i)
        solution.algoPoints[i] = solution.algoPoints[i] - shapes[solution.indices[i]].offset;
    solution.convAlgoToVec2();
}

void DataProcess::saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards) {
    std::ofstream file(path);
    for (const BoardGrid& board : boards) {
        for (const std::vector<int>& row : board) {
            for (const int cell : row) file << cell << ' ';
            file << '\n';
        }
        file << '\n';
    }
}

void DataProcess::loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards) {
    std::ifstream file(path);
    BoardGrid board;
    const auto finish = [&] {
        // Several empty lines in a row add no empty boards.
        if (!board.empty()) boards.push_back(std::move(board));
        // After the move the content of `board` is unspecified, so it is cleared before new rows
        // go in.
        board.clear();
    };
    for (std::string line; std::getline(file, line);) {
        if (line.empty())
            finish();
        else
            board.push_back(readRow(line));
    }
    // Keeps the last board when no empty line follows it.
    finish();
}

void DataProcess::loadOneBoardFromFile(const std::string& path, BoardGrid& board) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) board.push_back(readRow(line));
}
