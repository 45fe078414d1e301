#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdServerBidder.h"

namespace ad {

// Collects the bidders' tokens, asks the bidding server for prices, and passes its answers to the bidders.
// While a request is under way, no other is sent, and no tokens are collected. Main thread only; the request
// itself runs on another thread.
class AdServerBidPreloader : public engine::Ref {
public:
    static AdServerBidPreloader* getInstance();

    void startRequest();
    void addAdServerBidder(AdServerBidder* bidder);

    void notifyAdShow(AdShowType type);
    void notifyAdShowFailed(AdShowType type);
    bool isFirstSendAfterShowAd(AdShowType type) const;

    // ---- Tokens from the Java side.

    void nativeOnGotQueryInfo(const std::string& adId, const std::string& info);
    void nativeOnGotQueryInfoFailed(const std::string& adId);

    // Adds the data of a bidder's unit to the next request. Sends this request as soon as no bidder waits for
    // its token any more.
    void addPointToArray(const std::string& network, const AdServerBidder::Point& point);

    std::string _buyerUid;  // the token that all units of Facebook share

private:
    struct Post {
        std::string path;
        std::string body;
        int requestIndex;
    };

    AdServerBidPreloader();

    void _schedulerCallback(float seconds);
    void restartTimer();
    void startAfterShow(AdShowType type, RequestTiming timing);
    void _generateBidToken(RequestTiming timing);
    void _request();
    json11::Json::object _packagingZubServerRequestParams();
    json11::Json::object _packageFacebookPoints();
    void _addRequestIdx();
    void _postRequest(const Post& post);
    void _onRequestCompleted(int status, const std::string& reply, const Post& post, int64_t sendTime);
    void _retrySendRequest(const Post& post);
    void _biddingResponseSuccess(int64_t elapsed, const std::string& reply);
    std::set<AdShowType> _parseZubServerResponse(const json11::Json::array& results);

    std::map<std::string, json11::Json::array> points;  // what the next request tells of each network's units
    engine::RefMap<std::string, AdServerBidder*> _serverBidders;  // the bidders by their ad ids
    int _requestIdx;             // number of requests to the bidding server since the installation
    int _processRequestIdx = 0;  // number of requests to the bidding server in this run
    float _retryInterval = 0;    // seconds until a failed request is sent again
    bool _isRequesting = false;
    // For each show type, the number of requests since an ad of this type was shown or failed to show.
    std::array<int, 3> _requestNums{};
};

}  // namespace ad
