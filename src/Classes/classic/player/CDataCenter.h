#pragma once
// The player's settings and progress in the classic mode.

#include <map>
#include <string>
#include <vector>

#include "Classes/classic/settings/GameModes.h"
#include "ui/core/CDataJsonSer.h"

struct ModeCfg {
    int boardType = 0;
    int playMode = eGameModeNormal;
    int level = 1;  // that a new player begins with
    std::string icon;
};

// Every setter but the two for colour style and mode stores at once. Who changes a public field calls
// `saveData`.
class CDataCenter : public CDataJsonSer {
public:
    virtual ~CDataCenter() = default;

    void init();  // reads what is stored
    void loadData();
    void saveData();
    void loadPlayingModeInfo();  // after a change of `_playModeIdx`

    // The number of the player's present game, from 1. Null stands for the present mode.
    int getLevel(const ModeCfg* mode = nullptr);
    void setLevel(int level);  // of the present mode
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

    // By number; empty for an unknown one.
    std::string getBoardTypeName(int boardType) const;
    std::string getPlayModeName(int playMode) const;

    float _ss = 1, _js = 1;  // factors for the level mode
    int _playModeIdx = 0;    // of `_modeCfgs`
    int _coins = 10;
    std::vector<ModeCfg> _modeCfgs = {{3, eGameModeNormal, 1, "btnMode2.png"},
                                      {4, eGameModeNormal, 1, "btnMode2.png"}};

    // Start-up takes them from the settings before `init`.
    int _guideLevelCount = 3;
    bool _playGuideLevels = true;  // off: new players begin behind the guide levels
    std::string _dataKey = "block_gameCfg";

private:
    bool _clickHomeTask = false;
    bool _googlePrivacy = true;
    std::map<std::string, int> _openModeIdxDic = {{"0", 1}};
    std::map<std::string, int> _lvlsPlaying;  // by level key
    int _colorStyle = 0;
    const ModeCfg* _curModeCfg = nullptr;
};

inline CDataCenter* g_data = nullptr;  // start-up makes it

bool beAdCanShould();  // new players are offered no advertisements
