/*
 * Carries out what the price algorithms share: setup, the search for a ladder and the moves along
 * it. `init` must come first, because price lookups use the pool name it stores.
 * `getPreloadFloors` calls the derived `findLadder`, which can hand candidate ladders to
 * `_calculatRequestPrices`; `getCost` scores them by asking the derived `getUnfilledShare`. A
 * derived class must therefore have its table row or predictions ready before scoring starts.
 */
#include "sdk/ads/floors/FloorSearch.h"

#include <algorithm>
#include <cassert>
#include <exception>
#include <limits>
#include <stdexcept>

#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/tracking/GTUser.h"

namespace ad {

namespace {

// Positions in the price list, not prices. A pass begins at index 3, which is position 10.
const std::vector<int> usualLadder = {4, 6, 8, 10, 15, 21, 27};

}  // namespace

void FloorSearch::init(AdShowType showType, const std::string& poolName) {
    _showType = showType;
    _poolName = poolName;
    _country = AdWorthUtils::getInstance()->knownCountry();
    _isNeedSubThread = true;
    try {
        // Needs the fields set above, because derived classes look up their settings by pool name
        // and show type.
        readParameters();
    } catch (const std::exception& problem) {
        engine::log("Prices for %s cannot be chosen: %s. Is use_dy_pricing on, and %s in resources/floors?",
                    poolName.c_str(), problem.what(), poolName.c_str());
        _isModelReady = false;
    }
}

void FloorSearch::setFloorNum(int units) {
    if (_isModelReady) QXASSERT(std::cmp_equal(units, getPrices().size()), "config is wrong.");
}

std::vector<int> FloorSearch::getPreloadFloors(const std::vector<double>& features) {
    assert(features.size() == 7);
    try {
        if (!_isModelReady) throw std::runtime_error("Init Failed.");
        return findLadder(features);
    } catch (const std::exception& problem) {
        report(problem.what(), features[0]);
        return usualLadder;
    }
}

// With seven steps, successes lead from 3 to 5, 6 and then -1, which ends the pass.
int FloorSearch::getNextIndexWithSuccess(int current, int length) {
    const int middle = length / 2, last = length - 1;
    if (current < middle) return current + 1 == middle ? -1 : current + 1;
    if (current > middle && current == last) return -1;
    return std::min(current + 2, last);
}

// With seven steps, failures lead from 3 to 1 and 0, and from 6 to 5, 4 and 0. At 0 the result
// stays 0.
int FloorSearch::getNextIndexWithFailure(int current, int length) {
    const int middle = length / 2;
    if (current == middle + 1) return 0;
    return std::max(0, current <= middle ? current - 2 : current - 1);
}

std::vector<int> FloorSearch::_calculatRequestPrices(int lowest, int highest, ADSAIterator sets) const {
    std::vector<int> best;
    double lowestCost = std::numeric_limits<double>::max();
    while (sets.hasNext()) {
        std::vector<int> set = sets.getNextVector();
        // An empty set would still get a cost, for one climb from `lowest` to `highest`, and could
        // win.
        if (set.empty()) continue;
        const double cost = getCost(set, lowest, highest);
        if (cost < lowestCost) {
            lowestCost = cost;
            best = std::move(set);
        }
    }
    return best;
}

// Each climb counts the requests that are filled at the current price but not at the next, so
// positions must ascend. With prices 1 at `lowest` and 3 at a single step, and unfilled shares of
// 0.2, 0.5 and 0.9 up to `highest`, the cost is -0.3 - 1.2 = -1.5.
double FloorSearch::getCost(const std::vector<int>& ladder, int lowest, int highest) const {
    const StrategyConfigUtils& config = pricing();
    double cost = 0;
    int price = lowest;
    double unfilled = getUnfilledShare(lowest);
    const auto climbTo = [&](int next) {
        const double unfilledNext = getUnfilledShare(next);
        cost -= config.getPrice(_poolName, price) * (unfilledNext - unfilled);
        price = next;
        unfilled = unfilledNext;
    };
    for (const int next : ladder) climbTo(next);
    climbTo(highest);
    return cost;
}

void FloorSearch::setFeatures(float first, const std::vector<double>& known) {
    const double successes = known[3], failures = known[4];
    // Starting afresh also drops the entry that `AlgoReleaseCandidate` appends after each call.
    _featureVector.assign(FloorFeatures::Count, -1);
    _featureVector[0] = first;
    _featureVector[FloorFeatures::DaysSinceLaunch] =
        static_cast<float>(event::AdWorthEventDataUtils::getInstance()->hoursFromFirstLaunch / 24);
    _featureVector[FloorFeatures::Sessions] = static_cast<float>(pricing()._sessionNum);
    std::transform(known.begin() + 1, known.begin() + 7,
                   _featureVector.begin() + FloorFeatures::PassesInThisRun,
                   [](double value) { return static_cast<float>(value); });
    // Without failures the rate is 1, even with no successes, which avoids dividing 0 by 0.
    _featureVector[FloorFeatures::SuccessRate] =
        failures == 0 ? 1 : static_cast<float>(successes / (successes + failures));
}

const std::vector<float>& FloorSearch::getPrices() const {
    return pricing().getPriceVector(_poolName);
}

// Reports a failed search. Sends the event from the main thread, because analytics and the tracker of players
// may only be used there.
void FloorSearch::report(const std::string& problem, double startPrice) const {
    std::map<std::string, std::string> texts = {{"error", problem},
                                                {"ad_showtype", std::to_string(static_cast<int>(_showType))},
                                                {"country", _country},
                                                {"input_price", engine::format("%g", startPrice)}};
    // Captures copies instead of `this`, so the event does not depend on this object still
    // existing.
    engine::scheduler().runOnMainThread([event = _errorEvent, texts]() mutable {
        texts["user_group"] = std::to_string(gtuser2::GTUser::getInstance()->getUserGroup());
        zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent(event, texts);
    });
}

}  // namespace ad
