#pragma once
// The fixed settings of the level mode.

#include <map>
#include <string>
#include <vector>

struct CbCfgLv {
    // ---- Times in seconds.
    float shakeStagger = 0;  // of tiles that are pushed, for each step that they are away
    float tileShowTime = 0.1f;
    float aniStepTime = 0.2f;
    float shapeScaleTime = 0.1f;
    float shapeBackSpeed = 2000;  // points a second
    float shapeLiftTime = 0.03f;
    float putMoveTime = 0.1f;
    float tileShowScale = 1;

    // ---- Switches: 0 is off.
    int showTipLayer = 0;
    int autoHint = 0;
    int shapePosAdjust = 1;
    int overAniMode = 2;  // 1 to 4
    int overAniDir = -1;  // an eDir; -1 draws one
    int comboColorChange = 0;

    int autoHintInterval = 180;

    // Several types can share a name, which then stands for the first of them. The shape catalogue fills the
    // second table when it is first used.
    std::map<int, std::string> eleTypeNames = namesOfKinds();
    std::map<std::string, int> eleNameTypes;

    std::vector<int> multiEraseCoins = {0, 2, 3, 6, 10, 15, 21};  // by lines cleared at once

private:
    static std::map<int, std::string> namesOfKinds();
};

CbCfgLv* _block3dLevelConfig();

int getPerLineAddScoreByCntLv(int lines);  // for each of so many lines at once
inline int scoreOfLines(int lines) {
    return lines * getPerLineAddScoreByCntLv(lines);
}
int getLevelScoreLv(int level);  // the score that leads to a score level, from 1
