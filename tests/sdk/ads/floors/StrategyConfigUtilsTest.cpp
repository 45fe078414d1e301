/*
 * Checks what StrategyConfigUtils reads from the files of the folder, what it keeps in the
 * UserStore and how it takes new models from a server. Most tests build an object of their own;
 * building a second one shows what outlasts the first. Sessions and bid identifiers depend on the
 * clock of the tests, which moves only when a test moves it.
 */
#include "sdk/ads/floors/StrategyConfigUtils.h"

#include <zip.h>

#include "engine/files/Codecs.h"
#include "engine/files/UserStore.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/ads/floors/FloorTest.h"
#include "sdk/ads/units/GBidRequestIdentifierGenerator.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/KestroFile.h"

using namespace ad;

class StrategyConfigUtilsTest : public FloorTest {
protected:
    // Builds a zip archive in memory from names and contents, by way of a file that is removed
    // again so that it does not count among the files of the folder.
    std::string pack(const std::vector<std::pair<std::string, std::string>>& entries) const {
        const std::string path = folder + "packed.zip";
        zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, content] : entries) {
            // The last argument 0 leaves the bytes with the caller. They are read when the archive
            // is closed, so the entries must live until then.
            zip_source_t* const source = zip_source_buffer(archive, content.data(), content.size(), 0);
            zip_file_add(archive, name.c_str(), source, 0);
        }
        zip_close(archive);
        const std::string bytes(files.readBytes(path).view());
        files.removeFile(path);
        return bytes;
    }

    engine::UserStore& store = *engine::UserStore::getInstance();
};

TEST_F(StrategyConfigUtilsTest, ListsPricesFromCheapToDear) {
    write("config_channel_idx.json", {{"admob", Json::object{{"a", 3}, {"b", 1}, {"c", 2}}}});
    StrategyConfigUtils config;
    config.initConfigFile();
    EXPECT_EQ(config.getPriceVector("admob"), std::vector<float>({1, 2, 3}));
    write("config_channel_idx.json", {{"admob", Json::object{{"a", 9}}}, {"new", Json::object{{"a", 8}}}});
    config.initConfigFile();
    // Reading again adds networks but keeps the prices of those already known: "admob" does not
    // change to 9, while "new" appears.
    EXPECT_EQ(config.getPriceVector("admob"), std::vector<float>({1, 2, 3}));
    EXPECT_EQ(config.getPriceVector("new"), std::vector<float>({8}));
    // An unknown network gets the list of "admob", but getPrice below gives it 0, as it does for
    // positions outside a list.
    EXPECT_EQ(config.getPriceVector("unknown"), std::vector<float>({1, 2, 3}));
    const struct {
        const char* network;
        int index;
        float price;
    } cases[] = {{"admob", 2, 3}, {"admob", 3, 0}, {"admob", -1, 0}, {"unknown", 1, 0}};
    for (const auto& [network, index, price] : cases) EXPECT_EQ(config.getPrice(network, index), price);
}

TEST_F(StrategyConfigUtilsTest, KnowsWhatRequestsAreWorthInACountry) {
    AdConfig::_dyPricingAlgorithm = AdStrategyType::Model;
    write("config_rc.json",
          {{"inter",
            Json::object{
                {"admob",
                 Json::object{{"All", Json::object{{"ecpm_unset", 1}}},
                              {"DE", Json::object{{"ecpm_unset", 2}, {"ecpm_avg", 7}, {"country_index", 4}}},
                              {"FR", Json::object()}}}}}});
    StrategyConfigUtils config;
    config.initConfigFile();
    const struct {
        const char* country;
        AdShowType type;
        float unset, average;
        int index;
    } cases[] = {{"DE", AdShowType::INTERSTITIAL, 2, 7, 4},
                 {"US", AdShowType::INTERSTITIAL, 1, 1526.0057f, 30},
                 {"DE", AdShowType::BANNER, 0, 1526.0057f, 30}};
    // The settings have only "admob", and "unity" is answered from them. Germany has its own entry
    // and the US falls back to "All", where the average and the index are missing and get their
    // defaults, 1526.0057 and 30. Banners have no settings at all, so their unset value is 0.
    for (const auto& [country, type, unset, average, index] : cases) {
        AdWorthUtils::getInstance()->_country = country;
        const auto paras = config.getAlgoRCParas("unity", type);
        EXPECT_EQ(paras.ecpmUnset, unset);
        EXPECT_EQ(paras.ecpmAvg, average);
        EXPECT_EQ(paras.countryIndex, index);
    }
    // An entry for the country is taken even if it is empty. It does not fall back to "All", and
    // without ecpm_unset the call throws.
    AdWorthUtils::getInstance()->_country = "FR";
    EXPECT_ANY_THROW(config.getAlgoRCParas("unity", AdShowType::INTERSTITIAL));
}

TEST_F(StrategyConfigUtilsTest, CountsSessions) {
    store.setInt("ad_strategy_v5_session_num", 5);
    StrategyConfigUtils config;
    // Building the object already counts a session, 5 to 6, and the resume after it adds none.
    EXPECT_EQ(config._sessionNum, 6);
    config.onResume();
    // A pause of 1799 seconds continues the session, one of 1800 starts the next. The count is
    // then 7, and the object built at the end makes it 8.
    for (const int seconds : {1799, 1800}) {
        config.onPause();
        clock.now += seconds;
        config.onResume();
        EXPECT_EQ(config._isNewSession, seconds == 1800);
    }
    EXPECT_EQ(config._sessionNum, 7);
    EXPECT_EQ(StrategyConfigUtils()._sessionNum, 8);
}

