/*
 * Turns the current status and board into a request, then reacts to the result of the search.
 * calculateChukuai() first draws what is due and settles the status, and only then lets chukuai()
 * choose, because the choice depends on both. chukuaiCallBack() charges the budgets, moves the
 * status on after a trap or death deal, and answers a failed search with a fallback. Both halves
 * share the pending flags, the budgets and the deal counts in statusDeals, which changeStatus()
 * resets.
 */
#include "Classes/dealing/strategies/StatusMachine.h"

#include "Classes/dealing/strategies/BoardLimits.h"
#include "engine/base/Random.h"

namespace SS {

namespace {

using enum RefreshShapeType;

// The harder deals that follow when many boards in a row were too easy. The chaos degree decides which of
// them is dealt.
constexpr std::array<RequestBand, 5> tooEasyDeals{{
    {80, {TianKuai_Blast, 9}},
    {70, {TianKuai_BlastWuXiaoChu, 13}},
    {65, {TianKuai_BlastWuXiaoChu, 17}},
    {45, {Template, 21}},
    {0, {Template, 16}},
}};

}  // namespace

void StatusMachine::onBeginGame() {
    BlockShapeStrategy::onBeginGame();
    bStatusLength = rules.bStatusLength;
    // The base method runs first; a limit of bySubId leaves the value in place that is there after
    // it.
    if (rules.easyWaveLimit != StatusRules::bySubId) easyWaveLimit = rules.easyWaveLimit;
    if (rules.easySeconds != StatusRules::bySubId) easySeconds = rules.easySeconds;
}

std::optional<ShapeSearch> StatusMachine::calculateChukuai() {
    updateWaveWeight();
    if (gaoShuangBudget >= 1 && happen(gaoShuangRate)) pendingGaoShuang = true;
    if (!rules.trapsDueInM && trapBudget >= 1) drawTraps();

    if (wave == 0) {
        status = W;
        // Wave 0 forces status W, whatever status the last game ended in. Later both limits must
        // be reached: with the C3 rules, wave 15 after 40 seconds is still easy.
        phaseTemplateId = rules.easyPhaseTemplate;
    } else if (status == W && wave >= easyWaveLimit && gameSeconds >= easySeconds) {
        changeStatus(rules.afterEasy);
        phaseTemplateId = 9;
    }
    return ask(chukuai());
}

void StatusMachine::changeStatus(BSStatus next) {
    // The range check keeps a status outside W to B from being used as an index.
    if (status >= W && status <= B) statusDeals[status] = 0;
    statusDeals[next] = 0;
    if (next == A) {
        updateNextLoopParam();
        // Lets the new round fill the board again and deal `lastFill` once more.
        mArmed = 0;
    }
    status = next;
}

// ---- The deals

Request StatusMachine::chukuai() {
    switch (status) {
        case W:
            return easy_chukuai();
        case A:
            return a_status_chukuai();
        case M:
            return m_status_chukuai();
        default:
            return b_status_chukuai();
    }
}

Request StatusMachine::easy_chukuai() {
    ++statusDeals[W];
    // Asked before the other rules, so that every easy deal updates the streak. A chaos degree of
    // 68 picks the row from 65.
    if (isTooEasyForLong()) return requestFor(chaos, tooEasyDeals);
    if (wave < rules.openingWaves) return rules.opening;
    if (wave > 1 && hasHighHit && happen(95)) return rules.easyHighHit;
    if (rules.easyChaotic && chaos >= chaoticBoard) return *rules.easyChaotic;
    return requestFor(emptyCells, rules.easyDeals);
}

bool StatusMachine::isTooEasyForLong() {
    if (!rules.isTooEasy) return false;
    // One board that is not too easy sets the streak back to 0. With a limit of 7, the seventh in
    // a row brings the first harder deal.
    easyStreak = rules.isTooEasy(emptyCells, chaos) ? easyStreak + 1 : 0;
    return easyStreak >= easyStreakLimit;
}

Request StatusMachine::a_status_chukuai() {
    // Holds the count before this deal, so `fillDeals` = 8 covers the values 0 to 7. A board that
    // is too full or chaotic matches no case below and ends the filling early.
    const int dealt = statusDeals[A]++;
    if (!mArmed && dealt < rules.fillDeals) {
        if (emptyCells >= openBoard) return rules.openBoardFill;
        if (hasHighHit && pendingGaoShuang) return {GaoShuang, 22, 3};
        if (emptyCells >= rules.fillFrom && chaos < chaoticBoard) {
            if (rules.fillMakesCurrent) setMobanId(rules.fill.templateId);
            return rules.fill;
        }
    }
    if (!mArmed && rules.lastFill) {
        // Blocks both the filling and a second `lastFill` until status A begins anew.
        mArmed = 1;
        return *rules.lastFill;
    }
    return try2m_status_chukuai();
}

Request StatusMachine::try2m_status_chukuai() {
    // Allows one rescue in afterFailure() if a search in status A fails.
    rescueArmed = true;
    return happen(biSiRate) ? Request{BiSi, 9} : rules.trap;
}

Request StatusMachine::m_status_chukuai() {
    ++statusDeals[M];
    if (rules.trapsDueInM && trapBudget >= 1) drawTraps();
    if (pendingBiSi) return {BiSi, 9};
    if (pendingXianJing) return {XianJing, 9, Request::loopLevel};
    changeStatus(B);
    return b_status_chukuai();
}

Request StatusMachine::b_status_chukuai() {
    const int dealt = statusDeals[B]++;
    if (isReliefOver(dealt)) {
        // Status A supplies this same deal. With a length of 5, the values 0 to 4 are relief and
        // the next call lands here.
        changeStatus(A);
        return a_status_chukuai();
    }
    if (hasHighHit && pendingGaoShuang) return rules.reliefHighHit;
    if (emptyCells < crowdedBoard || chaos >= chaoticBoard) return rules.reliefCrowded;
    // The limit is drawn anew each time: 56 or more empty cells always pass, 40 or fewer never do.
    if (rules.reliefOpenBoard && emptyCells > engine::Random::integer(40, 55)) return *rules.reliefOpenBoard;
    return chaos >= roughBoard ? rules.reliefRough : rules.relief;
}

std::optional<ShapeSearch> StatusMachine::reliveChukuai() {
    if (rules.reliveTemplate) setMobanId(*rules.reliveTemplate);
    trapBudget = 1;
    gaoShuangBudget = 3;
    return ask({TianKuai_GaoOuHe, 9});
}

// ---- After a search

std::optional<ShapeSearch> StatusMachine::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    BlockShapeStrategy::chukuaiCallBack(kind, solvable);

