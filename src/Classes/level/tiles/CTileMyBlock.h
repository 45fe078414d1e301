#pragma once
// Special tiles of one cell, which fly to their goal when they are cleared.

#include "Classes/level/tiles/CTileBasic.h"

class CTileMyBlock : public CTileBasic {
public:
    using CTileBasic::CTileBasic;

    bool chgStatus(eTileStatusLv /*newStatus*/) override { return false; }
    void on2dTileErase() override;
    void on3dTileErase() override { on2dTileErase(); }

    // Returns the element type whose goal the tile counts for.
    virtual int getFinishCellType() { return getValue(); }
};

class CTileStar : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};

// A magnet. Two of them on one line clear that line, even if it is not full.
class CTileMagnet : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};

class CTileSpecialBlock : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};
