#pragma once
// What the SDK asks of services that are built on its core.

#include <map>
#include <optional>
#include <string>

#include "engine/base/Handler.h"

// `KestroSdk` connects them to the services before it starts these. A function that is not set does nothing
// and answers false or with an empty text.
struct ServicesAbove {
    // Ads.
    engine::Handler<bool()> isAdShowing;    // an interstitial or a video covers the game
    engine::Handler<void()> pauseResumeAd;  // the player leaves for another app: no ad on the way back
    engine::Handler<void(bool mute)> setMuteAd;
    engine::Handler<std::string()> getAdConfigFileName;
    engine::Handler<void(const std::string& packageName, const std::string& fileName)>
        checkAdConfigPackageName;

    // Ads of a page. One callback is called when the show has ended or did not take place.
    engine::Handler<void(const std::string& page, const engine::Handler<void(bool isShown)>& ended)>
        showInterstitial = [](const std::string&, const auto& ended) { ended(false); };
    engine::Handler<bool(const std::string& page)> hasVideo;
    engine::Handler<void(const std::string& page, const engine::Handler<void()>& rewarded,
                         const engine::Handler<void()>& skipped)>
        showVideo;

    // What events for analytics tell about ads. Show types are `ad::AdShowType`.
    engine::Handler<std::string()> getAdMediation;
    engine::Handler<std::string()> getAdStrategy;
    engine::Handler<bool()> isSpecialBindUsed;
    engine::Handler<int()> getAdSessionNumber;
    engine::Handler<bool()> isNewAdSession;
    engine::Handler<std::optional<std::string>(int showType)> getAdRequestIndex;  // none without a preloader
    engine::Handler<int(const std::string& adId)> getAdPriority = [](const std::string&) { return -1; };
    engine::Handler<std::string()> getPlayerCountry;  // reads it first when it is not known yet
    engine::Handler<int()> getAdShowDays;             // on how many dates ads were shown
    engine::Handler<std::map<std::string, std::string>()> getAdShowsOfLastMinutes;

    // The tracker of returning players.
    engine::Handler<void(int index, int value)> setIntSpare;
    engine::Handler<void(int levelType)> setLevelType;
    engine::Handler<void()> resetSendDay;
    engine::Handler<void()> handSendRequest;

    // Level statistics: when the current level was entered, in seconds since 1970; -1 before the first one.
    engine::Handler<int()> getCurEnterLevelTimeSec = [] { return -1; };

    static ServicesAbove& connected();
};
