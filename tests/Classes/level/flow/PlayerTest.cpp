// The level mode as a player meets it: a finger, and what can be read on the screen.

#include <algorithm>
#include <set>
#include <string>

#include "Classes/start/GameApplication.h"
#include "LevelMode.h"
#include "audio/ZubWise.h"
#include "engine/base/Clock.h"
#include "engine/labels/Label.h"
#include "engine_ext/ZubAd.h"
#include "lumora/zintra/BTManger.h"
#include "players/Screen.h"
#include "sdk/ads/pages/AdUtils.h"
#include "support/Finger.h"
#include "support/SearchedFolder.h"
#include "trees/TreeWorkspace.h"
#include "ui/compo/CompoEvent.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;
using Texts = std::set<std::string>;

namespace {

// A video that is there, or not, and is watched to its end, or not. It may take its time, or never be seen.
struct Videos : zubprotocol::ZubAdImpl {
    // Other pages never have a video here, so only the offer after a defeat can show one.
    bool hasVideo(const std::string& page) override { return isReady && page == "ReliveSingle"; }
    void showVideo(const std::string&, Callback reward, Callback noReward) override {
        ++shown;
        // Keeps copies of both callbacks, so a slow video can be answered long after the page that
        // asked has gone. The flags are read when the answer comes, not when the video is asked
        // for.
        answer = [=, this] {
            // A video that was broken off and one that never appeared both end in noReward. This
            // variable is what tells them apart: the first turns the offer down, the second leaves
            // it open.
            BTManger::getInstance()->setGlobalDataVar("rewardVideo", isSeen ? "shown" : "missing");
            (isWatched ? reward : noReward)();
        };
        if (!isSlow) answer();
    }
    bool isReady = true, isWatched = true, isSlow = false, isSeen = true;
    int shown = 0;
    Callback answer;
};

// Takes the journey's place as delegate and writes down the reports in order, so a test can
// compare a whole course of play with one string.
struct Reports : Block3dLevelDelegate {
    void onEvent_blockStart(int level) override { told += "start" + std::to_string(level) + " "; }
    void onEvent_blockFail(int) override { told += "fail "; }
    void onEvent_blockQuit(int) override { told += "quit "; }
    void onEvent_blockReplay(int) override { told += "replay "; }
    void onEvent_blockFinish(int level, int step, int score) override {
        told += "finish ";
        // The only report that is passed on. Without it the journey would stay where it is and no
        // next level would come.
        _block3dLevelDirector()->mirvane->onEvent_blockFinish(level, step, score);
    }
    void onAD_blockFail() override { told += "ad "; }
    void onAD_blockSuccess() override { told += "adWon "; }

    std::string told;
};

class Player : public LevelMode {
protected:
    Player() {
        zubprotocol::ZubAd::getInstance()->setZubAdImpl(videos);
        // It is static and keeps its value from test to test.
        lvblockController2::StartAniID = 0;
    }
    ~Player() override {
        // The director lives on after the test, but the reports do not; its pointer must not be
        // left on them.
        _block3dLevelDirector()->delegate = _block3dLevelDirector()->mirvane.get();
        zubprotocol::ZubAd::getInstance()->setZubAdImpl(std::make_shared<zubprotocol::ZubAdImpl>());
    }

    // The player has come to that level of the journey before.
    void open(int level = 1) {
        // Has to be stored before the mode opens. The text replaces all that was there, so a
        // second open() within a test starts from this level again.
        UserStore::getInstance()->setText(
            "2023_12_07_MirvaneDirectorData",
            R"({"2026_journey1": {"_levelID": )" + std::to_string(level) + "}}");
        _block3dLevelDirector()->delegate = &reports;
        LevelMode::open();
        wait(0.5f);
    }

    // ---- What is read on the screen.
    static std::vector<Label*> texts() {
        std::vector<Label*> found = screen::all<Label>();
        // A label counts if it has text and is not fully transparent. Whether another page lies
        // over it is not asked.
        std::erase_if(found, [](const Label* label) {
            return label->getString().empty() || label->getDisplayedOpacity() == 0;
        });
        return found;
    }
    static bool reads(const Texts& wanted) {
        Texts found;
        for (const Label* const label : texts()) found.insert(label->getString());
        // Other texts may be there as well. The algorithm needs both sides sorted, which sets are.
        return std::ranges::includes(found, wanted);
    }

    // Its point lies above the others.
    static std::string levelInProgress() {
        // Every match is appended, so two raised points would give "45" and fail a comparison with
        // either one. An empty result means that none is raised.
        std::string found;
        for (const Label* const label : texts())
            for (const Node* node = label; node; node = node->getParent())
                if (node->getName() == "关卡点" && node->getParent()->getLocalZOrder() == 1)
                    found += label->getString();
        return found;
    }