TEST_F(StrategyConfigUtilsTest, RemembersVersionsAndTheHighestPosition) {
    configure("[DyPricing]\nmodel_ver = 3");
    StrategyConfigUtils config;
    EXPECT_EQ(config.getModelCurVersion(), 3);
    config.setModelConfigVersion(4);
    // A version that was set waits until updateModelCurVersion or initConfigFile makes it the
    // current one. It may also go down, as from 4 to 2.
    EXPECT_EQ(config.getModelCurVersion(), 3);
    config.updateModelCurVersion();
    EXPECT_EQ(config.getModelCurVersion(), 4);
    config.setModelConfigVersion(2);
    config.initConfigFile();
    EXPECT_EQ(config.getModelCurVersion(), 2);

    // Only a higher position replaces the stored one, so 5 after 7 changes nothing. The second
    // object has to find the 7 without being told.
    for (const int position : {7, 5}) config.updateMaxFloor(AdShowType::VIDEO, position);
    config.updateMaxFloor(AdShowType::UNKNOWN, 9);
    StrategyConfigUtils next;
    EXPECT_EQ(next.getMaxFloor(AdShowType::VIDEO), 7);
    EXPECT_EQ(next.getMaxFloor(AdShowType::BANNER), 0);

    // A new version of the app brings newer models than those that were downloaded.
    configure("[DyPricing]\nmodel_ver = 5");
    // The configured 5 is above the stored 2, so the new object takes it and removes the folder
    // with the older files.
    EXPECT_EQ(StrategyConfigUtils().getModelCurVersion(), 5);
    EXPECT_FALSE(files.folderExists(folder));
}

TEST_F(StrategyConfigUtilsTest, TakesAnArchiveFromAServer) {
    const std::string models = pack({{"config_rc.json", "{}"},
                                     {"xgb_banner_admob.txt", "a"},
                                     {"xgb_inter_admob.txt", "b"},
                                     {"xgb_inter_unity.txt", "c"},
                                     {"xgb_inter_ironsource.txt", "d"}});
    // Both are sent with their correct sums, so they have to be refused for what they contain. The
    // entry of the first would land one folder above the models.
    const std::string outside = pack({{"../outside.txt", "x"}}), damaged = "no archive";
    const struct {
        std::string content, md5, status;
        bool ok;
    } cases[] = {{models, engine::md5Hex("other"), "200 OK", false},
                 {models, "", "200 OK", false},
                 {models, engine::md5Hex(models), "404 Not Found", false},
                 {damaged, engine::md5Hex(damaged), "200 OK", false},
                 {outside, engine::md5Hex(outside), "200 OK", false},
                 {models, engine::md5Hex(models), "200 OK", true}};
    StrategyConfigUtils config;
    TestServer server;
    // The good archive must come last: each round begins by expecting that no model is available,
    // which no longer holds once one was accepted.
    for (const auto& [content, md5, status, ok] : cases) {
        server.answerWith(
            [content = content, status = status](const std::string&) { return answerOf(content, status); });
        EXPECT_FALSE(config.isAlgoRCAvailable());
        std::vector<bool> answers;
        config.startDownloadRCConfigFile(server.address("/models.zip"), md5,
                                         [&](bool isDone) { answers.push_back(isDone); });
        ASSERT_TRUE(runFramesUntil([&] { return !answers.empty(); }));
        // Compares the whole list, so the callback must have come once, with the expected answer.
        EXPECT_EQ(answers, std::vector<bool>{ok}) << status << " " << content.size();
    }
    EXPECT_TRUE(config.isAlgoRCAvailable());
    EXPECT_FALSE(files.fileExists(files.writablePath() + "outside.txt"));
    // Six are the archive itself and its five entries. The settings that the fixture wrote before
    // must be gone.
    EXPECT_EQ(files.listFiles(folder).size(), 6u) << "the archive and what was in it, nothing older";

    files.removeFile(folder + "config_rc.json");
    // The archive is still in the folder. Asked for with its own sum it is enough to make the
    // models available again, although config_rc.json was removed; with another sum it does not
    // count.
    EXPECT_FALSE(config.isDownLoadConfigExisting(engine::md5Hex("other")));
    EXPECT_TRUE(config.isDownLoadConfigExisting(engine::md5Hex(models)));
    EXPECT_TRUE(config.isAlgoRCAvailable());
}

TEST_F(StrategyConfigUtilsTest, GivesEachBidIdentifierOnce) {
    using Generator = GBidRequestIdentifierGenerator;
    clock.now = 1700000000;
    const std::string first = Generator::generateIdentifier(AdShowType::VIDEO);
    // The clock counts seconds and the identifier milliseconds, so 1700000000 appears with three
    // more zeros. The last four characters are left out of the comparison.
    EXPECT_EQ(first.substr(0, first.size() - 4),
              KestroFile::getInstance()->getRandomUUID() + "1700000000000video");
    // The clock has not moved in between, so the time alone cannot tell the two apart.
    const std::string second = Generator::generateIdentifier(AdShowType::VIDEO);
    EXPECT_NE(second, first);
    EXPECT_EQ(Generator::getPoolIDentifier(AdShowType::BANNER), "");
    // The pool gives the latest identifier of a type and forgets it, so asking again gives
    // nothing. Asking for banners before did not use it up.
    EXPECT_EQ(Generator::getPoolIDentifier(AdShowType::VIDEO), second);
    EXPECT_EQ(Generator::getPoolIDentifier(AdShowType::VIDEO), "");
    Generator::generateIdentifier(AdShowType::UNKNOWN);
    EXPECT_EQ(Generator::getPoolIDentifier(AdShowType::UNKNOWN), "");
}
