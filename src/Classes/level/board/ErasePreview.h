#pragma once
// Which lines of a level's board clear.

#include "Classes/board/EraseLines.h"

class CVexaBoardLv;

struct EraseObjLv : EraseLine {  // without cells that are not seen
    bool magnetLine = false;     // two magnets clear it
    bool full = false;
    std::vector<engine::Vec2> magnets;
};

using ErasePreview = EraseLines<EraseObjLv>;

// Once the cells hold such elements, one for each. They may hold their tiles already, or not yet.
ErasePreview findErasePreview(const CVexaBoardLv& board, const std::vector<engine::Vec2>& cells,
                              const std::vector<int>& types);
