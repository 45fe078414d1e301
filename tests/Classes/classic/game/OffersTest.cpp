// What new shapes cost, and where coins come from.

#include "Classes/classic/game/RewardOffers.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Play.h"
#include "engine/widgets/ControlButton.h"
#include "ui/core/QjLog.h"

using engine::Control;
using engine::ControlButton;

TEST_F(Play, NewShapesCostTwiceAsMuchEachTime) {
    g_rewardType = eRewardGiftCoin;
    openWith({}, {Dot, Dot, Dot});
    EXPECT_TRUE(isShown("lnCoinInfo"));
    struct {
        // Ten coins at the start. The first press costs 2 and leaves 8 with a next price of 4, the
        // second costs 4 and leaves 4 with a next price of 8. The third press cannot be paid, so
        // coins and price repeat and trashUsed stays at 2.
        int coins;
        const char* nextPrice;
    } const uses[] = {{8, "4"}, {4, "8"}, {4, "8"}};
    for (const auto& use : uses) {
        press("btnTrash");
        wait(1.2f);
        EXPECT_EQ(data._coins, use.coins);
        EXPECT_EQ(text("lbTrashCoin"), use.nextPrice);
        EXPECT_EQ(text("lbCoin"), std::to_string(use.coins));
        EXPECT_FALSE(board()->shouldRefreshShape());
    }
    EXPECT_EQ(board()->getGame().trashUsed, 2);
    EXPECT_EQ(layer->getMember<ControlButton>("btnTrash")->getOpacity(), 64);

    // A new game brings the price back to 2, which the 4 coins left can pay.
    layer->_onStart(true, "");
    EXPECT_EQ(text("lbTrashCoin"), "2");
    wait(1);
    press("btnTrash");
    wait(0.2f);
    EXPECT_EQ(layer->getMember("ccbShapeGuang0")->getChildren().front()->getOpacity(), 0)
        << "the light goes with the old shape";
}

TEST_F(Play, AGameBringsCoinsByItsScore) {
    g_rewardType = eRewardGiftCoin;
    struct {
        int score;
        // The last row shows the greatest 32-bit int. Added to the 10 coins it would wrap to a
        // negative sum, which the check for more than 10 below would catch.
        const char* coins;
    } const games[] = {{0, "1"}, {300, "2"}, {1000, "5"}, {2500, "12"}, {5000, "48"}, {40000, "2147483647"}};
    for (const auto& game : games) {
        // Set again for each row, because the game before has paid into the same data.
        data._coins = 10;
        openWith({}, {Dot, Dot, Dot}, game.score);
        board()->endByDebug();
        wait(1.7f);
        EXPECT_EQ(text("lbOverDonateCoin"), game.coins) << game.score;
        EXPECT_GT(data._coins, 10);
    }
}

TEST_F(Play, APresentHoldsCoins) {
    g_rewardType = eRewardGiftCoin;
    openWith({}, {Dot, Dot, Dot});
    layer->postMessageAdClose("giftCoin");
    wait(0.8f);
    // The fallback of text() for a member that is not found: 0.8 seconds in, the present has no
    // result label yet.
    EXPECT_EQ(text("lbGiftResult"), "no lbGiftResult");
    wait(0.5f);
    const int present = std::stoi(text("lbGiftResult"));
    EXPECT_TRUE(present >= 1 && present <= 20) << present;
    // The number is shown before it is paid. The coins follow during the next 2.5 seconds.
    EXPECT_EQ(data._coins, 10);
    wait(2.5f);
    EXPECT_EQ(data._coins, 10 + present);
    EXPECT_EQ(text("lbCoin"), std::to_string(10 + present));
}

// The button comes with the game, and leaves with the new shapes.
TEST_F(Play, AVideoPaysForNewShapes) {
    g_rewardType = eRewardRefreshAlways;
    answerVideos(true);
    openWith({}, {Dot, Dot, Dot});
    wait(0.5f);
    press("btnRewarRefresh");
    wait(1.5f);
    EXPECT_EQ(videos, "blockRefreshAlway ");
    EXPECT_EQ(board()->getGame().videoLooked, 1);
    // answerVideos still says that a video is there, so the refusal comes from the limit of the
    // offer.
    EXPECT_FALSE(layer->_isRewardAdLoaded("blockRefreshAlway", 1)) << "once a game";

    layer->_onStart(true, "");
    EXPECT_TRUE(layer->_isRewardAdLoaded("blockRefreshAlway", 1));
}

// The player is new to the other mode, so it begins with a guide.
TEST_F(Play, AnOfferAndItsVideoStayOutOfTheOtherModesGuide) {
    g_rewardType = eRewardRefreshAlways;
    AdCallback reward;
    // The callback is filled when the video is shown, so it can be called long after the mode has
    // changed.
    videosEndLater(reward);
    openWith({}, {Dot, Dot, Dot});
    wait(0.5f);
    press("btnRewarRefresh");
    press("btnMode");
    wait(1);
    ASSERT_TRUE(board()->isGuiding());
    press("btnRewarRefresh");
    EXPECT_EQ(videos, "blockRefreshAlway ") << "the button has gone";
    // Taken before the late reward, which belongs to the first mode's game and must leave the
    // guide's shapes as they are.
    const auto guided = board()->getShapes();
    reward();
    wait(1);
    EXPECT_EQ(board()->getShapes(), guided);
}

