#pragma once
// Which units of a pool are asked for an ad, one after another.

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/core/AdType.h"

namespace ad {

// On the main thread but for `start`. In each pass `AdPoolPreloader` starts it, asks for a key while it
// `_hasNext`, and answers for each key whether there was an ad. The pool's keys go from cheap to dear.
class PreloadStrategy : public engine::Ref {
public:
    explicit PreloadStrategy(std::vector<std::string> adKeys)
        : _adKeys(std::move(adKeys)), _usableKeys(_adKeys) {}

    // The next passes go as if the pool did not have these.
    void leaveOut(const std::function<bool(const std::string& adKey)>& isKeptBack);

    virtual void saveDataBeforeStart() {}
    virtual bool isNeedSubThread() const { return false; }  // `start` takes long
    virtual void start(float price) = 0;                    // the highest of the ads that are loaded

    virtual std::string getCurrentAdKey() = 0;
    virtual void onAdPreloadSuccess() = 0;
    virtual void onAdPreloadFailed() = 0;

    virtual void makeRequestEndInfo(RequestInfo& /*info*/) const {
    }                              // for reports; `loadResults` is not its own
    virtual void reloadModel() {}  // there is a new model of prices

    bool _hasNext = false;

protected:
    const std::vector<std::string> _adKeys;
    std::vector<std::string> _usableKeys;  // without those left out
};

// Begins in the middle: upward while units load, or downward while they fail.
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

// Halves the units by the prices that the tables have when it is made.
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
