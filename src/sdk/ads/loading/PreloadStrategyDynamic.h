#pragma once

#include <string>
#include <vector>

#include "sdk/ads/floors/AlgoBase.h"
#include "sdk/ads/loading/PreloadStrategy.h"

namespace ad {

// Asks the units that an algorithm has chosen by their prices, at most three in a pass. Stores for later runs
// how the units have answered.
class PreloadStrategyDynamic : public PreloadStrategy {
public:
    PreloadStrategyDynamic(AdShowType showType, const std::string& poolName, std::vector<std::string> adKeys)
        : PreloadStrategyDynamic(showType, poolName, std::move(adKeys), createAlgorithm(showType, poolName)) {
    }
    PreloadStrategyDynamic(AdShowType showType, std::string poolName, std::vector<std::string> adKeys,
                           AlgoBase* algorithm);

    void saveDataBeforeStart() override;
    bool isNeedSubThread() const override { return _algo->_isNeedSubThread; }
    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess() override;
    void onAdPreloadFailed() override;
    void makeRequestEndInfo(RequestInfo& info) const override;
    void reloadModel() override;

private:
    using NextIndex = int (AlgoBase::*)(int current, int length);

    static AlgoBase* createAlgorithm(AdShowType showType, const std::string& poolName);
    void next(NextIndex nextIndex);
    void moveTo(int floorPos);
    std::string _getUserDefaultKey(const char* name) const;
    int _getUserDefaultInt(const char* name, int fallback) const;
    void _setUserDefaultInt(const char* name, int value) const;

    const AdShowType _showType;
    const std::string _poolName;
    const engine::RefPtr<AlgoBase> _algo;

    // ---- The current pass. Indices are positions in `_adKeys`; `_currentFloorPos` is a position in
    // `_preloadFloors`.

    std::vector<int> _preloadFloors;
    std::vector<int> _triedIdxList;
    float _startPrice = 0;
    int _currentIdx = -1;
    int _currentFloorPos = 0;
    int _attemptCount = 0;
    int _processPreloadCount = 0;  // passes in this run

    // ---- Kept across runs.

    int _lastMaxFilledIdx;  // position of the dearest unit that loaded an ad in the last pass; -1 for none
    int _preloadCount;
    int _preloadSuccessCount;
    int _preloadFailCount;
    int _maxPreloadSuccessIdx;
};

}  // namespace ad
