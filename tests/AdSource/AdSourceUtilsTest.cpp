/*
 * Feeds the hub with answers from the Java side and replies from a local server, then checks which
 * source wins, which questions are still asked and what is uploaded. The tests share `hub`, `data`
 * and `states` with the code under test and inspect saved values through `store`. Replies take
 * effect while frames run, so they are awaited with `runFramesUntil` or `waitFor`. `isNetNeedSend`
 * is the probe for requests: false while one is under way, true right after a call that started
 * none.
 */
#include "AdSource/AdSourceUtils.h"

#include "AdSource/AdSourceData.h"
#include "AdSource/AttributionTest.h"
#include "AdSource/ConversionEvents.h"
#include "sdk/bridge/KestroPlatform.h"
#include "storage/UrlEncodeHelper.h"

using namespace adsource;
using json11::Json;

class AdSourceUtilsTest : public AttributionTest {
protected:
    // What the Java side was asked since the last time.
    static std::string questions() {
        // Calls to other Java classes are dropped. A space follows each name, which is why the
        // expected texts end in one.
        std::string names;
        const std::string start = "AdSourceUtils.";
        for (const std::string& call : calls()) {
            if (call.starts_with(start)) names += call.substr(start.size()) + " ";
        }
        return names;
    }

    // The one request, without its frame.
    std::string sentValue(const std::string& act) {
        // `waitFor` gives back what follows the searched text. The nine characters taken off below
        // are the opening bracket and the eight of `]&test=1`.
        const std::string text = UrlEncodeHelper::url_decode(waitFor(act + "&data=", 1)[0]);
        EXPECT_TRUE(text.starts_with("[") && text.ends_with("]&test=1")) << text;
        return text.substr(1, text.size() - 9);
    }
};

TEST_F(AdSourceUtilsTest, AsksWhoMayStillKnowSomething) {
    hub.requestAllSource();
    EXPECT_EQ(questions(),
              "callFacebookApi_vanth callGoogleReferrerApi requestGoogleReferrerBroadcast "
              "callFacebookContentProvider ");
    hub.requestAllSource();
    EXPECT_EQ(questions(), "requestGoogleReferrerBroadcast callFacebookContentProvider ");
    EXPECT_EQ(hub.getChannelPlatform(), 13);
    frame(1);
    EXPECT_EQ(hub.getCurrentChannel(), "google-play");
    EXPECT_EQ(questions(), "sendUserRetain ");
    hub.requestAllSource();
    EXPECT_EQ(questions(), "callFacebookContentProvider ");
    // An empty answer still counts as an answer and ends the last open question.
    hub.platformCallback_onFacebookContentProvider("", "");
    questions();
    hub.requestAllSource();
    EXPECT_EQ(questions(), "");
}

TEST_F(AdSourceUtilsTest, BelievesTheBestAnswer) {
    std::string countries;
    AdSourceUtils::onCountryGot = [&](const std::string& country) { countries += country + " "; };
    // The rows build on one another, as the winner so far stays in place: the Google referrer API
    // cannot displace Adjust, nor the Facebook API the content provider. An empty part still
    // leaves its space, so a channel alone has two behind it.
    const struct {
        const char* native;
        std::vector<std::string> arguments;
        const char* current;  // channel, source and creative
    } steps[] = {
        {"receiveGoogleReferrerBroadcast", {"gclid=1"}, "gclid  "},
        {"receiveAdjustAdSource", {"a", "b", "c", "0.1"}, "a b c"},
        {"receiveGoogleReferrerApi", {"utm_source=google"}, "a b c"},
        {"receiveFacebookApi", {"null"}, "a b c"},
        {"receiveFacebookApi", {"zubgame://fb.com?pid=p&video=v&country=US"}, "facebook p v"},
        {"receiveGoogleReferrerApi", {"zubgame://fb.com?pid=q"}, "facebook p v"},
        {"receiveFacebookContentProvider", {"campaign", "from"}, "facebook from "},
        {"receiveFacebookApi", {"other"}, "facebook from "},
    };
    for (const auto& [native, arguments, current] : steps) {
        send(std::string("AdSourceUtils.") + native, arguments, true);
        frame(0);
        EXPECT_EQ(hub.getCurrentChannel() + " " + hub.getCurrentSubChannelFrom() + " " +
                      hub.getCurrentSubChannelCreative(),
                  current)
            << native << arguments[0];
    }
    EXPECT_EQ(countries, "US ");
    EXPECT_EQ(data.getSource(FROM_ADJUST).price, 0.1f);
    // An answer that loses is still kept under its own type.
    EXPECT_EQ(data.getSource(FROM_GOOGLE_REFERRER).subChannelFrom, "q");
    EXPECT_EQ(data.getMaxPrioritySource().campaignId, "campaign");
    EXPECT_FALSE(data.isLogSynched());
    // The callback is static and refers to the local `countries`, so it must not outlive this
    // test.
    AdSourceUtils::onCountryGot = {};
}

