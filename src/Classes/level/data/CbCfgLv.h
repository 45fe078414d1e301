#pragma once

#include <map>
#include <string>
#include <vector>

// The fixed settings of the level mode.
struct CbCfgLv {
    // ---- Times in seconds.

    float shakeStagger = 0;  // a shake begins after this many seconds, multiplied by its strength
    float tileShowTime = 0.1f;
    float aniStepTime = 0.2f;
    float shapeScaleTime = 0.1f;
    float shapeBackSpeed = 2000;  // speed of a shape on its way back to the slot, in points a second
    float shapeLiftTime = 0.03f;
    float putMoveTime = 0.1f;
    float tileShowScale = 1;

    // ---- Switches: 0 is off.

    int showTipLayer = 0;
    int autoHint = 0;  // automatic hints are seen only if `showTipLayer` is on, too
    int shapePosAdjust = 1;
    int overAniMode = 2;  // how the end of a game is shown: the `kind` for TrayBoard::playTilesEnd, 1 to 4
    // The direction in which tiles turn grey at the end of a game: an eDir, or -1 for a random one.
    int overAniDir = -1;
    int comboColorChange = 0;

    int autoHintInterval = 180;  // seconds from one automatic hint to the next

    // The name of each element type. Several types can share a name.
    std::map<int, std::string> eleTypeNames = namesOfKinds();
    // For each name, the first element type that has it. This table is filled when the shape catalogue is
    // first used.
    std::map<std::string, int> eleNameTypes;

    // The coins for clearing 0, 1, 2 and more lines at once.
    std::vector<int> multiEraseCoins = {0, 2, 3, 6, 10, 15, 21};

private:
    static std::map<int, std::string> namesOfKinds();
};

CbCfgLv* _block3dLevelConfig();

int getPerLineAddScoreByCntLv(int lines);  // points for each line when this many are cleared at once
inline int scoreOfLines(int lines) {
    return lines * getPerLineAddScoreByCntLv(lines);
}
int getLevelScoreLv(int level);  // returns the score at which a score level ends; score levels count from 1
