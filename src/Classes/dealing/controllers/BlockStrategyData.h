#pragma once

#include <string>

#include "storage/DataDefault.h"

namespace SS {

// Stores the sub id of the strategy that was chosen for the player.
class BlockStrategyData : public DataDefault {
public:
    explicit BlockStrategyData(const std::string& key);
    void readData();
    void saveData();  // stores the sub id; also called when the app goes to the background
    void toBackground() override { saveData(); }

    virtual int getSubGroupId() const { return subGroupId; }
    virtual void setSubGroupId(int subId) { subGroupId = subId; }

private:
    int subGroupId = 0;
};

}  // namespace SS