TEST_F(AdSourceUtilsTest, LeavesPlayersOfOldVersionsAlone) {
    KestroAppConfig::getInstance()->getAdSourceStartAppVersion();  // once and for all the phone's
    // Only now does the app claim version 1 and save it as its first, which puts the player before
    // the start version read above.
    answer("platform.getAppVersion", "1");
    file.saveFirstVersionCode();
    calls();
    hub.requestAllSource();
    hub.platformCallback_adJustCallBack("a", "b", "c", 1);
    EXPECT_EQ(questions(), "");
    EXPECT_EQ(hub.getCurrentChannel(), "");
    EXPECT_EQ(data.getSource(FROM_ADJUST).fromType, FROM_NONE);
}

TEST_F(AdSourceUtilsTest, AsksTheCompanysServer) {
    Servers::current().adTracking = host();
    // No id is stored yet, so nothing goes out and the request stays due.
    hub.callS2SApi();
    EXPECT_TRUE(states.isNetNeedSend(NET_S2S));

    store.setText("adsource_idfa", "id");
    // `count` is the total since the test began. The second call comes while the first request is
    // under way and must not add another.
    const auto ask = [&](const std::string& reply, size_t count) {
        server.answerWith([reply](const std::string&) { return answerOf(reply); });
        hub.callS2SApi();
        hub.callS2SApi();
        EXPECT_EQ(waitFor("act=114&data=", count).size(), count);
    };
    // This reply does not finish the request, so the next round sends a second one.
    ask(R"({"status": "1", "data": ["a", "b", "c", "d", "e", "f"]})", 1);
    EXPECT_EQ(sentValue("act=114"), R"({"ia": "id", "pn": "a.b", "ud": ")" + file.getRandomUUID() + "\"}");
    EXPECT_TRUE(runFramesUntil([&] { return states.isNetNeedSend(NET_S2S); }));
    ask(R"({"status": 1, "data": ["unityads", "from", "creative", "US", "0.5", "cmp", "rid", "game", "77"]})",
        2);
    EXPECT_TRUE(runFramesUntil([&] { return data.isSourceRequestFinished(FROM_S2S); }));
    EXPECT_EQ(data.getSource(FROM_S2S).toJson(),
              (AdSource{FROM_S2S, "unityads", "from", "creative", "US", 0.5f, "cmp", ""}.toJson()));
    EXPECT_EQ(hub.getCurrentChannel(), "unityads");
    EXPECT_EQ(store.getInt("UnityEventsSaveKey_InstallTime"), 77);
    EXPECT_EQ(store.getText("UnityEventsSaveKey_CampaignId") + store.getText("UnityEventsSaveKey_GameRid") +
                  store.getText("UnityEventsSaveKey_GameId"),
              "cmpridgame");

    // Without this the request counts as finished and no third one would go out.
    store.remove("asd213_c1_1");
    // The short form with an empty channel renews the install time to 78, but the source saved
    // before keeps its campaign `cmp`.
    ask(R"({"status": 1, "data": ["", "from", "cmp2", "rid", "game", "78"]})", 3);
    EXPECT_TRUE(runFramesUntil([&] { return data.isSourceRequestFinished(FROM_S2S); }));
    EXPECT_EQ(store.getInt("UnityEventsSaveKey_InstallTime"), 78);
    EXPECT_EQ(data.getSource(FROM_S2S).campaignId, "cmp");
}

TEST_F(AdSourceUtilsTest, TellsTheServerOnceThatAnotherSourceWasBetter) {
    Servers::current().adTracking = host();
    store.setText("adsource_idfa", "id");
    // The server's source must be known first: the message sent once Adjust beats it carries its
    // channel as `cn`.
    hub.receiveAdSource("s2s", {FROM_S2S, "unityads", "", "", "", 0, "", ""});
    EXPECT_TRUE(states.isNetNeedSend(NET_IGNORE_S2S));
    hub.platformCallback_adJustCallBack("a", "", "", 0);
    EXPECT_EQ(sentValue("act=112"), R"({"cn": "unityads", "ia": "id", "pn": "a.b"})");
    EXPECT_TRUE(runFramesUntil([&] { return data.isIgnoreS2SRequestSent(); }));
    EXPECT_EQ(data.getSourceLogString(),
              R"(@@_@@ignoreS2SUser_start@@_@@ignoreS2SUser_finish@_@{"status": 1})");
    hub.platformCallback_adJustCallBack("a", "", "", 0);
    EXPECT_TRUE(states.isNetNeedSend(NET_IGNORE_S2S));
}

