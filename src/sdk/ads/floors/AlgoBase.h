#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/core/AdType.h"

namespace ad {

// Chooses the units of a pool that are asked for an ad. The pool lists one unit for each of the network's
// prices, from the lowest to the highest. A ladder is a choice of positions in this list.
// `PreloadStrategyDynamic` gets a ladder for each pass and moves on it: up after a unit has loaded an ad,
// down after a failure.
class AlgoBase : public engine::Ref {
public:
    // Prepares the algorithm for a pool. Call it once, on the main thread, before any other function.
    virtual void init(AdShowType showType, const std::string& poolName) = 0;
    virtual void setFloorNum(int /*units*/) {}  // tells how many units the pool has

    // Returns the ladder for a pass. Runs on a worker thread when `_isNeedSubThread` is set, otherwise on the
    // main thread. `features` holds, in this order: the highest price of the loaded ads; the passes in this
    // run; the passes, the loaded ads and the failures since the installation; the highest position that ever
    // loaded an ad; the highest position that loaded an ad in the last pass, or -1.
    virtual std::vector<int> getPreloadFloors(const std::vector<double>& /*features*/) { return {}; }

    // Returns the step of the ladder where a pass begins. A result below 0 means the pool's first unit.
    virtual int getStartIndex(int length) = 0;

    // Returns the step of the ladder to try after the unit at step `current` has loaded an ad. A result below
    // 0 ends the pass. Main thread only.
    virtual int getNextIndexWithSuccess(int current, int length) = 0;
    // Returns the step of the ladder to try after the unit at step `current` has failed. A result below 0
    // ends the pass. Main thread only.
    virtual int getNextIndexWithFailure(int current, int length) = 0;

    // Returns the figures by which the last ladder was chosen, for reports.
    virtual std::vector<float> getFeaturesVector() const { return {}; }
    virtual void reloadModel() {}  // reads the model of prices again after a new one was installed

    std::string _country;  // the player's country, as in "DE"; empty when the algorithm does not need it
    AdShowType _showType = AdShowType::UNKNOWN;
    std::string _poolName;          // the network's name
    bool _isNeedSubThread = false;  // `getPreloadFloors` takes long and runs on a worker thread
    int _runType = 1;               // which search `AlgoReleaseCandidate` uses; also told in reports
};

// The algorithm for house ads, which have no prices: each pass asks the pool's first unit once.
class StrategyAlgorithmKestro : public AlgoBase {
public:
    void init(AdShowType showType, const std::string& poolName) override {
        _showType = showType;
        _poolName = poolName;
    }
    std::vector<int> getPreloadFloors(const std::vector<double>&) override { return {0}; }
    int getStartIndex(int) override { return 0; }
    int getNextIndexWithSuccess(int, int) override { return -1; }
    int getNextIndexWithFailure(int, int) override { return -1; }
};

}  // namespace ad
