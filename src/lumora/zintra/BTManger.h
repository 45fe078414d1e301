#pragma once
// What the visual-logic trees of all scene files share: their clock, the global variables and the way to
// their files.

#include <map>
#include <string>

#include "engine/base/Ref.h"

class BTManger : public engine::Ref {
public:
    static BTManger* getInstance();  // made on first use; trees find no files before

    // Frames and seconds are counted from here on.
    void startGame();
    void update(float seconds);

    // Last until the program ends.
    void setGlobalDataVar(const std::string& name, const std::string& value) { variables_[name] = value; }
    std::string getGlobalDataVar(const std::string& name) const;  // empty for an unknown name

private:
    int frame_ = 0;
    double start_ = 0;
    std::map<std::string, std::string> variables_;
};
