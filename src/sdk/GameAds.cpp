/*
 * Puts the game's requests for ads through the shared AdUtils and reports the outcome by
 * callbacks. Interstitials pass one switch, interstitialsOn, in showInterstitialAd, which the
 * launch ad, the ad after a game and the back key also use. The two delayed ads wait in the
 * director's scheduler under text keys.
 */
#include "sdk/GameAds.h"

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/AdUtils.h"
#include "ui/core/QjLog.h"

using engine::Director;
using engine::Scheduler;

namespace {

constexpr char launchKey[] = "gameLuanch";

bool interstitialsOn = true;
bool launchAdAsked = false;

Scheduler* scheduler() {
    return Director::getInstance()->getScheduler();
}

}  // namespace

bool enableInterstitialAd(int value) {
    // INT_MIN leaves the switch as it is; 0 turns it off and any other number, such as 2, turns it
    // on.
    if (value != INT_MIN) interstitialsOn = value != 0;
    return interstitialsOn;
}

void showInterstitialAd(const std::string& page, AdCallback shown, AdCallback failed) {
    if (!interstitialsOn) return shown();
    // The lambda holds copies of the page and callbacks, because the result can arrive after this
    // function has returned.
    ad::AdUtils::shared()->getInterstitialUtils()->show(
        page, [page, shown, failed](const ad::InterstitialShowResult& result) {
            if (!result.success) return failed();
            g_log.visualLog("插页广告:", "展示成功", page);
            shown();
        });
}

bool hasVideoAd(const std::string& page) {
    return ad::AdUtils::shared()->getVideoUtils()->hasVideo(page);
}

void showVideoAd(const std::string& page, AdCallback unavailable, AdCallback rewarded, AdCallback skipped) {
    if (!hasVideoAd(page)) {
        g_log.visualLog("视频广告", "无可展示", page);
        return unavailable();
    }
    // Wraps a callback so that its outcome is logged first. `result` is kept as a bare pointer,
    // which is fine for string literals only.
    const auto report = [page](const char* result, const AdCallback& callback) {
        return [page, result, callback] {
            g_log.visualLog("视频广告", result, page);
            callback();
        };
    };
    ad::AdUtils::shared()->getVideoUtils()->showVideo(page, report("展示成功", rewarded),
                                                      report("展示被跳过", skipped));
}

void checkGameLaunchAd(bool allowed, const std::string& page) {
    if (!allowed || launchAdAsked) return;
    // Set when the ad is scheduled, not when it is shown: after an early stopGameLaunchAd, later
    // calls do nothing. A call that is not allowed leaves the chance open.
    launchAdAsked = true;
    const auto show = [page](float) {
        // The timer is given no repeat count, so it has to be cancelled for the ad to be asked for
        // once.
        stopGameLaunchAd();
        showInterstitialAd(page, nullptr, nullptr);
    };
    scheduler()->schedule(show, scheduler(), 0.2f, false, launchKey);
}

void stopGameLaunchAd() {
    // Key and target must be the same pair as in checkGameLaunchAd.
    scheduler()->unschedule(launchKey, scheduler());
}

// With interstitials switched off, `shown` still runs, but only after the delay.
void dealShowOverFb(bool allowed, float delay, bool before, AdCallback shown) {
    if (!allowed) return;
    const auto show = [before, shown](float) {
        showInterstitialAd(before ? "Before" : "After", shown, nullptr);
    };
    scheduler()->schedule(show, scheduler(), 0, 0, delay, false, "showOverAd");
}

bool showAdReturnIsButtonValid(const std::string& /*place*/) {
    showInterstitialAd("After", nullptr, nullptr);
    return true;
}
