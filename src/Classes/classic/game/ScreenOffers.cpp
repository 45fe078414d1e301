// Offers new shapes for a watched video or for coins, and gives the player coins.

#include <algorithm>
#include <climits>

#include "Classes/ZubInterstitialAd/KestroMapIconAdLayer.h"
#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/game/RewardOffers.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/RewardType.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Repeat.h"
#include "engine/base/Random.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "sdk/game/GameAds.h"
#include "ui/qj/ab.h"
#include "ui/qj/ccb.h"
#include "ui/qj/label.h"
#include "ui/qj/node.h"

using namespace engine;
using json11::Json;

namespace {

constexpr char closedEvent[] = "GiftVideoAdCloseCallBack";
constexpr char readyEvent[] = "GiftAdHaveCallBack";

// Returns the price of new shapes in coins. `used` tells how often the player has bought new shapes in this
// game: each time doubles the price.
int trashPrice(int used) {
    // The first purchase costs 2 << 0 = 2 coins, the second 4, the third 8. At 29 earlier
    // purchases the price is 2^30; one more doubling would not fit into an int, so from 30 on the
    // price stays at INT_MAX.
    return used < 30 ? 2 << used : INT_MAX;
}

void turnForEver(Node* node) {
    constexpr float secondsARound = 10;
    if (node) qj::node::runActionNew(node, RepeatForever::create(RotateBy::create(secondsARound, -360)));
}

}  // namespace

// ---- The button that offers a reward for a video.

bool CVexaGameLayer::_isRewardAdLoaded(const std::string& page, int limit) const {
    // The board must exist, as its count of watched videos is compared with the limit. A limit of
    // 1 allows an offer only while that count is 0.
    return beAdCanShould() && _board->getGame().videoLooked < limit && hasVideoAd(page);
}

bool CVexaGameLayer::isOfferAvailable() const {
    // An unknown reward type yields the empty offer with limit 0, so no button is offered for it.
    const RewardOffer& offer = getRewardOffer(g_rewardType);
    return _isRewardAdLoaded(offer.page, offer.limit);
}

// Wraps a callback that may come back after the layer is gone, as with a video. The weak pointer
// turns such a late call into nothing; without it the callback would use a dead `this`.
CVexaGameLayer::Callback CVexaGameLayer::whileHere(Callback callback) {
    return [layer = WeakPtr<CVexaGameLayer>(this), callback] {
        if (layer) callback();
    };
}

void CVexaGameLayer::showOfferButton(Callback shown) {
    playAnimationOther(_videoAdBtnLayer, "in", std::move(shown));
    // Set as soon as the animation starts, not when it ends, so that a second request in between
    // does not show the button again.
    _videoAdBtnShown = true;
}

void CVexaGameLayer::disappearVideoAdBtn(Callback gone) {
    // If the button is not shown, `gone` is dropped and not called. A caller that needs it to run
    // must check _videoAdBtnShown first, as onRewardRefresh does.
    if (!std::exchange(_videoAdBtnShown, false)) return;
    playAnimationOther(_videoAdBtnLayer, "out", std::move(gone));
}

void CVexaGameLayer::shouldShowBlockRefreshVAd() {
    if (_videoAdBtnShown || !isOfferAvailable()) return;
    showOfferButton(nullptr);
    turnForEver(getMember("spRewardRotate"));
}

void CVexaGameLayer::shouldShowGiftCoinVAd() {
    if (_videoAdBtnShown || !isOfferAvailable()) return;
    showOfferButton(nullptr);
}

// Offers new shapes to a player who may soon be stuck. Touches are off for two seconds, so that the player
// has a moment to think.
void CVexaGameLayer::shouldShowBlockRefreshDieVAd() {
    if (_videoAdBtnShown || !isOfferAvailable()) return;
    setInput(false);
    scheduleOnce([this](float) { setInput(true); }, 2, "shouldShowBlockRefreshDieVAd");
    const auto show = [this](float) {
        // The button takes no clicks until it has come in fully. It is held weakly because it may
        // be removed before the animation ends.
        const WeakPtr<ControlButton> button(getMember<ControlButton>("btnRewarRefresh"));
        if (button) button->setEnabled(false);
        showOfferButton([button] {
            if (button) button->setEnabled(true);
        });
        turnForEver(getMember("spRewardRotate"));
    };
    // The button starts to come in after half a second, well within the two seconds without
    // touches.
    scheduleOnce(show, 0.5f, "video_play_in");
}

void CVexaGameLayer::onRewardRefresh(Ref* /*sender*/, EventType /*event*/) {
    if (_board->getGame().over) return;
    _playBtnEfx();
    const auto deal = [this] { dealForVideo(); };
    const auto reward = [this, deal] {
        // Checked when the video has paid out, not at the click, because the button may have gone
        // by then. Either way the shapes are dealt exactly once: after the button has left, or at
        // once.
        if (_videoAdBtnShown) {
            disappearVideoAdBtn(deal);
        } else {
            deal();
        }
    };
    showVideoAd(getRewardOffer(g_rewardType).page, nullptr, whileHere(reward), nullptr);
}

// Deals the shapes that the player has earned with a video. The player may have played on until the video
// opened: if the game has ended meanwhile, the new shapes let it go on. While a guide level shows a move,
// nothing is dealt.
void CVexaGameLayer::dealForVideo() {
    if (!beGuideOver()) return;
    // The order matters: an open over page has to close before the game goes on, and only without
    // one is the board itself asked whether its game has ended.
    if (_overLayer) return _closeOverLayer([this] { leaveOverPage(); });
    if (_board->getGame().over) return _board->relives();
    _board->rebornCanEraseShapes(false);
}

