/*
 * Checks which ad file and which pricing strategy AdConfig settles on. Every case sets the inputs
 * first, namely the settings file, memory, channel and remote configuration, and then reloads,
 * because the choice is made during the reload. The results are static fields, which the fixture
 * puts back afterwards.
 */
#include "sdk/ads/AdConfig.h"

#include "AdsTest.h"
#include "engine/files/UserStore.h"

using namespace ad;

class AdConfigTest : public AdsTest {
protected:
    ~AdConfigTest() override {
        AdConfig::_mediation = "inhouse";
        AdConfig::_adFileName = "ad.json";
        AdConfig::_isDynamic = false;
    }
};

TEST_F(AdConfigTest, ChoosesTheAdFile) {
    std::optional<int> channel;
    AdServices::connected().attribution.getChannelPlatform = [&] { return channel; };
    const std::string files = "[ad_init]\nfile_path = f\nfile_path_no_ads = small\nfile_path_google = g\n";
    // Without a channel the common file is used whatever the memory. With channel 2, 1500 still
    // counts as small and 1501 does not; channel 1 takes the google file. Test group 0 has a
    // section of its own and gets t, while group 1 has none and falls back to f. A remote file is
    // taken only together with use_dy_pricing.
    const struct {
        std::string config;
        const char* memory;
        std::optional<int> channel;
        const char* remote;
        const char* fileName;
    } cases[] = {
        {files, "4000", {}, "", "f"},
        {files, "1500", {}, "", "f"},  // the common file goes before the one for small devices
        {files, "1500", 2, "", "small"},
        {files, "1501", 2, "", "f"},
        {files, "4000", 1, "", "g"},
        {"[ab_test]\nopen = yes\ngroup = 0\n[ab_test_0]\nfile_path = t\n" + files, "4000", {}, "", "t"},
        {"[ab_test]\nopen = yes\ngroup = 1\n[ab_test_0]\nfile_path = t\n" + files, "4000", {}, "", "f"},
        {files, "4000", {}, R"({"0": {"mediation": "amm", "file_path": "r"}})", "f"},
        {files, "4000", {}, R"({"0": {"mediation": "amm", "file_path": "r", "use_dy_pricing": true}})", "r"},
    };
    for (const auto& test : cases) {
        configure(test.config);
        answer("platform.getTotalMemory", test.memory);
        answer("platform.getGoogleRemoteConfigString(MediationType)", test.remote);
        channel = test.channel;
        AdConfig::reloadAdConfig();
        // The number printed on failure is the index of the row.
        EXPECT_EQ(AdConfig::getAdConfigFileName(), test.fileName) << &test - cases;
    }
    // These values come from the last row, so it has to stay last.
    EXPECT_TRUE(AdConfig::isAdmobMediation());
    EXPECT_TRUE(AdConfig::_isDynamic);
}

TEST_F(AdConfigTest, PricesWithTheModelWhenItIsThere) {
    engine::UserStore& store = *engine::UserStore::getInstance();
    bool isThere = true;
    AdServices::connected().pricing.isAlgoRCAvailable = [&] { return isThere; };
    configure("[ad_init]\nuse_dy_pricing = yes");
    store.remove("ZubDypricingAlgoType");
    // The run type becomes the number at the end of the strategy's name.
    store.setInt("ZubDypricingAlgoRunType", 3);
    AdConfig::reloadAdConfig();
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "dynamic_rc_3");
    // Without the model the strategy changes from rc to dc with the same number, and the type is
    // stored as 1.
    isThere = false;
    AdConfig::reloadAdConfig();
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "dynamic_dc_3");
    EXPECT_EQ(store.getInt("ZubDypricingAlgoType"), 1);
    // The stored types are still there, but the setting overrules them.
    configure("[ad_init]\nuse_dy_pricing = no");
    AdConfig::reloadAdConfig();
    EXPECT_EQ(AdConfig::_nowAdStrategyStr, "static");
}