    static Vec2 placeOf(const std::string& text) {
        std::vector<Label*> found = texts();
        std::erase_if(found, [&text](const Label* label) { return label->getString() != text; });
        // The test is marked as failed but goes on, which is why an empty result still needs a
        // point.
        EXPECT_FALSE(found.empty()) << "nobody reads " << text;
        return found.empty() ? Vec2() : screen::middleOf(found.back());  // the last one lies on top
    }

    // ---- A finger.
    void press(Vec2 point) {
        tap(point);
        wait(0.5f);
    }
    void press(const std::string& text) { press(placeOf(text)); }
    void loseWithoutVideo() {
        // Has to be set before the level is lost. Then the offer is left out, and three seconds
        // are enough to reach the result page.
        videos->isReady = false;
        open();
        press("Levels");
        press("Level 1");
        // Loses the level without filling the board.
        mode->openFailLayer(true);
        wait(3);
    }
    void pressCorner() {  // home, or the menu
        press(Vec2(60, Director::getInstance()->getWindowSize().height - 60));
    }

    Reports reports;
    std::shared_ptr<Videos> videos = std::make_shared<Videos>();
};

}  // namespace

TEST_F(Player, TheJourneyLeadsFromLevelToLevel) {
    open();
    EXPECT_TRUE(reads({"Journey", "6D 23H", "Levels", "Classic"}));
    EXPECT_LOOKS_LIKE(screen, "home");
    press("Levels");
    EXPECT_TRUE(reads({"Level 1"}));
    EXPECT_LOOKS_LIKE(screen, "journey");

    press("Level 1");
    EXPECT_TRUE(reads({"Level 1", "Collect", "10"}));
    // The goals are shown over the board for a moment only.
    wait(1);
    EXPECT_FALSE(reads({"Collect"}));
    mode->board->removeAllShapes();  // they are others each time
    // Wins at once. The praise comes first, the result page only after it.
    mode->board->quickFinishForDebug();
    wait(0.8f);
    EXPECT_TRUE(reads({"Well done!"}));
    EXPECT_LOOKS_LIKE(screen, "praise");
    wait(3);
    EXPECT_TRUE(reads({"Level complete", "Next level", "Journey"}));
    EXPECT_FALSE(reads({"Try again"}));
    EXPECT_LOOKS_LIKE(screen, "won");

    press("Next level");
    EXPECT_TRUE(reads({"Level 2", "8"}));
    // The finish is reported with the win, the ad only when the player goes on to the next level.
    EXPECT_EQ(reports.told, "start1 finish adWon start2 ");
}

TEST_F(Player, OnlyTheJourneyHasNoBanner) {
    const auto hasBanner = [] { return ad::AdUtils::shared()->getBannerAdUtils()->isBannerVisible(); };
    // Passes each change of page once: home to journey, journey to level, and both ways back.
    open();
    EXPECT_TRUE(hasBanner());
    press("Levels");
    EXPECT_FALSE(hasBanner());
    press("Level 1");
    EXPECT_TRUE(hasBanner());
    pressCorner();
    press("Journey");
    EXPECT_FALSE(hasBanner());
    pressCorner();
    EXPECT_TRUE(hasBanner());
}

TEST_F(Player, ADotMarksTheJourneyUntilItIsOpened) {
    // The dot has no text, so sprites are compared with its picture.
    const auto hasDot = [] {
        const SpriteFrame* const dot = SpriteFrameCache::getInstance()->find("redDot.png");
        return std::ranges::count(screen::all<Sprite>(), dot, &Sprite::getSpriteFrame) > 0;
    };
    open();
    EXPECT_TRUE(hasDot());
    press("Levels");
    pressCorner();
    EXPECT_TRUE(reads({"Levels"}));
    EXPECT_FALSE(hasDot());
}

TEST_F(Player, PointsThatWereWonLightUpOneAfterAnother) {
    open(2);
    press("Levels");
    EXPECT_EQ(levelInProgress(), "2");
    // As if three levels had been won since the page was last seen. The page only learns of it
    // when it is entered again.
    for (const int level : {2, 3, 4}) _block3dLevelDirector()->mirvane->onEvent_blockFinish(level, 0, 0);
    mode->onEnterLevelListZintra();
    EXPECT_EQ(levelInProgress(), "") << "the second is won now";
    // The three points need more than 1.1 and at most 1.3 seconds. Until they are lit, no point is
    // raised as the one in progress.
    wait(1.1f);
    EXPECT_EQ(levelInProgress(), "");
    wait(0.2f);
    EXPECT_EQ(levelInProgress(), "5");
    EXPECT_EQ(lvblockController2::StartAniID, 5);
}

