/*
 * Trains small models, writes them beside the settings and checks which ladders
 * AlgoReleaseCandidate builds from them. A test first writes the model, then lets make set the run
 * type and call init, and then asks for a ladder. Whatever keeps the model from answering must end
 * in the usual ladder and a report named Algorithm_Error_RC. The steps through a finished ladder
 * and the reader of binary models are tested here too.
 */
#include "sdk/ads/floors/AlgoReleaseCandidate.h"

#include "engine/services/TaskPool.h"
#include "sdk/ads/floors/BinaryJson.h"
#include "sdk/ads/floors/FloorTest.h"

using namespace ad;
using Ladder = std::vector<int>;

// The ladder that is expected whenever the model or the settings give no answer. It does not
// depend on the price or on the number of floors asked for.
const Ladder usual = {4, 6, 8, 10, 15, 21, 27};

class AlgoReleaseCandidateTest : public FloorTest {
protected:
    // The files have to be there, and the strategy has to be Model, before initConfigFile runs at
    // the end. Settings stand under "All", so they hold for whatever country is set.
    AlgoReleaseCandidateTest() {
        const Json anywhere = Json::object{{"All", Json::object{{"ecpm_unset", 0}, {"ecpm_avg", 5}}}};
        write("config_rc.json",
              {{"inter", Json::object{{"line", anywhere}, {"dear", anywhere}}},
               {"banner", Json::object{{"line", Json::object{{"All", Json::object{{"ecpm_unset", 5.7}}}}}}}});
        write("config_dc.json", {});
        AdConfig::_dyPricingAlgorithm = AdStrategyType::Model;
        StrategyConfigUtils::getInstance()->initConfigFile();
    }
    // The run type is static and make changes it, so it is set back to 2 for the tests that
    // follow.
    ~AlgoReleaseCandidateTest() override { AdConfig::_dyPricingAlgoRunType = 2; }

    void writeModel(const std::string& name, const std::string& model) const {
        files.writeText(model, folder + "xgb_" + name + ".txt");
    }

    // The run type is set before the algorithm is built and initialised, and the model file must
    // be written before that as well. Type and network together select the file, such as
    // xgb_inter_line.txt for an interstitial of "line".
    static engine::RefPtr<AlgoBase> make(int runType, AdShowType type = AdShowType::INTERSTITIAL,
                                         const std::string& network = "line") {
        AdConfig::_dyPricingAlgoRunType = runType;
        engine::RefPtr<AlgoBase> algorithm(new AlgoReleaseCandidate);
        algorithm->init(type, network);
        return algorithm;
    }

    static Ladder ladder(AlgoBase& algorithm, double startPrice) {
        return algorithm.getPreloadFloors({startPrice, 1, 2, 3, 1, 8, 6});
    }

    // Sure up to a position, and unlikely above it.
    static std::string stepAt(size_t position, const char* booster = "gbtree", const char* format = "json") {
        std::vector<float> filled(30, 0.05f);
        // Positions count from 0, so a step at 9 makes ten positions likely, 0 to 9, and leaves
        // the other twenty at 0.05.
        std::fill_n(filled.begin(), position + 1, 0.95f);
        return modelOf(filled, booster, format);
    }
};

TEST_F(AlgoReleaseCandidateTest, StartsAtThePositionOfThePrice) {
    // The model finds every position equally likely, so that it favours none and the start of the
    // ladder shows. The last case is a banner and needs a model of its own.
    for (const char* const name : {"inter_line", "banner_line"}) {
        writeModel(name, modelOf(std::vector<float>(30, 0.5f)));
    }
    const struct {
        AdShowType type;
        double price;
        Ladder ladder;
    } cases[] = {
        {AdShowType::INTERSTITIAL, -1, {0, 1, 2, 3, 4, 5, 6}},
        {AdShowType::INTERSTITIAL, 2.5, {2, 3, 4, 5, 6, 7, 8}},
        {AdShowType::INTERSTITIAL, 2.55, {2, 3, 4, 5, 6, 7, 8}},
        {AdShowType::INTERSTITIAL, 3.3, {3, 4, 5, 6, 7, 8, 9}},
        {AdShowType::INTERSTITIAL, 3.45, {2, 3, 4, 5, 6, 7, 8}},
        {AdShowType::INTERSTITIAL, 3.5, {4, 5, 6, 7, 8, 9, 10}},
        {AdShowType::INTERSTITIAL, 26, {26, 27, 28, 29}},
        {AdShowType::INTERSTITIAL, 500, {29}},
        {AdShowType::BANNER, 1, {5, 6, 7, 8, 9, 10, 11}},
    };
    // The start is not simply the nearest position: 3.3 begins at 3 and 3.5 at 4, but 3.45 at 2.
    // Near the top the ladder gets shorter, with four prices from 26 on and only 29 for a price of
    // 500. A price of -1 begins at 0.
    for (const auto& [type, price, expected] : cases) {
        EXPECT_EQ(ladder(*make(3, type), price), expected) << price;
    }
    frame(0);
    EXPECT_TRUE(errors().empty());
}

