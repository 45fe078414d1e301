/*
 * Sets up a board from a recorded game and hands out that game's deals. The settings and start
 * state of the log go to the base board, and derived boards then take deals through `takeDeal`,
 * which moves the shared cursor, and turn to `dealAsUsual` when it returns nothing. Board types
 * and shapes from the log are checked before the board uses them.
 */
#include "Classes/classic/replay/CVexaBoardRecord.h"

#include <algorithm>

#include "Classes/classic/settings/MapCfg.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "json11/parseOrNull.h"

using json11::Json;

namespace {

Json startStateOf(const Record& record) {
    return json11::parseOrNull(record.startState);
}

// Returns the board type, or 0 if there is no such type: a log from outside may hold any number.
int knownBoardType(int type) {
    return type >= 0 && type < static_cast<int>(g_mapCfg.size()) ? type : 0;
}

}  // namespace

// The base class is built before `played`, so the record is still whole when its fields are read
// here. It must not be null.
CVexaBoardRecord::CVexaBoardRecord(BoardScreen* screen, std::unique_ptr<Record> record, eLogMode logMode)
    : CVexaBoard(screen, record->restart, record->playerLevel, knownBoardType(record->boardType),
                 record->gameMode, logMode, startStateOf(*record)),
      played(std::move(record)) {}

bool CVexaBoardRecord::isDealtByLayer(const Record& record) {
    const auto known = static_cast<int>(g_patternsCfg.at(knownBoardType(record.boardType)).size());
    const Json start = startStateOf(record);
    // Shapes that were already in the tray at the start appear in no recorded deal, so they are
    // checked separately.
    if (std::ranges::any_of(start["_shape"].array_items(),
                            [known](const Json& shape) { return shape[1].int_value() >= known; }))
        return true;
    return std::ranges::any_of(record.operations, [known](const auto& operation) {
        // The cast gives null for other operations as well as for unreadable ones.
        const auto* const deal = dynamic_cast<const OpShapeRefresh*>(operation.get());
        return deal && std::ranges::any_of(deal->shapes,
                                           [known](const auto& shape) { return shape.second >= known; });
    });
}

OpBase* CVexaBoardRecord::operationAt(int index) const {
    return index < 0 || index >= getOperationCount() ? nullptr : played->operations[index].get();
}

Deal CVexaBoardRecord::takeDeal() {
    const OpBase* const next = operationAt(played->cursor);
    if (!next || next->type != eOpDeal) return {};
    // Moves on even if the deal is rejected below, so that a bad deal is skipped instead of being
    // tried again.
    ++played->cursor;
    Deal patterns;
    for (const auto& [first, second] : static_cast<const OpShapeRefresh*>(next)->shapes)
        patterns.push_back({first, second});
    // One unknown shape, or more shapes than the tray has slots, rejects the whole deal.
    const bool isDeal = patterns.size() <= shapes.size() &&
                        std::ranges::all_of(patterns, [this](const auto& one) { return isPattern(one); });
    return isDeal ? patterns : Deal();
}

Deal CVexaBoardRecord::dealAsUsual() {
    // Names the base class because a plain call would reach the override of a derived board, which
    // calls this method again.
    return useShapeSystem ? Deal() : CVexaBoard::getRefreshPatterns();
}