TEST_F(Player, ALostLevelGoesOnOnceForAVideo) {
    open();
    press("Levels");
    press("Level 1");
    mode->openFailLayer(true);
    wait(1);
    EXPECT_TRUE(reads({"No more room", "Continue"}));
    // The shapes are dealt differently each time and would spoil the comparison of pictures.
    mode->board->removeAllShapes();
    wait(0.1f);
    EXPECT_LOOKS_LIKE(screen, "relive");
    press("Continue");
    EXPECT_FALSE(reads({"No more room"}));
    EXPECT_EQ(videos->shown, 1);
    EXPECT_TRUE(
        _block3dLevelDirector()->shapeSystem->getTallies().contains(RefreshShapeType::TianKuai_GaoOuHe))
        << "the shapes after a video help the player";

    mode->openFailLayer(true);
    wait(1);
    EXPECT_TRUE(reads({"No more room"}));
    EXPECT_FALSE(reads({"Continue"})) << "once in a level";
    wait(2);
    EXPECT_TRUE(reads({"Level failed", "Try again"}));
    press("Try again");
    mode->openFailLayer(true);
    wait(1);
    EXPECT_TRUE(reads({"Continue"})) << "a new level";

    videos->isWatched = false;
    // The close button has no text and is found by its distance from the other one. Both fingers
    // come down together, and exactly one video and one defeat may come of it.
    const Vec2 goOn = placeOf("Continue"), turnDown = goOn + Vec2(210, 430);
    tapTogether({goOn, turnDown});
    EXPECT_EQ(videos->shown, 2);
    EXPECT_TRUE(reads({"Level failed"}));
    // Two defeats, though the level was lost three times: the one that a video undid is not
    // reported. The ad belongs to the way into the new try.
    EXPECT_EQ(reports.told, "start1 fail ad start1 fail ");
}

TEST_F(Player, TheOfferToGoOnStaysUntilItsVideoHasAnswered) {
    open();
    press("Levels");
    press("Level 1");
    mode->openFailLayer(true);
    wait(1);
    // It was ready when the offer came up and is gone when the button is pressed. The press must
    // neither count as a defeat nor use up the offer.
    videos->isReady = false;  // it has grown too old
    press("Continue");
    EXPECT_TRUE(reads({"Continue"}));
    videos->isReady = true;
    videos->isWatched = videos->isSeen = false;  // its network does not show it
    press("Continue");
    EXPECT_TRUE(reads({"Continue"}));
    EXPECT_EQ(reports.told, "start1 ");

    // From here on a video only keeps its answer, and the test gives it by calling answer(). Until
    // then the offer can still be turned down.
    videos->isSlow = true;
    const Vec2 goOn = placeOf("Continue"), turnDown = goOn + Vec2(210, 430);
    press("Continue");
    EXPECT_TRUE(reads({"Continue"}));
    press(turnDown);
    EXPECT_TRUE(reads({"Level failed"}));
    press("Try again");
    mode->openFailLayer(true);
    wait(1);
    videos->isSeen = true;
    // The answer still belongs to the offer that was turned down, while a new one is open. Neither
    // a refusal nor a reward that comes this late may close it.
    for (const bool isWatched : {false, true}) {
        videos->isWatched = isWatched;
        videos->answer();
        wait(0.5f);
        EXPECT_TRUE(reads({"Continue"})) << "that was the offer before";
    }

    // Replaces the old answer by that of the open offer. The loop has left isWatched true, so this
    // time the player is rewarded.
    press("Continue");
    videos->answer();
    wait(0.5f);
    EXPECT_FALSE(reads({"No more room"}));
    EXPECT_EQ(reports.told, "start1 fail ad start1 ");
}

// The button that leads home lies where the offer's close button was.
TEST_F(Player, ASecondTapThatTurnsTheOfferDownDoesNotLeaveTheLevel) {
    open();
    press("Levels");
    press("Level 1");
    mode->openFailLayer(true);
    wait(1);
    const Vec2 close = placeOf("Continue") + Vec2(210, 445);
    // The second tap follows while the result page is still coming in. If it counted, a quit would
    // be reported after the defeat.
    tap(close, 0.4f);
    tap(close);
    EXPECT_TRUE(reads({"Level failed", "Try again"}));
    EXPECT_EQ(reports.told, "start1 fail ");
}

