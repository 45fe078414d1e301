// The end of a game: the offer to go on, the game-over page, and the share of today's players whom the score
// beats.

#include <climits>
#include <cmath>

#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/game/RewardOffers.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/GameCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/RewardType.h"
#include "KestroAd/KestroIconAdController.h"
#include "_Lib/CGConst.h"
#include "engine/base/Random.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "sdk/bridge/ActivityBridge.h"
#include "sdk/core/Servers.h"
#include "sdk/game/GameAds.h"
#include "sdk/game/GameEvents.h"
#include "ui/compo/CompoNode.h"
#include "ui/core/CGString.h"
#include "ui/qj/ccb.h"
#include "ui/qj/http.h"
#include "ui/qj/label.h"
#include "ui/qj/node.h"
#include "ui/qj/str.h"

using namespace engine;
using json11::Json;

namespace {

constexpr char relivePage[] = "ReliveSingle";
constexpr char justTaken[] = "reliveJustTaken";

std::string localised(const std::string& key) {
    return CGString::instance()->lString(key);
}

}  // namespace

void CVexaGameLayer::prepareOver() {
    if (KestroAd* const others = KestroTableViewAdController::getInstance()->getKestro())
        others->decodeIcons();
}

void CVexaGameLayer::openOver() {
    _ctrlMusic(false, "", 0.3f);
    _board->dropHand();
    if (_group500.isCurrent) return;
    if (willShowRelive(_board->getPlayerLevel())) {
        _openReliveLayer();
    } else {
        _openOverPreKernal();
    }
}

// Closes the pages that belong to the old game, and takes back its offer of new shapes or coins.
void CVexaGameLayer::leaveOldGame() {
    disappearVideoAdBtn(nullptr);
    _outTodayRank();
    for (WeakPtr<QCoreLayer>* const page : {&_reliveLayer, &_overLayer}) {
        if (*page) dismissModalViewDirectO(*page);
        *page = nullptr;
    }
}

// ---- The offer to go on.

bool CVexaGameLayer::willShowRelive(int level) const {
    constexpr int firstLevel = 9;
    return level >= firstLevel && g_rewardType == eRewardRelive &&
           _isRewardAdLoaded(relivePage, getRewardOffer(eRewardRelive).limit);
}

bool CVexaGameLayer::isReachReliveADLimit() {
    const bool isRelive = g_rewardType == eRewardRelive || g_rewardType == eRewardReliveOver;
    return isRelive && _board->getGame().videoLooked >= getRewardOffer(g_rewardType).limit;
}

// Opens the page that lets the player go on after a video. The player can accept this offer until the page's
// animation "come" has ended.
void CVexaGameLayer::_openReliveLayer() {
    _reliveLayer = qj::ccb::safeLoadFromCCB<QCoreLayer*>("contiune.lumora", this);
    if (!_reliveLayer) return _openOverPreKernal();
    setQjLableStr("lbContinueScore", std::to_string(_board->getGame().score));
    presentModalViewDirectO(_reliveLayer, true);
    playAnimationOther(_reliveLayer, "come", [this] { endReliveOffer(); });
    _reliveBusy = false;
    restBackKey();  // the player may have pressed it before seeing the offer
}

// Accepts the offer to go on: shows the video and stops the countdown. If there is no video yet, the offer
// stays open, since a video may still load. If the offer closes before the ads answer, their answer is
// ignored.
void CVexaGameLayer::onReliveOk(Ref* /*sender*/, EventType /*event*/) {
    if (_reliveBusy || !_reliveLayer) return;
    _playBtnEfx();
    _reliveBusy = true;
    _reliveLayer->stopAllActions();
    if (Node* const countdown = getMember("countdown")) CompoNode::GetOrCreateFrom(countdown)->pauseTree({});
    scheduleOnce([](float) {}, 0.1f, justTaken);
    restBackKey(1);  // the video is about to open; if it does not, the player can leave
    const auto whileOffered = [this](const Callback& answer) {
        return whileHere([this, offer = _reliveLayer, answer] {
            if (offer && offer == _reliveLayer) answer();
        });
    };
    const auto goOn = [this] { _closeReliveLayer([this] { _gameOverReliveKernal(); }); };
    const auto giveUp = [this] { endReliveOffer(); };
    const auto stay = [this] { _reliveBusy = false; };
    showVideoAd(relivePage, whileOffered(stay), whileOffered(goOn), whileOffered(giveUp));
}

// Turns down the offer, unless it was accepted a moment ago: of two buttons pressed at once, the first
// counts.
void CVexaGameLayer::onReliveClose(Ref* /*sender*/, EventType /*event*/) {
    if (isScheduled(justTaken)) return;
    _playBtnEfx();
    endReliveOffer();
}

