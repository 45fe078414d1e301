#include "Classes/classic/replay/CVexaBoardVSMan.h"

#include <algorithm>

CVexaBoardVSMan::CVexaBoardVSMan(BoardScreen* onScreen, std::unique_ptr<Record> record)
    : CVexaBoardRecord(onScreen, std::move(record), eLogModeVsPlayer) {
    recordSkipToRefreshStep();
}

// Skips recorded operations until the next one is a deal. Never skips to the last operation of the log, even
// if that is a deal.
void CVexaBoardVSMan::recordSkipToRefreshStep() {
    const OpBase* const next = operationAt(played->cursor);
    if (!next) return;
    exhausted = next->type != eOpDeal;
    if (!exhausted) return;
    const int last = std::max(getOperationCount() - 1, played->cursor + 1);
    while (++played->cursor < last) {
        const OpBase* const later = operationAt(played->cursor);
        if (!later || later->type != eOpDeal) continue;
        exhausted = false;
        return;
    }
}

Deal CVexaBoardVSMan::getRefreshPatterns() {
    const Deal recorded = exhausted ? Deal() : takeDeal();
    if (recorded.empty()) return dealAsUsual();
    recordSkipToRefreshStep();
    return recorded;
}
