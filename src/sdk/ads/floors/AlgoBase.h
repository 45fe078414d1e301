#pragma once
// Chooses the lowest prices to ask a network for: which units of a pool are tried, and in which order.

#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/core/AdType.h"

namespace ad {

// A ladder is a list of positions in the pool's list of units, which goes from cheap to dear; there is one
// unit for each of the network's prices. `PreloadStrategyDynamic` asks for a ladder in each pass and climbs
// it with the answers.
class AlgoBase : public engine::Ref {
public:
    // Once, on the main thread, before all else.
    virtual void init(AdShowType showType, const std::string& poolName) = 0;
    virtual void setFloorNum(int /*units*/) {}

    // On a worker thread when `_isNeedSubThread` is set, else on the main thread. The features, in this
    // order: the highest price of what is loaded; passes in this run; passes, units that loaded and units
    // that failed since the installation; the highest position that ever loaded; the highest that loaded in
    // the last pass, or -1.
    virtual std::vector<int> getPreloadFloors(const std::vector<double>& /*features*/) { return {}; }
    virtual int getStartIndex(int length) = 0;  // below 0: the pool's first unit

    // On the main thread: the next place on the ladder; below 0 ends the pass.
    virtual int getNextIndexWithSuccess(int current, int length) = 0;
    virtual int getNextIndexWithFailure(int current, int length) = 0;

    virtual std::vector<float> getFeaturesVector() const { return {}; }  // of the last pass, for reports
    virtual void reloadModel() {}

    std::string _country;  // for those that need it
    AdShowType _showType = AdShowType::UNKNOWN;
    std::string _poolName;  // the network's
    bool _isNeedSubThread = false;
    int _runType = 1;  // for reports
};

// For house ads, which have no prices: the first unit, once in a pass.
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
