#pragma once

#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "lumora/zintra/BehaviacFileManager.h"
#include "lumora/zintra/ZintraErrorInfo.h"

// What the visual-logic trees of all scene files share: their clock, the global variables, and how they find
// their files and steps.
class BTManger : public engine::Ref {
public:
    // Returns the instance. The first call makes it; before that, no tree can run.
    static BTManger* getInstance();

    // Starts the trees' clock, which counts frames and seconds. To be called when the game starts: until
    // then, trees that wait for a time go on waiting.
    void startGame();
    void update(float seconds);
    void updateTime(float seconds);  // sets the trees' clock to the present time, without counting a frame

    // Sets a global variable. It lasts until the program ends.
    void setGlobalDataVar(const std::string& name, const std::string& value) { variables_[name] = value; }
    std::string getGlobalDataVar(const std::string& name, ZintraErrorInfo& error) const;

private:
    BTManger();

    behaviac::BehaviacFileManager files_;
    int frame_ = 0;
    double start_ = 0;
    std::map<std::string, std::string> variables_;
};
