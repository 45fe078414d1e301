#pragma once
// What takes deal requests and hears how the searches for them end: the strategy controller.

#include "Classes/dealing/RefreshShapeType.h"
#include "Classes/dealing/SubThreadReturn.h"

class BSBlockShapeStrategyDelegate {
public:
    virtual ~BSBlockShapeStrategyDelegate() = default;

    virtual void initStartegy(int strategyGroupId) = 0;
    virtual void calculateChukuai(GameCallback callback) = 0;  // the next three shapes
    virtual void reliveChukuai(GameCallback callback) = 0;     // the same after a relive
    virtual void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) = 0;
};
