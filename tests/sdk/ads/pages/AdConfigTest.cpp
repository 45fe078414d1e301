/*
 * Checks which ad file and which pricing strategy reloadAdConfig() settles on. Its inputs are the
 * local settings, the device's memory, the channel of the installation, a remote setting and the
 * files on disk; its results are static members of AdConfig. Each test therefore sets its inputs,
 * reloads and then reads those members, and the fixture puts some of them back at the end.
 */
#include "sdk/ads/pages/AdConfig.h"

#include "AdSource/AdSourceData.h"
#include "engine/files/UserStore.h"
#include "sdk/ads/AdsTest.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"

using namespace ad;

class AdConfigTest : public AdsTest {
protected:
    AdConfigTest() {
        StrategyConfigUtils::getInstance();  // adds a search path
        // Replaces the list of search paths, so the singleton above must have added its own before
        // this.
        files.setSearchPaths({files.baseWritablePath()});
        // The file "r" has to exist because the last row of the table chooses it through the
        // remote setting.
        files.writeText("{}", files.baseWritablePath() + "r");
    }
    ~AdConfigTest() override {
        // These members are static, and the choice of one test would otherwise reach the next.
        AdConfig::_mediation = "inhouse";
        AdConfig::_adFileName = "ad.json";
        AdConfig::_isDynamic = false;
    }
};

TEST_F(AdConfigTest, ChoosesTheAdFile) {
    // This text hides the fixture's member of the same name inside this test.
    const std::string files = "[ad_init]\nfile_path = f\nfile_path_no_ads = small\nfile_path_google = g\n";
    // The limit for small devices includes 1500 and excludes 1501, and it matters only when the
    // installation has a channel. An open test group wins if it has a section of its own; group 1
    // has none and falls back to "f". The remote file is taken only in the last row, where dynamic
    // pricing is on and the file is there.
    const struct {
        std::string config;
        const char* memory;
        const char* channel;  // that the installation came through
        const char* remote;
        const char* fileName;
    } cases[] = {
        {files, "4000", "", "", "f"},
        {files, "1500", "", "", "f"},  // the common file goes before the one for small devices
        {files, "1500", "push", "", "small"},
        {files, "1501", "push", "", "f"},
        {files, "4000", "google", "", "g"},
        {"[ab_test]\nopen = yes\ngroup = 0\n[ab_test_0]\nfile_path = t\n" + files, "4000", "", "", "t"},
        {"[ab_test]\nopen = yes\ngroup = 1\n[ab_test_0]\nfile_path = t\n" + files, "4000", "", "", "f"},
        {files, "4000", "", R"({"0": {"mediation": "amm", "file_path": "r"}})", "f"},
        {files, "4000", "", R"({"0": {"mediation": "", "file_path": "newer", "use_dy_pricing": true}})", "f"},
        {files, "4000", "", R"({"0": {"mediation": "amm", "file_path": "r", "use_dy_pricing": true}})", "r"},
    };
    for (const auto& test : cases) {
        configure(test.config);
        answer("platform.getTotalMemory", test.memory);
        answer("platform.getGoogleRemoteConfigString(MediationType)", test.remote);
        adsource::AdSource source;
        if (*test.channel) source = {.fromType = adsource::FROM_ADJUST, .channel = test.channel};
        // Saved in rows without a channel too, so that the source of the row before does not stay
        // in force.
        adsource::AdSourceData::getInstance()->saveMaxPrioritySource(source);
        AdConfig::reloadAdConfig();
        // The difference of the two addresses is the row number, which names the failing case.
        EXPECT_EQ(AdConfig::getAdConfigFileName(), test.fileName) << &test - cases;
    }
    adsource::AdSourceData::getInstance()->saveMaxPrioritySource({});
    // Both checks look at what the last row left behind, so that row has to stay last.
    EXPECT_TRUE(AdConfig::isAdmobMediation());
    EXPECT_TRUE(AdConfig::_isDynamic);
}

TEST_F(AdConfigTest, PricesWithTheModelWhenItIsThere) {
    engine::UserStore& store = *engine::UserStore::getInstance();
    const std::string folder = files.baseWritablePath() + "dynamic_ad/";
    const Texts models = {"config_rc.json", "xgb_banner_admob.txt", "xgb_inter_admob.txt",
                          "xgb_inter_unity.txt", "xgb_inter_ironsource.txt"};
    // All five files are written first, so that removing a single one later is the only change
    // between the two dynamic results.
    for (const std::string& name : models) files.writeText("{}", folder + name);
    configure("[ad_init]\nuse_dy_pricing = yes");
    store.remove("ZubDypricingAlgoType");
    store.setInt("ZubDypricingAlgoRunType", 3);
    AdConfig::reloadAdConfig();
    // The ending 3 is the run type stored above.
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "dynamic_rc_3");
    // One missing model is enough to change "rc" to "dc", and the new choice is stored as
    // algorithm type 1.
    files.removeFile(folder + models[2]);
    AdConfig::reloadAdConfig();
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "dynamic_dc_3");
    EXPECT_EQ(store.getInt("ZubDypricingAlgoType"), 1);
    configure("[ad_init]\nuse_dy_pricing = no");
    AdConfig::reloadAdConfig();
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "static");
}
