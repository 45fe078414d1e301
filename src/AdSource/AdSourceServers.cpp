// The part of `AdSourceUtils` that talks to the company's own servers.

#include "AdSource/AdSourceData.h"
#include "AdSource/AdSourceNetStates.h"
#include "AdSource/AdSourcePlatformUtils.h"
#include "AdSource/AdSourceUtils.h"
#include "AdSource/UnityEventManager.h"
#include "json11/parseOrNull.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/net/ServerReply.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

namespace adsource {

namespace {

AdSourceData& data() {
    return *AdSourceData::getInstance();
}

AdSourceNetStates& states() {
    return *AdSourceNetStates::getInstance();
}

// Marks the request as under way before sending it, so that the state set by the callback comes
// later and is not overwritten. `isNetNeedSend` refuses the request until the callback sets
// another state. The values travel as URL-encoded JSON inside square brackets.
void send(NET_ACT report, ADSOURCE_NET_TYPE request, const Json::object& values,
          const GameToolNet::Callback& callback) {
    states().onNetStateChanged(request, NET_STATE_SENDING);
    const std::string text = UrlEncodeHelper::url_encode(Json(values).dump());
    GameToolNet::getInstance()->sendHttp(report, "&data=[" + text + "]&test=1", callback, 3, 5);
}

// Lists what the sources have told about the installation. The server tells the values apart by their
// positions in this list.
Json::array foundSources(int serverDate, const std::string& advertisingId, const AdSource& best) {
    // The list has 30 values. Positions 0 to 2 hold the date and the two ids, 3 to 7 the best
    // source, 8 to 11 empty texts, 12 to 15 Facebook's API, 16 to 20 the company's server with its
    // channel, 21 to 24 the referrer broadcast, 25 to 28 the Google referrer, and 29 an empty
    // text.
    Json::array values = {serverDate, kept().getRandomUUID(), advertisingId};
    // A source without a stored answer still adds its values, as empty texts and a price of 0, so
    // the positions do not depend on which sources have answered.
    const auto add = [&](const AdSource& source, bool withChannel) {
        if (withChannel) values.emplace_back(source.channel);
        values.insert(values.end(), {source.subChannelFrom, source.subChannelCreative, source.country,
                                     static_cast<double>(source.price)});
    };
    add(best, true);
    // These four fill positions 8 to 11; without them all later values would move.
    values.insert(values.end(), 4, "");
    add(data().getSource(FROM_FACEBOOK_API), false);
    add(data().getSource(FROM_S2S), true);
    add(data().getSource(FROM_REFERRER_BROADCAST), false);
    add(data().getSource(FROM_GOOGLE_REFERRER), false);
    values.emplace_back("");
    return values;
}

}  // namespace

void AdSourceUtils::callS2SApi() {
    // The stored flag stops requests in later runs too, while the state only stops a second
    // request during this run. A failed request passes both checks and can be sent again.
    if (data().isSourceRequestFinished(FROM_S2S) || !states().isNetNeedSend(NET_S2S)) return;
    const std::string advertisingId = store().getText("adsource_idfa");
    // Nothing has been marked or logged yet, so a later call can still send the request once the
    // id is stored.
    if (advertisingId.empty()) return;
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onGotUserIDFA(advertisingId);
    data().addAndSaveLog("callS2SApi_start");
    send(REPORT_AD_SOURCE, NET_S2S,
         {{"ia", advertisingId}, {"pn", platform().getPackageName()}, {"ud", kept().getRandomUUID()}},
         [this](const std::string& reply) { takeS2SReply(reply); });
}

// Reads the server's answer. It has 9 values, or 6 when the creative, the country and the price are missing.
// After an answer of another length the server is not asked again in this run.
void AdSourceUtils::takeS2SReply(const std::string& reply) {
    if (!isAccepted(reply)) return states().onNetStateChanged(NET_S2S, NET_STATE_FAILED);
    const Json values = json11::parseOrNull(reply)["data"];
    const size_t count = values.array_items().size();
    if (count != 6 && count != 9) return;

    const auto text = [&](size_t place) { return values[place].string_value(); };
    // With 9 values the campaign id is at 5 and the installation time at 8. With 6 values they are
    // at 2 and 5, directly after the channel and sub-channel.
    const size_t network = count - 4;  // position of the campaign id, the first of the last 4 values
    AdSource source{.fromType = FROM_S2S, .channel = text(0), .subChannelFrom = text(1)};
    if (count == 9) {
        source.subChannelCreative = text(2);
        source.country = text(3);
        source.price = string2Float(text(4));
    }
    source.campaignId = text(network);
    // An answer without a channel is not passed on as a source, but its last 4 values are still
    // stored and the request still counts as finished.
    if (!source.channel.empty()) receiveAdSource("s2s", source);

    // The installation time and the campaign's values are stored first, so that they are in place
    // when the session event is sent.
    store().setInt("UnityEventsSaveKey_InstallTime", string2Int(text(network + 3)));
    UnityEventManager& unity = *UnityEventManager::GetUnityEventManager();
    unity.SaveActData(text(network), text(network + 1), text(network + 2));
    unity.SendSessionEventByAuto();
    data().addAndSaveLog("callS2SApi_finish", reply);
    data().setSourceReuestFinished(FROM_S2S);
    states().onNetStateChanged(NET_S2S, NET_STATE_FINISHED);
}

void AdSourceUtils::ignoreS2SUser() {
    if (data().isIgnoreS2SRequestSent() || !states().isNetNeedSend(NET_IGNORE_S2S)) return;
    // The server is told only when a better source has beaten its own answer. Its kind ranks 2, so
    // a current source from Adjust with 3 passes, while one from the server itself does not.
    if (currentSource.getPriority() <= AdSource::getPriorityByFromType(FROM_S2S)) return;
    const std::string channel = data().getSource(FROM_S2S).channel;
    const std::string advertisingId = store().getText("adsource_idfa");
    // An empty channel means that there is no stored server answer to ignore, or that it named no
    // channel.
    if (channel.empty() || advertisingId.empty()) return;
    data().addAndSaveLog("ignoreS2SUser_start");
    send(REPORT_IGNORE_AD_SOURCE, NET_IGNORE_S2S,
         {{"cn", channel}, {"ia", advertisingId}, {"pn", platform().getPackageName()}},
         [](const std::string& reply) {
             data().addAndSaveLog("ignoreS2SUser_finish", reply);
             // Only an accepted reply sets the stored flag, which ends these requests for good.
             // After any other reply the state is "failed", and a later call may try again.
             if (isAccepted(reply)) data().onIgnoreS2SRequestSent();
             states().onNetStateChanged(NET_IGNORE_S2S,
                                        isAccepted(reply) ? NET_STATE_FINISHED : NET_STATE_FAILED);
         });
}

void AdSourceUtils::sendLogs() {
    if (data().isLogSynched()) return;
    if (!states().isNetNeedSend(NET_SEND_LOG)) {
        // The upload under way holds only what was known when it began. This flag tells its
        // callback that newer data are waiting.
        logResendPending = true;
        return;
    }
    const std::string advertisingId = store().getText("adsource_idfa_real");
    if (advertisingId.empty()) return;
    const int serverDate = platform().getLongForKey("ReturnServerLoginDate2", 0);
    // The date is the first value of the list, so nothing is sent without it. This call only asks
    // for the date; the upload itself needs another call of `sendLogs`.
    if (serverDate == 0) return AdSourcePlatformUtils::requestServerDate();
    send(REPORT_AD_SOURCE_LOG, NET_SEND_LOG,
         {{"i", foundSources(serverDate, advertisingId, currentSource)}, {"p", platform().getPackageName()}},
         [this](const std::string& reply) {
             // The synched flag stays false after a refused upload, so a later call sends
             // everything again.
             if (!isAccepted(reply)) return states().onNetStateChanged(NET_SEND_LOG, NET_STATE_FAILED);
             states().onNetStateChanged(NET_SEND_LOG, NET_STATE_FINISHED);
             // If `sendLogs` was called during the upload, the log stays unsynched, and the next
             // call uploads the newer data. The pending flag is then cleared, so that the next
             // accepted upload can mark the log as synched.
             if (!logResendPending) data().setLogSynched(true);
             logResendPending = false;
         });
}

}  // namespace adsource