// The level in progress lies where the home page has its button.
TEST_F(Player, ASecondTapThatOpensTheJourneyBeginsNoLevel) {
    open(5);
    const Vec2 button = placeOf("Levels");
    tap(button, 0.2f);
    tap(button);
    EXPECT_TRUE(reads({"Journey", "Level 5"}));
    EXPECT_EQ(reports.told, "");
    // After a pause the same place does begin the level, so it was the haste that kept the second
    // tap from counting.
    press(button);
    EXPECT_EQ(reports.told, "start5 ");
}

// The buttons of the offer still move when one of them is pressed.
TEST_F(Player, TheOfferToGoOnCanBeTakenWhileItComesIn) {
    open();
    press("Levels");
    press("Level 1");
    // Keeps the offer on the screen after the press, so that its picture can be compared.
    videos->isSlow = true;
    mode->openFailLayer(true);
    while (!reads({"Continue"})) wait(1.0f / 60);
    // The first frame in which the button can be read. Its place is asked for only now, as it is
    // still moving.
    tap(placeOf("Continue"));
    EXPECT_EQ(videos->shown, 1);
    mode->board->removeAllShapes();
    wait(0.1f);
    // The same picture as without haste: a press must not leave the buttons halfway.
    EXPECT_LOOKS_LIKE(screen, "relive");
    videos->answer();
    wait(0.5f);
    EXPECT_FALSE(reads({"No more room"}));
}

TEST_F(Player, WithoutAVideoNothingIsOffered) {
    loseWithoutVideo();
    EXPECT_TRUE(reads({"Level failed"}));
    // A defeat that stands counts as a try of its level.
    EXPECT_EQ(_block3dLevelDirector()->mirvane->getReplayCount(1), 1)
        << "the next try may be dealt more easily";
    EXPECT_EQ(videos->shown, 0);
    mode->board->removeAllShapes();
    wait(0.1f);
    EXPECT_LOOKS_LIKE(screen, "lost");
}

TEST_F(Player, OnlyALostLevelSaysWhatIsMissing) {
    loseWithoutVideo();
    EXPECT_TRUE(reads({"Level failed", "Still missing"}));
    press("Try again");
    wait(1);
    mode->board->quickFinishForDebug();
    wait(4);
    EXPECT_TRUE(reads({"Level complete"}));
    EXPECT_FALSE(reads({"Still missing"}));
    mode->board->removeAllShapes();
    wait(0.1f);
    // The same picture as for a win without a defeat before, so nothing of the lost page may be
    // left over.
    EXPECT_LOOKS_LIKE(screen, "won");
}

TEST_F(Player, TheMenuLeadsOutOfALevel) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    EXPECT_EQ(reports.told, "start1 ");
    pressCorner();
    press("Continue");
    EXPECT_FALSE(reads({"Continue"}));
    // Three of the 10 gems are collected, so 7 are left.
    mode->board->goalAchieved(eEleRedGem2, 3, true);
    // Leaves a stored board behind, which the restart must not take up again.
    mode->board->saveWhenAppTerminate();
    pressCorner();
    press("Restart");
    EXPECT_TRUE(reads({"10"})) << "all gems are to be collected again";
    // This time nothing is stored by hand. Leaving through the menu has to do it, or the level
    // would begin again at 10.
    mode->board->goalAchieved(eEleRedGem2, 3, true);
    pressCorner();
    press("Journey");
    press("Level 1");
    EXPECT_TRUE(reads({"7"})) << "the level goes on";
    wait(1);
    pressCorner();
    press("Home");
    EXPECT_TRUE(reads({"Classic"}));
    // A restart counts as a replay, both other ways out as a quit, and each has its ad before
    // anything new starts.
    EXPECT_EQ(reports.told, "start1 replay ad start1 quit ad start1 quit ad ");
    press("Classic");
    EXPECT_EQ(told, "classic ");
}

TEST_F(Player, AWonLevelCountsEvenIfTheGameIsClosedAtOnce) {
    open();
    mode->onEnterGameLayer();
    mode->board->quickFinishForDebug();
    // No frame runs between the win and this event, so the finish has to be reported by the win
    // itself and not by a later page.
    CompoEvent::applicationDidEnterBackground();
    EXPECT_EQ(reports.told, "start1 finish ");
}

// The makers of levels measure with this group of strategies how hard levels are: see tools/levelsim.
TEST_F(Player, LevelsAreDealtByTheStrategyThatTheyWereMadeFor) {
    open();
    mode->onEnterGameLayer();
    wait(0.1f);
    const std::string strategy = _block3dLevelDirector()->shapeSystem->getStrategyDebugInfo();
    // Only the group is looked for; the rest of the text is left open.
    EXPECT_NE(strategy.find("策略分组:13,"), strategy.npos) << strategy;
}

