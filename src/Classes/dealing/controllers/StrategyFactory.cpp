#include "Classes/dealing/controllers/StrategyFactory.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Classes/dealing/DealingTools.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"

namespace SS {

namespace {

// Players are divided into bands by the total score of their first five games. These are the scores at which
// the bands begin.
constexpr int group11Steps[] = {5, 1297, 1975, 2521, 3120, 3905};
constexpr int group13Steps[] = {5, 2040, 4300, 5730, 6600, 7380};
constexpr int lowSteps[] = {5, 14, 785, 1212, 1785, 2896};

// How a strategy group turns a player's score into a sub id: `base` plus the number of `steps` that the score
// has reached.
struct BandRule {
    std::span<const int> steps;
    int base;
    bool forAll = false;  // whether even new players can belong to the higher bands
};

// The rules for sub ids, by strategy group.
const std::map<int, BandRule> bandRules{
    {13, {group13Steps, 20}},
    {14, {group13Steps, 30}},
    {17, {group13Steps, 40}},
    {18, {group13Steps, 50}},
    {21, {group13Steps, 60}},
    {23, {group13Steps, 70}},
    {27, {group13Steps, 0, true}},
    {28, {group13Steps, 0, true}},
    {29, {lowSteps, 20}},
    {30, {group13Steps, 20}},
    {32, {lowSteps, 20}},
    {33, {lowSteps, 90}},
    {9996, {group13Steps, 9970, true}},
    {9997, {group13Steps, 9980, true}},
};

// The numbers of days since the first launch at which the second column of `bandWeights` begins, then the
// third, and so on.
constexpr int daySteps[] = {1, 2, 3, 4, 6, 10, 12};
// How many of 1000 games in strategy groups 27 and 28 are dealt by the strategy for the player's band. The
// other games get a strategy that is the same for all bands. Each row is a band, each column a span of days
// since the first launch.
constexpr int bandWeights[][8] = {
    {1000, 1000, 950, 950, 900, 800, 800, 800},  // band 1
    {1000, 1000, 950, 950, 900, 800, 800, 800},  // band 2
    {1000, 950, 950, 950, 900, 800, 700, 700},   // band 3
    {1000, 950, 950, 950, 900, 800, 700, 700},   // band 4
    {1000, 950, 950, 950, 900, 800, 600, 600},   // band 5
    {800, 700, 600, 500, 500, 400, 400, 200},    // band 6
};

}  // namespace

int intervalDay2FirstLogin(BlockShapeDelegate* screen) {
    if (!screen) return 0;
    const auto now = static_cast<int64_t>(engine::Clock::seconds());
    return localDayTo19000101(now) - localDayTo19000101(screen->getFirstLaunchSec());
}

// Makes the factory for the player of this screen. If the first launch seems to lie in the future, a clock
// was wrong. Then the player counts as one who has had the game for two days.
StrategyFactory StrategyFactory::forPlayer(BlockShapeDelegate* screen) {
    constexpr int noLongerNew = 2;
    const int days = intervalDay2FirstLogin(screen);
    return {days < 0 ? noLongerNew : days, screen && screen->maxLevelGreaterThan(5)};
}

int StrategyFactory::getScoreIndex(std::span<const int> steps, int score) {
    return static_cast<int>(std::ranges::upper_bound(steps, score) - steps.begin());
}

int StrategyFactory::calculateSubId(int group, int front5Score) const {
    if (group == 11) return calculateGroup11SubId(front5Score);
    if (group == 12) return calculateGroup12SubId(front5Score);
    if (group == 32 && front5Score > 3785) return 97;

    const auto found = bandRules.find(group);
    if (found == bandRules.end()) return 0;
    const BandRule& rule = found->second;
    if (rule.forAll) return calculateGroup9997SubId(front5Score, rule.base);
    const int subId = calculateGroupBase13SubId(front5Score, rule.steps, rule.base);
    return group == 30 && subId == 0 ? 24 : subId;
}

int StrategyFactory::calculateGroup11SubId(int front5Score) {
    const int band = getScoreIndex(group11Steps, front5Score);
    return band >= 5 && happen(90) ? 100 : band;
}

int StrategyFactory::calculateGroup12SubId(int front5Score) {
    const int subId = calculateGroup11SubId(front5Score);
    return subId == 0 || subId == 100 ? subId : subId + 10;
}

int StrategyFactory::calculateGroupBase13SubId(int front5Score, std::span<const int> steps, int base) const {
    const int band = getScoreIndex(steps, front5Score);
    const bool isAllowed = band < 3 || (daysSinceFirstLaunch > 1 && pastLevel5);
    return band > 0 && isAllowed ? base + band : 0;
}

int StrategyFactory::calculateGroup9997SubId(int front5Score, int base) {
    const int band = getScoreIndex(group13Steps, front5Score);
    return band == 0 ? 0 : base + band;
}

int StrategyFactory::calculateSubIdWithPre(int group, int wave, int previousSubId, int front5Score,
                                           std::string& debugText) const {
    const int band = getScoreIndex(group13Steps, front5Score);
    if ((group != 27 && group != 28) || band < 1) return 0;
    if (wave != 0) return previousSubId;

    const int weight = bandWeights[band - 1][getScoreIndex(daySteps, daysSinceFirstLaunch)];
    const int drawn = engine::Random::integer(0, 999);
    debugText = fmt::format("{},curSubIdIdx:{},day{} [randomVal:{}]-[weight:{}]", debugText, band,
                            daysSinceFirstLaunch, drawn, weight);
    if (drawn < weight) return calculateGroupBase13SubId(front5Score, group13Steps, group == 27 ? 20 : 80);
    return group == 27 ? 9995 : 9994;
}

}  // namespace SS
