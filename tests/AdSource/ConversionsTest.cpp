/*
 * Sends conversion events to a local server that plays both Google's endpoint and the time
 * service, then checks the queries and how replies are read. An event waits for the advertising
 * id, then for address and time, then for the reply to the conversion itself; `take` collects its
 * result in `answers`.
 */
#include "AdSource/Conversions.h"

#include "AdSource/AttributionTest.h"
#include "AdSource/IDFATool.h"

class ConversionsTest : public AttributionTest {
protected:
    ConversionsTest() {
        // `answers` is static and the tool a singleton, so both still hold what an earlier test
        // left. The timers are stopped too, so that no old wait fires into this test.
        answers.clear();
        engine::Director::getInstance()->getScheduler()->unscheduleAll(IDFATool::getInstance());
        *IDFATool::getInstance() = {};
        answer("platform.getAndroidAPIVersion", "30");
        Servers::current().timeAndAddress = server.address("");
        Servers::current().googleConversions = server.address("");
        server.answerWith([](const std::string& request) {
            if (request.find("/api/ip") != request.npos) {
                return answerOf(R"({"client_ip": "1.2.3.4", "unixtime": 1000})");
            }
            return answerOf(R"({"ad_events": [], "errors": [], "attributed": false})");
        });
    }

    static void take(AdMobResponseEvent* event) { answers.push_back(*event); }
    // Counts from the start of the test, so callers pass the running total.
    bool waitForAnswers(size_t count) {
        return runFramesUntil([&] { return answers.size() >= count; });
    }

    // Static because `take` is handed over as a plain function, which has no fixture to reach.
    static inline std::vector<AdMobResponseEvent> answers;
};

TEST_F(ConversionsTest, AreSentOnceTheAdvertisingIdIsKnown) {
    SendFirstOpenEvent("t", "l", take);
    // The system version is fixed when an event is created, not when it leaves: the first reports
    // 30, the later ones 31.
    answer("platform.getAndroidAPIVersion", "31");
    SendCustomEvent("t", "l", "mine", take);
    frame(1);
    // Without an id not even the time is asked for.
    EXPECT_TRUE(server.requests().empty());
    store.setText("adsource_idfa_real", "id");
    frame(1);
    ASSERT_TRUE(waitForAnswers(2));
    SendGoogleEventInAppPurchase("t", "l", take, 1.99f);
    SendGoogleEvent("other", "l", take, ADD_TO_CART);
    ASSERT_TRUE(waitForAnswers(4));

    const auto tail = [](const std::string& api) {
        return "&rdid=id&id_type=advertisingid&lat=0&app_version=129&os_version=" + api +
               "&sdk_version=129&timestamp=1000.123456";
    };
    // Sorted because the requests may arrive in any order. `add_to_cart` was sent with the token
    // `other` and still appears under `t`. The custom event has a second ampersand, which puts it
    // first.
    std::vector<std::string> sent = reports("POST /pagead/conversion/app/1.0?dev_token=t&link_id=l&");
    std::sort(sent.begin(), sent.end());
    EXPECT_EQ(sent, std::vector<std::string>({
                        "&app_event_type=custom&app_event_name=mine" + tail("31"),
                        "app_event_type=add_to_cart" + tail("31"),
                        "app_event_type=first_open" + tail("30"),
                        "app_event_type=in_app_purchase" + tail("31") + "&value=1.9900&currency_code=USD",
                    }));
    EXPECT_EQ(answers[0].resultType, S2SRESULT_TYPE::NotAttributed);
    EXPECT_EQ(store.getText("onGotIPAndServerTime_ZubANAEventLog"), "1.2.3.4");
}

