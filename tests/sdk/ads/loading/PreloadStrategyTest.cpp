/*
 * Checks which units a preload strategy asks for, and in which order, for given successes and
 * failures. walk() plays the loader: it saves data, starts the strategy, then takes a key and
 * reports its outcome until the strategy has no next unit. The static and binary strategies need
 * only their keys and prices. The dynamic one translates floors from an algorithm into positions
 * in the key list and carries its counts from pass to pass in the user store.
 */
#include "sdk/ads/loading/PreloadStrategy.h"

#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "platform/jni/JavaTest.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/loading/PreloadStrategyDynamic.h"
#include "sdk/ads/worth/WorthTables.h"

using namespace ad;

using Keys = std::vector<std::string>;

// The units that it asks for, one letter each, when they answer so; "." ends the pass.
std::string walk(PreloadStrategy& strategy, const std::string& answers) {
    std::string asked;
    strategy.saveDataBeforeStart();
    strategy.start(1.5f);
    // The walk also stops when the answers run out. The "." is missing then, so a table row with
    // "." proves that the strategy itself ended the pass.
    for (size_t i = 0; strategy._hasNext && i < answers.size(); ++i) {
        asked += strategy.getCurrentAdKey();
        answers[i] == '1' ? strategy.onAdPreloadSuccess() : strategy.onAdPreloadFailed();
    }
    return asked + (strategy._hasNext ? "" : ".");
}

class PreloadStrategyTest : public JavaTest {};

TEST_F(PreloadStrategyTest, WalksUpFromTheMiddleOrDown) {
    // The first answer sets the direction, and the pass ends at the first answer that goes against
    // it. Of five units c is asked first; "10" climbs to d and stops there, "01" goes down to b
    // and stops. With four units the start is b, the lower of the two in the middle.
    const struct {
        Keys keys;
        const char *answers, *asked;
    } cases[] = {
        {{"a", "b", "c", "d", "e"}, "111", "cde."},
        {{"a", "b", "c", "d", "e"}, "000", "cba."},
        {{"a", "b", "c", "d", "e"}, "10", "cd."},
        {{"a", "b", "c", "d", "e"}, "01", "cb."},
        {{"a", "b", "c", "d"}, "01", "ba."},
        {{"a"}, "1", "a."},
        {{"a"}, "0", "a."},
        {{}, "", "."},
    };
    for (const auto& [keys, answers, asked] : cases) {
        PreloadStrategyStatic strategy(keys);
        EXPECT_EQ(walk(strategy, answers), asked) << keys.size() << " " << answers;
    }
}

TEST_F(PreloadStrategyTest, HalvesTheUnitsByPrice) {
    AdWorthUtils& worth = worthWithTables();
    for (const char* const key : {"p", "q", "r", "s", "t"}) {
        // Prices fall with the letter: p costs 10, q 9, r 8, s 7 and t 6.
        worth.setEcpmForAdKey(key, static_cast<float>('z' - key[0]));
    }
    // The keys may come in any order, since the strategy goes by price. From r, the middle one, a
    // success leads to the dearer q and a failure to the cheaper s, and then the pass ends. Of two
    // units only the dearer is asked.
    const struct {
        Keys keys;
        const char *answers, *asked;
    } cases[] = {{{"p", "q", "r", "s", "t"}, "11", "rq."},
                 {{"t", "p", "s", "q", "r"}, "00", "rs."},
                 {{"p", "q"}, "1", "p."},
                 {{"p", "q"}, "0", "p."},
                 {{"p"}, "1", "p."},
                 {{}, "", "."}};
    for (const auto& [keys, answers, asked] : cases) {
        PreloadStrategyBinary strategy(keys);
        EXPECT_EQ(walk(strategy, answers), asked) << keys.size() << " " << answers;
    }
}

// Up after a success, down after a failure.
class Ladder : public AlgoBase {
public:
    void init(AdShowType, const std::string& poolName) override { _poolName = poolName; }
    std::vector<int> getPreloadFloors(const std::vector<double>& known) override {
        features = known;
        return floors;
    }
    int getStartIndex(int length) override { return length / 2; }
    int getNextIndexWithSuccess(int current, int length) override {
        // A negative index ends the pass, here at the top and in the failure case below position
        // 0.
        return current + 1 < length ? current + 1 : -1;
    }
    int getNextIndexWithFailure(int current, int) override { return current - 1; }
    std::vector<float> getFeaturesVector() const override { return {0.5f}; }