// Closes the offer and goes on to the game-over page. If the scene has the timelines "over" and "light", the
// offer's dark background stays until the game-over page has taken the board's place.
void CVexaGameLayer::endReliveOffer() {
    const WeakPtr<QCoreLayer> offer(std::exchange(_reliveLayer, nullptr));
    const bool staysDark = offer && offer->getAnimationTime("over") > 0;
    const auto goOver = [this, offer, staysDark] {
        if (!staysDark) return dismissModalViewDirectO(offer, [this] { _openOverPreKernal(); });
        _openOverPreKernal();
        playAnimationOther(offer, "light", [this, offer] { dismissModalViewDirectO(offer); });
    };
    playAnimationOther(offer, staysDark ? "over" : "out", goOver, true);
}

void CVexaGameLayer::_closeReliveLayer(Callback closed) {
    if (!_reliveLayer) return;
    const auto dismiss = [this, closed] {
        const RefPtr<QCoreLayer> layer(std::exchange(_reliveLayer, nullptr));
        if (layer) dismissModalViewDirectO(layer, closed);
    };
    playAnimationOther(_reliveLayer, "out", dismiss, true);
}

void CVexaGameLayer::_gameOverReliveKernal() {
    if (g_rewardType == eRewardRelive) _board->relives();
    if (g_rewardType == eRewardReliveOver) leaveOverPage();
}

// Shows the board again after the game-over page, and lets its game go on with new shapes.
void CVexaGameLayer::leaveOverPage() {
    _board->playTilesRelive();
    playAnimationOther(getMember<QCoreLayer>("boardEfx"), "changtai");
    playAnimation("come_contiune", [this] {
        // When the game-over page opened, the dealing layer was told that the level has ended. Now it is told
        // that the level begins again.
        if (g_bCfg.useShapeSystem()) shapeSystemMsgLevelBegin();
        _board->relives();
    });
}

// ---- The game-over page.

void CVexaGameLayer::_openOverPreKernal() {
    if (g_bCfg.useShapeSystem()) shapeSystemMsgLevelEnd();
    _pauseOpen = false;
    _openOverKernal();
}

void CVexaGameLayer::_openOverKernal() {
    _overReliveOn = g_rewardType == eRewardReliveOver && isOfferAvailable();
    _overGiftMode = g_rewardType == eRewardGiftCoin;
    playAnimation("out");
    playAnimationOther(getMember<QCoreLayer>("boardEfx"), "out");
    _board->playTilesOver();
    disappearVideoAdBtn(nullptr);

    _overLayer = qj::ccb::safeLoadFromCCB<QCoreLayer*>("overLayer.lumora", this);
    if (!_overLayer) return _onStart(true, "");
    if (_overGiftMode) presentCoins();
    fillOverLayer();
    _enterTodayRank();
    if (g_bCfg.overHoldHides) hideOverLayerWhileHeld();
    presentModalViewDirectO(_overLayer, true);
    dealShowOverFb(beAdCanShould(), 0.1f, true, nullptr);

    setInput(false);
    scheduleOnce([this](float) { setInput(true); }, g_bCfg.overInputDelay, "overInteractDelay");
    playAnimationOther(_overLayer, overTimeline("come"), [this] {
        auto* const relive = getMember<ControlButton>("btnOverRelive");
        if (_overReliveOn && relive) relive->setEnabled(false);
    });
}

// Gives the player coins: more for a better game.
void CVexaGameLayer::presentCoins() {
    const int score = _board->getGame().score;
    const double present = std::min<double>(std::pow(2.0, score / 1000) + score / 300, INT_MAX);
    setQjLableStr("lbOverDonateCoin", std::to_string(static_cast<int>(present)));
    g_data->_coins = static_cast<int>(std::min<double>(g_data->_coins + std::floor(present), INT_MAX));
    g_data->saveData();
    const auto show = [this](float) {
        updateCoin(true);
        updateTrashInfo();
    };
    scheduleOnce(show, 1.5f, "shuijingchuxian");
}

void CVexaGameLayer::fillOverLayer() {
    const int score = _board->getGame().score;
    if (auto* const counter = getMember<Label>("lbCurScoreO")) {
        counter->setString("0");
        qj::label::labelNumPulseAction(counter, score, 1, "", "", g_bCfg.sndScore, false, 0, nullptr);
    }
    setQjLableStr("lbHighScoreO", qj::label::number2dotstring(_board->getHighScore()));
    setQjLableStr("lbCurScoreOC", std::to_string(score));
    setQjLableStr("lbOverTitle", localised("oLayer.OverTitle"));
    setQjLableStr("lbCurScoreOT", localised("oLayer.CurScoreOT"));
    setQjLableStr("lbHighScoreOT", localised("oLayer.HighScoreOT"));
}

