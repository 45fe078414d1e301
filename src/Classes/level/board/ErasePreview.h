#pragma once

#include "Classes/board/EraseLines.h"

class CVexaBoardLv;

// A line that is cleared. Hidden tiles are left out of its `lineCells`.
struct EraseObjLv : EraseLine {
    bool magnetLine = false;  // whether two magnets clear the line, even if it is not full
    bool full = false;
    std::vector<engine::Vec2> magnets;
};

using ErasePreview = EraseLines<EraseObjLv>;

// Returns the lines that are cleared when `cells` are filled. `types` has the element type that comes into
// each cell. The cells may already hold these tiles.
ErasePreview findErasePreview(const CVexaBoardLv& board, const std::vector<engine::Vec2>& cells,
                              const std::vector<int>& types);
