#pragma once

#include <map>
#include <string>
#include <vector>

#include "storage/DataDefault.h"

// Keeps the chaos degree of the board at each deal of the running game. The list is stored when the app goes
// to the background. It is empty at present, because the game does not call `updateEveryWave`, which adds the
// entries.
class BSSDataCtrl : public SS::DataDefault {
public:
    static BSSDataCtrl* getInstance();

    // Notes the chaos degree of one deal. `values` holds the number of the deal (its wave) under "波数" and
    // the chaos degree under "混乱度". Wave 0 begins a new game. A second call in a row for the same wave
    // adds nothing.
    void updateEveryWave(const std::map<std::string, int>& values);

    void readData();
    void saveData();
    void toBackground() override { saveData(); }

    std::vector<int> chaosPerWave;  // chaos degree of the board at each deal, 0 to 4095
    int lastWave = 0;

private:
    BSSDataCtrl();
};
