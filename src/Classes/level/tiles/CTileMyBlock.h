#pragma once
// Special tiles of one cell, which fly to their goal when they are cleared.

#include "Classes/level/tiles/CTileBasic.h"

class CTileMyBlock : public CTileBasic {
public:
    using CTileBasic::CTileBasic;

    bool chgStatus(eTileStatusLv /*newStatus*/) override { return false; }
    void on2dTileErase() override;
    void on3dTileErase() override { on2dTileErase(); }

    virtual int getFinishCellType() { return getValue(); }  // the goal that it counts for
};

class CTileStar : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};

// Two on one line clear it, full or not.
class CTileMagnet : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};

class CTileSpecialBlock : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;
};
