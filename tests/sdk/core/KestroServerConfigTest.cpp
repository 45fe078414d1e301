/*
 * Checks how KestroServerConfig takes in the server's settings and acts on them. They arrive as a
 * JSON document, either from the file named by AdSettings when init() or reloadConfig() runs, or
 * as text through updateJsonParameters(). Decisions about statistics are kept in the shared
 * KestroFile, while dialogs and updates appear as platform calls.
 */
#include "sdk/core/KestroServerConfig.h"

#include "engine/files/FileUtils.h"
#include "platform/jni/JavaTest.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/KestroFile.h"

using Texts = std::vector<std::string>;

class KestroServerConfigTest : public JavaTest {
protected:
    KestroServerConfigTest() {
        *KestroFile::getInstance() = {};  // a new player
        ad::AdSettings::_adFileName = path;
        answer("platform.getPackageName", "a.b");
    }
    // The file name is a static that other code shares, so it gets its usual value back.
    ~KestroServerConfigTest() override {
        ad::AdSettings::_adFileName = "ad.json";
        files.removeFile(path);
    }

    // The parameters are JSON text inside JSON: they are dumped to a string first and then stored
    // as one value, so the reader has to parse twice.
    static std::string document(const json11::Json::object& parameters) {
        return json11::Json(
                   json11::Json::object{{"package", "a.b"}, {"parameters", json11::Json(parameters).dump()}})
            .dump();
    }

    engine::FileUtils& files = *engine::FileUtils::getInstance();
    const std::string path = files.baseWritablePath() + "ad.json";
    KestroServerConfig config;
};

TEST_F(KestroServerConfigTest, DrawsOnceWhoTakesPartInStatistics) {
    // A share of 1000 always takes part and a missing one never does, so the random draw has a
    // certain outcome.
    files.writeText(document({{"LSR", "1000"}}), path);
    KestroFile& kept = *KestroFile::getInstance();
    ASSERT_EQ(kept.getLevelStatisticsUserState(), -1);
    config.init(1);
    EXPECT_EQ(kept.getLevelStatisticsUserState(), 1);
    EXPECT_EQ(kept.getGTStatisticsUserState(), 0);

    // The shares are now reversed. The new parameters are read, but states already decided stay,
    // so nobody changes groups.
    files.writeText(document({{"LSR", "0"}, {"GTSR", "1000"}}), path);
    config.reloadConfig();
    EXPECT_EQ(config.getParametersForKey("GTSR"), "1000");
    EXPECT_EQ(kept.getLevelStatisticsUserState(), 1);
    EXPECT_EQ(kept.getGTStatisticsUserState(), 0);
}

TEST_F(KestroServerConfigTest, KeepsWhatItHasWhenTheFileIsDamaged) {
    files.writeText(document({{"GV", "7"}}), path);
    config.init(1);
    files.writeText("{", path);
    // Drops what init() called, leaving only the reload's dialog to compare.
    calls();
    config.reloadConfig();
    EXPECT_EQ(calls(), Texts({"platform.showDialog,Assertion failed!,配置文件读取错误(ad.json),退出"}));
    EXPECT_EQ(config.getJsonServerConfig()["package"].string_value(), "a.b");
    // The outer JSON is sound here but its inner text is not, and the old parameters must survive
    // this too.
    config.updateJsonParameters(R"({"parameters": "damaged"})");
    EXPECT_EQ(config.getParametersForKey("GV"), "7");
    EXPECT_EQ(config.getParametersForKey("absent"), "");
}

TEST_F(KestroServerConfigTest, UpdatesTheGame) {
    // A forced update needs both the exact value "1" and a package name: "true" does not count.
    const struct {
        json11::Json::object parameters;
        Texts calls;
    } cases[] = {{{{"IFU", "1"}, {"FUTPN", "c.d"}}, {"platform.forceUpdateGame,c.d"}},
                 {{{"IFU", "true"}, {"FUTPN", "c.d"}}, {}},
                 {{{"IFU", "1"}}, {}}};
    for (const auto& test : cases) {
        config.updateJsonParameters(document(test.parameters));
        EXPECT_EQ(calls(), test.calls);
    }
    answer("platform.getAppVersion", "7");
    EXPECT_FALSE(config.isGameUpdatePrompt());
    // Offered because 8 is above the app's 7. Without a network the same parameters offer nothing.
    config.updateJsonParameters(document({{"GV", "8"}}));
    EXPECT_TRUE(config.isGameUpdatePrompt());
    answer("platform.isNetworkAvailable", "false");
    EXPECT_FALSE(config.isGameUpdatePrompt());
    config.updateJsonParameters(document({{"GVPN", "c.d"}}));
    calls();
    config.gameUpdateToStore();
    EXPECT_EQ(calls(), Texts({"platform.showUpdateGameDialog,c.d,true"}));
    // Each update replaces the parameters as a whole, so GVPN is gone and the app's own package is
    // used.
    config.updateJsonParameters(document({}));
    answer("platform.getPackageName", "a.b");
    config.gameUpdateToStore();
    EXPECT_EQ(calls().back(), "platform.showUpdateGameDialog,a.b,true");
}
