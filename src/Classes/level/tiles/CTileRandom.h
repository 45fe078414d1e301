#pragma once

#include <cassert>

#include "Classes/level/tiles/CTileMyBlock.h"

// A tile that leaves another tile behind when it is cleared.
class CTileRandom : public CTileMyBlock {
public:
    using CTileMyBlock::CTileMyBlock;

    void on2dTileErase() override;

    // The names of the elements that the tile can leave behind. There must be at least one.
    virtual std::vector<std::string> getRandomTypesVec() const { return _randomTypes; }
    virtual void setRandomTypesVec(const std::vector<std::string>& names) {
        assert(!names.empty());
        _randomTypes = names;
    }

private:
    std::vector<std::string> _randomTypes = {"Normal",    "Star",         "Magnet", "ColorChange",
                                             "TimerBomb", "SpecialBlock", "solid"};
};
