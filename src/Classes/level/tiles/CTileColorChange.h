#pragma once

#include "Classes/level/tiles/CTileMyBlock.h"
#include "engine/drawing/Animation.h"

// A tile that takes a random colour at the end of each turn. It counts for the goal of its present colour.
class CTileColorChange : public CTileMyBlock {
public:
    CTileColorChange(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    void switchStatus();
    int getFinishCellType() override { return _finishCellType; }
    int getPhase() const override { return _finishCellType; }
    void setPhase(int color) override;

    virtual std::vector<eEleTypeLv> getColorTypeArr() const { return _colorTypes; }
    virtual void setColorTypeArr(const std::vector<eEleTypeLv>& types) { _colorTypes = types; }

private:
    void takeColor(int color);

    engine::Sprite* _changeSprite = nullptr;  // shows the changing colours; a child of this tile
    engine::RefPtr<engine::Animation> _changeOnceAni, _changeRepeatAni;
    int _finishCellType = eEleNone;  // the colour that the tile counts as; none until the first change
    std::vector<eEleTypeLv> _colorTypes;
};
