#pragma once

#include "Classes/dealing/strategies/StatusRules.h"

namespace SS {

// A strategy that is always in one of four statuses, from easy deals to traps and relief. The table
// StatusRules says what is dealt in each status and when the status ends.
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
    int easyStreakLimit = 7;  // number of too easy boards in a row after which harder deals follow

private:
    Request chukuai();  // returns the request for the next deal
    // Returns the request for the next deal in status W: an easy deal, or a harder one if the boards stay too
    // easy.
    Request easy_chukuai();
    // Returns the request for the next deal in status A. Most deals fill the board; a trap or death deal
    // follows at the end.
    Request a_status_chukuai();
    // Returns the request for the next deal in status M: a trap or death deal. If none is due, status B
    // begins.
    Request m_status_chukuai();
    // Returns the request for the next deal in status B: a deal that helps the player. After enough of them,
    // status A begins.
    Request b_status_chukuai();

    bool isTooEasyForLong();
    Request try2m_status_chukuai();
    Request afterFailure();
};

}  // namespace SS
