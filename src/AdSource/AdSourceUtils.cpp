/*
 * Asks several services where the installation came from and keeps the answer with the highest
 * priority. `requestAllSource` sends the requests; each answer returns through a callback, which
 * turns it into an `AdSource` and hands it to `receiveAdSource`. There it is saved, reported and
 * compared with `currentSource`, which `init` loads from `AdSourceData` and which is stored again
 * when a better answer replaces it. For the Facebook API, Google's server and the Google referrer
 * API, `AdSourceNetStates` holds whether a request is under way and `AdSourceData` whether the
 * source has answered, so their callbacks have to update both.
 */
#include "AdSource/AdSourceUtils.h"

#include "AdSource/AdSourceData.h"
#include "AdSource/AdSourceNetStates.h"
#include "AdSource/AdSourcePlatformUtils.h"
#include "AdSource/Conversions.h"
#include "AdSource/Referrers.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace adsource {

namespace {

// After more than this many answers, Google is not asked again in this run.
constexpr int mostGoogleS2SAnswers = 3;

// After this moment, 2024-12-31 15:59:59 UTC, the game no longer records that a player came from Facebook.
constexpr int lastFacebookMark = 1735660799;

// Compares the version with which the player began, not the running one, so an update of the game
// does not bring an old player into the search. The start version itself is included.
bool isSearchOn() {
    return kept().getFirstVersionCode() >= appConfig().getAdSourceStartAppVersion();
}

// Tells whether this source still has to be asked: it has not answered, and no request is under way.
bool isOpen(AdSourceFromType type, ADSOURCE_NET_TYPE request) {
    // The two checks are independent: after a failed request nothing is under way, but the source
    // is still unanswered and may be asked again.
    return !AdSourceData::getInstance()->isSourceRequestFinished(type) &&
           AdSourceNetStates::getInstance()->isNetNeedSend(request);
}

void setState(ADSOURCE_NET_TYPE request, ADSOURCE_NET_STATE state) {
    AdSourceNetStates::getInstance()->onNetStateChanged(request, state);
}

void readFacebookLink(const std::string& link, AdSource& source) {
    parseFacebookApiReferrer(link, source.subChannelFrom, source.subChannelCreative, source.country,
                             source.price, source.campaignId, source.fbDeeplink);
}

// `AdMobResponseCallback` is a plain function pointer and cannot carry an object, so this function
// finds the singleton itself.
void googleS2SFirstOpenCallback(AdMobResponseEvent* answer) {
    AdSourceUtils::getInstance()->googleS2SAPICallback(*answer);
}

}  // namespace

AdSourceUtils* AdSourceUtils::getInstance() {
    // The object is never destroyed, so answers that come late in the run still find it.
    static auto* const only = new AdSourceUtils;
    return only;
}

void AdSourceUtils::init() {
    currentSource = AdSourceData::getInstance()->getMaxPrioritySource();
}

void AdSourceUtils::requestAllSource() {
    // Read once, before any request goes out, so the two comparisons below use the best source
    // known at the start, even if an answer changes it meanwhile.
    const int priority = AdSourceData::getInstance()->getMaxPrioritySource().getPriority();
    if (!isSearchOn()) return;
    if (isOpen(FROM_FACEBOOK_API, NET_FACEBOOK_API)) {
        // The state is set before the call. If the answer came during the call, setting it
        // afterwards would overwrite the finished state and block later requests.
        setState(NET_FACEBOOK_API, NET_STATE_SENDING);
        AdSourcePlatformUtils::callFacebookApi();
    }
    callGoogleS2SAPI();
    callS2SApi();
    if (isOpen(FROM_GOOGLE_REFERRER, NET_GOOGLE_REFERRER)) {
        setState(NET_GOOGLE_REFERRER, NET_STATE_SENDING);
        AdSourcePlatformUtils::callGoogleReferrerApi();
    }
    // The broadcast and the content provider have no request state here. They are asked on each
    // run of this method until the best source is at least as good as what they could deliver.
    if (priority < AdSource::getPriorityByFromType(FROM_REFERRER_BROADCAST)) {
        AdSourcePlatformUtils::requestGoogleReferrerBroadcast();
    }
    if (priority < AdSource::getPriorityByFromType(FROM_FACEBOOK_CONTENT_PROVIDER)) {
        AdSourcePlatformUtils::callFacebookContentProvider();
    }
}

void AdSourceUtils::callGoogleS2SAPI() {
    // The count rises with each answer, failed ones included. With a limit of 3, counts 0 to 3 let
    // a request through, and the fourth answer ends the asking for this run.
    if (!appConfig().isRequestGoogleS2S() || googleS2SAnswerCount > mostGoogleS2SAnswers) return;
    if (!isOpen(FROM_GOOGLE_S2S, NET_GOOGLE_S2S)) return;
    setState(NET_GOOGLE_S2S, NET_STATE_SENDING);
    // The event waits for the advertising id, so the state can stay at sending for a while; this
    // keeps repeated calls from queueing a second event.
    SendFirstOpenEvent(appConfig().getGoogleS2SDeviceToken(), appConfig().getGoogleS2SLinkId(),
                       googleS2SFirstOpenCallback);
}

void AdSourceUtils::googleS2SAPICallback(const AdMobResponseEvent& answer) {
    ++googleS2SAnswerCount;
    // "Not attributed" is a final answer too and closes the source. Only a failure leaves it open
    // for another request.
    if (answer.resultType != S2SRESULT_TYPE::Failed) {
        AdSourceData::getInstance()->setSourceReuestFinished(FROM_GOOGLE_S2S);
    }
    if (answer.resultType == S2SRESULT_TYPE::Attributed) {
        // The values are given by position. Reordering text fields in `AdSource` would still
        // compile but put them in the wrong places.
        receiveAdSource("google_s2s_api", {FROM_GOOGLE_S2S, answer.channel, answer.subchannel,
                                           answer.material, answer.country, answer.price, "", ""});
    }
    setState(NET_GOOGLE_S2S, NET_STATE_FINISHED);
}