TEST_F(Player, SomePlayersHaveLessToReach) {
    // Set before open(), which hands the parameters over. The first rate is for things to collect,
    // 10 * 0.5 = 5, the second for points, 200 * 0.25 = 50.
    entry.goalRate = 0.5f;
    entry.scoreGoalRate = 0.25f;
    open();
    mode->onEnterGameLayer();
    EXPECT_EQ(mode->board->getGoals().front().second, 5) << "of 10 gems";
    // Takes the journey to level 3, whose goal is a score.
    _block3dLevelDirector()->mirvane->onEvent_blockFinish(2, 0, 0);
    mode->onEnterGameLayer();
    EXPECT_EQ(mode->board->getGoals().front().second, 50) << "of 200 points";
}

// An ad stops the game as it is, and the page that is left would be seen again afterwards.
TEST_F(Player, NoAdComesBeforeThePageThatIsLeftIsCovered) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    const auto leave = [this](const std::string& button) {
        reports.told = "";
        // Without any time after the tap, so that the frames can be looked at one by one.
        tap(placeOf(button), 0);
        // Stops in the very frame in which the ad is reported; by then the button must be gone.
        // "adWon" is found as well. If no ad comes within 60 frames, the comparison of the reports
        // fails.
        for (int frame = 0; frame < 60 && reports.told.find("ad") == std::string::npos; ++frame)
            wait(1.0f / 60);
        EXPECT_FALSE(reads({button}));
        wait(1);
    };
    pressCorner();
    leave("Restart");
    EXPECT_EQ(reports.told, "replay ad start1 ");
    mode->board->quickFinishForDebug();
    wait(4);
    leave("Next level");
    EXPECT_EQ(reports.told, "adWon start2 ");
}

TEST_F(Player, ALevelThatEndsWhileItIsLeftShowsItsResult) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    pressCorner();
    tap(placeOf("Home"), 0);
    // The button is pressed, but the way home has only begun. The win takes precedence, and no
    // quit is reported.
    mode->board->quickFinishForDebug();
    wait(4);
    EXPECT_TRUE(reads({"Level complete"}));
    EXPECT_EQ(reports.told, "start1 finish ");
    press(placeOf("Level complete") + Vec2(232, 126));  // its house
    EXPECT_TRUE(reads({"Classic"}));
}

TEST_F(Player, OfTwoButtonsPressedAtOnceTheFirstOneCounts) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    pressCorner();
    // The fingers go down in this order within one frame. A replay among the reports would mean
    // that the second one counted too.
    tapTogether({placeOf("Home"), placeOf("Restart")});
    EXPECT_TRUE(reads({"Classic"}));
    EXPECT_EQ(reports.told, "start1 quit ad ");
}

TEST_F(Player, AWonLevelCannotBeLeftBeforeItsResult) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    pressCorner();
    EXPECT_TRUE(reads({"Continue"}));
    // Won while the menu is open: it has to close by itself, and the corner must not open it again
    // before the result.
    mode->board->quickFinishForDebug();
    wait(0.5f);
    EXPECT_FALSE(reads({"Continue"}));
    pressCorner();
    EXPECT_FALSE(reads({"Continue"}));
    wait(2);
    EXPECT_TRUE(reads({"Level complete"}));
    // A new level, in which the menu has to work again.
    press("Next level");
    pressCorner();
    EXPECT_TRUE(reads({"Continue"}));
}

// The finger was on its button before.
TEST_F(Player, NoMenuOpensOverALostLevel) {
    videos->isReady = false;
    open();
    press("Levels");
    press("Level 1");
    wait(1);
    // A tap holds the finger down for 0.1 seconds, so the level is lost between touching the
    // button and letting it go.
    mode->board->scheduleOnce([this](float) { mode->openFailLayer(true); }, 0.05f, "lost");
    pressCorner();
    EXPECT_FALSE(reads({"Continue"}));
}

TEST_F(Player, OnlyWhoLeavesBeforeThePageAboutADefeatHasQuit) {
    videos->isReady = false;
    for (const bool isPageAwaited : {false, true}) {
        reports.told = "";
        open();
        press("Levels");
        press("Level 1");
        wait(1);
        // Fills every blank cell of the 8 by 8 board, 13 being cell (5, 1). No shape fits any
        // more, and the game has to find out about the defeat itself.
        for (int i = 0; i < 64; ++i)
            if (const Vec2 cell(i % 8, i / 8); mode->board->isBlankAt(cell))
                mode->board->createTile(cell, eEleColor1, false);
        mode->board->checkGameOver(0);
        while (!mode->board->isOver()) Director::getInstance()->runFrame(1.0f / 60);
        // The level is over some time before its result page is there. Who leaves in between has
        // quit; once the page has come, the defeat is reported and leaving adds no quit.
        if (isPageAwaited) wait(4);
        mode->onBackToHomeClick();
        EXPECT_EQ(reports.told, isPageAwaited ? "start1 fail ad " : "start1 quit ad ");
        // The next round opens another mode, and the texts of this one would still be found.
        mode->removeFromParent();
    }
}

