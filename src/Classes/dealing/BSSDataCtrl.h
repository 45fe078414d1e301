#pragma once
// Remembers the chaos degree of the board at each deal of the running game, also across restarts. Nobody
// calls `updateEveryWave`, so the report on the average is never sent.

#include <map>
#include <string>
#include <vector>

#include "storage/DataDefault.h"

// The chaos degrees of the running game. They are stored when the app goes to the background.
class BSSDataCtrl : public SS::DataDefault {
public:
    static BSSDataCtrl* getInstance();

    // Notes one deal. `values` holds its wave under "波数" and the chaos degree under "混乱度". Wave 0 begins
    // a new game; a wave that comes twice in a row is noted once.
    void updateEveryWave(const std::map<std::string, int>& values);

    void readData();
    void saveData();
    void toBackground() override { saveData(); }

    std::vector<int> chaosPerWave;  // chaos degree of the board at each deal, 0 to 4095
    int lastWave = 0;

private:
    BSSDataCtrl();
};
