#pragma once
// Turns placements back into the candidates' own coordinates, and keeps boards in text files.

#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DataProcess {
    // Turns every placement from the cell of the shape's corner into what must be added to the candidate's
    // cells, as they were handed in, to put them there. Then appends the placements to `points`.
    static void processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution);

    // Writes each row of a board as a line of numbers with a space after each. An empty line ends a board.
    static void saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards);
    // Appends the boards of a file that was written by saveAllBoardToFile.
    static void loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards);
    // Appends every line of the file as a row of one board, empty lines too.
    static void loadOneBoardFromFile(const std::string& path, BoardGrid& board);
};