// ---- Coins.

void CVexaGameLayer::onUseTrash(Ref* sender, EventType /*event*/) {
    if (_board->getGame().over || !beGuideOver() || _board->isDragging()) return;
    // After three purchases the price is 16: a player with 15 coins gets no further than the next
    // line, and nothing is changed.
    const int price = trashPrice(_board->getGame().trashUsed);
    if (g_data->_coins < price) return;
    _playBtnEfx();

    // The coins are taken and saved before the shapes are dealt, so a program that ends in between
    // cannot give shapes for free.
    g_data->_coins -= price;
    g_data->saveData();
    updateCoin(false);
    _board->rebornCanEraseShapes(true);
    // Blocks a second purchase by a quick double tap. One second later updateTrashInfo shows the
    // new price and enables the button again if the coins still suffice.
    if (auto* const button = dynamic_cast<Control*>(sender)) button->setEnabled(false);
    scheduleOnce([this](float) { updateTrashInfo(); }, 1, "onUseTrash");
}

// Has to run after each change of the coins or of trashUsed, since the price and the state of the
// button are not updated by themselves.
void CVexaGameLayer::updateTrashInfo() {
    const int price = trashPrice(_board->getGame().trashUsed);
    setQjLableStr("lbTrashCoin", std::to_string(price));
    auto* const button = getMember<ControlButton>("btnTrash");
    if (!button) return;
    const bool isAffordable = g_data->_coins >= price;
    button->setEnabled(isAffordable);
    button->setOpacity(isAffordable ? 255 : 64);
}

void CVexaGameLayer::updateCoin(bool animated) {
    auto* const label = getMember<Label>("lbCoin");
    if (!label) return;
    if (animated) {
        qj::label::labelNumPulseAction(label, g_data->_coins, 0.3f, "", "", "", false, 0, nullptr);
    } else {
        label->setString(std::to_string(g_data->_coins));
    }
}

void CVexaGameLayer::openGiftLayer() {
    std::vector<qj::ab::WeightItem> ranges;
    for (const CbCfg::GiftRange& range : g_bCfg.giftRanges)
        ranges.push_back({{range.low, range.high}, range.percent});
    // The configuration must hold at least one range, because back() on an empty list is
    // undefined. The chosen item holds the low and the high bound, in this order.
    const std::vector<int> range = qj::ab::getRandomWeightItem(ranges, ranges.back().second);
    const int coins = Random::integer(range.at(0), range.at(1));

    const WeakPtr<QCoreLayer> layer(qj::ccb::safeLoadFromCCB<QCoreLayer*>("gift_result.lumora", this));
    // If the scene cannot be loaded, the player gets no coins, as they are added only in the
    // callback below.
    if (!layer) return;
    _board->dropHand();
    presentModalViewDirectO(layer, true);
    setQjLableStr("lbGiftResult", std::to_string(coins));
    playAnimationOther(layer, "in", [this, layer, coins] {
        // Lowers the old amount before adding, so the sum cannot overflow: with INT_MAX - 3 coins
        // and a gift of 10, the old amount becomes INT_MAX - 10 and the result is exactly INT_MAX.
        g_data->_coins = std::min(g_data->_coins, INT_MAX - coins) + coins;
        g_data->saveData();
        updateCoin(true);
        // The gift may have made new shapes affordable.
        updateTrashInfo();
        dismissModalViewDirectO(layer);
    });
}

// ---- Messages from the ads.

void CVexaGameLayer::postMessageAdClose(const std::string& page) {
    postLater(closedEvent, Json::object{{"pos", page}, {"complete", false}});
}

void CVexaGameLayer::postMessageAdHave(const std::string& page) {
    postLater(readyEvent, Json::object{{"pos", page}});
}

void CVexaGameLayer::postLater(const std::string& event, const Json& data) {
    // The callback owns a copy of the data, because the caller's temporary is gone when the delay
    // ends. It is mutable since the event takes a non-const pointer. Listeners may use that
    // pointer only during the dispatch.
    const auto post = [event, data = Json(data)](float) mutable {
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, &data);
    };
    scheduleOnce(post, _adMessageDelay, event);
}

// Picks the reward by the page that was closed, not by g_rewardType, which may have changed since
// the video opened. A page that matches no offer does nothing.
void CVexaGameLayer::onAdClosed(const std::string& page) {
    for (const int refresh :
         {eRewardRefresh, eRewardRefreshAlways, eRewardWillDie, eRewardWillDieAlways, eRewardRefreshSmall}) {
        if (page == getRewardOffer(refresh).page) return dealForVideo();
    }
    if (page == getRewardOffer(eRewardGiftCoin).page) return openGiftLayer();
    for (const int relive : {eRewardRelive, eRewardReliveOver})
        if (page == getRewardOffer(relive).page) return _gameOverReliveKernal();
}

void CVexaGameLayer::onAdReady(const std::string& page) {
    // News about a page other than that of the current offer is ignored.
    if (page != getRewardOffer(g_rewardType).page) return;
    // Only these types and the coin gift show their button as soon as a video is ready. For the
    // others, a ready video alone shows nothing.
    if (g_rewardType == eRewardRefreshAlways || g_rewardType == eRewardRefreshSmall)
        shouldShowBlockRefreshVAd();
    if (g_rewardType == eRewardGiftCoin) shouldShowGiftCoinVAd();
}

void CVexaGameLayer::registerQxIconAd() {
    Node* const place = getMember("nDgicon");
    if (!place) return;
    // Clears the place first, so that repeated calls do not pile up icons.
    place->removeAllChildren();
    if (Node* const icon = KestroMapIconAdLayer::Layer()) place->addChild(icon);
}
