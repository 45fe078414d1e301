#pragma once
// The levels to play, and how far the player is.

#include <memory>
#include <string>
#include <vector>

#include "Classes/level/Block3dLevelDelegate.h"
#include "_Lib/LibTime.h"

class MirvaneDirector : public Block3dLevelDelegate {
public:
    static std::shared_ptr<MirvaneDirector> create() { return std::make_shared<MirvaneDirector>(); }

    void setThemeFile(const std::string& path);
    void setConfigFile(const std::string& path, bool useFile);  // else the theme's list
    void setGroup(int group);                                   // of the player, for reports

    std::string getRootFile() const;
    std::string getNowLevelFile() const;
    int getNowLevelID();  // from 1
    int getLevelCount() const;

    bool isAllFinish() const;
    bool isFirstFinish() const;  // the last level was won, and the level list has not been seen since
    void setFirstFinish();       // now it has
    LibTime getDeltaBy7();       // until the next levels

    int getReplayCount(int level) const;
    int triggerReplayCount(int level);  // the new count

    void onEvent_blockFinish(int level, int step, int score) override;

    // What the player has found already.
    bool _clickBackToHomeTask = false, _clickEnterListTask = false, _clickSetTask = false;

private:
    int level = 1;
};
