#pragma once
// Converts placements from the form that searches use to the form that screens need. Also saves boards to
// text files and loads them.

#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DataProcess {
    // Converts every placement in `algoPoints` from the cell of the shape's top left corner to the offset
    // that moves the candidate's original cells to the board. Then appends the placements to `points`.
    static void processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution);

    // Writes each row of a board as a line of numbers, each followed by a space. An empty line ends a board.
    static void saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards);
    // Appends the boards of a file that was written by saveAllBoardToFile.
    static void loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards);
    // Appends every line of the file to the board as a row, even empty lines.
    static void loadOneBoardFromFile(const std::string& path, BoardGrid& board);
};
