// The rules by which the board chooses patterns at random.

#include <algorithm>
#include <iterator>
#include <numeric>
#include <span>
#include <string_view>

#include "Classes/classic/board/DealerBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/RewardType.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/map/VecSample.h"
#include "engine/base/Random.h"
#include "engine/labels/Label.h"
#include "engine/services/Log.h"

using engine::Random;

namespace {

// A row of a table for `lookUp`: the value for keys below the limit. The last row is for all higher keys.
template <class Value>
struct Row {
    int limit;
    Value value;
};
// Returns the value of the first row whose limit is above the key, or that of the last row.
template <class Value>
Value lookUp(std::span<const Row<Value>> table, int key) {
    const auto last = std::prev(table.end());
    return std::find_if(table.begin(), last, [key](const Row<Value>& row) { return row.limit > key; })->value;
}

// For the values 16 to 19 of `g_shapeAlg`: the levels of difficulty, one of which is picked at random for
// each deal. A digit that stands twice is picked twice as often.
constexpr std::string_view levelsByRule[] = {"12345", "112223345", "12333445", "12344455"};

// A row of the tables for the values 20 to 22 of `g_shapeAlg`. While the score is below the limit, one digit
// of the text is picked at random for each deal: the level of difficulty.
using Levels = Row<std::string_view>;
constexpr Levels levelsByScore20[] = {{500, "112"},  {1000, "1223"}, {1500, "23"},  {2000, "233"},
                                      {2500, "234"}, {3000, "34"},   {3500, "344"}, {4500, "45"},
                                      {5500, "455"}, {-1, "5"}};
constexpr Levels levelsByScore21[] = {{500, "112"},    {1000, "1223"}, {1500, "1223"},  {2000, "233"},
                                      {2500, "1223"},  {3000, "34"},   {3500, "12344"}, {4500, "45"},
                                      {5500, "12345"}, {-1, "5"}};
constexpr Levels levelsByScore22[] = {
    {750, "12"}, {1500, "122233"}, {2250, "123344"}, {3000, "123444555"}, {-1, "45"}};

using Number = Row<int>;
// How many minutes of play a high score counts as new: the higher the score, the longer. While the high score
// is new, some rules deal by other tables.
constexpr Number minutesByHighScore[] = {{600, 10},  {750, 15},   {1000, 20}, {1500, 30},
                                         {2000, 60}, {3000, 120}, {-1, 180}};

// The level of difficulty while the high score is new. It depends on the present score, in percent of the
// high score.
constexpr Number levelsSoon[] = {{60, 1}, {80, 2}, {90, 3}, {95, 4}, {-1, 5}};
// The level of difficulty once the high score is no longer new. It depends on the present score, in percent
// of the high score.
constexpr Number levelsLate[] = {{80, 1}, {95, 2}, {100, 3}, {-1, 5}};
// For the value 31 of `g_shapeAlg`, while the high score is new: the level of difficulty, or 0 for large
// shapes. It depends on the present score, in percent of the high score.
constexpr Number levelsOrLarge[] = {{80, 0}, {95, 3}, {-1, 4}};

int drawDigit(std::string_view digits) {
    return Random::oneOf(digits) - '0';
}

}  // namespace

DealerBoard::DealerBoard(BoardScreen* onScreen, int boardType)
    : screen(onScreen),
      layout(g_mapCfg.at(boardType)),
      patterns(g_patternsCfg.at(boardType)),
      useShapeSystem(onScreen->useShapeSystem()) {
    constexpr int distinctPatterns = 5;
    layout.noRepeat = g_rewardType == eRewardNone || g_shapeAlg == distinctPatterns;
}

// Sets how many kinds of shapes the board may deal: the higher the game's level, the more.
void DealerBoard::createLvlSpecies() {
    constexpr int twiceAsFast = 9;
    const int more = g_shapeAlg == twiceAsFast ? 2 * game.level : game.level;
    speciesCount = std::min(layout.speciesCount + more, static_cast<int>(patterns.size()));
}

// ---- Pattern records, and the shapes that they stand for.

bool DealerBoard::isPattern(const std::vector<int>& record) const {
    if (record.size() < 2) return false;
    if (useShapeSystem) return !screen->getShapeSystem()->getShapeTposesGlobal(record[1]).empty();
    return record[1] >= 0 && record[1] < static_cast<int>(patterns.size());
}

DealerBoard::PatternShape DealerBoard::getPattern(const std::vector<int>& record) const {
    const int id = record.at(1);
    if (useShapeSystem) {
        const BlockShapeSystem* const system = screen->getShapeSystem();
        return {system->getShapeTposesGlobal(id), system->getShapeColorGlobal(id)};
    }
    const patternItem& pattern = patterns.at(id);
    return {pattern.cells, record.size() > 2 ? record[2] : pattern.colour};
}

// ---- Random deals.

DealerBoard::Draw DealerBoard::drawByLevel(int level) {
    Draw draw{.deal = {}, .level = level};
    draw.deal = getPatternsByLvl(level, &draw.candidates);
    return draw;
}

