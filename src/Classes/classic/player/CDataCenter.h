#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/classic/settings/GameModes.h"
#include "ui/core/CDataJsonSer.h"

struct ModeCfg {
    int boardType = 0;
    int playMode = eGameModeNormal;
    int level = 1;  // the number of a new player's first game
    std::string icon;
};

// Holds the player's settings and progress in the classic mode. Setters store the new value at once, except
// those for colour style and mode. Whoever changes a public field must call `saveData`.
class CDataCenter : public CDataJsonSer {
public:
    virtual ~CDataCenter() = default;

    void init();  // reads the stored settings and progress
    void loadData();
    void saveData();
    // Makes the mode with the index `_playModeIdx` the present one; call this after changing the index.
    void loadPlayingModeInfo();

    // Returns the number of the player's game in this mode, from 1. After a game has ended or was left, this
    // is the number of the next one. Null stands for the present mode.
    int getLevel(const ModeCfg* mode = nullptr);
    void setLevel(int level);  // sets the number of the player's game in the present mode
    std::string getLevelKey(const ModeCfg* mode) const;

    virtual int getColorStyle() const { return _colorStyle; }
    virtual void setColorStyle(int style) { _colorStyle = style; }
    virtual const ModeCfg* getCurModeCfg() const { return _curModeCfg; }
    virtual void setCurModeCfg(const ModeCfg* mode) { _curModeCfg = mode; }

    bool isClickHomeTask() const { return _clickHomeTask; }
    void enableClickHomeTask();
    void finishClickHomeTask();
    bool isGooglePrivacyEnable() const { return _googlePrivacy; }
    void changeGooglePrivacy();

    // Returns the name of a board type, or an empty text for an unknown number.
    std::string getBoardTypeName(int boardType) const;
    // Returns the name of a mode, or an empty text for an unknown number.
    std::string getPlayModeName(int playMode) const;

    // Factors for the goals of the level mode: `_ss` for scores, `_js` for all others.
    float _ss = 1, _js = 1;
    int _playModeIdx = 0;  // index of the present mode in `_modeCfgs`
    int _coins = 10;
    std::vector<ModeCfg> _modeCfgs = {{3, eGameModeNormal, 1, "btnMode2.png"},
                                      {4, eGameModeNormal, 1, "btnMode2.png"}};

    // ---- Fields that start-up sets from the game's settings before it calls `init`.

    int _guideLevelCount = 3;
    bool _playGuideLevels = true;  // whether new players first play the guide levels
    std::string _dataKey = "block_gameCfg";

private:
    bool _clickHomeTask = false;
    bool _googlePrivacy = true;
    std::map<std::string, int> _openModeIdxDic = {{"0", 1}};
    // The number of the player's game in each mode; `getLevelKey` makes the keys.
    std::map<std::string, int> _lvlsPlaying;
    int _colorStyle = 0;
    const ModeCfg* _curModeCfg = nullptr;
};

inline CDataCenter* g_data = nullptr;  // the player's settings and progress; made at start-up

bool beAdCanShould();  // returns whether to offer advertisements to this player; new players get no offers