// The video takes a while to open, and the player goes on until nothing fits.
TEST_F(Play, AVideoForNewShapesLetsAGameGoOnThatHasEnded) {
    g_rewardType = eRewardRefreshAlways;
    // The reward comes at three moments after the last placement. By each of them the game is
    // over, and the checks want the title gone, the board opaque again and a shape that fits.
    for (const float secondsLater : {0.2f, 1.2f, 3.0f}) {
        AdCallback reward;
        videosEndLater(reward);
        openAlmostOver();
        press("btnRewarRefresh");
        put(0, {5, 5});
        wait(secondsLater);
        EXPECT_TRUE(board()->getGame().over);
        reward();
        wait(3);
        EXPECT_FALSE(board()->getGame().over || isShown("lbOverTitle")) << secondsLater;
        EXPECT_EQ(layer->getMember("lyBoard")->getOpacity(), 255) << secondsLater;
        EXPECT_FALSE(board()->getPutInfoArr(false).empty()) << secondsLater;
    }
}

// The end of a game is reported when the lines of the last placement have left. Here the video is faster.
TEST_F(Play, AGameThatGoesOnBeforeItsEndIsReportedHasOneEnd) {
    g_rewardType = eRewardRefreshAlways;
    AdCallback reward;
    videosEndLater(reward);
    // The dot fills column 7 of the bottom row and clears it. The rows above have no two free
    // cells side by side, so a square finds no place even then, while a straight bar would fit in
    // the emptied row.
    openWith({"x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", "xxxxxxx."},
             {Dot, Square, Square});
    press("btnRewarRefresh");
    std::string reports;
    g_log.setEnable(true);
    g_log.fieldsSink = [&](const std::string&, const std::string& event, const QjLog::Fields&) {
        if (event.ends_with("Level")) reports += event + " ";
    };
    put(0, {5, 5});
    // The game is over as soon as the dot is down, but nothing is reported yet. The reward has to
    // arrive in this gap.
    EXPECT_TRUE(board()->getGame().over && reports.empty());
    reward();
    wait(1);
    EXPECT_FALSE(board()->getGame().over);
    board()->endByDebug();
    wait(1);
    // The sink holds a reference to the local reports, so it has to go before the test ends.
    g_log = {};
    EXPECT_EQ(reports, "onEvent_finishLevel ");
}

// The first games of a player count with the score at their end.
TEST_F(Play, AGameWithNewShapesForAVideoCountsAtItsEnd) {
    constexpr const char* scores = "2023_10_27_前5关总分";
    // The fixture does not remove this key, so a sum from an earlier run would otherwise be
    // counted in.
    engine::UserStore::getInstance()->remove(scores);
    g_rewardType = eRewardRefreshAlways;
    data.setLevel(5);
    openWith({}, {Dot, Dot, Dot});
    board()->rebornCanEraseShapes(false);
    // One game in two sittings: 10 points are saved and the game is left, then open() loads it
    // again and 10 more make 20. The level is 6 after both, so the resumed game must not raise it
    // a second time.
    for (const bool isLeft : {true, false}) {
        board()->addScoreKernal(10);
        board()->saveWhenAppTerminate();
        isLeft ? board()->onLvlFinish(eFailLeft) : board()->gameOver(0);
        EXPECT_EQ(data.getLevel(), 6);
        if (isLeft) open();
    }
    EXPECT_EQ(engine::UserStore::getInstance()->getText(scores), "[null, 20, null, null, null]");
}

// Few of all deals can be placed on a crowded board.
TEST_F(Play, NewShapesForAVideoHaveRoom) {
    openAlmostOver();
    // Nothing is placed between the deals, so all twenty meet the same crowded board.
    for (int deal = 0; deal < 20; ++deal) {
        board()->rebornCanEraseShapes(false);
        EXPECT_FALSE(board()->getPutInfoArr(false).empty());
    }
}

// The game-over page has ended the level for the dealing layer.
TEST_F(Play, AReliveFromTheGameOverPageIsDealtByAStrategy) {
    g_rewardType = eRewardReliveOver;
    // Replaces group 1 of the fixture, in which the board deals by itself and no strategy would be
    // asked.
    setCurrentGroup(13);
    answerVideos(true);
    openWith({}, {Dot, Dot, Dot});
    board()->endByDebug();
    wait(2);
    // A reference, so the last check sees what was added after the relive. Being empty here shows
    // that the tallies do not come from the opening deal.
    const auto& searches = layer->getShapeSystem()->getTallies();
    EXPECT_TRUE(searches.empty());
    layer->onReliveOverOk(nullptr, Control::TouchUpInside);
    wait(3);
    EXPECT_FALSE(searches.empty());
}
