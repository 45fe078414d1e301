#pragma once
// Asks the bidding server for prices: collects the tokens of its bidders, sends them, hands out the answers.

#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/base/RefMap.h"
#include "sdk/ads/AdServerBidder.h"

namespace ad {

// On the main thread; only the request itself runs elsewhere.
class AdServerBidPreloader : public engine::Ref {
public:
    static AdServerBidPreloader* getInstance();

    void startRequest();
    void addAdServerBidder(AdServerBidder* bidder);

    void notifyAdShow(AdShowType type);
    void notifyAdShowFailed(AdShowType type);
    bool isFirstSendAfterShowAd(AdShowType type) const;

    // Tokens from the Java side.
    void nativeOnGotQueryInfo(const std::string& adId, const std::string& info);
    void nativeOnGotQueryInfoFailed(const std::string& adId);

    void addPointToArray(const std::string& network, const AdServerBidder::Point& point);

    std::string _buyerUid;  // Facebook's token

private:
    AdServerBidPreloader();

    void _schedulerCallback(float seconds);
    void restartTimer();
    void _generateBidToken(RequestTiming timing);
    void _request();
    json11::Json::object _packagingZubServerRequestParams();
    void _postRequest(const std::string& path, const std::string& body, int requestIndex);
    void _onRequestCompleted(int status, const std::string& reply, const std::string& path,
                             const std::string& body, int64_t sendTime, int requestIndex);
    void _retrySendRequest(const std::string& path, const std::string& body, int requestIndex);
    void _biddingResponseSuccess(int64_t elapsed, const std::string& reply);
    std::set<AdShowType> _parseZubServerResponse(const json11::Json::array& results);

    std::vector<json11::Json> _admobPoints;
    std::vector<json11::Json> _facebookPoints;
    std::vector<json11::Json> _amazonPoints;
    engine::RefMap<std::string, AdServerBidder*> _serverBidders;  // by ad id
    int _requestIdx;                                              // of all runs
    int _processRequestIdx = 0;
    float _retryInterval = 2;  // seconds
    bool _isRequesting = false;
    std::array<int, 3> _requestNums{};  // since the last show of each show type
};

}  // namespace ad
