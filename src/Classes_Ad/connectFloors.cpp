/*
 * Fills the tables of functions through which ads, loading and tracking reach the classes that
 * choose the lowest prices. `connectFloors` only assigns these functions; the work happens when
 * they are called. Two of them are defined here because they need more than a plain forward: one
 * chooses the kind of algorithm, the other moves a call to the main thread.
 */
#include "Classes_Ad/connectFloors.h"

#include "Classes_Ad/AdWorthLogSender.h"
#include "Classes_Ad/AdWorthRequestController.h"
#include "Classes_Ad/AlgoDataCollection.h"
#include "Classes_Ad/AlgoReleaseCandidate.h"
#include "Classes_Ad/FloorServices.h"
#include "Classes_Ad/GBidRequestIdentifierGenerator.h"
#include "Classes_Ad/StrategyConfigUtils.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/AdConfig.h"
#include "sdk/ads/AdServices.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/core/ToService.h"
#include "sdk/tracking/TrackingServices.h"

namespace ad {

namespace {

// There is no model for videos.
AlgoBase* createAlgorithm(AdShowType type, const std::string& /*poolName*/) {
    // Both conditions must hold: a video gets `AlgoDataCollection` even when the configuration
    // chooses the model.
    const bool isModelUsed =
        type != AdShowType::VIDEO && AdConfig::_dyPricingAlgorithm == AdStrategyType::Model;
    // The cast gives the two branches a common type; pointers to two different derived classes
    // would not compile here.
    AlgoBase* const algorithm =
        isModelUsed ? static_cast<AlgoBase*>(new AlgoReleaseCandidate) : new AlgoDataCollection;
    // The reference from `new` is given up later by the pool, so a caller that keeps the algorithm
    // must retain it.
    algorithm->autorelease();
    return algorithm;
}

// Strategies call it while they work in the background.
void updateMaxFloor(AdShowType type, int position) {
    // Both values are captured by copy, because the function may run after this call has returned.
    engine::Director::getInstance()->getScheduler()->runOnMainThread(
        [type, position] { StrategyConfigUtils::getInstance()->updateMaxFloor(type, position); });
}

}  // namespace

void connectFloors() {
    AdServices& ads = AdServices::connected();
    // This replaces the whole structure, so a member that is not named here returns to its
    // default.
    ads.pricing = {.initConfigFile = toService(&StrategyConfigUtils::initConfigFile),
                   .dropConfigCache = toService(&StrategyConfigUtils::dropConfigCache),
                   .isAlgoRCAvailable = toService(&StrategyConfigUtils::isAlgoRCAvailable),
                   .isDownLoadConfigExisting = toService(&StrategyConfigUtils::isDownLoadConfigExisting),
                   .startDownloadRCConfigFile = toService(&StrategyConfigUtils::startDownloadRCConfigFile),
                   .getModelConfigVersion = toService(&StrategyConfigUtils::getModelConfigVersion),
                   .setModelConfigVersion = toService(&StrategyConfigUtils::setModelConfigVersion),
                   .getModelCurVersion = toService(&StrategyConfigUtils::getModelCurVersion),
                   .updateModelCurVersion = toService(&StrategyConfigUtils::updateModelCurVersion),
                   .onPause = toService(&StrategyConfigUtils::onPause),
                   .onResume = toService(&StrategyConfigUtils::onResume)};
    // Here single members are set, so whatever else `loading` holds is kept.
    ads.loading.getPoolIDentifier = GBidRequestIdentifierGenerator::getPoolIDentifier;
    ads.loading.generateIdentifier = GBidRequestIdentifierGenerator::generateIdentifier;

    FloorServices& floors = FloorServices::connected();
    floors.createAlgorithm = createAlgorithm;
    // The instance is looked up at each call, not while connecting, so the caller gets the current
    // number.
    floors.getSessionNum = [] { return StrategyConfigUtils::getInstance()->_sessionNum.load(); };
    floors.updateMaxFloor = updateMaxFloor;
    floors.onAdWorthCountryGot = AdWorthLogSender::onAdWorthCountryGot;

    ServicesAbove& services = ServicesAbove::connected();
    // Copies the function assigned above, so it must come after that assignment; before it, the
    // copy would be empty.
    services.getAdSessionNumber = floors.getSessionNum;
    services.isNewAdSession = [] { return StrategyConfigUtils::getInstance()->_isNewSession; };

    TrackingServices::connected().worth.requestPrices = [](int level) {
        AdWorthRequestController::getInstance()->onLevelStart(level);
    };
}

}  // namespace ad
