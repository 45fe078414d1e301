/*
 * Checks how KestroAppConfig turns the text of app.txt into settings. A test hands its text to the
 * fixture's read(), which writes the file, loads it into a new KestroAppConfig and returns that
 * object for its getters to be asked. Complaints about the file show up as platform.showDialog
 * calls. The test platform records these, and calls() hands them over and empties the record, so
 * each comparison covers just what happened since the one before.
 */
#include "sdk/core/KestroAppConfig.h"

#include <functional>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"

using Texts = std::vector<std::string>;

class KestroAppConfigTest : public JavaTest {
protected:
    // With the writable folder as the sole search path, app.txt is looked up where read() writes
    // it and no other copy can be found first.
    KestroAppConfigTest() { files.setSearchPaths({files.baseWritablePath()}); }
    ~KestroAppConfigTest() override {
        files.removeFile(path);
        files.setSearchPaths(searchPaths);
    }

    // Plays a run with this file.
    KestroAppConfig& read(const std::string& text) {
        files.writeText(text, path);
        // This replaces the config of the previous read(), so a reference returned earlier dangles
        // from here on.
        config = std::make_unique<KestroAppConfig>();
        config->init();
        return *config;
    }

    engine::FileUtils& files = *engine::FileUtils::getInstance();
    // Member initializers run before the constructor's body, so this copy still holds the paths
    // from before setSearchPaths() and the destructor can put them back.
    const std::vector<std::string> searchPaths = files.searchPaths();
    const std::string path = files.baseWritablePath() + "app.txt";
    std::unique_ptr<KestroAppConfig> config;
};

TEST_F(KestroAppConfigTest, HasADefaultForWhatIsMissing) {
    KestroAppConfig& settings = read("version = 3");
    EXPECT_TRUE(calls().empty());
    EXPECT_TRUE(settings.isUseAdSdk());
    EXPECT_EQ(settings.getAppType(), "iaa");
    EXPECT_EQ(settings.getBannerRefreshTime("x"), 50);
    EXPECT_EQ(settings.getBindSpecialWaterfallRatio(), 100);
    EXPECT_EQ(settings.getGDPRMinLevel(), 1);
    EXPECT_TRUE(settings.isLoggingOpen(true));
    EXPECT_FALSE(settings.isLoggingOpen(false));
    EXPECT_EQ(settings.getAdmobBidHost(), "");
    EXPECT_TRUE(settings.getAdTestGroup().empty());
    EXPECT_EQ(settings.getConfigStringValue("a", "b", "c"), "c");

    // Asked last because a missing link id is reported when it is asked for, not in init(). After
    // the dialog the getter still returns a text.
    EXPECT_EQ(settings.getGoogleS2SLinkId(), "");
    EXPECT_EQ(calls(),
              Texts({"platform.showDialog,Assertion failed!,请在app.ini中配置google s2s的link id,退出"}));
}

TEST_F(KestroAppConfigTest, ReadsValuesOfEachKind) {
    using Config = KestroAppConfig;
    // The getters' results become double so that one table can hold switches, numbers and set
    // comparisons. Text that does not fit the kind gives the default: "maybe" leaves the switch at
    // 1, "30 s" gives 50 and a bare "0x" gives 100, while "0x20" is read as 32. A number of 64
    // characters, 63 zeros and a 7, is not read either. Of two equal keys the later wins, and an
    // empty piece in a list counts as 0.
    const struct {
        std::string lines;
        std::function<double(Config&)> get;
        double value;
    } cases[] = {
        {"[ad]\nisUseAdSdk = no", [](Config& c) { return c.isUseAdSdk(); }, 0},
        {"[ad]\nisUseAdSdk = OFF", [](Config& c) { return c.isUseAdSdk(); }, 0},
        {"[ad]\nisUseAdSdk = maybe", [](Config& c) { return c.isUseAdSdk(); }, 1},
        {"[ad]\nisUseAdSdk =", [](Config& c) { return c.isUseAdSdk(); }, 1},
        {"[FACEBOOKBID]\nRefreshTime = 30.5 ", [](Config& c) { return c.getFacebookRefreshTime(); }, 30.5},
        {"[FacebookBid]\nrefreshTime = 30 s", [](Config& c) { return c.getFacebookRefreshTime(); }, 50},
        {"[s2s_bidding]\nbind_special_waterfall_ratio = 0x20",
         [](Config& c) { return c.getBindSpecialWaterfallRatio(); }, 32},
        {"[s2s_bidding]\nbind_special_waterfall_ratio = 0x",
         [](Config& c) { return c.getBindSpecialWaterfallRatio(); }, 100},
        {"[GDPR]\nmin_banner_show_level = " + std::string(63, '0') + "7",
         [](Config& c) { return c.getGDPRMinLevel(); }, 1},
        {"[is_test_open]\nx = 1\nx = 2", [](Config& c) { return c.getTestInt("x"); }, 2},
        {"[ab_test]\ngroup = 3,1,3",
         [](Config& c) {
             return c.getAdTestGroup() == std::set{1, 3};
         },
         1},
        {"[ab_test]\ngroup = 1,,2,",
         [](Config& c) {
             return c.getAdTestGroup() == std::set{0, 1, 2};
         },
         1},
    };
    for (const auto& test : cases)
        EXPECT_EQ(test.get(read("version=3\n" + test.lines)), test.value) << test.lines;
}

TEST_F(KestroAppConfigTest, TellsOfAnUnusableFileAndGoesOn) {
    const std::string dialog = "platform.showDialog,Assertion failed!,";
    const std::string wrongVersion = dialog + "当前SDK需要版本号为3的配置文件，请查看文档,退出";
    // The wrong version is reported, yet the values are loaded all the same.
    EXPECT_EQ(read("version = 2\n[app]\ntype = x").getAppType(), "x");
    EXPECT_EQ(calls(), Texts({wrongVersion}));
    // An empty file counts as unreadable and also lacks the version, so two dialogs come, in this
    // order.
    EXPECT_EQ(read("").getAppType(), "iaa");
    EXPECT_EQ(calls(), Texts({dialog + "未能读取app.txt配置文件,退出", wrongVersion}));
}

// The version is settled at the first question and then kept in UserStore. Without a setting it is
// the app's own, 129. Neither the app's later 130 nor a configured 7 changes that until the key is
// removed. Then the configured 7 goes before the app's 130, and it is stored even when the other
// getter asks.
TEST_F(KestroAppConfigTest, SettlesTheFirstVersionWithAttributionOnce) {
    constexpr char key[] = "KestroAppConfig_adSourceFirstSaveVersion_no1";
    engine::UserStore& store = *engine::UserStore::getInstance();
    store.remove(key);
    answer("platform.getAppVersion", "129");
    EXPECT_EQ(read("version = 3").getAdSourceStartAppVersion(), 129);
    answer("platform.getAppVersion", "130");
    EXPECT_EQ(read("version = 3\nadSourceStartAppVersion = 7").getAdSourceStartAppVersion(), 129);
    store.remove(key);
    EXPECT_EQ(read("version = 3\nadSourceStartAppVersion = 7").getAdSourceStartUseEventAppVersion(), 7);
    EXPECT_EQ(store.getInt(key), 7);
}
