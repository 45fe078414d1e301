#pragma once

#include "Classes/level/tiles/CTileMyBlock.h"
#include "ui/core/QCoreLayer.h"

// A bomb counts down at the end of each turn. When it explodes, it also hits the tiles around it.
class CTileBomb : public CTileMyBlock {
public:
    CTileBomb(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool bombStepDec();  // counts down by one; true: the bomb explodes
    void on2dTileErase() override;
    int getPhase() const override { return _bombCount; }
    void setPhase(int count) override;

    // Whether an explosion has hit this bomb. Such a bomb disappears without counting for a goal.
    virtual bool getDisappearByBombed() const { return _disappearByBombed; }
    virtual void setDisappearByBombed(bool bombed) { _disappearByBombed = bombed; }

private:
    void showCount();
    void play(const std::string& timeline);
    void showBlast();

    int _bombCount = 5;
    QCoreLayer* _bombLayer = nullptr;  // shows the bomb; a child of this tile
    bool _disappearByBombed = false;
};
