#pragma once

#include "ui/core/CDataJsonSer.h"

// Stores the player's best score in the level mode.
class CDataCenterLv : public CDataJsonSer {
public:
    void init() { loadData(); }
    void loadData();
    void saveData() const;

    int getBestScore() const { return bestScore; }
    void setBestScore(int score);  // sets the best score and stores it

private:
    int bestScore = 0;
};

CDataCenterLv* _block3dLevelData();
