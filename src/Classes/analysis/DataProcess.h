#pragma once
// Converts the placements that a search has found for the screens. Also saves boards to text files and loads
// them.

#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DataProcess {
    // Converts every placement in `algoPoints`. Before, it is the cell of the shape's top left corner;
    // afterwards, it is what must be added to the candidate's original cells to put them there. Then appends
    // the placements to `points`.
    static void processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution);

    // Writes each row of a board as a line of numbers with a space after each. An empty line ends a board.
    static void saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards);
    // Appends the boards of a file that was written by saveAllBoardToFile.
    static void loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards);
    // Appends every line of the file to the board as a row, even empty lines.
    static void loadOneBoardFromFile(const std::string& path, BoardGrid& board);
};
