#pragma once
// The chaos degree of the board at each deal of the running game, kept across restarts. Nobody notes deals
// here, so the report on them is never sent.

#include <map>
#include <string>
#include <vector>

#include "storage/DataDefault.h"

// Stored when the app goes to the background.
class BSSDataCtrl : public SS::DataDefault {
public:
    static BSSDataCtrl* getInstance();

    // Notes one deal: "波数" is its wave and "混乱度" the chaos degree. Wave 0 begins a new game; a wave that
    // comes twice in a row is noted once.
    void updateEveryWave(const std::map<std::string, int>& values);

    void readData();
    void saveData();
    void toBackground() override { saveData(); }

    std::vector<int> chaosPerWave;  // 0 to 4095 each
    int lastWave = 0;

private:
    BSSDataCtrl();
};