TEST_F(AlgoReleaseCandidateTest, AsksForTheHighestPriceThatIsStillPaid) {
    for (const size_t step : {9, 20}) {
        writeModel("inter_line", stepAt(step));
        for (const int runType : {1, 2, 3}) {
            const engine::RefPtr<AlgoBase> algorithm = make(runType);
            const Ladder found = ladder(*algorithm, 1);
            EXPECT_EQ(found.size(), 7u);
            // Finds a price that is not below the next one, so finding none means that the ladder
            // climbs strictly.
            EXPECT_EQ(std::adjacent_find(found.begin(), found.end(), std::greater_equal()), found.end());
            EXPECT_GE(found.front(), 1);
            // The step is the highest position that is still likely to be filled, so each run type
            // has to include it.
            EXPECT_EQ(std::count(found.begin(), found.end(), step), 1) << runType << " " << step;
        }
    }
}

TEST_F(AlgoReleaseCandidateTest, ReportsWhatItKnew) {
    writeModel("inter_line", stepAt(9));
    const engine::RefPtr<AlgoBase> algorithm = make(2);
    // Before the first ladder there are eleven zeros; afterwards there are twelve numbers. The
    // first is the logarithm of ecpm_avg from the settings, and the fourth to ninth are the
    // numbers that were passed after the start price.
    EXPECT_EQ(algorithm->getFeaturesVector(), std::vector<float>(11));
    const int sessions = StrategyConfigUtils::getInstance()->_sessionNum;
    event::AdWorthEventDataUtils::getInstance()->hoursFromFirstLaunch = 49;
    ladder(*algorithm, 1);
    EXPECT_EQ(algorithm->getFeaturesVector(),
              std::vector<float>(
                  {std::log(5.0f), 2, static_cast<float>(sessions), 1, 2, 3, 1, 8, 6, 0.75f, 29, 1}));
    EXPECT_EQ(algorithm->_runType, 2);
    EXPECT_TRUE(algorithm->_isNeedSubThread);
}

TEST_F(AlgoReleaseCandidateTest, TakesANewModel) {
    writeModel("inter_line", stepAt(9));
    const engine::RefPtr<AlgoBase> algorithm = make(3);
    writeModel("inter_line", stepAt(20, "gbtree", "ubj"));
    algorithm->reloadModel();
    bool isDone = false;
    // An empty task that is queued after the reload. The ladder is asked for only when its
    // callback has come, as an earlier one could still be made with the model whose step is at 9.
    engine::TaskPool::getInstance()->enqueue(
        engine::TaskPool::Other, [&](void*) { isDone = true; }, nullptr, nullptr);
    ASSERT_TRUE(runFramesUntil([&] { return isDone; }));
    const Ladder found = ladder(*algorithm, 1);
    EXPECT_EQ(std::count(found.begin(), found.end(), 20), 1);
}

// As tools for training write them, or people.
TEST_F(AlgoReleaseCandidateTest, ModelsMayHaveNotesAndBlanks) {
    std::string model = stepAt(20);
    model.replace(model.find("{}"), 2, R"({"about": "{\"network\": \"\u6e20\"}"})");
    writeModel("inter_line", "{\n  " + model.substr(1));
    const Ladder found = ladder(*make(3), 1);
    EXPECT_EQ(std::count(found.begin(), found.end(), 20), 1);
}