void AdSourceUtils::receiveAdSource(const std::string& tag, const AdSource& source) {
    // For players outside the search nothing happens at all: no saving, no events and no call of
    // `onSourceGot`.
    if (!isSearchOn()) return;
    AdSourceData::getInstance()->saveAdSource(source);
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onAdSourceGot(
        tag, source.channel, source.subChannelFrom, source.subChannelCreative, source.country, source.price,
        source.campaignId, source.getProcessedFbDeeplink());
    // The best source has to be settled before `ignoreS2SUser`, which depends on whether a better
    // source than the server's is known, and before `onSourceGot`, whose handlers may read it.
    if (_updateMaxPrioritySource(source)) tellOfNewSource();
    ignoreS2SUser();
    AdSourceData::getInstance()->setLogSynched(false);
    // An upload that is already under way may lack this answer, so the log is noted for another
    // upload.
    if (!AdSourceNetStates::getInstance()->isNetNeedSend(NET_SEND_LOG)) logResendPending = true;
    onSourceGot();
}

// Tells whether `source` is better than `current`. If both have the same priority, `current` stays.
bool AdSourceUtils::_isNeedUpdateSource(const AdSource& source, const AdSource& current) {
    // A missing source is replaced whatever the priority of the new one. Otherwise the priority
    // must be strictly higher, so the first of two equal answers wins.
    return current.fromType == FROM_NONE || current.getPriority() < source.getPriority();
}

bool AdSourceUtils::_updateMaxPrioritySource(const AdSource& source) {
    if (!_isNeedUpdateSource(source, currentSource)) return false;
    // Memory and storage change together, so that `init` finds the same best source in the next
    // run.
    currentSource = source;
    AdSourceData::getInstance()->saveMaxPrioritySource(source);
    return true;
}

void AdSourceUtils::tellOfNewSource() const {
    // A copy, so the text passed to the handlers stays unchanged even if one of them causes
    // `currentSource` to be replaced.
    const std::string country = currentSource.country;
    if (!country.empty()) onCountryGot(country);
    AdSourcePlatformUtils::sendUserRetain();
}

void AdSourceUtils::debugSetAdSource(const AdSource& source) {
    // Skips the comparison, the log and `onSourceGot`. A later answer with a higher priority still
    // replaces this source.
    currentSource = source;
    AdSourceData::getInstance()->saveMaxPrioritySource(source);
    tellOfNewSource();
}

void AdSourceUtils::platformCallback_onGoogleReferrerApiGot(const std::string& referrer) {
    // Both marks are set whatever the text contains, so a referrer that names no channel also
    // counts as answered.
    setState(NET_GOOGLE_REFERRER, NET_STATE_FINISHED);
    AdSourceData::getInstance()->setSourceReuestFinished(FROM_GOOGLE_REFERRER);
    receiveReferrer("google_ref_api", FROM_GOOGLE_REFERRER, parseGoogleReferrerApi(referrer), referrer);
}

void AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot(const std::string& referrer) {
    receiveReferrer("broadcast", FROM_REFERRER_BROADCAST, parseGoogleReferrerBoradcast(referrer), referrer);
}

void AdSourceUtils::receiveReferrer(const std::string& tag, AdSourceFromType type, const std::string& channel,
                                    const std::string& referrer) {
    AdSource source{.fromType = type, .channel = channel};
    // The channel can be "facebook" because of "utm_source" alone. The details are then filled
    // only if the text also begins like a Facebook link.
    if (channel == "facebook") readFacebookLink(referrer, source);
    receiveAdSource(tag, source);
}

void AdSourceUtils::platformCallback_onFacebookApiGot(const std::string& answer) {
    setState(NET_FACEBOOK_API, NET_STATE_FINISHED);
    AdSourceData::getInstance()->setSourceReuestFinished(FROM_FACEBOOK_API);
    // An empty answer or "null" means that Facebook knows nothing. The source is already marked as
    // answered, so it is not asked again.
    if (answer.empty() || answer == "null") return;
    AdSource source{.fromType = FROM_FACEBOOK_API, .channel = "facebook"};
    readFacebookLink(answer, source);
    receiveAdSource("facebook_api", source);
    // The mark depends only on Facebook having answered, not on whether Facebook became the best
    // source.
    if (appConfig().isTestOpen("log_facebook_event_to_firebase", false) && getTime() <= lastFacebookMark) {
        store().setBool("Kestro_awec_is_facebook_user", true);
    }
}

void AdSourceUtils::platformCallback_onFacebookContentProvider(const std::string& campaignId,
                                                               const std::string& subChannelFrom) {
    receiveAdSource("facebook_content_provider", {.fromType = FROM_FACEBOOK_CONTENT_PROVIDER,
                                                  .channel = "facebook",
                                                  .subChannelFrom = subChannelFrom,
                                                  .campaignId = campaignId});
}

void AdSourceUtils::platformCallback_adJustCallBack(const std::string& channel,
                                                    const std::string& subChannelFrom,
                                                    const std::string& subChannelCreative, float price) {
    receiveAdSource("adjust_api", {.fromType = FROM_ADJUST,
                                   .channel = channel,
                                   .subChannelFrom = subChannelFrom,
                                   .subChannelCreative = subChannelCreative,
                                   .price = price});
}

}  // namespace adsource
