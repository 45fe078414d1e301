/*
 * Checks when the remote config tells its callbacks that a fetch has ended, and how it reads a
 * value as JSON. Getting the instance starts the fetch, and waiting callbacks run from frames.
 */
#include "sdk/bridge/ZubGoogleRemoteConfig.h"

#include "platform/jni/JavaTest.h"

using Texts = std::vector<std::string>;
using zubgoogle::ZubGoogleRemoteConfig;

class ZubGoogleRemoteConfigTest : public JavaTest {};

TEST_F(ZubGoogleRemoteConfigTest, WaitsForTheFetch) {
    ZubGoogleRemoteConfig* const config = ZubGoogleRemoteConfig::getInstance();
    EXPECT_EQ(ZubGoogleRemoteConfig::getInstance(), config);
    // Two getInstance calls make one fetch. The object has to be created in this test for the call
    // to show up.
    EXPECT_EQ(calls(), Texts({"platform.remoteConfigFetchAndActivate"}));

    Texts ended;
    config->registeFetchCallBack([&] { ended.push_back("first"); });
    config->registeFetchCallBack([&] { ended.push_back("second"); });
    frame(0.4);
    EXPECT_TRUE(ended.empty());
    // The wait ends after 0.5 seconds even with no word from Java.
    frame(0.1);
    EXPECT_EQ(ended, Texts({"first", "second"}));
    config->registeFetchCallBack([&] { ended.push_back("late"); });
    EXPECT_EQ(ended, Texts({"first", "second", "late"}));

    config->forchFetchAndActive([&] { ended.push_back("again"); });
    EXPECT_EQ(ended.size(), 3u);
    frame(0.5);
    send("CallNative.nativeRemoteConfigFetchComplete");
    frame(0);
    EXPECT_EQ(ended, Texts({"first", "second", "late", "again"}));
}

TEST_F(ZubGoogleRemoteConfigTest, ReadsJson) {
    // Starts as a number, so the null below shows that a failed read overwrites it.
    json11::Json value = 1;
    EXPECT_NE(ZubGoogleRemoteConfig::getInstance()->getJson("absent", value), "");
    EXPECT_TRUE(value.is_null());
    answer("platform.getGoogleRemoteConfigString(k)", R"({"a": 5})");
    EXPECT_EQ(ZubGoogleRemoteConfig::getInstance()->getJson("k", value), "");
    EXPECT_EQ(value["a"], 5);
}
