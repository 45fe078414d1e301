/*
 * Follows a strategy's state into the UserStore and back, and checks what it reports for
 * debugging. Saving happens when the app goes to the background; a later strategy with the same
 * key loads the state and takes it over in updateBySaveData(). The tests share one store key, so
 * they remove or overwrite its content before they start. The debug test uses Real, whose searches
 * are not replaced.
 */
#include <gtest/gtest.h>

#include "Classes/dealing/strategies/AskedFor.h"
#include "Classes/dealing/strategies/GroupStrategies.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "json11/parseOrNull.h"

using namespace SS;
using json11::Json;

namespace {

engine::EventDispatcher& events() {
    return *engine::Director::getInstance()->getEventDispatcher();
}

const std::string storeKey = "strategy state";

Json stored() {
    // The default makes a missing key read as an empty object, the same as after onLevelEnd().
    return json11::parseOrNull(engine::UserStore::getInstance()->getText(storeKey, "{}"));
}

// A strategy as its controller sets it up.
template <class Strategy>
class Real : public Strategy {
public:
    explicit Real(Table& table, int subId) {
        this->controller = &table.controller;
        this->initStartegy(11);
        this->subId = subId;
        this->onBeginGame();
    }
};

}  // namespace

TEST(BlockShapeStrategy, AResumedGameGoesOnWithItsState) {
    engine::UserStore::getInstance()->remove(storeKey);
    Table table;
    {
        Asking<BlockShapeStrategyC3> strategy(table, 7);
        strategy.initWithDataKey(storeKey);
        // Wave 15 and 60 seconds are just enough to end the easy deals, so both deals below count
        // for status B.
        strategy.wave = 15;
        strategy.gameSeconds = 60;
        strategy.score = 500;
        strategy.deal();
        strategy.deal();
        // Sent inside the block, while the strategy still exists to answer it.
        events().dispatchCustomEvent("appEnterBackground");
    }
    EXPECT_EQ(stored()["h6"], Json(3));
    EXPECT_EQ(stored()["c3"], Json(2));
    EXPECT_EQ(stored()["h8"], Json(7));
    EXPECT_EQ(stored()["i0"], Json(14));
    EXPECT_EQ(stored()["o0"], Json(Json::array{1, 1, 0, 0, 0, 0, 0, 0, 0, 0}));

    Asking<BlockShapeStrategyC3> resumed(table);
    resumed.initWithDataKey(storeKey);
    EXPECT_EQ(resumed.status, BlockShapeStrategy::W);
    // Loading alone leaves the status at W; this call makes the saved state take effect, including
    // sub id 7 in place of the 0 given above.
    resumed.updateBySaveData();
    EXPECT_EQ(resumed.status, BlockShapeStrategy::B);
    EXPECT_EQ(resumed.statusDeals, (std::array{0, 0, 0, 2}));
    EXPECT_EQ(resumed.subId, 7);

    resumed.onLevelEnd();
    EXPECT_EQ(stored(), Json(Json::object{}));
}

TEST(BlockShapeStrategy, DamagedStateIsMended) {
    // The list is too short, the status is unknown and one value has the wrong type.
    engine::UserStore::getInstance()->setText(storeKey, R"({"o0": [1], "h6": 77, "a0": "x"})");
    Table table;
    Asking<BlockShapeStrategyC3> strategy(table);
    strategy.initWithDataKey(storeKey);
    strategy.biSiRate = 10;
    strategy.updateBySaveData();
    strategy.wave = 16;
    strategy.score = 5000;
    EXPECT_EQ(strategy.deal(), "Blast(9)") << "an unknown status deals as relief";
    // The list is filled up to ten entries. One deal adds one milestone even at 5000 points, which
    // takes the rate from 10 to 12.
    EXPECT_EQ(strategy.scoreMilestones, (std::vector{1, 1, 0, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(strategy.biSiRate, 12);
}

TEST(BlockShapeStrategy, TellsTheDebugDisplayWhatItDoes) {
    Table table;
    sGameInfo game;
    game.board = playedBoard();
    game.emptyCount = 33;
    table.data->onLevelBegin(game);

    Json shown;
    auto* const listener = events().addCustomListener("ShapeStrategyInfo", [&](engine::CustomEvent* event) {
        // Copied, because the event's data is read again after the dispatch has ended.
        shown = *static_cast<Json*>(event->getUserData());
    });
    Real<BlockShapeStrategyF1> strategy(table, 12);
    strategy.refreshData();
    strategy.calculateChukuai();
    EXPECT_EQ(table.controller.requestDebugText, "[12] \n -W态,波:(0,1),模板,0:模板:0");

    strategy.chukuaiCallBack(RefreshShapeType::Template, true);
    EXPECT_EQ(table.controller.requestDebugText, "出块回调:类名:12 模板,true,0");
    EXPECT_EQ(shown, Json(Json::object{{"debugstr1", "12-g:11-波:0"},
                                       {"debugstr2", "状态:W态()"},
                                       {"debugstr3", "算法:模板16,true,空格数:33,混乱度:0"}}));
    // The kind comes from the callback, while template 16 is still that of the last request.
    strategy.chukuaiCallBack(RefreshShapeType::XianJing, true);
    EXPECT_EQ(shown["debugstr3"], Json("算法:陷阱16难度:0,true,空格数:33,混乱度:0"));
    // The listener refers to a local variable, and the dispatcher outlives this test.
    events().removeListener(listener);

    // With sub id 0 there is no number to show, so the class name stands in the text.
    Real<BlockShapeStrategyC3> unnamed(table, 0);
    unnamed.calculateChukuai();
    EXPECT_NE(table.controller.requestDebugText.find("BlockShapeStrategyC3"), std::string::npos);
}
