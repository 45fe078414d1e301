#include "sdk/game/GameAds.h"

#include <climits>
#include <memory>
#include <utility>

#include "engine/scene/scheduler.h"
#include "sdk/ads/pages/AdUtils.h"
#include "ui/core/QjLog.h"

namespace {

constexpr float launchDelay = 0.2f;
constexpr char launchKey[] = "gameLuanch";
constexpr float rewardDelay = 0.5f;  // seconds to wait for the reward of a video that has closed

bool interstitialsOn = true;
bool videosOn = true;
bool launchAdDue = true;

bool setSwitch(bool& isOn, int value) {
    if (value != INT_MIN) isOn = value != 0;
    return isOn;
}

void showLater(const char* key, float delay, const std::string& page, const AdCallback& onDone) {
    const auto show = [page, onDone](float) { showInterstitialAd(page, onDone, nullptr); };
    engine::scheduler().scheduleOnce(show, &interstitialsOn, delay, key);
}

void showSdkInterstitial(const std::string& page, const engine::Handler<void(bool)>& ended) {
    ad::AdUtils::shared()->getInterstitialUtils()->show(
        page, [ended](const ad::InterstitialShowResult& result) { ended(result.success); });
}

// Returns whether a video is ready for this page. False while a video is being shown.
bool hasSdkVideo(const std::string& page) {
    ad::AdUtilsVideo* const videos = ad::AdUtils::shared()->getVideoUtils();
    return !videos->isShowing() && videos->hasVideo(page);
}

// Shows a video and calls one of the three callbacks. If the video closes before its reward has come, waits a
// moment, because some networks report the close first.
void showSdkVideo(const std::string& page, const AdCallback& rewarded, const AdCallback& skipped,
                  const AdCallback& notShown) {
    ad::AdUtilsVideo* const videos = ad::AdUtils::shared()->getVideoUtils();
    const auto isAnswered = std::make_shared<bool>(false);
    const auto answer = [isAnswered](const AdCallback& outcome) {
        if (!std::exchange(*isAnswered, true)) outcome();
    };
    const auto close = [=] {
        if (!videos->wasSeen()) return answer(notShown);
        const auto skip = [=](float) { answer(skipped); };
        engine::scheduler().scheduleOnce(skip, &videosOn, rewardDelay, "videoSkipped");
    };
    const auto reward = [=] { answer(rewarded); };
    videos->showVideo(page, reward, close);
}

}  // namespace

PageAds::PageAds() : showInterstitial(showSdkInterstitial), hasVideo(hasSdkVideo), showVideo(showSdkVideo) {}

PageAds& PageAds::current() {
    static auto& only = *new PageAds;
    return only;
}

bool enableInterstitialAd(int value) {
    return setSwitch(interstitialsOn, value);
}

bool enableVideoAd(int value) {
    return setSwitch(videosOn, value);
}

void showInterstitialAd(const std::string& page, const AdCallback& onDone, const AdCallback& onFail) {
    if (!interstitialsOn) return onDone();
    PageAds::current().showInterstitial(page, [page, onDone, onFail](bool isShown) {
        if (!isShown) return onFail();
        g_log.visualLog("插页广告:", "展示成功", page);
        onDone();
    });
}

bool hasVideoAd(const std::string& page) {
    return PageAds::current().hasVideo(page);
}

void showVideoAd(const std::string& page, const AdCallback& onNoVideo, const AdCallback& onRewarded,
                 const AdCallback& onSkipped) {
    if (!videosOn) return onRewarded();
    const auto logged = [page](const char* outcome, const AdCallback& callback) {
        return [page, outcome, callback] {
            g_log.visualLog("视频广告", outcome, page);
            callback();
        };
    };
    const auto noVideo = logged("无可展示", onNoVideo);
    if (!hasVideoAd(page)) return noVideo();
    PageAds::current().showVideo(page, logged("展示成功", onRewarded), logged("展示被跳过", onSkipped),
                                 noVideo);
}

void checkGameLaunchAd(bool isLaunch, const std::string& page) {
    if (!isLaunch || !launchAdDue) return;
    launchAdDue = false;
    showLater(launchKey, launchDelay, page, nullptr);
}

void stopRequestGameLaunchAD() {
    engine::scheduler().unschedule(launchKey, &interstitialsOn);
}

void dealShowOverFb(bool show, float delay, bool before, const AdCallback& onDone) {
    if (show) showLater("showOverAd", delay, before ? "Before" : "After", onDone);
}

void dealShowOverFb2(const std::string& page, float delay, const AdCallback& onDone) {
    showLater("showOverAd2", delay, page, onDone);
}

void showBannerAd(bool visible) {
    ad::AdUtilsBanner* const banner = ad::AdUtils::shared()->getBannerAdUtils();
    visible ? banner->visibleShow() : banner->visibleHide();
}

bool showAdReturnIsButtonValid(const std::string& /*unused*/) {
    showInterstitialAd("After", nullptr, nullptr);
    return true;
}
