#pragma once
// Strategies that help the player for longer after a break from the app: the easy deals at the start of a
// game last longer, and so does later relief.

#include "Classes/dealing/deals/DealStrategy10.h"
#include "Classes/dealing/strategies/GroupStrategies.h"

namespace SS {

template <class Strategy>
class WithLuck : public Strategy {
public:
    void onBeginGame() override {
        Strategy::onBeginGame();
        prolongBy(this->takeLuck());
    }
    void updateBySaveData() override {
        Strategy::updateBySaveData();
        prolongBy(this->extraParam2);
    }

private:
    void prolongBy(int luck) {
        this->bStatusLength = 20 + luck / 2;
        this->easyWaveLimit = 15 + luck / 2;
    }
};

class DealStrategy28Front5 : public WithLuck<BlockShapeStrategyC3> {};
class DealStrategy28_12 : public WithLuck<DealStrategy10> {};
class DealStrategy28_X : public WithLuck<DealStrategy10X> {};

}  // namespace SS