TEST_F(ConversionsTest, AskTheCompanyForTheTimeWhenNobodyElseAnswers) {
    store.setText("adsource_idfa_real", "id");
    Servers::current().timeAndAddress = "";
    SendGoogleEvent("t", "l", take, VIEW_ITEM);
    ASSERT_TRUE(waitForAnswers(1));
    EXPECT_EQ(answers[0].errorMsg, "[err 5]: ip time");

    Servers::current().adTracking = host();
    // One reply serves both requests. For the time it is valid and gives the timestamp 7; for the
    // conversion it lacks the expected fields, hence the error with the body behind it.
    server.answerWith([](const std::string&) { return answerOf(R"({"ip": "5.6.7.8", "time": 7})"); });
    SendGoogleEvent("t", "l", take, VIEW_ITEM);
    ASSERT_TRUE(waitForAnswers(2));
    EXPECT_EQ(reports("getip.php").size(), 1u);
    EXPECT_TRUE(reports("app_event_type=view_item")[0].ends_with("&timestamp=7.123456"));
    EXPECT_EQ(answers[1].errorMsg, R"([err 7]:{"ip": "5.6.7.8", "time": 7})");

    server.answerWith([](const std::string&) { return answerOf("<html>"); });
    SendGoogleEvent("t", "l", take, VIEW_ITEM);
    ASSERT_TRUE(waitForAnswers(3));
    EXPECT_EQ(answers[2].resultType, S2SRESULT_TYPE::Failed);
}

TEST(ConversionAnswerTest, TellsWhetherAnAdLedHere) {
    // The leading digit is the result type: 0 attributed, 1 not attributed, 2 failed.
    const auto read = [](const std::string& body, int statusCode = 200) {
        const AdMobResponseEvent answer = readConversionAnswer(statusCode, body);
        return std::to_string(static_cast<int>(answer.resultType)) + "|" + answer.channel + "|" +
               answer.subchannel + "|" + answer.material + "|" + answer.country + "|" +
               engine::format("%g", answer.price) + "|" + answer.errorMsg;
    };
    const auto campaign = [&](const std::string& name) {
        return read(R"({"ad_events": [{"external_customer_id": 12345678901, "campaign_name": ")" + name +
                    "\"}]}");
    };
    // Country and price come from the campaign's name: 美国 gives US, and 1.5 times the 2 between
    // the ampersands gives 3. The third name, with seven parts before the @ instead of eight,
    // still counts as attributed but yields no material, country or price.
    const std::string full = "1美国_b_c_d_e_f_g_h@1.5@i&2&j";
    EXPECT_EQ(campaign(full), "0|GoogleS2S|" + full + "|12345678901|US|3|");
    EXPECT_EQ(campaign("1捷克_b_c_d_e_f_g_h@1@i&2&j"),
              "0|GoogleS2S|1捷克_b_c_d_e_f_g_h@1@i&2&j|12345678901|CS|2|");
    EXPECT_EQ(campaign("a_b_c_d_e_f_g@1.5@i&2&j"), "0|GoogleS2S|a_b_c_d_e_f_g@1.5@i&2&j|||0|");
    EXPECT_EQ(campaign(""), "2|||||0|[err 2]:");
    EXPECT_EQ(read(R"({"ad_events": [], "attributed": false})"), "1|||||0|");
    // An empty list of events means "not attributed" only if `attributed` is present and `errors`
    // has no entries.
    const std::pair<const char*, const char*> failures[] = {
        {"x", "[err 3]: no Response data"},
        {R"({"ad_events": [1]})", R"([err 1]:{"ad_events": [1]})"},
        {R"({"ad_events": []})", R"([err 6]:{"ad_events": []})"},
        {R"({"ad_events": [], "errors": [1], "attributed": false})",
         R"([err 6]:{"ad_events": [], "errors": [1], "attributed": false})"},
        {"{}", "[err 7]:{}"},
    };
    for (const auto& [body, message] : failures) {
        EXPECT_EQ(read(body), std::string("2|||||0|") + message);
    }
    // The status is judged before the body, which would otherwise give error 3.
    EXPECT_EQ(read("x", 500), "2|||||0|[err 4]:x");
}

TEST_F(ConversionsTest, WaitForTheAdvertisingIdHoweverLateItComes) {
    // Callers wait in line, get the id in the order they asked and are told once: the third call
    // adds only `c1`.
    IDFATool tool;
    std::string got;
    tool.getIdfa([&](const std::string& id) { got += "a" + id; });
    for (int second = 0; second < 40; ++second) frame(1);
    tool.getIdfa([&](const std::string& id) { got += "b" + id; });
    EXPECT_EQ(got, "");
    store.setText("adsource_idfa_real", "1");
    frame(1);
    EXPECT_EQ(got, "a1b1");
    tool.getIdfa([&](const std::string& id) { got += "c" + id; });
    frame(1);
    EXPECT_EQ(got, "a1b1c1");
}
