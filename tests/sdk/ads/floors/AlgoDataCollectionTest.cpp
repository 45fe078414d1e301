/*
 * Writes tables of worth for the network "line", lets AlgoDataCollection read them and compares
 * the ladder of prices it then asks for. Every call of the helper goes the whole way from
 * config_dc.json through StrategyConfigUtils and init to getPreloadFloors, so one test can try
 * many tables. Settings without tables must lead to a fixed ladder and one report.
 */
#include "sdk/ads/floors/AlgoDataCollection.h"

#include "sdk/ads/floors/FloorTest.h"

using namespace ad;
using Ladder = std::vector<int>;

class AlgoDataCollectionTest : public FloorTest {
protected:
    // One table for all positions.
    static Json tables(int layers, const std::vector<double>& worth) {
        return Json::object{{"Max_layer", layers}, {"Parameters", Json::object{{"0", worth}}}};
    }

    // The algorithm stays in the fixture, so a test can look at its features after the last
    // ladder.
    Ladder ladder(const Json& parameters, double startPrice, double highestFilled) {
        write("config_dc.json", {{"video", Json::object{{"line", parameters}}}});
        AdConfig::_dyPricingAlgorithm = AdStrategyType::InHouse;
        StrategyConfigUtils::getInstance()->initConfigFile();
        algorithm = engine::RefPtr<AlgoBase>(new AlgoDataCollection);
        algorithm->init(AdShowType::VIDEO, "line");
        return algorithm->getPreloadFloors({startPrice, 4, 5, 0, 0, highestFilled, -1});
    }

    engine::RefPtr<AlgoBase> algorithm;
};

TEST_F(AlgoDataCollectionTest, AsksForThePriceThatRequestsAreWorth) {
    for (const int worth : {4, 12}) {
        for (const int layers : {2, 3}) {
            const Ladder found = ladder(tables(layers, std::vector<double>(10, worth)), 0, 10);
            // With enough room a ladder has 2^layers - 1 prices: 3 for two layers, 7 for three.
            EXPECT_EQ(found.size(), layers == 2 ? 3u : 7u);
            EXPECT_EQ(std::count(found.begin(), found.end(), worth), 1) << worth << " " << layers;
        }
    }
    // The last ladder passed 4, 5, 0, 0, 10 and -1 after its start price, and they come back in
    // that order behind the first three features.
    const std::vector<float> features = algorithm->getFeaturesVector();
    EXPECT_EQ(std::vector<float>(features.begin() + 3, features.end()),
              std::vector<float>({4, 5, 0, 0, 10, -1, 1, -1}));
}

TEST_F(AlgoDataCollectionTest, ClimbsALittleAboveWhatWasEverFilled) {
    const struct {
        double startPrice, highestFilled;
        Ladder ladder;
    } cases[] = {{20, 20, {20, 21, 22, 23, 24, 25}}, {19.5, 20, {20, 21, 22, 23, 24, 25}},
                 {24, 3, {24, 25, 26, 27, 28, 29}},  {24, 28, {24, 25, 26, 27, 28, 29}},
                 {24, -1, {24, 25, 26, 27, 28, 29}}, {99, 1, {29}}};
    // Three layers could hold 7 prices, but here the ladder ends 5 above its start or at 29, the
    // last price. So 20 gives the six prices 20 to 25, and 99 is held at 29 alone.
    for (const auto& [startPrice, highestFilled, expected] : cases) {
        EXPECT_EQ(ladder(tables(3, std::vector<double>(10, 9)), startPrice, highestFilled), expected)
            << startPrice << " " << highestFilled;
    }
    // A table of the wrong length says nothing; the first ladder is as good as any.
    EXPECT_EQ(ladder(tables(2, std::vector<double>(9, 9)), 2, 4), Ladder({2, 4, 6}));
}

TEST_F(AlgoDataCollectionTest, WithoutTablesGivesTheUsualLadder) {
    EXPECT_EQ(ladder(Json::object{{"Max_layer", 3}}, 1.5, 2), Ladder({4, 6, 8, 10, 15, 21, 27}));
    frame(0);
    const std::vector<SentEvent> events = errors();
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].name, "Algorithm_Error_DC");
}
