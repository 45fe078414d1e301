#pragma once
// Deals by moving between four statuses, from easy deals to traps and relief. What is dealt in each, and when
// it ends, stands in a table.

#include "Classes/dealing/strategies/StatusRules.h"

namespace SS {

class StatusMachine : public BlockShapeStrategy {
public:
    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;

protected:
    explicit StatusMachine(const StatusRules& rules) : rules(rules) {}

    virtual void changeStatus(BSStatus next);
    virtual bool isReliefOver(int deals) const { return deals >= bStatusLength; }

    StatusRules rules;
    int easyStreakLimit = 7;  // too easy boards in a row after which harder deals follow

private:
    Request chukuai();           // returns the next deal
    Request easy_chukuai();      // returns the next deal in status W
    Request a_status_chukuai();  // returns the next deal in status A
    Request m_status_chukuai();  // returns the next deal in status M
    Request b_status_chukuai();  // returns the next deal in status B

    bool isTooEasyForLong();
    Request try2m_status_chukuai();
    Request afterFailure();
};

}  // namespace SS
