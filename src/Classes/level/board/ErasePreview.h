#pragma once
// Which lines of a level's board clear.

#include "Classes/board/EraseLines.h"

class CVexaBoardLv;

struct EraseObjLv : EraseLine {  // `lineCells` leaves out tiles that are not seen
    bool magnetLine = false;     // two magnets clear the line, full or not
    bool full = false;
    std::vector<engine::Vec2> magnets;
};

using ErasePreview = EraseLines<EraseObjLv>;

// Returns the lines that clear once the cells hold these element types, one for each cell. The cells may
// already hold their tiles.
ErasePreview findErasePreview(const CVexaBoardLv& board, const std::vector<engine::Vec2>& cells,
                              const std::vector<int>& types);
