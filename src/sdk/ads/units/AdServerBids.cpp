/*
 * Holds what differs between Google, Facebook and Amazon in server bidding: the data that the
 * request carries for a unit, what is kept of a winning answer, and how the network hears of the
 * result. Google and Facebook get addresses with placeholders, which are filled in and called once
 * the auction is decided. For Amazon only the price is taken from the answer. The units of
 * Facebook share one token, kept in the preloader, while the others pack the token made for them.
 */
#include "sdk/ads/units/AdServerBids.h"

#include "engine/base/Clock.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/units/GBidRequestIdentifierGenerator.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace ad {

namespace {

constexpr float sharedTokenDelay = 0.1f;   // seconds until a unit gets the shared token or asks for it
constexpr char lostToHigherBid[] = "102";  // tells Google and Facebook that a higher bid has won

// A network's names for the show types.
struct Names {
    // The callers fill these fields by position, so their order must not change.
    const char* banner;
    const char* interstitial;
    const char* video;
};

// The result points to one of the caller's string literals, so it stays valid after the temporary
// `names` is gone.
const char* nameOf(AdShowType type, const Names& names) {
    switch (type) {
        case AdShowType::BANNER:
            return names.banner;
        case AdShowType::INTERSTITIAL:
            return names.interstitial;
        case AdShowType::VIDEO:
            return names.video;
        default:
            return "Unknown";
    }
}

int googleType(AdShowType type) {
    switch (type) {
        case AdShowType::BANNER:
            return 4;
        case AdShowType::INTERSTITIAL:
            return 1;
        case AdShowType::VIDEO:
            return 3;
        default:
            return 999;
    }
}

// False until the first request after an ad of this type was shown or failed to show; true for the
// requests that follow.
bool isRepeated(AdShowType type) {
    return !AdServerBidPreloader::getInstance()->isFirstSendAfterShowAd(type);
}

// Replaces the first occurrence only, and leaves an address without the placeholder as it is. With
// the value 1.5 from `std::to_string`, "p=${AUCTION_PRICE}" becomes "p=1.500000".
void fillIn(std::string& address, const std::string& place, const std::string& value) {
    const size_t start = address.find(place);
    if (start != std::string::npos) address.replace(start, place.size(), value);
}

}  // namespace

void AdServerBidGoogle::_packagingPoint(const std::string& token) {
    const AdShowType showType = getAdShowType();
    Json::object unit = {{"tagid", _adapter->_adId}};
    // Only banners state a size; the other show types send just their id.
    if (showType == AdShowType::BANNER) unit["banner"] = Json::object{{"w", 320}, {"h", 50}};
    // Delivering must be the last step, since it may send the request at once. `timing` is the
    // number of the occasion, for example 10 for a periodic round.
    deliverPoint({
        {"points_index", 0},
        {"isReuseInPool", true},
        {"id", GBidRequestIdentifierGenerator::generateIdentifier(showType)},
        {"ad_type", googleType(showType)},
        {"ext", Json::object{{"gdem_signals", token}}},
        {"imp", Json::array{unit}},
        {"test", 0},
        {"timestamp_gen", tool().getCurTimeSec()},
        {"timing", static_cast<int>(_requestTiming)},
        {"repeated_request", isRepeated(showType)},
    });
}

void AdServerBidGoogle::_handleServerAuctionWin(float price, const Point& result) {
    // The addresses are stored before `takePrice()` sets the state in which the notices may be
    // sent.
    takeNotices(result);
    updateAdFlowState(AdFlowLogState::PriceRequested);
    takePrice(price);
}

void AdServerBidGoogle::notifyWin() {
    // Leaving `PRICE_READY` makes the notice go out at most once for each price: after a win,
    // neither a second win nor a loss is reported.
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_WIN;
    // `_noticePrice` must have been set before, as `auctionWin()` does.
    _notifySendHttp(_makeAdmobNotifyWinUrl(_noticePrice));
}

void AdServerBidGoogle::notifyLoss() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_LOSS;
    _notifySendHttp(_makeAdmobNotifyLostUrl(_noticePrice));
}

// Fills in the stored address itself. A second call for the same bid would find no placeholder and
// return the first price again, until `takeNotices()` brings a new address.
std::string AdServerBidGoogle::_makeAdmobNotifyWinUrl(float price) {
    fillIn(_notifyWinUrl, NOTIFY_AUCTION_MIN_TO_WIN_STR, std::to_string(price));
    return _notifyWinUrl;
}