TEST_F(AlgoReleaseCandidateTest, WithoutAnAnswerGivesTheUsualLadder) {
    const std::string model = stepAt(9), dart = stepAt(9, "dart"), binary = stepAt(9, "gbtree", "ubj");
    // Changes the first character after `before`, or inserts one if the list there is empty:
    // "tree_info":[0 becomes "tree_info":[9, and [] becomes [0]. The text must contain `before`,
    // since the place is computed from what find returns.
    const auto damaged = [](std::string text, const std::string& before, const std::string& digit) {
        const bool isEmpty = text[text.find(before) + before.size()] == ']';
        return text.replace(text.find(before) + before.size(), isEmpty ? 0 : 1, digit);
    };
    // Categories whose empty list is under a name that only looks like theirs.
    const std::string hidden = damaged(model, "\"categories_nodes\":", R"([0],"categories_node\u0073":[)");
    // Only the first digit is replaced, so 11 features become 300000001, and below 2 classes
    // become 300000000.
    const std::string manyFeatures = damaged(model, R"("num_class":"2","num_feature":")", "30000000");
    const std::string manyResults = damaged(model, R"("boost_from_average":"1","num_class":")", "300000000");
    const struct {
        std::string model;
        const char* network;
        double price;
        const char* error;
        int lines;
    } cases[] = {{"", "line", 1.25, "Init Failed.", 1},
                 {model.substr(0, model.size() / 2), "line", 1, "Init Failed.", 1},
                 // A branch that leads to itself, one that leads to the same place on both sides, a list
                 // without end, a tree for a result that there is not, and categories.
                 {damaged(model, "\"left_children\":[", "0"), "line", 1, "Init Failed.", 1},
                 {damaged(dart, "\"left_children\":[", "0"), "line", 1, "Init Failed.", 1},
                 {damaged(model, "\"right_children\":[", "1"), "line", 1, "Init Failed.", 1},
                 {damaged(binary, "left_children[$l#L", "\x7f"), "line", 1, "Init Failed.", 1},
                 {damaged(model, "\"tree_info\":[", "9"), "line", 1, "Init Failed.", 1},
                 {damaged(model, "\"categories_nodes\":[", "0"), "line", 1, "Init Failed.", 1},
                 {hidden, "line", 1, "Init Failed.", 1},
                 {manyFeatures, "line", 1, "Init Failed.", 1},
                 {manyResults, "line", 1, "Init Failed.", 1},
                 {model, "dear", 200, "xMax less than xMin!", 0}};
    for (const auto& [text, network, price, error, lines] : cases) {
        // Drops what was reported up to here, so that errors below has only the report of this
        // case.
        sent();
        // An empty text writes no file. Files of earlier cases stay until the test ends, so a case
        // without a file has to come before the others of its network.
        if (!text.empty()) writeModel("inter_" + std::string(network), text);
        // Covers only the loading. A broken model is expected to leave a single line in the log,
        // while the case that fails later, when the ladder is made, leaves none.
        testing::internal::CaptureStderr();
        const engine::RefPtr<AlgoBase> algorithm = make(2, AdShowType::INTERSTITIAL, network);
        const std::string log = testing::internal::GetCapturedStderr();
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), lines) << log;
        EXPECT_EQ(ladder(*algorithm, price), usual);
        frame(0);
        const std::vector<SentEvent> events = errors();
        ASSERT_EQ(events.size(), 1u);
        EXPECT_EQ(events[0].name, "Algorithm_Error_RC");
        const std::string properties = events[0].properties.dump();
        EXPECT_NE(properties.find(error), properties.npos) << properties;
        // Only the case with the price 1.25 looks for its price in the report.
        EXPECT_NE(properties.find(price == 1.25 ? "\"1.25\"" : ""), properties.npos) << properties;
    }

    // Nor with settings that lack the network.
    const engine::RefPtr<AlgoBase> unknown = make(2, AdShowType::INTERSTITIAL, "unknown");
    unknown->setFloorNum(3);
    EXPECT_EQ(ladder(*unknown, 1), usual);
}

// Nulls take no bytes there, so a short text could have more of them than fit into memory.
TEST(BinaryJson, HasNoListsOfNulls) {
    // The size is given because the text contains zero bytes. It is a 64-bit length, highest byte
    // first, with the value 2. For the type U the two closing brackets are themselves the two
    // elements, one byte each.
    const std::string length("L\0\0\0\0\0\0\0\2", 9), end = "]]";
    EXPECT_EQ(readBinaryJson("[$U#" + length + end).array_items().size(), 2);
    EXPECT_TRUE(readBinaryJson("[$Z#" + length + end).is_null());
}

TEST_F(AlgoReleaseCandidateTest, ClimbsFromTheMiddle) {
    AlgoReleaseCandidate algorithm;
    EXPECT_EQ(algorithm.getStartIndex(7), 3);
    const struct {
        int at, length, afterSuccess, afterFailure;
    } cases[] = {{0, 7, 1, 0}, {1, 7, 2, 0},  {2, 7, -1, 0}, {3, 7, 5, 1}, {4, 7, 6, 0},
                 {5, 7, 6, 4}, {6, 7, -1, 5}, {2, 4, 3, 0},  {0, 1, 0, 0}};
    // Seven prices are searched by halves: from 3 a success leads to 5 and then 6, a failure to 1
    // and then 0. A success at 2 or 6 gives -1, as there is nothing left to try above it.
    for (const auto& [at, length, afterSuccess, afterFailure] : cases) {
        EXPECT_EQ(algorithm.getNextIndexWithSuccess(at, length), afterSuccess) << at;
        EXPECT_EQ(algorithm.getNextIndexWithFailure(at, length), afterFailure) << at;
    }
}
