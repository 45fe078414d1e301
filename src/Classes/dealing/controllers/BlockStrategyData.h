#pragma once
// Remembers which strategy of the strategy group the player was given.

#include <string>

#include "storage/DataDefault.h"

namespace SS {

class BlockStrategyData : public DataDefault {
public:
    explicit BlockStrategyData(const std::string& key);
    void readData();
    void saveData();  // also called when the app goes to the background
    void toBackground() override { saveData(); }

    virtual int getSubGroupId() const { return subGroupId; }
    virtual void setSubGroupId(int subId) { subGroupId = subId; }

private:
    int subGroupId = 0;
};

}  // namespace SS