std::string AdServerBidGoogle::_makeAdmobNotifyLostUrl(float price) {
    // For a price of 2.5 the address gets "102" as the reason and "2.500000" as the price.
    fillIn(_notifyLossUrl, NOTIFY_AUCTION_LOSS_STR, lostToHigherBid);
    fillIn(_notifyLossUrl, NOTIFY_AUCTION_PRICE_STR, std::to_string(price));
    return _notifyLossUrl;
}

// Gives the unit the token that all units of Facebook share. If there is none yet, asks the Java side for it.
// Waits a moment first: otherwise the bidding server could be asked before all bidders were asked for their
// tokens.
void AdServerBidFacebook::generateBidToken(RequestTiming timing, const TokenCallback& callback) {
    if (!_isCanGetToken()) return;
    startToken(timing, callback);
    // The shared token is copied now, not when the delay is over. Units that are asked before the
    // first token has come therefore each ask the Java side; in later rounds they use the shared
    // one. The 30 seconds of `startToken()` include this delay.
    const auto getToken = [this, token = AdServerBidPreloader::getInstance()->_buyerUid](float) {
        if (!token.empty()) return gotServerBidToken(token);
        AdPlatformUtils::notifyAddRequestTiming(_adapter->_adId, getAdShowType());
    };
    const std::string key = engine::format("server_bid_got_token_finished_%lld",
                                           static_cast<long long>(engine::Clock::milliseconds()));
    engine::scheduler().scheduleOnce(getToken, this, sharedTokenDelay, key);
}

void AdServerBidFacebook::_packagingPoint(const std::string& token) {
    std::string& shared = AdServerBidPreloader::getInstance()->_buyerUid;
    // The first token that comes is shared by all units; later ones do not replace it.
    if (shared.empty()) shared = token;
    const AdShowType showType = getAdShowType();
    const std::string& adId = _adapter->_adId;
    // The lowest price comes from the rules for this unit and goes to the server as
    // `meta_bound_price`.
    const float lowest = AdRule::getInstance()->getFacebookBoundPrice(_adapter->_adType, showType, adId);
    deliverPoint({
        {"placement_id", adId},
        {"ad_format", nameOf(showType, {"banner", "interstitial", "rewarded_video"})},
        {"meta_bound_price", lowest},
        {"repeated_request", isRepeated(showType)},
    });
}

void AdServerBidFacebook::_handleServerAuctionWin(float price, const Point& result) {
    const auto ratio = result.find("price_ratio");
    // A missing ratio counts as 1, while one that is not a number becomes 0.
    _priceRatio = ratio == result.end() ? 1 : static_cast<float>(ratio->second.number_value());
    takeNotices(result);
    takePrice(price);
}

void AdServerBidFacebook::notifyWin() {
    // As with Google, only a price that is still open can be reported, and only once.
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_WIN;
    _notifySendHttp(_makeFacebookNotifyWinUrl());
}

void AdServerBidFacebook::notifyLoss() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_LOSS;
    _notifySendHttp(_makeFacebookNotifyLostUrl(_noticePrice));
}

std::string AdServerBidFacebook::_makeFacebookNotifyWinUrl() {
    // The win is reported with the unit's own price from the server, whereas the loss below uses
    // `_noticePrice`.
    fillIn(_notifyWinUrl, NOTIFY_AUCTION_PRICE_STR, std::to_string(_realPrice));
    fillIn(_notifyWinUrl, NOTIFY_PHASE_STR, "auction");
    return _notifyWinUrl;
}

std::string AdServerBidFacebook::_makeFacebookNotifyLostUrl(float price) {
    fillIn(_notifyLossUrl, NOTIFY_AUCTION_LOSS_STR, lostToHigherBid);
    fillIn(_notifyLossUrl, NOTIFY_AUCTION_PRICE_STR, std::to_string(price));
    // The phase is the same fixed word for wins and losses. Placeholders that the address lacks
    // are simply passed over.
    fillIn(_notifyLossUrl, NOTIFY_PHASE_STR, "auction");
    return _notifyLossUrl;
}

// The token itself is the price information here, so it is passed on unchanged, without the
// occasion or the repeat flag that Google's data has.
void AdServerBidAmazon::_packagingPoint(const std::string& token) {
    deliverPoint({
        {"placement_id", _adapter->_adId},
        {"slot_size", nameOf(getAdShowType(), {"320x50", "Interstitial", "Unknown"})},
        {"encoded_price_points", token},
    });
}

// The rest of the answer is ignored: no ad text and no notice addresses are stored.
void AdServerBidAmazon::_handleServerAuctionWin(float price, const Point& /*result*/) {
    takePrice(price);
}

}  // namespace ad
