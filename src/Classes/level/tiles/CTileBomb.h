#pragma once
// Counts down at the end of each turn, and then takes the tiles around it along.

#include "Classes/level/tiles/CTileMyBlock.h"
#include "ui/core/QCoreLayer.h"

class CTileBomb : public CTileMyBlock {
public:
    CTileBomb(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool bombStepDec();  // true: it explodes
    void on2dTileErase() override;
    int getPhase() const override { return _bombCount; }
    void setPhase(int count) override;

    // Another bomb hit it: it goes without counting for a goal.
    virtual bool getDisappearByBombed() const { return _disappearByBombed; }
    virtual void setDisappearByBombed(bool bombed) { _disappearByBombed = bombed; }

private:
    void showCount();
    void play(const std::string& timeline);
    void showBlast();

    int _bombCount = 5;
    QCoreLayer* _bombLayer = nullptr;  // a child
    bool _disappearByBombed = false;
};
