#pragma once
// What the algorithms that choose by price have in common: how a ladder is searched and climbed.

#include <algorithm>
#include <cassert>

#include "sdk/ads/floors/ADSAIterator.h"
#include "sdk/ads/floors/AlgoBase.h"

namespace ad {

// The value on the straight lines between the points; beyond these, that of the nearest one. There is at
// least one knot, and they ascend.
template <class Number>
Number interpolate(const std::vector<Number>& knots, const std::vector<Number>& values, Number x) {
    assert(!knots.empty() && knots.size() == values.size());
    const size_t next = static_cast<size_t>(std::lower_bound(knots.begin(), knots.end(), x) - knots.begin());
    if (next == knots.size()) return values.back();
    if (next == 0 || knots[next] == x) return values[next];
    const Number way = (x - knots[next - 1]) / (knots[next] - knots[next - 1]);
    return values[next - 1] + way * (values[next] - values[next - 1]);
}

// What models know of a request, in the order of their columns.
struct FloorFeatures {
    enum {
        LogOfAverageWorth,
        DaysSinceLaunch,
        Sessions,
        PassesInThisRun,
        Passes,
        Successes,
        Failures,
        HighestEverFilled,  // positions in the list of prices
        HighestLastFilled,  // -1 for none
        SuccessRate,
        Position,  // of the price that is asked for
        Count,
    };
};

// A ladder earns what its prices earn: whoever does not pay one of them may still pay the next lower one.
// An algorithm says how many requests go unfilled at each price; the search finds the ladder that earns most.
class FloorSearch : public AlgoBase {
public:
    // `errorEvent` tells analytics that a pass could not be computed.
    explicit FloorSearch(const char* errorEvent) : _errorEvent(errorEvent) {}

    void init(AdShowType showType, const std::string& poolName) override;
    void setFloorNum(int units) override;

    // Without a result of its own it gives a ladder that suits most networks.
    std::vector<int> getPreloadFloors(const std::vector<double>& features) override;

    // From the middle. Above it a success skips a price and a failure goes back by one; below it is the other
    // way round.
    int getStartIndex(int length) override { return length / 2; }
    int getNextIndexWithSuccess(int current, int length) override;
    int getNextIndexWithFailure(int current, int length) override;

    std::vector<float> getFeaturesVector() const override { return _featureVector; }

protected:
    // These may throw what is wrong.
    virtual void readParameters() = 0;  // from the configuration
    virtual std::vector<int> findLadder(const std::vector<double>& features) = 0;

    virtual double getUnfilledShare(int index) const = 0;  // from 0 to 1

    // The best of the sets; empty when there is none.
    std::vector<int> _calculatRequestPrices(int lowest, int highest, ADSAIterator sets) const;
    // Minus what the ladder earns between two prices.
    double getCost(const std::vector<int>& ladder, int lowest, int highest) const;

    void setFeatures(float first, const std::vector<double>& known);
    const std::vector<float>& getPrices() const;  // ascending

    int _minFloorIndex = 0;
    int _maxFloorIndex = 0;
    bool _isModelReady = true;  // once false, it stays so

    std::vector<float> _featureVector = std::vector<float>(FloorFeatures::Count);

private:
    void report(const std::string& problem, double startPrice) const;

    const char* const _errorEvent;
};

}  // namespace ad