// The finger that holds the shape may still be down.
TEST_F(Player, AShapeInTheHandGoesBackWhenSomethingCoversTheBoard) {
    const std::function<void()> covers[] = {[this] { pressCorner(); }, [this] { mode->openFailLayer(true); },
                                            [this] { mode->board->quickFinishForDebug(); }};
    open();
    press("Levels");
    press("Level 1");
    for (const auto& cover : covers) {
        mode->onStart();
        wait(2);
        // Handed to the mode directly and never lifted, so the finger is still down when the board
        // is covered.
        Touch finger(9, mode->board->getShapes().front()->convertToWorldSpaceAR({}));
        ASSERT_TRUE(mode->onTouchBegan(&finger, nullptr));
        wait(0.5f);
        EXPECT_TRUE(mode->board->isDragging());
        cover();
        wait(1);
        EXPECT_FALSE(mode->board->isDragging());
    }
}

TEST_F(Player, WhatIsCollectedFliesOverTheGoals) {
    open();
    press("Levels");
    press("Level 1");
    wait(1);  // until the goals are no longer shown over the board as well
    // The place in this list is the order of drawing, so comparing two iterators tells which node
    // lies in front.
    const std::vector<Node*> nodes = screen::all<Node>();  // from back to front
    const auto amount = std::ranges::find(nodes, screen::findText("10"));
    const auto flying = std::ranges::find(nodes, mode->board->getEffectLayer());
    ASSERT_TRUE(amount != nodes.end() && flying != nodes.end());
    EXPECT_LT(amount, flying);
    const Vec2 goal = screen::middleOf((*amount)->getParent());
    EXPECT_LT(mode->getGoalPos2World(0).distance(goal), 1) << "the flight ends at the goal";
}

TEST_F(Player, AShapeStaysWhereItIsWhenTheFingerJerksAsItLeaves) {
    open();
    mode->onEnterGameLayer();
    wait(2);
    CVexaBoardLv& board = *mode->board;
    // Tries the numbers upwards until a shape has a single cell. It alone is dealt, so there is no
    // doubt which one the finger takes.
    int dot = 0;
    while (board.getPatternTposes({-1, dot}).size() != 1) ++dot;
    board.refreshShapes({dot});
    wait(1);
    const TrayShape& shape = *board.getShapes().front();
    Vec2 place = screen::middleOf(&shape);
    Finger finger;
    finger.down(place);
    wait(0.2f);
    const auto slide = [&](Vec2 way) {
        finger.move(place += way);
        wait(0.01f);
    };
    // The way is measured from where the shape is after it was picked up, so it does not matter
    // how far it lies from the finger.
    slide(screen::middleOver(board, {2, 2}, shape) - screen::middleOf(&shape));
    // The finger rests for three frames, which makes this the place that the player means.
    for (int i = 0; i < 3; ++i) slide({0, 0});
    const Vec2 before = board.getCurPt();
    // Two jumps of 24 points, one frame each, just before the finger is lifted.
    slide({24, 0});
    slide({24, 0});
    finger.up();
    EXPECT_EQ(board.getCurPt(), before);
}

// The shapes wait below the tray for a moment, and are not seen there.
TEST_F(Player, TheShapesOfALevelThatGoesOnComeUpOutOfTheTray) {
    open();
    press("Levels");
    press("Level 1");
    pressCorner();
    press("Journey");
    // Half a second after the press the shapes are still on their way. The row is kept now and
    // compared when they have arrived: a shape that was visible there would have changed it.
    tap(placeOf("Level 1"), 0.5f);
    constexpr int belowTheTray = 20;
    std::vector<Color3> seen;
    for (int x = 0; x < screen.width; ++x) seen.push_back(screen.at(x, belowTheTray));
    wait(1);
    for (int x = 0; x < screen.width; ++x) {
        const Color3 now = screen.at(x, belowTheTray), before = seen[static_cast<size_t>(x)];
        // Small differences in colour are let through. The first column that differs more ends the
        // test and is named.
        ASSERT_LT(std::abs(now.r - before.r) + std::abs(now.g - before.g), 12) << x;
    }
}

