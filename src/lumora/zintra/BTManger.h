#pragma once
// What the visual-logic trees of all scene files share: their clock, the global variables, the way to their
// files and what they can do.

#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "lumora/zintra/BehaviacFileManager.h"
#include "lumora/zintra/ZintraErrorInfo.h"

class BTManger : public engine::Ref {
public:
    static BTManger* getInstance();  // made on first use; no tree runs before

    // The game calls it as it starts: frames and seconds are counted from here on, and waits of trees end.
    void startGame();
    void update(float seconds);
    void updateTime(float seconds);  // the same without counting a frame

    // Last until the program ends.
    void setGlobalDataVar(const std::string& name, const std::string& value) { variables_[name] = value; }
    std::string getGlobalDataVar(const std::string& name, ZintraErrorInfo& error) const;

private:
    BTManger();

    behaviac::BehaviacFileManager files_;
    int frame_ = 0;
    double start_ = 0;
    std::map<std::string, std::string> variables_;
};