    if (kind == GaoShuang) {
        pendingGaoShuang = !solvable;
        // A failed search is charged too but stays pending; a trap or death deal is charged only
        // on success.
        --gaoShuangBudget;
    }
    if (kind == XianJing || kind == BiSi) {
        (kind == BiSi ? pendingBiSi : pendingXianJing) = !solvable;
        if (solvable) {
            --trapBudget;
            changeStatus(rules.afterTrap);
        }
    }

    // Reads the status after changeStatus() above, so a trap that led to B uses `templateAfterWB`
    // instead.
    if (status == A && (solvable || rules.alsoAfterFailureInA))
        setMobanId(heldTemplate(rules.templateAfterA));
    if (!solvable) return ask(afterFailure());
    if (status == W || status == B) setMobanId(heldTemplate(rules.templateAfterWB));
    return {};
}

Request StatusMachine::afterFailure() {
    if (status == A && rescueArmed) {
        rescueArmed = false;
        return rules.rescue;
    }
    if (lastRefreshType == static_cast<int>(ZhangKuai)) {
        // Failed ZhangKuai searches step down from template 18 to 9 and then to Template 3.
        if (lastTemplateId == 18) return {ZhangKuai, 9, 1};
        if (lastTemplateId == 9) return {Template, 3};
    }
    if (const auto& fallback = rules.templateFallback) {
        const bool statusFits = !fallback->onlyInW || status == W;
        const bool kindFits = !fallback->onlyAfterBiHuo || lastRefreshType == static_cast<int>(BiHuo);
        if (statusFits && kindFits) return {Template, biHuoFallbackTemplate};
    }
    return {ZhangKuai, 18, 1};
}

}  // namespace SS