TEST_F(Player, AScoreIsAGoal) {
    open(3);
    press("Levels");
    press("Level 3");
    EXPECT_TRUE(reads({"Score to reach", "200"}));
    wait(1);
    // The goal and the number on the screen are told separately, so scoring takes both calls.
    const auto score = [this](int points) {
        mode->board->goalAchieved(eEleScore, points, true);
        mode->updateScore(points);
    };
    score(50);
    score(30);  // while the number still rolls up to 50
    wait(1);
    EXPECT_TRUE(reads({"80", "200"}));
    mode->board->removeAllShapes();
    wait(0.1f);
    EXPECT_LOOKS_LIKE(screen, "score");
    // 80 and 150 make 230, but the result shows no more than the goal.
    score(150);
    wait(4);
    EXPECT_TRUE(reads({"Level complete", "200 / 200"}));
}

TEST_F(Player, ALevelThatBeginsAnewWhileItsScoreGrowsBeginsAtZero) {
    open(3);
    press("Levels");
    press("Level 3");
    pressCorner();
    mode->board->goalAchieved(eEleScore, 80, true);
    // The number starts to roll towards 80 and is still on its way when the level begins again. It
    // must not go on growing in the new one.
    mode->updateScore(80);
    press("Restart");
    wait(1.5f);
    EXPECT_TRUE(reads({"0", "200"}));
}

TEST_F(Player, AfterTheLastLevelTheJourneyIsOver) {
    // The journey has twelve levels, so this is the last.
    open(12);
    press("Levels");
    press("Level 12");
    wait(1);
    mode->board->quickFinishForDebug();
    wait(4);
    EXPECT_TRUE(reads({"Level complete", "Journey"}));
    EXPECT_FALSE(reads({"Next level"}));
    press("Journey");
    wait(4);
    EXPECT_TRUE(reads({"All levels complete!"}));
    EXPECT_LOOKS_LIKE(screen, "journeyOver");
}

TEST_F(Player, TheSecondJourneyGoesOnAfterARestart) {
    UserStore::getInstance()->setText("2023_12_07_MirvaneDirectorData", R"({"uiData": {"_levelListID": 2}})");
    // The open() of this class would overwrite the text that was just stored.
    LevelMode::open();
    EXPECT_EQ(_block3dLevelDirector()->getRootFile(), "block3dLevelList2.json");
}

TEST_F(Player, ANewJourneyIsSeenAtOnceOnEveryPage) {
    constexpr double week = 7 * 86400;
    double now = 1.7e9;
    // Set before the mode opens, so that the first journey begins at this time.
    Clock::setSource([&now] { return now; });
    // One past the last level, so nothing is left to play until the next journey.
    open(13);
    press("Levels");
    EXPECT_TRUE(reads({"The next journey begins in 7 days"}));
    now += week;
    wait(0.1f);
    EXPECT_TRUE(reads({"Level 1"}));

    press("Level 1");
    wait(1);
    pressCorner();
    EXPECT_TRUE(reads({"Paused", "Restart"}));
    // Moves the second journey on to level 2.
    _block3dLevelDirector()->mirvane->onEvent_blockFinish(1, 0, 0);
    // Two journeys take turns, so the first one is back with all its levels finished. The open
    // menu must no longer offer to restart a level of the journey that has ended, and leads to
    // level 12 instead.
    now += week;
    wait(0.1f);
    EXPECT_TRUE(reads({"Paused", "Level 12"})) << "the last one again";
    press("Level 12");
    wait(1);
    pressCorner();
    EXPECT_TRUE(reads({"Paused", "Restart"}));
    press("Continue");
    // The second journey is back while a level of the first is on the board. It still has levels,
    // so the lost page leads there.
    now += week;
    videos->isReady = false;
    mode->openFailLayer(true);
    wait(4);
    EXPECT_TRUE(reads({"Next level"}));

    // The start puts the level into the current journey, so that its finish ends the second one
    // too.
    _block3dLevelDirector()->mirvane->onEvent_blockStart(12);
    _block3dLevelDirector()->mirvane->onEvent_blockFinish(12, 0, 0);
    press("Journey");
    wait(4);
    EXPECT_TRUE(reads({"All levels complete!", "You have finished every journey"}));

    // 9000 seconds are left, which is two and a half hours and reads 0D 2H.
    now += week - 9000;
    pressCorner();
    wait(1);
    EXPECT_TRUE(reads({"Levels", "0D 2H"}));
    // 1800 seconds are left. Below an hour minutes are shown, and the half hour reads 29.
    now += 7200;
    press("Levels");
    pressCorner();
    wait(1);
    EXPECT_TRUE(reads({"Levels", "29 min"}));
    now += 1800;
    wait(0.1f);
    EXPECT_TRUE(reads({"Levels", "6D 23H"}));
    Clock::setSource(nullptr);
}