DealerBoard::Draw DealerBoard::getRefreshPatternsNew(const Deal& forced) {
    if (!forced.empty()) return {.deal = forced};
    if (easyDraws > 0) {
        --easyDraws;
        Draw draw = drawByLevel(1);
        draw.level = 0;
        return draw;
    }

    const auto percent = static_cast<int>(int64_t{game.score} * 100 / std::max(high.score, 599));
    const bool isSoon = high.playTime < 60 * lookUp<int>(minutesByHighScore, high.score);
    const auto largeShapes = [this] { return Draw{.deal = getMaxTilesPatterns(10, 22)}; };
    switch (g_shapeAlg) {
        case 11:
        case 12:
        case 13:
        case 14:
        case 15:
            return drawByLevel(g_shapeAlg - 10);
        case 16:
        case 17:
        case 18:
        case 19:
            return drawByLevel(drawDigit(levelsByRule[g_shapeAlg - 16]));
        case 20:
            return drawByLevel(drawDigit(lookUp<std::string_view>(levelsByScore20, game.score)));
        case 21:
            return drawByLevel(drawDigit(lookUp<std::string_view>(levelsByScore21, game.score)));
        case 22:
            return drawByLevel(drawDigit(lookUp<std::string_view>(levelsByScore22, game.score)));
        case 23:
        case 32:
            return drawByLevel(isSoon ? lookUp<int>(levelsSoon, percent) : lookUp<int>(levelsLate, percent));
        case 29:
        case 30:
            return largeShapes();
        case 31: {
            const int level = isSoon ? lookUp<int>(levelsOrLarge, percent) : 0;
            return level ? drawByLevel(level) : largeShapes();
        }
        default:
            return {.deal = getRefreshPatterns()};
    }
}

Deal DealerBoard::getRefreshPatterns() {
    Deal records;
    while (records.size() < shapes.size()) {
        const std::vector<int> record = getPatternIdx();
        const bool mayRepeat = !layout.noRepeat || records.size() >= static_cast<size_t>(speciesCount);
        if (mayRepeat || !containsIdxArr(records, record)) records.push_back(record);
    }
    return records;
}

std::vector<int> DealerBoard::getPatternIdx() {
    constexpr int queueRules[] = {6, 29, 30, 31};
    if (std::ranges::find(queueRules, g_shapeAlg) != std::end(queueRules)) return getPatternIdxQueue();

    const auto end = patterns.begin() + speciesCount;
    const int drawn = Random::integer(1, std::prev(end)->weightSum);
    const auto found = std::lower_bound(
        patterns.begin(), end, drawn, [](const patternItem& item, int sum) { return item.weightSum < sum; });
    return {-1, static_cast<int>(found - patterns.begin())};
}

// Returns the record of the next pattern. All patterns in play come once, in random order, before any of them
// comes again.
std::vector<int> DealerBoard::getPatternIdxQueue() {
    if (queue.empty()) {
        std::vector<int> ids(speciesCount);
        std::iota(ids.begin(), ids.end(), 0);
        shuffleByTime(ids);
        for (const int id : ids) queue.push(id);
    }
    const int id = queue.front();
    queue.pop();
    return {-1, id};
}

// ---- Random deals that are tested before they are dealt.

// Returns whether at least one shape of the deal fits on the board.
bool DealerBoard::hasRoomFor(const Deal& deal) const {
    return std::ranges::any_of(
        deal, [this](const std::vector<int>& record) { return isCanPutOfPosArr(getPattern(record).cells); });
}

// Makes random deals until it finds one whose shapes can all be placed, and returns that deal. After a few
// tries it is content with a deal that has one shape that fits. If `forced` is not empty, no other deal is
// tried.
Deal DealerBoard::drawTested(const Deal& forced) {
    for (int tries = 0;; ++tries) {
        const Draw draw = getRefreshPatternsNew(forced);
        int solves = 0, eraseCount = 0, maxErase = 0;
        // If `candidates` is above 0, the deal was chosen from deals whose shapes can all be placed, and
        // needs no test.
        const bool solvable =
            draw.candidates > 0 || beShapePatternsCanSolve(draw.deal, &solves, &eraseCount, &maxErase, 1);
        if (!solvable && tries < g_bCfg.dealSolveTries) continue;
        if (tries > 0) {
            ++diedDeals;
            mostTries = std::max(mostTries, tries);
            lastUnsolvable = !solvable;
            engine::log("checkRefreshShapes [died time: %d tryed max:%d canSolve:%d]", diedDeals, mostTries,
                        solvable);
        }
        if (auto* const hint = layer()->getMember<engine::Label>("lbHint"))
            hint->setString(engine::format("solves:%d, died:%d tryedM:%d diedByGod:%d", solves, diedDeals,
                                           mostTries, lastUnsolvable));
        return hasRoomFor(draw.deal) ? draw.deal : drawFitting(forced);
    }
}

// Makes random deals until it finds one with a shape that fits on the board, and returns that deal. If the
// board is too full for any shape, it returns the last deal, and the game ends. If `forced` is not empty, no
// other deal is tried.
Deal DealerBoard::drawFitting(const Deal& forced) {
    constexpr int mostDraws = 200;
    Deal deal;
    for (int draws = 0; draws < mostDraws; ++draws) {
        deal = getRefreshPatternsNew(forced).deal;
        if (hasRoomFor(deal)) break;
    }
    return deal;
}
