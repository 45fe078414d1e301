/*
 * Runs the rounds in which server-priced bidders get their prices. A timer, the start of the game
 * or an interstitial begins a round: the bidders are asked for tokens, and their data gathers in
 * `points`. When the last pending token has come or failed, one request goes out for all units
 * together. The answer is handed to the bidders by ad id, and the show types with new prices hold
 * an auction. `_isRequesting` stays set from the first sending through all retries, and the timer
 * restarts when the request has ended.
 */
#include "sdk/ads/units/AdServerBidPreloader.h"

#include <algorithm>
#include <utility>

#include "AdSource/IDFATool.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdAuction.h"
#include "sdk/ads/units/AsyncPost.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextCodecs.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;
using zubAnalytics::ZubGoogleAnalytics;

namespace ad {

namespace {

constexpr char requestCountKey[] = "ZubGoogleBidRequestIdx";
constexpr char retryKey[] = "Zub_ServerBidRetryRequestScheduler";
constexpr int apiVersion = 301;

constexpr float collectionGap = 20;  // seconds until the bidders' tokens are collected again

// Seconds before a failed request is sent again. The wait doubles with each try. After a wait of `lastRetry`
// the request is sent for the last time.
constexpr float firstRetry = 2;
constexpr float lastRetry = 32;

// A show type without an auction yields a default record, so the request can still name a price
// and a platform for it.
AdMaxPriceRecord bestLoaded(AdShowType type) {
    const AdAuction* const auction = AdAuction::shared(type);
    return auction ? auction->getCurrentMaxLoadedAdPrice() : AdMaxPriceRecord();
}

}  // namespace

// The instance is created at the first call and is not deleted here. The callbacks of the
// scheduler and of the HTTP thread rely on this, because they capture a bare `this`.
AdServerBidPreloader* AdServerBidPreloader::getInstance() {
    static auto* const only = new AdServerBidPreloader;
    return only;
}

AdServerBidPreloader::AdServerBidPreloader() : _requestIdx(platform().getIntForKey(requestCountKey, 0)) {}

void AdServerBidPreloader::startRequest() {
    // The timer restarts before the tokens are collected, so the next periodic round is a full 20
    // seconds away, and a request that is sent during the collection can still stop the timer.
    restartTimer();
    _generateBidToken(RequestTiming::Start);
}

void AdServerBidPreloader::addAdServerBidder(AdServerBidder* bidder) {
    // The key must be the id that the Java side reports tokens with and that the server returns as
    // `placement_id`; both are looked up here.
    _serverBidders.insert(bidder->_adapter->_adId, bidder);
}

void AdServerBidPreloader::notifyAdShow(AdShowType type) {
    startAfterShow(type, RequestTiming::AfterInterstitial);
}

void AdServerBidPreloader::notifyAdShowFailed(AdShowType type) {
    startAfterShow(type, RequestTiming::AfterFailedInterstitial);
}

void AdServerBidPreloader::startAfterShow(AdShowType type, RequestTiming timing) {
    // The count is reset for every show type, but only an interstitial starts a new round at once.
    // The reset must come before the collection, because the bidders read the count when they pack
    // their data.
    _requestNums.at(static_cast<size_t>(type)) = 0;
    if (type != AdShowType::INTERSTITIAL) return;
    restartTimer();
    _generateBidToken(timing);
}

// The counts begin at 0, so this is also true before the first request of a run, when no ad has
// been shown yet. A show type outside the array gives false.
bool AdServerBidPreloader::isFirstSendAfterShowAd(AdShowType type) const {
    const auto index = static_cast<size_t>(type);
    return index < _requestNums.size() && _requestNums[index] == 0;
}

void AdServerBidPreloader::restartTimer() {
    engine::scheduler().unschedule(&AdServerBidPreloader::_schedulerCallback, this);
    engine::scheduler().schedule(&AdServerBidPreloader::_schedulerCallback, this, collectionGap, false);
}

void AdServerBidPreloader::_schedulerCallback(float /*seconds*/) {
    _generateBidToken(RequestTiming::Periodic);
}

void AdServerBidPreloader::_generateBidToken(RequestTiming timing) {
    if (!platform().isNetworkAvailable() || _isRequesting) return;
    for (const auto& [adId, bidder] : _serverBidders) {
        if (AdRule::getInstance()->stopPreload(bidder->getAdShowType(), bidder->_adapter->_adType, adId)) {
            continue;
        }
        // The callback may run long after this loop. A bidder that answered within the call would
        // end the round early, because the bidders after it are not marked as pending yet.
        bidder->generateBidToken(timing, [this](const std::string& network, AdServerBidder::Point& point) {
            addPointToArray(network, point);
        });
    }
}

void AdServerBidPreloader::nativeOnGotQueryInfo(const std::string& adId, const std::string& info) {
    // Tokens for ids that no bidder has are dropped.
    if (AdServerBidder* const bidder = _serverBidders.at(adId)) bidder->gotServerBidToken(info);
}

void AdServerBidPreloader::nativeOnGotQueryInfoFailed(const std::string& adId) {
    if (AdServerBidder* const bidder = _serverBidders.at(adId)) bidder->getServerBidTokenFailed();
}

// Adds the data of a bidder's unit to the next request. Sends this request as soon as no bidder waits for its
// token any more.
void AdServerBidPreloader::addPointToArray(const std::string& network, const AdServerBidder::Point& point) {
    // A point that is empty or from another network adds nothing, but the check below still runs:
    // a failed token can be the last one that the round was waiting for.
    const bool isKnown = network == "admob" || network == "facebook" || network == "amazon";
    if (isKnown && !point.empty()) points[network].push_back(point);
    // With three bidders, the first two tokens return here. The third token, or its failure after
    // 30 seconds, sends the request with the points collected so far.
    if (std::any_of(_serverBidders.begin(), _serverBidders.end(),
                    [](const auto& entry) { return entry.second->_tokenPending; })) {
        return;
    }
    _request();
    // Also without a network, when no request was sent: the next one gets new tokens for all units, and must
    // not name any unit twice.
    points.clear();
    // Without this reset, `_isCanGetToken()` would keep refusing, and the bidders would get no
    // token in the next round.
    for (const auto& [adId, bidder] : _serverBidders) bidder->_tokenDelivered = false;
}

void AdServerBidPreloader::_request() {
    if (!platform().isNetworkAvailable() || _isRequesting || points.empty()) return;
    const std::string path = appConfig().getAdmobBidPath() + "/" + appConfig().getFirebaseProjectId();
    const std::string body = Json(_packagingZubServerRequestParams()).dump();
    _retryInterval = firstRetry;
    // Packing the body has already raised `_requestIdx`. If the body says 7, the counter is now 8,
    // and 8 - 1 gives the post the number in its body.
    _postRequest({path, body, _requestIdx - 1});
}

Json::object AdServerBidPreloader::_packagingZubServerRequestParams() {
    const std::string user = kept().getRandomUUID();
    // The time is read once, because the signature must cover the same value that is sent as
    // `timestamp`.
    const int time = getTime();
    const std::string marks = appConfig().getConfigStringValue("s2s_bidding", "validation_marks", "");
    Json::object request = {
        {"api_version", apiVersion},
        {"project_id", appConfig().getFirebaseProjectId()},
        {"user_id", user},
        {"bundle", platform().getPackageName()},
        {"bundle_version", std::to_string(platform().getAppVersion())},
        {"user_reg_timestamp", kept().getFirstLaunchSec()},
        {"timestamp", time},
        {"validation", signUserAndTime(user, std::to_string(time), marks)},
        {"request_index", _requestIdx},
        {"timing_type", _requestNums[static_cast<size_t>(AdShowType::INTERSTITIAL)]},
        {"ua", platform().getHttpUserAgent()},
    };
    // Adds pairs such as `inter_price` and `inter_platform`, which describe the best ad already
    // loaded for each show type.
    for (const auto& [name, type] :
         {std::pair("inter", AdShowType::INTERSTITIAL), std::pair("rv", AdShowType::VIDEO),
          std::pair("banner", AdShowType::BANNER)}) {
        const AdMaxPriceRecord best = bestLoaded(type);
        request[name + std::string("_price")] = best.price;
        request[name + std::string("_platform")] = best.platform;
    }
    // `count` is asked first because `points[...]` would insert an empty list. A network without
    // units leaves its key out of the request.
    if (points.count("admob") > 0) request["google_bid_points"] = points["admob"];
    if (points.count("amazon") > 0) request["amazon_bid_points"] = points["amazon"];
    if (points.count("facebook") > 0) request["meta_placements"] = _packageFacebookPoints();
    // Must stay last: the fields above need the counts from before this request. The first request
    // after an interstitial thus carries a `timing_type` of 0.
    _addRequestIdx();
    return request;
}

Json::object AdServerBidPreloader::_packageFacebookPoints() {
    return {{"app_id", AdSettings::_facebookAppId},
            {"ifa", IDFATool::getInstance()->getIDFAForUnity()},
            {"coppa", 0},
            {"dnt", 0},
            {"buyer_uid", _buyerUid},
            {"placement_info", points["facebook"]}};
}

// Logs the numbers that the body carries, and only then raises them. Retries do not come through
// here, so they keep their index and are not counted as new requests.
void AdServerBidPreloader::_addRequestIdx() {
    ZubGoogleAnalytics::Properties properties = {{"requet_index", _requestIdx},
                                                 {"requet_session_idx", _processRequestIdx}};
    ZubGoogleAnalytics::getInstance()->onGoogbigRequest(properties);
    ++_requestIdx;
    ++_processRequestIdx;
    for (int& count : _requestNums) ++count;
    platform().setIntForKey(requestCountKey, _requestIdx);
}

// Sends a new request or repeats a failed one. The periodic timer stands still until the request
// has succeeded or been given up.
void AdServerBidPreloader::_postRequest(const Post& post) {
    const std::string host = appConfig().getAdmobBidHost();
    QXASSERT(!host.empty(), "S2S Host为空!");
    _isRequesting = true;
    engine::scheduler().unschedule(&AdServerBidPreloader::_schedulerCallback, this);
    // `sendTime` is taken anew for each try, so the time reported later does not include failed
    // tries and the waits between them.
    asyncPost(host, post.path, post.body, [this, post, sendTime = getTime()](const httplib::Result& result) {
        // This part runs on the HTTP thread. It only copies the status and the body, with -1 for
        // no answer, and leaves everything that touches members to the main thread.
        const int status = result ? result->status : -1;
        engine::scheduler().runOnMainThread(
            [this, status, reply = result ? result->body : std::string(), post, sendTime] {
                _onRequestCompleted(status, reply, post, sendTime);
            });
    });
}

void AdServerBidPreloader::_onRequestCompleted(int status, const std::string& reply, const Post& post,
                                               int64_t sendTime) {
    // Ignores an answer that does not belong to the latest request.
    if (post.requestIndex != _requestIdx - 1) return;
    if (status == 200) return _biddingResponseSuccess(std::max<int64_t>(0, getTime() - sendTime), reply);
    const std::string reason = status < 0 ? "no answer" : "HTTP " + std::to_string(status);
    engine::log("The bidding server names no prices: %s", reason.c_str());
    // The waits are 2, 4, 8, 16 and 32 seconds. After the fifth retry has failed, the interval is
    // 64 and the request is given up, after six sendings in all.
    if (_retryInterval <= lastRetry) return _retrySendRequest(post);
    _isRequesting = false;
    restartTimer();
}

// `_isRequesting` stays true during the wait, so no other round can begin in between.
void AdServerBidPreloader::_retrySendRequest(const Post& post) {
    engine::scheduler().scheduleOnce([this, post](float) { _postRequest(post); }, this, _retryInterval,
                                     retryKey);
    _retryInterval *= 2;
}

void AdServerBidPreloader::_biddingResponseSuccess(int64_t elapsed, const std::string& reply) {
    _isRequesting = false;
    restartTimer();
    // A reply without a `results` array gives an empty list: no bidder changes and no auction is
    // held.
    const Json::array results = json11::parseOrNull(reply)["results"].array_items();
    ZubGoogleAnalytics::Properties properties = {{"code", 200},
                                                 {"elapsed", static_cast<int>(elapsed)},
                                                 {"results_count", static_cast<int>(results.size())}};
    ZubGoogleAnalytics::getInstance()->onGoogbigResponse(properties);
    // The auctions start after all results have been handed out, so each one sees every new price,
    // and each show type has only one auction.
    for (const AdShowType type : _parseZubServerResponse(results)) {
        if (AdAuction* const auction = AdAuction::shared(type)) auction->doAuction();
    }
}

// Returns the show types that need a new auction: those with new prices, unless a full-screen ad of the same
// type is on screen.
std::set<AdShowType> AdServerBidPreloader::_parseZubServerResponse(const Json::array& results) {
    std::set<AdShowType> changed, showing;
    for (const Json& result : results) {
        AdServerBidder* const bidder = _serverBidders.at(result["placement_id"].string_value());
        // A bidder that is loading an ad or holds one keeps the price it has.
        // `onGotResponseResult()` must be the last condition, because it changes the bidder.
        if (!bidder || bidder->_state == AdBidderState::PRELOADING_AD ||
            bidder->_state == AdBidderState::AD_READY ||
            !bidder->onGotResponseResult(result.object_items())) {
            continue;
        }
        const AdShowType type = bidder->getAdShowType();
        changed.insert(type);
        if (type != AdShowType::BANNER && bidder->_adapter->_state == AdAdapterState::Showing)
            showing.insert(type);
    }
    // Removed only after the loop, since another unit of the same type may follow the one on
    // screen and would add the type again.
    for (const AdShowType type : showing) changed.erase(type);
    return changed;
}

}  // namespace ad