// The seven days end while a page is open that leads to a level. The next journey was finished before, or an
// update has lost it.
TEST_F(Player, NoLevelBeginsThatCannotBeWon) {
    open(13);
    mode->onEnterGameLayer();
    ASSERT_TRUE(mode->board);
    EXPECT_EQ(mode->board->getLevel(), 12);
    EXPECT_FALSE(mode->board->getGoals().empty());

    // Takes the list away while a level is open. With no level to load, the board has to make way
    // for the journey page instead of staying without goals.
    _block3dLevelDirector()->mirvane->setConfigFile("missing.json", true);
    mode->onEnterGameLayer();
    wait(1);
    EXPECT_FALSE(mode->board);
    EXPECT_TRUE(reads({"Journey"}));
}

TEST_F(Player, NewPlayersOnlyFindTheClassicGame) {
    // Has to be set before open(). Without the journey a single button remains, and it leads to
    // the classic game.
    entry.twoEntry = false;
    open();
    EXPECT_TRUE(reads({"Play"}));
    EXPECT_FALSE(reads({"Journey"}));
    press("Play");
    EXPECT_EQ(told, "classic ");
}

TEST_F(Player, ABoxOnTheFirstPageShowsWhetherThePlayerHasAgreed) {
    for (const bool hasJourney : {false, true}) {
        for (const bool hasAgreed : {false, true}) {
            entry.twoEntry = hasJourney;
            entry.privacyEnabledFn = [hasAgreed] { return hasAgreed; };
            open();
            // No text tells the state, so the 14 by 13 pixels of the box are searched for a bright
            // one.
            int brightest = 0;  // the tick is white
            for (int x = 110; x < 124; ++x)
                for (int y = 33; y < 46; ++y) brightest = std::max<int>(brightest, screen.at(x, y).r);
            EXPECT_EQ(brightest > 200, hasAgreed) << hasJourney;
            mode->removeFromParent();
        }
    }
}

// The tree that names the scene's nodes is damaged.
TEST_F(Player, TheClassicGameOpensWhateverIsMissing) {
    const SearchedFolder folder;
    // An opening tag alone cannot be parsed. The file must be there before the workspace is
    // emptied, as the next open() reads it.
    folder.write("level/pages/bind.xml", "<tree>");
    TreeWorkspace::getInstance()->cleanup();  // it was read before
    for (const bool twoEntry : {false, true}) {
        entry.twoEntry = twoEntry;
        open();
        // Without its tree the button reads Classic in both cases, also where it would otherwise
        // read Play.
        press("Classic");
        mode->removeFromParent();
    }
    EXPECT_EQ(told, "classic classic ");
}

TEST_F(Player, SwitchesKeepTheirState) {
    QjCoreAudio::instance()->switchEFSound();  // sounds were switched off before this start
    open();
    // The same place twice: each press has to be told, whichever state it leaves.
    press(Vec2(220, 70));
    press(Vec2(220, 70));
    EXPECT_EQ(told, "privacy privacy ");

    press("Levels");
    press("Level 1");
    pressCorner();
    const ZubWise& sceneSounds = *ZubWise::getInstance();
    const auto isSoundOn = [] { return QjCoreAudio::instance()->isEffectsOn(); };
    // The button has no text, so its place is worked out from the window: x is 462, and y moves
    // with the height.
    const Vec2 soundButton = Vec2(320 + 142, Director::getInstance()->getWindowSize().height * 0.52f + 264);
    EXPECT_FALSE(isSoundOn());
    press(soundButton);
    EXPECT_TRUE(isSoundOn());
    press(soundButton);
    EXPECT_FALSE(isSoundOn());
    // With music off, turning the sound on must bring back the effects alone.
    QjCoreAudio::instance()->switchBGMusic();
    press(soundButton);
    EXPECT_TRUE(isSoundOn());
    EXPECT_FALSE(sceneSounds.isBGMEnable()) << "the player has switched music off";
    // These settings outlive the test. The third press has already left the effects on again.
    QjCoreAudio::instance()->switchBGMusic();
}

TEST_F(Player, HomeHasThePrivacyPolicyAndTheMenuItsSettings) {
    const GameApplication application;  // opens web pages
    std::string opened;
    // Keeps the address instead of opening a browser, and reports success if there was one.
    Application::setUrlOpener([&](const std::string& address) { return !(opened = address).empty(); });
    entry.privacyUrl = "https://games.example/policy";
    entry.privacyButton = true;
    open();
    press("Privacy policy");
    EXPECT_EQ(opened, entry.privacyUrl);
    // The opener refers to a local string and must not stay behind.
    Application::setUrlOpener({});

    press("Levels");
    press("Level 1");
    pressCorner();
    press(placeOf("Continue") + Vec2(42, 124));  // ctest fails if the log says that nobody answers
}
