#pragma once

#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Converts placements from the form that searches use to the form that screens need. Also saves boards to
// text files and loads them.
struct DataProcess {
    // Replaces each entry of `algoPoints`, the cell of a shape's top left corner, by the offset that moves
    // the candidate's original cells there. Also appends these offsets to `points`.
    static void processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution);

    // Writes each row of a board as a line of numbers, each followed by a space. An empty line ends a board.
    static void saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards);
    // Appends the boards of a file that was written by saveAllBoardToFile.
    static void loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards);
    // Appends every line of the file to the board as a row, even empty lines.
    static void loadOneBoardFromFile(const std::string& path, BoardGrid& board);
};
