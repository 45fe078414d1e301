#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/core/AdType.h"

namespace ad {

// Chooses which units of a pool are asked for an ad, and in which order. In each pass `AdPoolPreloader` calls
// `start`. As long as `_hasNext` is true, it then takes the key of the next unit, asks this unit, and reports
// whether there was an ad. The keys of the pool are ordered from cheap to dear. Main thread only, except for
// `start`.
class PreloadStrategy : public engine::Ref {
public:
    explicit PreloadStrategy(std::vector<std::string> adKeys)
        : _adKeys(std::move(adKeys)), _usableKeys(_adKeys) {}

    // Leaves out the units for which `isKeptBack` returns true. Each call replaces the earlier choice.
    void leaveOut(const std::function<bool(const std::string& adKey)>& isKeptBack);

    virtual void saveDataBeforeStart() {}
    // Tells whether `start` takes so long that it must run on another thread.
    virtual bool isNeedSubThread() const { return false; }
    virtual void start(float price) = 0;  // begins a pass; `price` is the highest price of the loaded ads

    virtual std::string getCurrentAdKey() = 0;
    virtual void onAdPreloadSuccess() = 0;
    virtual void onAdPreloadFailed() = 0;

    // Fills in what reports tell of a pass, except `loadResults`, which `AdPoolPreloader` fills in.
    virtual void makeRequestEndInfo(RequestInfo& /*info*/) const {}
    virtual void reloadModel() {}  // reads the model of prices again after a new one was installed

    bool _hasNext = false;

protected:
    const std::vector<std::string> _adKeys;
    std::vector<std::string> _usableKeys;  // the keys that are not left out
};

// Asks the pool's middle unit first. If this unit has an ad, goes on with dearer units until one of them
// fails. Otherwise goes on with cheaper units until one of them has an ad.
class PreloadStrategyStatic : public PreloadStrategy {
public:
    using PreloadStrategy::PreloadStrategy;

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess() override;
    void onAdPreloadFailed() override;

private:
    size_t middle() const { return (_usableKeys.size() - 1) / 2; }

    size_t _currentIdx = 0;
};

// Looks for the dearest unit that has an ad, by halving the list each time. The list is sorted by the prices
// that were known when the object was made.
class PreloadStrategyBinary : public PreloadStrategy {
public:
    explicit PreloadStrategyBinary(std::vector<std::string> adKeys);

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess() override;
    void onAdPreloadFailed() override;

private:
    size_t _currentIdx = 0;
    size_t _lowIdx = 0;
    size_t _highIdx = 0;
};

}  // namespace ad
