#pragma once
// Turns placements back into the candidates' own coordinates, and keeps boards in text files.

#include <string>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DataProcess {
    // Makes every placement the translation that moves the candidate's cells, as they were handed in, onto
    // the board, and appends the placements to `points`.
    static void processPointOffset(const std::vector<Reshape>& shapes, AlgoSolution& solution);

    // A row is a line of numbers, each followed by a space; an empty line ends a board.
    static void saveAllBoardToFile(const std::string& path, const std::vector<BoardGrid>& boards);
    static void loadAllBoardFromFile(const std::string& path, std::vector<BoardGrid>& boards);
    // Takes every line as a row of one board, empty lines as well.
    static void loadOneBoardFromFile(const std::string& path, BoardGrid& board);
};