    std::vector<int> floors = {0, 2, 4, 6, 8, 20, -3};
    std::vector<double> features;
};

TEST_F(PreloadStrategyTest, FollowsTheLadderOfAnAlgorithm) {
    for (const char* const name : {"last_max_filled_price_key", "preload_count", "preload_success_count",
                                   "preload_fail_count", "max_preload_success_idx"}) {
        // The user store outlasts this object, so old counts of the pool "net" would spoil the
        // numbers expected below.
        engine::UserStore::getInstance()->remove(std::string("ps_") + name + "_net_0");
    }
    engine::RefPtr<Ladder> ladder(new Ladder);
    const Keys keys = {"a", "b", "c", "d", "e", "f", "g", "h", "i"};

    PreloadStrategyDynamic strategy(AdShowType::BANNER, "net", keys, ladder);
    // Of the floors, 20 and -3 fit none of the nine keys and are dropped. The start is index 5 / 2
    // = 2, which is floor 4 and so "e"; successes lead on to 6, "g", and 8, "i".
    EXPECT_EQ(walk(strategy, "1111"), "egi.");
    // The highest floor is checked after one turn of the scheduler. The value is shared with other
    // tests and may be higher already, hence "at least 8".
    engine::Director::getInstance()->getScheduler()->update(0);
    EXPECT_GE(StrategyConfigUtils::getInstance()->getMaxFloor(AdShowType::BANNER), 8);
    EXPECT_EQ(ladder->features, (std::vector<double>{1.5, 1, 1, 0, 0, 0, -1}));
    RequestInfo info;
    strategy.makeRequestEndInfo(info);
    EXPECT_EQ(info.formatInfo2String(), "1.5000;[0,2,4,6,8];[4,6,8];;8;1");
    EXPECT_EQ(info.features, std::vector<float>{0.5f});

    // It remembers in the next run.
    PreloadStrategyDynamic next(AdShowType::BANNER, "net", keys, ladder);
    EXPECT_EQ(walk(next, "0101"), "ece.");
    EXPECT_EQ(ladder->features, (std::vector<double>{1.5, 1, 2, 3, 0, 8, 8}));
    walk(next, "000");
    // The third number counts passes with the current one, the fourth successes and the fifth
    // failures. The first pass had three successes and the second one success and two failures, so
    // 3, 3 + 1 = 4 and 0 + 2 = 2. The last number is the best position of the pass before: 8 for
    // "i", then 2 for "c".
    EXPECT_EQ(ladder->features, (std::vector<double>{1.5, 2, 3, 4, 2, 8, 2}));
    ladder->floors = {1, 3};
    EXPECT_EQ(walk(next, "000"), "db.");
    next.leaveOut([](const std::string& key) { return key == "d"; });
    // Of the floors 1 and 3 only 1 is left once "d" is out, so the pass has a single unit.
    EXPECT_EQ(walk(next, "000"), "b.");
    ladder->floors = {};
    EXPECT_EQ(walk(next, "0"), ".");

    // Pools with fewer units than the algorithm counts on.
    ladder->floors = {4, 6, 8};
    PreloadStrategyDynamic two(AdShowType::BANNER, "two", {"a", "b"}, ladder);
    // None of the floors 4, 6 and 8 fits two keys, so the walk covers all positions and starts at
    // 2 / 2 = 1, "b". The pool of five below is walked in full as well, from "c" down.
    EXPECT_EQ(walk(two, "00"), "ba.");
    PreloadStrategyDynamic five(AdShowType::BANNER, "five", {"a", "b", "c", "d", "e"}, ladder);
    EXPECT_EQ(walk(five, "000"), "cba.");

    PreloadStrategyDynamic house(AdShowType::INTERSTITIAL, "kestro", keys);
    EXPECT_EQ(walk(house, "11"), "a.");
}
