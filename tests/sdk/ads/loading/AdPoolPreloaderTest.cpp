/*
 * Runs the loader of one pool through whole passes and compares the requests that reach the
 * network with the units handed back. The helper start() gives the loader two callbacks: one adds
 * a line of unit ids to finished when a pass ends, the other counts successes while it runs. Time
 * moves on through pass(), so a request and its outcome need some of it between them. adCalls()
 * empties the record that it returns, and a bare calls() drops what the set-up caused.
 */
#include "sdk/ads/loading/AdPoolPreloader.h"

#include "platform/engine/net/Frames.h"
#include "sdk/ads/loading/LoadingTest.h"
#include "sdk/ads/loading/PreloadStrategyDynamic.h"

using namespace ad;

class AdPoolPreloaderTest : public LoadingTest {
protected:
    void start(const AdPool& pool, float price = 0) {
        pool._poolPreloader->start(
            price,
            [this](const engine::RefVector<AdAdapter*>& units) {
                std::string names;
                for (const AdAdapter* unit : units) names += unit->_adId + ";";
                // An end without units still adds an empty string, so {""} means one pass that
                // loaded nothing, while {} means that no pass has ended.
                finished.push_back(names);
            },
            [this] { ++successes; });
    }

    std::string resultsOf(const AdPool& pool) {
        return AdFlowLogHandle::share(pool._showType)->getAdPlatformRequestInfo(pool._poolName).loadResults;
    }

    Texts finished;
    int successes = 0;
};

TEST_F(AdPoolPreloaderTest, AsksOneUnitAfterAnother) {
    AdFlowLogHandle::setAdRequestLogMode(true);
    const AdPool& pool =
        *makePool("unity", AdShowType::INTERSTITIAL, {"pp 1", "pp 2", "pp 3", "pp 4", "pp 5"});
    load("pp 4");
    calls();
    start(pool);
    // The second start falls into the running pass: one set of requests goes out and finished gets
    // one entry, not two.
    start(pool);
    EXPECT_TRUE(pool._poolPreloader->isPreloading());
    pass(1.7);
    // The fourth was there already.
    answer("AdUtils.preload", "error");
    pass(2);
    // The walk begins at the middle unit, pp 3, and climbs after a success. pp 4 needs no request
    // but still counts as a success, then pp 5 fails. That makes "110", two successes, and pp 3 as
    // the one newly loaded unit.
    EXPECT_EQ(adCalls(), Texts({"preload,pp 3", "preload,pp 5"}));
    EXPECT_EQ(finished, Texts({"pp 3;"}));
    EXPECT_EQ(successes, 2);
    EXPECT_EQ(resultsOf(pool), "110");
    EXPECT_FALSE(pool._poolPreloader->isPreloading());

    // Late news of an earlier unit changes nothing.
    answer("AdUtils.preload", "silent");
    // pp 3 must lose its ad first, or the next pass would find it loaded and send no request for
    // it.
    AdAdapterFactory::getInstance()->getAdapter("pp 3")->releaseRes();
    start(pool);
    pass(1);
    send("AdJniHelper.nativeOnAdLoaded", {"pp 5"});
    EXPECT_TRUE(pool._poolPreloader->isPreloading());
    pass(45);
    send("AdJniHelper.nativeOnAdLoadError", {"pp 3", "false", ""});
    // No answer comes in time for pp 3, pp 2 or pp 1. The 1 + 45 + 90.5 seconds are enough for all
    // three to be given up, which makes "000".
    pass(90.5);
    EXPECT_EQ(resultsOf(pool), "000");
    EXPECT_EQ(finished.size(), 2u);
    // The mode was set through a static method, so it is put back for the tests that follow.
    AdFlowLogHandle::setAdRequestLogMode(false);
}

// The log would otherwise tell of all seconds since 1970.
TEST_F(AdPoolPreloaderTest, AUnitWithoutAPriceTakesNoTime) {
    const AdPool& pool = *makePool("pangle", AdShowType::INTERSTITIAL, {"no price"});
    AdFlowLogHandle& log = *AdFlowLogHandle::share(AdShowType::INTERSTITIAL);
    log.getPoolRequestTimeInfo();
    start(pool);
    pass(1);
    EXPECT_EQ(finished, Texts({""}));
    EXPECT_FALSE(log.getPoolRequestTimeInfo().contains("pangle"));
}

// The others load as if the pool had no more.
TEST_F(AdPoolPreloaderTest, PassesOverUnitsThatTheRulesKeepBack) {
    const AdPool& pool = *makePool("unity", AdShowType::INTERSTITIAL, {"kept 1", "kept 2", "free"});
    setRules(R"("StopPreload": {"adId": ["kept 1", "kept 2"]})");
    calls();
    start(pool);
    pass(4);
    EXPECT_EQ(adCalls(), Texts({"preload,free"}));

    setRules(R"("StopPreload": {"adType": ["AdType_Interstitial_Unity"]})");
    start(pool);
    pass(4);
    EXPECT_EQ(adCalls(), Texts());
    EXPECT_EQ(finished, Texts({"free;", ""}));
}

TEST_F(AdPoolPreloaderTest, EndsOnceWhateverTheNetworkRepeats) {
    const AdPool& pool = *makePool("unity", AdShowType::INTERSTITIAL, {"once"});
    answer("AdUtils.preload", "silent");
    start(pool);
    send("AdJniHelper.nativeOnAdLoaded", {"once"});
    send("AdJniHelper.nativeOnAdLoaded", {"once"});
    pass(1);
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(finished, Texts({"once;"}));
}

TEST_F(AdPoolPreloaderTest, StrategiesMayWorkOnAnotherThread) {
    class Slow : public StrategyAlgorithmKestro {
        std::vector<int> getPreloadFloors(const std::vector<double>&) override {
            worker = std::this_thread::get_id();
            // Position 1 in keys is "thread 2", so this answer decides which unit is asked.
            return {1};
        }

    public:
        std::thread::id worker;
    };
    const engine::RefPtr<Slow> algorithm(new Slow);
    algorithm->_isNeedSubThread = true;
    const Texts keys = {"thread 1", "thread 2"};
    const AdPool& pool =
        *makePool("unity", AdShowType::INTERSTITIAL, keys, "Manual",
                  new PreloadStrategyDynamic(AdShowType::INTERSTITIAL, "unity", keys, algorithm.get()));
    EXPECT_EQ(pool._poolPreloader->getPreloadType(), AdPoolLoader::Manual);
    calls();
    start(pool);
    // A real thread does not follow the test's time, so frames run until the request shows up. The
    // worker id is read after that, because the request depends on the floors and so comes after
    // the id was written.
    ASSERT_TRUE(runFramesUntil([&] {
        pass(0.1);
        return !adCalls().empty();
    }));
    EXPECT_NE(algorithm->worker, std::this_thread::get_id());
    pass(1.5);
    EXPECT_EQ(finished, Texts({"thread 2;"}));
}
