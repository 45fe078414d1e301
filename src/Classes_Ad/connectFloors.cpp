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
#include "sdk/tracking/TrackingServices.h"

namespace ad {

namespace {

// The configuration is made when the first call needs it.
template <class Result, class... Arguments>
auto to(Result (StrategyConfigUtils::*method)(Arguments...)) {
    return [method](Arguments... arguments) {
        return (StrategyConfigUtils::getInstance()->*method)(arguments...);
    };
}
template <class Result, class... Arguments>
auto to(Result (StrategyConfigUtils::*method)(Arguments...) const) {
    return [method](Arguments... arguments) {
        return (StrategyConfigUtils::getInstance()->*method)(arguments...);
    };
}

// There is no model for videos.
AlgoBase* createAlgorithm(AdShowType type, const std::string& /*poolName*/) {
    const bool isModelUsed =
        type != AdShowType::VIDEO && AdConfig::_dyPricingAlgorithm == AdStrategyType::Model;
    AlgoBase* const algorithm =
        isModelUsed ? static_cast<AlgoBase*>(new AlgoReleaseCandidate) : new AlgoDataCollection;
    algorithm->autorelease();
    return algorithm;
}

// Strategies call it while they work in the background.
void updateMaxFloor(AdShowType type, int position) {
    engine::Director::getInstance()->getScheduler()->runOnMainThread(
        [type, position] { StrategyConfigUtils::getInstance()->updateMaxFloor(type, position); });
}

}  // namespace

void connectFloors() {
    AdServices& ads = AdServices::connected();
    ads.pricing = {.initConfigFile = to(&StrategyConfigUtils::initConfigFile),
                   .dropConfigCache = to(&StrategyConfigUtils::dropConfigCache),
                   .isAlgoRCAvailable = to(&StrategyConfigUtils::isAlgoRCAvailable),
                   .isDownLoadConfigExisting = to(&StrategyConfigUtils::isDownLoadConfigExisting),
                   .startDownloadRCConfigFile = to(&StrategyConfigUtils::startDownloadRCConfigFile),
                   .getModelConfigVersion = to(&StrategyConfigUtils::getModelConfigVersion),
                   .setModelConfigVersion = to(&StrategyConfigUtils::setModelConfigVersion),
                   .getModelCurVersion = to(&StrategyConfigUtils::getModelCurVersion),
                   .updateModelCurVersion = to(&StrategyConfigUtils::updateModelCurVersion),
                   .onPause = to(&StrategyConfigUtils::onPause),
                   .onResume = to(&StrategyConfigUtils::onResume)};
    ads.loading.getPoolIDentifier = GBidRequestIdentifierGenerator::getPoolIDentifier;
    ads.loading.generateIdentifier = GBidRequestIdentifierGenerator::generateIdentifier;

    FloorServices& floors = FloorServices::connected();
    floors.createAlgorithm = createAlgorithm;
    floors.getSessionNum = [] { return StrategyConfigUtils::getInstance()->_sessionNum.load(); };
    floors.updateMaxFloor = updateMaxFloor;
    floors.onAdWorthCountryGot = AdWorthLogSender::onAdWorthCountryGot;

    ServicesAbove& services = ServicesAbove::connected();
    services.getAdSessionNumber = floors.getSessionNum;
    services.isNewAdSession = [] { return StrategyConfigUtils::getInstance()->_isNewSession; };

    TrackingServices::connected().worth.requestPrices = [](int level) {
        AdWorthRequestController::getInstance()->onLevelStart(level);
    };
}

}  // namespace ad