// Hides the game-over page while a finger presses it, so that the board below is seen.
void CVexaGameLayer::hideOverLayerWhileHeld() {
    Node* const all = getMember("lnAll");
    const auto show = [all](Touch*, Event*) { all->setVisible(true); };
    const auto hide = [all](Touch*, Event*) {
        all->setVisible(false);
        return true;
    };
    qj::node::addSwallowTouchToNode(all, hide, show, false, show);
}

// Returns the name of the timeline that opens ("come") or closes ("out") the game-over page in its present
// form.
std::string CVexaGameLayer::overTimeline(const std::string& direction) const {
    const std::string best = _board->getGame().newRecord ? "_best" : "";
    if (_overGiftMode) return direction + best + "_shuijing";
    return (_overReliveOn ? "contiune_" : "") + direction + best;
}

void CVexaGameLayer::_closeOverLayer(Callback closed) {
    if (!_overLayer) return;
    _outTodayRank();
    const auto dismiss = [this, closed] {
        const RefPtr<QCoreLayer> layer(std::exchange(_overLayer, nullptr));
        if (layer) dismissModalViewDirectO(layer, closed);
    };
    playAnimationOther(_overLayer, overTimeline("out"), dismiss, true);
}

void CVexaGameLayer::onReliveOverOk(Ref* /*sender*/, EventType /*event*/) {
    _playBtnEfx();
    const auto goOn = [this] { _closeOverLayer([this] { _gameOverReliveKernal(); }); };
    showVideoAd(getRewardOffer(eRewardReliveOver).page, nullptr, whileHere(goOn), nullptr);
}

void CVexaGameLayer::onRestartOver(Ref* /*sender*/, EventType /*event*/) {
    _playBtnEfx();
    _closeOverLayer([this] { _onStart(true, ""); });
}

void CVexaGameLayer::onShare(Ref* /*sender*/, EventType /*event*/) {
    _playBtnEfx();
    const std::string text =
        qj::str::fillIn(localised("share.share" + std::to_string(Random::integer(1, 12))),
                        {{"111", getAppName()},
                         {"222", std::to_string(_board->getGame().score)},
                         {"333", std::to_string(_board->getHighScore())}});
    scheduleOnce([text](float) { ShowShare(text); }, 0.1f, "shareDelay");
}

// ---- The share of today's players whom the score beats.

void CVexaGameLayer::reportTodayScore() {
    _todayRankValue = -1;
    if (!g_bCfg.dayRankOn) return;
    const Json report =
        Json::object{{"rankId", g_gameCfg.gameKey + std::to_string(_boardType) + std::to_string(_playMode)},
                     {"score", _board->getGame().score},
                     {"appInfo", getAppInfo(true)},
                     {"uid", getOpenUUid()}};
    const auto take = [layer = WeakPtr<CVexaGameLayer>(this)](const std::string& answer) {
        if (layer) layer->takeTodayRank(answer);
    };
    qj::http::getStrFromServer(addressOn(g_const.rankServerBase, g_const.rankDayPath), report, -1, take,
                               nullptr);
}

void CVexaGameLayer::takeTodayRank(const std::string& answer) {
    std::string error;
    Json rank = Json::parse(answer, error);
    if (!error.empty()) return;
    _todayRankValue = rank["rate"].number_value();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(g_const.evtTodayRankGot, &rank);
}

bool CVexaGameLayer::_refreshTodayRankInfo() {
    auto* const label = getMember<Label>("lbBeatStr");
    if (!label) return true;
    if (!g_bCfg.dayRankOn) {
        label->setString("");
        return true;
    }
    const bool isKnown = _todayRankValue != -1;
    label->setVisible(isKnown);
    if (!isKnown) return false;
    std::string text = localised("beat.desc" + std::to_string(Random::integer(1, 2)));
    label->setString(qj::str::string_replace_all(text, "111", format("%.1f%%", _todayRankValue)));
    return true;
}

void CVexaGameLayer::_enterTodayRank() {
    if (_refreshTodayRankInfo() || _todayRankListener) return;
    _todayRankListener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        g_const.evtTodayRankGot, [this](CustomEvent*) { _refreshTodayRankInfo(); });
}

void CVexaGameLayer::_outTodayRank() {
    if (!_todayRankListener) return;
    Director::getInstance()->getEventDispatcher()->removeListener(_todayRankListener);
    _todayRankListener = nullptr;
}
