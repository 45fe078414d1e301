#pragma once
// The levels to play, and how far the player is.

#include <memory>
#include <string>

#include "Classes/level/Block3dLevelDelegate.h"

class MirvaneDirector : public Block3dLevelDelegate {
public:
    static std::shared_ptr<MirvaneDirector> create() { return std::make_shared<MirvaneDirector>(); }

    void setThemeFile(const std::string& path);
    void setConfigFile(const std::string& path, bool useFile);  // else the theme's list
    void setGroup(int group);                                   // of the player, for reports

    std::string getRootFile() const;
    std::string getNowLevelFile() const;
    int getNowLevelID();  // from 1

    int getReplayCount(int level) const;
    int triggerReplayCount(int level);  // the new count
};