TEST_F(AdSourceUtilsTest, UploadsAllThatWasFound) {
    KestroPlatform::getInstance()->setLongForKey("ReturnServerLoginDate2", 0);
    answer("AdSourceUtils.requestServerDate", "1000");
    store.setText("adsource_idfa_real", "id");
    // The numbers differ so that a value in the wrong place shows. Of these three sources only S2S
    // uploads its channel, 5; both `x` are left out.
    data.saveAdSource({FROM_FACEBOOK_API, "x", "1", "2", "3", 4, "", ""});
    data.saveAdSource({FROM_S2S, "5", "6", "7", "8", 9, "", ""});
    data.saveAdSource({FROM_REFERRER_BROADCAST, "x", "10", "11", "12", 13, "", ""});
    hub.debugSetAdSource({FROM_ADJUST, "a", "b", "c", "d", 0.1f, "", ""});
    data.setLogSynched(false);
    Servers::current().retention = host();
    hub.sendLogs();
    frame(1);
    EXPECT_EQ(sentValue("act=307"),
              R"({"i": [1000, ")" + file.getRandomUUID() +
                  R"(", "id", "a", "b", "c", "d", 0.10000000149011612, "", "", "", "", "1", "2", "3", 4, )"
                  R"("5", "6", "7", "8", 9, "10", "11", "12", 13, "", "", "", 0, ""], "p": "a.b"})");

    // What was found meanwhile is not in it.
    EXPECT_FALSE(states.isNetNeedSend(NET_SEND_LOG));
    Servers::current().retention = "";
    // This source arrives while the upload is under way. The reply therefore ends the request
    // without marking the log as synched, or the newcomer would be missed.
    hub.platformCallback_adJustCallBack("a", "", "", 0);
    EXPECT_TRUE(runFramesUntil([&] { return states.isNetNeedSend(NET_SEND_LOG); }));
    EXPECT_FALSE(data.isLogSynched());
    Servers::current().retention = host();
    hub.sendLogs();
    EXPECT_TRUE(runFramesUntil([&] { return data.isLogSynched(); }));
    hub.sendLogs();
    EXPECT_TRUE(states.isNetNeedSend(NET_SEND_LOG));
}

TEST_F(AdSourceUtilsTest, KeepsAShortLog) {
    data.setLogSynched(true);
    data.addAndSaveLog("tag", std::string(494, 'x'));
    // Marks and tag take 11 characters, so this entry has 505 and is kept whole. The next has 506:
    // it is cut to 504 and gets the seven of `_cutted`, 511 in all.
    EXPECT_EQ(data.getSourceLogString(), "@@_@@tag@_@" + std::string(494, 'x'));
    EXPECT_FALSE(data.isLogSynched());
    data.addAndSaveLog("tag", std::string(495, 'x'));
    EXPECT_TRUE(data.getSourceLogString().ends_with("x_cutted"));
    EXPECT_EQ(data.getSourceLogString().size(), 505u + 511);
    // The last letter takes three bytes. A cut after 493 bytes of text would keep only its first
    // one, so the whole letter goes.
    data.addAndSaveLog("tag", std::string(492, 'x') + "\u5b57");
    EXPECT_TRUE(data.getSourceLogString().ends_with("x_cutted")) << "no half letter";
    // The length is checked before an entry is added: 1999 still takes `@@_@@a`, and the resulting
    // 2005 refuses `b`.
    store.setText("adsource_logs2", std::string(1999, 'x'));
    data.addAndSaveLog("a");
    data.addAndSaveLog("b");
    EXPECT_EQ(data.getSourceLogString(), std::string(1999, 'x') + "@@_@@a");
}

// Up to four times in a run.
TEST_F(AdSourceUtilsTest, AsksGoogleUntilItAnswers) {
    // The base class marked this request as finished; removing the key opens it again.
    store.remove("asd213_c1_4");
    store.setText("adsource_idfa_real", "id");
    // In each round the second call meets a running request. After four rounds a fifth call starts
    // nothing, although the request is still unfinished.
    for (int i = 0; i < 4; ++i) {
        hub.callGoogleS2SAPI();
        EXPECT_FALSE(states.isNetNeedSend(NET_GOOGLE_S2S));
        hub.callGoogleS2SAPI();
        EXPECT_TRUE(runFramesUntil([&] { return states.isNetNeedSend(NET_GOOGLE_S2S); }));
    }
    hub.callGoogleS2SAPI();
    EXPECT_TRUE(states.isNetNeedSend(NET_GOOGLE_S2S));
    EXPECT_FALSE(data.isSourceRequestFinished(FROM_GOOGLE_S2S));

    AdMobResponseEvent attributed{"GoogleS2S", "c", "m", "US", 2, S2SRESULT_TYPE::Attributed, ""};
    hub.googleS2SAPICallback(attributed);
    EXPECT_TRUE(data.isSourceRequestFinished(FROM_GOOGLE_S2S));
    EXPECT_EQ(data.getMaxPrioritySource().toJson(),
              (AdSource{FROM_GOOGLE_S2S, "GoogleS2S", "c", "m", "US", 2, "", ""}.toJson()));
}
