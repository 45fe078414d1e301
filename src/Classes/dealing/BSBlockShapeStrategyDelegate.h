#pragma once

#include "Classes/dealing/RefreshShapeType.h"
#include "Classes/dealing/SubThreadReturn.h"

// What every strategy controller offers: it takes requests for shapes and is told how each search for them
// has ended.
class BSBlockShapeStrategyDelegate {
public:
    virtual ~BSBlockShapeStrategyDelegate() = default;

    virtual void initStartegy(int strategyGroupId) = 0;
    virtual void calculateChukuai(GameCallback callback) = 0;  // asks for the next three shapes
    virtual void reliveChukuai(GameCallback callback) = 0;     // asks for three shapes after a relive
    virtual void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) = 0;
};
