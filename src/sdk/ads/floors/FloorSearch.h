#pragma once

#include <algorithm>
#include <cassert>

#include "sdk/ads/floors/ADSAIterator.h"
#include "sdk/ads/floors/AlgoBase.h"

namespace ad {

// Returns the value at `x` on the straight lines between the points (knot, value). Beyond the first or last
// knot, returns the value of that knot. The knots ascend; there must be at least one.
template <class Number>
Number interpolate(const std::vector<Number>& knots, const std::vector<Number>& values, Number x) {
    assert(!knots.empty() && knots.size() == values.size());
    const size_t next = static_cast<size_t>(std::lower_bound(knots.begin(), knots.end(), x) - knots.begin());
    if (next == knots.size()) return values.back();
    if (next == 0 || knots[next] == x) return values[next];
    const Number way = (x - knots[next - 1]) / (knots[next] - knots[next - 1]);
    return values[next - 1] + way * (values[next] - values[next - 1]);
}

// The figures that models get about a request, in the order of the models' columns.
struct FloorFeatures {
    enum {
        LogOfAverageWorth,
        DaysSinceLaunch,
        Sessions,
        PassesInThisRun,
        Passes,
        Successes,
        Failures,
        HighestEverFilled,  // the highest position that ever loaded an ad
        HighestLastFilled,  // the highest position that loaded an ad in the last pass; -1 for none
        SuccessRate,
        Position,  // the position of the price that the request asks for
        Count,
    };
};

// The base of the algorithms that choose which prices to ask a network for. Finds the ladder of prices that
// earns most, and moves up and down on it. A derived class tells how many requests go unfilled at each price;
// such a request may still be filled at a lower price of the ladder.
class FloorSearch : public AlgoBase {
public:
    // `errorEvent` names the analytics event that reports a failed search.
    explicit FloorSearch(const char* errorEvent) : _errorEvent(errorEvent) {}

    void init(AdShowType showType, const std::string& poolName) override;
    void setFloorNum(int units) override;

    // Returns the ladder that should earn most. When the search fails, returns a fixed ladder.
    std::vector<int> getPreloadFloors(const std::vector<double>& features) override;

    int getStartIndex(int length) override { return length / 2; }
    // Goes up the ladder after a success: from steps below the middle by one step, from all others by two,
    // but not beyond the top. Ends the pass after a success at the top. Also ends the pass when the next step
    // would be the middle, because passes begin there.
    int getNextIndexWithSuccess(int current, int length) override;
    // Goes down the ladder after a failure: from steps above the middle by one step, from all others by two,
    // but not below the lowest step. From the step just above the middle, goes straight to the lowest step.
    int getNextIndexWithFailure(int current, int length) override;

    std::vector<float> getFeaturesVector() const override { return _featureVector; }

protected:
    // Reads the algorithm's settings from the configuration. Throws when they cannot be used.
    virtual void readParameters() = 0;
    // Returns the ladder that earns most. Throws when there is none.
    virtual std::vector<int> findLadder(const std::vector<double>& features) = 0;

    // Returns the share of the requests, from 0 to 1, that get no ad at the price with this index.
    virtual double getUnfilledShare(int index) const = 0;

    // Returns the set that earns most when used as a ladder. Returns an empty list when there are no sets.
    std::vector<int> _calculatRequestPrices(int lowest, int highest, ADSAIterator sets) const;
    // Returns what the ladder earns between the positions `lowest` and `highest`, as a negative number.
    double getCost(const std::vector<int>& ladder, int lowest, int highest) const;

    void setFeatures(float first, const std::vector<double>& known);
    const std::vector<float>& getPrices() const;  // the network's prices, ascending

    int _minFloorIndex = 0;
    int _maxFloorIndex = 0;
    bool _isModelReady = true;  // false for good after the settings or the model could not be read

    std::vector<float> _featureVector = std::vector<float>(FloorFeatures::Count);

private:
    void report(const std::string& problem, double startPrice) const;

    const char* const _errorEvent;
};

}  // namespace ad
