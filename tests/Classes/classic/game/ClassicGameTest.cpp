// Whole games on the classic screen, as a finger plays them.

#include <functional>

#include "Classes/classic/game/RewardOffers.h"
#include "Play.h"
#include "jni/Java.h"
#include "jvm/StartJava.h"
#include "sdk/core/KestroFile.h"
#include "support/MakeScene.h"
#include "support/SearchedFolder.h"
#include "ui/compo/CompoEvent.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/sprite.h"

using engine::Director;
using engine::Java;
using engine::TouchPhase;
using engine::Vec2;

TEST_F(Play, ANewPlayerIsLedThroughTheGuideLevels) {
    data.setLevel(1);
    open();
    EXPECT_TRUE(isShown("spFinger"));
    // The mode button must do nothing during the guide, even when it is pressed directly.
    press("btnMode");
    EXPECT_EQ(data._playModeIdx, 0) << "the player is being led";
    EXPECT_FALSE(isShown("btnPause") || isShown("btnMode"));
    bool isAdAsked = false;
    PageAds::current().showInterstitial = [&](const std::string&, const auto&) { isAdAsked = true; };
    layer->onKeyReleased(engine::KeyCode::Back, nullptr);
    EXPECT_FALSE(isAdAsked);
    removeAds();
    wait(1);
    EXPECT_LOOKS_LIKE(screen, "Guide");

    const engine::Node* const dark = layer->getMember("lyTechBk");
    pickUp(1);
    wait(0.1f);
    EXPECT_EQ(dark->getDisplayedOpacity(), 0) << "it would lie over the shape in the hand";
    letGo(1);
    EXPECT_GT(dark->getDisplayedOpacity(), 0);

    size_t steps = 0, planned = 0;
    // One step for each entry in the order of a guide level, added up over the levels.
    for (const sGuideLvlCfg& level : g_guideLvls) planned += level.order.size();
    // An index of -1 means that the guide has no further step. The limit of 20 ends the loop if
    // the guide gets stuck, and the comparison with `planned` then fails. board() is asked anew
    // each time because a new level brings a new board.
    for (; board()->getNextShapeOpIdx() != -1 && steps < 20; ++steps) {
        EXPECT_FALSE(layer->beGuideOver());
        if (steps == 1) {
            wait(0.5f);  // until the line around the target shows
            EXPECT_LOOKS_LIKE(screen, "GuideGoesOn");
        }
        put(board()->getNextShapeOpIdx(), board()->getNextShapeArmTpos());
        // Long enough for a finished level to make way for the next.
        wait(2.5f);
    }
    EXPECT_EQ(steps, planned);
    EXPECT_FALSE(isShown("spFinger"));
    EXPECT_EQ(board()->getPlayerLevel(), 3);
    EXPECT_GE(statistics.guideInterval, 0);
    EXPECT_TRUE(layer->beGuideOver());
    EXPECT_TRUE(isShown("btnPause")) << "the last shape is placed without a step";

    layer->onClickRestart();
    EXPECT_EQ(board()->getPlayerLevel(), 4);
    EXPECT_EQ(board()->getHighScore(), 0) << "what the guide brings does not count";
}

// The shape in the hand hangs above the finger, and so not where the guide's hand has brought its own.
TEST_F(Play, AFingerThatCopiesTheGuidesHandPlacesTheShape) {
    data.setLevel(1);
    open();
    Vec2 end;
    for (int frame = 0; frame < 65; ++frame) {
        const Vec2 hand = layer->getMember("spFinger")->getPosition();
        // The hand moves up from the slot to the board, so its highest point in about two seconds
        // (65 x 0.03) is where it brings the shape.
        if (hand.y > end.y) end = hand;
        wait(0.03f);
    }
    const std::string before = rows();
    const CVexaShape* const shape = board()->getShapes()[1];
    const Vec2 start = screen::middleOf(shape);
    touch(TouchPhase::Began, start);
    wait(0.2f);
    // Shares of the whole way from the start, not steps from the last point.
    for (const float share : {0.3f, 0.6f, 1.0f}) {
        touch(TouchPhase::Moved, start + (end - start) * share);
        wait(0.1f);
    }
    EXPECT_TRUE(shape->getGhost()->isVisible());
    EXPECT_EQ(board()->getDragShapeTpos(), board()->getNextShapeArmTpos());
    touch(TouchPhase::Ended, end);
    wait(0.2f);
    EXPECT_FALSE(board()->getShapes()[1]);
    EXPECT_NE(rows(), before);
}

// As slow phones do, the test draws 20 frames a second. The next level also comes without the guide's hand.
TEST_F(Play, AGuideLevelStaysUntilItsScoreIsShown) {
    for (const int guideOn : {1, 0}) {
        g_bCfg.guideOn = guideOn;
        data.setLevel(1);
        open();
        // Kept for comparing addresses; the board behind it may be gone once the loop ends.
        const CVexaBoard* const first = board();
        put(1, board()->getNextShapeArmTpos());
        std::string score;
        for (int frame = 0; frame < 300 && board() == first; ++frame) {
            // Read before the frame is drawn, so after the loop this is the last text seen while
            // the first board was still there. 300 frames of 0.05 give it 15 seconds.
            score = text("lbCurScore");
            screen.show(0.05f);
        }
        EXPECT_NE(board(), first);
        EXPECT_EQ(score, "104");
    }
}

TEST_F(Play, TheGameGoesOnWhereItWasLeft) {
    openWith({"xxxxxxx."}, {Dot, Dot, BarOf3}, 7);
    EXPECT_EQ(text("lbCurScore"), "7");
    EXPECT_EQ(text("lbHighScore"), "7");
    // A dot's cell sits at 2, 2 within its shape, so 5, -2 puts it at 7, 0, the gap in the first
    // row. It scores 1 for the tile and 10 for the row: 7 + 11 = 18.
    put(0, {5, -2});
    wait(2);
    EXPECT_EQ(
        rows(),
        std::string("........\n........\n........\n........\n........\n........\n........\n........\n"));
    EXPECT_EQ(text("lbCurScore"), "18");

    put(1, {1, 1});
    const std::string left = rows();
    // Going to the background stores the game, and open() builds the screen again from what is
    // stored.
    CompoEvent::applicationDidEnterBackground();
    open();
    EXPECT_EQ(rows(), left);
    EXPECT_EQ(text("lbCurScore"), "19");
}

TEST_F(Play, AFingerNeedNotHitAShapeToTakeIt) {
    openWith({}, {Dot, Dot, Dot});
    const engine::Node* const slot = layer->getMember("nShape0");
    const engine::Size size = slot->getContentSize();
    // The point is above the slot's box by a fifth of its height.
    touch(TouchPhase::Began, slot->convertToWorldSpace({size.width / 2, size.height * 1.2f}));
    EXPECT_TRUE(board()->isDragging());
    letGo();
}

TEST_F(Play, AShapeLandsWhereItIsShownUnlessTheFingerSlips) {
    // The column of a shape that was shown in the fourth one, and then in the fifth.
    const auto columnAfter = [this](float rest, bool withSecondFinger, int touchesInAFrame = 1) {
        openWith({}, {Dot, Dot, Dot});
        carry(0, {2, 2});
        // Three frames of rest, then 48 points in two frames. Let go at once, that counts as a
        // slip and the shape lands in column 4, where it rested; after another 0.1 seconds in the
        // new place it lands in column 5.
        for (const float way : {0, 0, 0, 24, 24}) {
            for (int i = 0; i < touchesInAFrame; ++i) slide(way / static_cast<float>(touchesInAFrame));
            wait(0.02f);
        }
        wait(rest);
        // A second finger that comes down just before must not make the slip count as a place the
        // player chose.
        if (withSecondFinger) touch(TouchPhase::Began, finger, 1);
        letGo();
        // A row is eight characters and a line break, so the remainder by 9 is the column. Without
        // a placed shape, npos leaves 6 with a 64-bit size_t, which none of the checks expects.
        return rows().find('x') % 9;
    };
    EXPECT_EQ(columnAfter(0, false), 4u);
    EXPECT_EQ(columnAfter(0, true), 4u);
    EXPECT_EQ(columnAfter(0, false, 4), 4u);
    EXPECT_EQ(columnAfter(0.1f, false), 5u);
}

// The finger rests just before the next cell, then moves on by a point.
TEST_F(Play, AFingerThatHardlyMovesDoesNotSlip) {
    openWith({}, {Dot, Dot, Dot});
    carry(0, {2, 2});
    const auto move = [this](float way) {
        slide(way);
        wait(0.02f);
    };
    const Vec2 cell = board()->getDragShapeTpos();
    while (board()->getDragShapeTpos() == cell) move(1);
    // One point back over the border, a rest of three frames, and one point forward again. So
    // small a step is a movement the player meant, not a slip to be undone.
    for (const float way : {-1, 0, 0, 0, 1}) move(way);
    EXPECT_NE(board()->getDragShapeTpos(), cell);
    letGo();
    EXPECT_EQ(rows().find('x') % 9, 5u);
}

// The finger has almost reached the next cell, or has moved almost too far for a tap. It moves on by a point
// and leaves before the next frame.
TEST_F(Play, AFingerThatTremblesAsItLeavesDropsTheShapeWhereItWasSeen) {
    openWith({}, {Dot, Dot, Dot});
    const auto leave = [&] {
        slide(1);
        letGo();
    };
    pickUp(1);
    // With the last point the finger has gone 12.5. No frame showed that point, so this still ends
    // as a tap and the shape goes back to its slot.
    slide(11.5f);
    wait(0.02f);
    leave();
    EXPECT_EQ(rows().find('x'), std::string::npos);

    carry(0, {2, 2});
    const Vec2 cell = board()->getDragShapeTpos();
    for (; board()->getDragShapeTpos() == cell; wait(0.02f)) slide(1);
    // The loop stopped just past the border; one point back leaves the shape in the old cell with
    // the next one a point away.
    slide(-1);
    wait(0.1f);
    EXPECT_EQ(board()->getDragShapeTpos(), cell);
    leave();
    EXPECT_EQ(rows().find('x') % 9, 4u);
}

// The finger leaves as soon as it has reached the next cell, before a frame shows that. Quick screens show
// more frames than they report touches.
TEST_F(Play, AQuickFingerDropsTheShapeWhereItGoes) {
    for (const int frames : {1, 2}) {
        openWith({}, {Dot, Dot, Dot});
        carry(0, {2, 2});
        const Vec2 cell = board()->getDragShapeTpos();
        // The condition is checked right after the slide, so the slide that reaches the next cell
        // ends the loop before a frame is drawn. The frames between two touches add up to 0.02
        // seconds in both cases.
        for (slide(8); board()->getDragShapeTpos() == cell; slide(8)) {
            for (int i = 0; i < frames; ++i) screen.show(0.02f / static_cast<float>(frames));
        }
        letGo();
        EXPECT_EQ(rows().find('x') % 9, 5u) << frames << " frames a touch";
    }
}

// A frame shows the first points of the slip, which reach the next cell.
TEST_F(Play, ASlipThatBeginsSlowlyIsUndoneWhole) {
    openWith({}, {Dot, Dot, Dot});
    carry(0, {2, 2});
    const Vec2 cell = board()->getDragShapeTpos();
    for (; board()->getDragShapeTpos() == cell; wait(0.02f)) slide(1);
    // Back by 2, a rest, then 4 points that a frame does show in the next cell. The 30 points
    // after it belong to the same slip, so the shape returns to where it rested and not to where
    // the last frame showed it.
    for (const float way : {-2, 0, 0, 0, 4}) {
        slide(way);
        wait(0.02f);
    }
    EXPECT_NE(board()->getDragShapeTpos(), cell);
    slide(30);
    letGo();
    EXPECT_EQ(rows().find('x') % 9, 4u);
}

// The finger rolls a little, and jerks as it leaves. Only a long jerk places the shape.
TEST_F(Play, ATapThatSlipsLeavesTheShapeInItsSlot) {
    const auto isPlacedAfter = [this](float jerk) {
        openWith({}, {Dot, Dot, Dot});
        pickUp(0);
        // The roll adds up to 6 x 0.9 = 5.4 points. A jerk of 8 makes 13.4 and is still a tap, one
        // of 60 makes 65.4 and is a drag.
        for (const float way : {0.9f, 0.9f, 0.9f, 0.9f, 0.9f, 0.9f, jerk}) {
            slide(0, way);
            wait(0.02f);
        }
        letGo();
        return rows().find('x') != std::string::npos;
    };
    EXPECT_FALSE(isPlacedAfter(8));
    EXPECT_TRUE(isPlacedAfter(60));
}

// The old finger held a shape when the pause menu came.
TEST_F(Play, AnOldFingerThatLeavesTheScreenMovesNothing) {
    openWith({}, {Dot, Dot, Dot});
    const Vec2 old = slotAt(2);
    touch(TouchPhase::Began, old, 1);
    // Takes the shape from the hand as the menu does, while finger 1 stays on the glass.
    board()->dropHand();
    wait(0.5f);
    carry(0, {2, 2});
    for (const float way : {0, 0, 0, 24, 24}) {
        slide(way);
        wait(0.02f);
    }
    const Vec2 place = board()->getCurPt();
    // Finger 1 no longer holds anything, so its leaving must neither move nor drop the shape that
    // finger 0 carries.
    touch(TouchPhase::Ended, old, 1);
    EXPECT_EQ(board()->getCurPt(), place);
}

// It takes a moment until the shape is above the finger.
TEST_F(Play, AShapeFollowsTheWholeWayOfAQuickFinger) {
    openWith({}, {Dot, Dot, Dot});
    const Vec2 start = slotAt(0);
    // With a pause of 0 the finger moves before the shape has risen above it. The way it makes in
    // that time must not be lost, so both calls have to end in the same place.
    const auto placeAfter = [&](float pause) {
        touch(TouchPhase::Began, start);
        wait(pause);
        touch(TouchPhase::Moved, start + Vec2(0, 150));
        wait(0.1f);
        const Vec2 place = board()->getCurPt();
        board()->dropHand();
        wait(0.5f);
        return place;
    };
    EXPECT_EQ(placeAfter(0), placeAfter(0.1f));
}

TEST_F(Play, AShapeThatIsThrownLandsWhereItIsShown) {
    openWith({}, {Dot, Dot, Dot});
    carry(0, {2, 2});
    // The first game just measures how far the finger goes from the slot to the target; the second
    // repeats that way in two quick steps.
    const Vec2 way = finger - slotAt(0);
    letGo(0);

    openWith({}, {Dot, Dot, Dot});
    pickUp(0);
    for (const float share : {0.0f, 0.0f, 0.0f, 0.5f, 0.5f}) {
        slide(way.x * share, way.y * share);
        wait(0.02f);
    }
    letGo();
    // Row 4 at nine characters a row, then column 4.
    EXPECT_EQ(rows().find('x'), 4 * 9 + 4u);
}

TEST_F(Play, ABestScoreIsPraisedOnceAGame) {
    openWith({"xxxxxxx.", "xxxxxxx."}, {Dot, Dot, Dot}, 7);
    // Watches the score for two seconds, 60 frames of 1/30, and takes a blue part other than 255
    // for gold. Then it stores the game and opens it again, so the later checks also show that the
    // praise is remembered in the save.
    const auto isPraised = [this] {
        bool isGold = false;
        for (int frame = 0; frame < 60; ++frame) {
            wait(1.0f / 30);
            isGold = isGold || layer->getMember("lbCurScore")->getColor().b != 255;
        }
        CompoEvent::applicationDidEnterBackground();
        open();
        return isGold;
    };
    // Clears no row: 7 + 1 = 8 beats the best score of 7, but without flying points.
    put(0, {0, 3});
    EXPECT_FALSE(isPraised()) << "the best score so far, but no points fly";
    put(1, {5, -2});
    EXPECT_TRUE(isPraised());
    // Clears the second row as well, yet the game has had its praise.
    put(2, {5, -1});
    EXPECT_FALSE(isPraised());
}

TEST_F(Play, ABestScoreShinesToTheEndWhenTheNextPointsArrive) {
    openWith({"xxxxxxx.", "xxxxxxx."}, {Dot, Dot, Dot}, 7);
    put(0, {5, -2});
    // Follows at once, so its points arrive while the score is still golden from the first row.
    put(1, {5, -1});
    int goldenFrames = 0;
    for (int frame = 0; frame < 90; ++frame) {
        wait(1.0f / 30);
        goldenFrames += layer->getMember("lbCurScore")->getColor().b != 255;
    }
    EXPECT_GT(goldenFrames, 30) << "of 36";
}

TEST_F(Play, EachModeKeepsItsGame) {
    openWith({"x......x"}, {Dot, Dot, Dot});
    const std::string first = rows();
    press("btnMode");
    wait(1);
    EXPECT_TRUE(board()->isGuiding()) << "the other mode begins with its own levels";
    EXPECT_TRUE(isShown("spFinger"));
    // Level 21 lies past the guide, so the new game in this mode starts without the hand.
    data.setLevel(21);
    layer->_onStart(true, "");
    wait(1);
    EXPECT_FALSE(isShown("spFinger"));
    press("btnMode");
    wait(1);
    // Neither the guide nor the new game of the other mode has touched this one.
    EXPECT_EQ(rows(), first);

    EXPECT_TRUE(isShown("btnMode"));
    setCurrentGroup(30);
    open();
    EXPECT_FALSE(isShown("btnMode")) << "where the dealing layer deals, the modes are the same game";
}

TEST_F(Play, ThePauseMenuActsOnTheGame) {
    const Vec2 pause(60, Director::getInstance()->getWindowSize().height - 60);
    const auto open = [&] {
        tap(pause);
        wait(0.5f);
    };
    openWith({"x"}, {Dot, Dot, Dot}, 30);
    open();
    // The second tap hits the place of the pause button while the menu is already up, and must
    // change nothing.
    open();
    EXPECT_LOOKS_LIKE(screen, "Paused");
    const bool soundBefore = QjCoreAudio::instance()->isEffectsOn();
    tap(fromMiddle(142, 222));
    EXPECT_NE(QjCoreAudio::instance()->isEffectsOn(), soundBefore);
    tap(fromMiddle(142, 222));
    EXPECT_EQ(QjCoreAudio::instance()->isEffectsOn(), soundBefore);

    tap(fromMiddle(0, 99));  // continue
    wait(0.5f);
    put(0, {2, 2});
    // The stored 30 and one for the tile.
    EXPECT_EQ(board()->getGame().score, 31);

    open();
    tap(fromMiddle(0, -31));  // restart
    wait(1);
    EXPECT_EQ(board()->getGame().score, 0);
    EXPECT_EQ(text("lbCurScore"), "0");
    EXPECT_EQ(text("lbHighScore"), "31") << "the best score of a game that was left counts";
    // Leaving a game for a new one moves on to the next level.
    EXPECT_EQ(board()->getPlayerLevel(), 22);
}

TEST_F(Play, ThePauseMenuTakesTheShapeFromTheHandAndStopsTheGame) {
    openAlmostOver();
    const std::string before = rows();
    pickUp(0);
    wait(0.1f);
    // Called directly, because the one finger is still busy with the shape. The touches that
    // follow are the rest of its drag, which the board must ignore.
    layer->onPause(nullptr, engine::Control::TouchUpInside);
    touch(TouchPhase::Moved, fromMiddle(0, 0));
    touch(TouchPhase::Ended, fromMiddle(0, 0));
    wait(0.5f);
    EXPECT_FALSE(board()->isDragging());
    EXPECT_EQ(rows(), before);

    // The game ends behind the menu. Its end page waits until the player continues, however long
    // that takes.
    board()->endByDebug();
    wait(3);
    EXPECT_FALSE(isShown("lbOverTitle"));
    layer->onClickContinue();
    wait(2);
    EXPECT_TRUE(isShown("lbOverTitle"));
}

TEST_F(Play, TheBackKeyClosesThePageOverTheBoard) {
    std::string ads;
    const auto back = [&](bool isTwice) {
        ads.clear();
        PageAds::current().showInterstitial = [&](const std::string& page, const auto&) { ads += page; };
        layer->onKeyReleased(engine::KeyCode::Back, nullptr);
        wait(0.1f);
        // The second press comes while the page is closing. It must not count as a press on the
        // bare board, which would ask for an ad.
        if (isTwice) layer->onKeyReleased(engine::KeyCode::Back, nullptr);
        removeAds();
        wait(0.5f);
    };
    openWith({}, {Dot, Dot, Dot});
    press("btnPause");
    wait(0.5f);
    back(true);
    EXPECT_EQ(ads, "");
    put(0, {2, 2});
    EXPECT_NE(rows().find('x'), std::string::npos) << "the menu no longer takes the touches";
    back(false);
    EXPECT_EQ(ads, "After");
    CompoEvent::applicationDidEnterBackground();
    back(false);
    EXPECT_EQ(ads, "") << "it was to close the ad that covered the game";
    back(false);
    EXPECT_EQ(ads, "After");

    g_rewardType = eRewardRelive;
    answerVideos(true);
    openAlmostOver();
    put(0, {5, 5});
    // Stops within 0.1 seconds of the offer's arrival, so that the next press comes too early to
    // be an answer to it.
    for (int i = 0; i < 20 && !isShown("lbContinueScore"); ++i) wait(0.1f);
    back(false);
    EXPECT_TRUE(isShown("lbContinueScore")) << "it was pressed before the player could see the offer";
    // By now the offer has been visible for over half a second, and the key turns it down.
    back(true);
    EXPECT_EQ(ads, "");
    wait(1);
    EXPECT_TRUE(isShown("lbOverTitle"));
}

TEST_F(Play, FlyingPointsWaitBelowThePauseMenu) {
    openWith({"xxxxxxx."}, {Dot, Dot, Dot});
    put(0, {5, -2});
    layer->onPause(nullptr, engine::Control::TouchUpInside);
    wait(3);
    // The tile's own point shows at once; the ten for the row are still flying and stand still
    // while the menu is open.
    EXPECT_EQ(text("lbCurScore"), "1");
    layer->onClickContinue();
    wait(3);
    EXPECT_EQ(text("lbCurScore"), "11");
}

TEST_F(Play, OnceAGameIsOverOnlyItsEndFollows) {
    openAlmostOver();
    put(0, {5, 5});
    ASSERT_TRUE(board()->getGame().over);
    // The game is over but its page has not come yet. Neither the menu nor the other mode may slip
    // in between.
    layer->onPause(nullptr, engine::Control::TouchUpInside);
    press("btnMode");
    EXPECT_EQ(data._playModeIdx, 0);
    wait(1.5f);
    EXPECT_TRUE(isShown("lbOverTitle"));

    layer->playScorePluseAni(true);
    wait(0.6f);
    EXPECT_EQ(layer->getMember("lnTopUi")->getChildren().front()->getOpacity(), 0)
        << "late points don't bring the top bar back";
    layer->_onStart(true, "");
    EXPECT_FALSE(isShown("lbOverTitle"));
}

TEST_F(Play, AShapeThatFitsAgainTakesItsColourInTheHand) {
    for (const int tinted : {0, 1}) {
        g_bCfg.customColor = tinted;
        openWith(
            {"xxxxxxx.", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x."},
            {Dot, BarOf3, BarOf3});
        const CVexaShape* const bar = board()->getShapes()[1];
        // No three free cells lie side by side, so the bar is dimmed.
        EXPECT_LT(bar->getOpacity(), 255);
        put(0, {5, -2});  // clears the first row
        // The cleared row has room for it, but it is not redrawn before it is picked up.
        EXPECT_LT(bar->getOpacity(), 255);
        pickUp(1);
        wait(0.1f);
        EXPECT_EQ(bar->getOpacity(), 255);
        const auto* const block = dynamic_cast<const engine::Sprite*>(bar->getChildren().back());
        ASSERT_TRUE(block);
        // The stored colour of the shape decides the picture, unless custom colours are on; then
        // the blocks use the board's background picture.
        const std::string colored = board()->getTileImg(std::to_string(bar->getShapeColor()));
        EXPECT_EQ(block->getSpriteFrame(),
                  qj::sprite::getSpriteFrameU(tinted ? board()->getBkImage() : colored));
    }
}

TEST_F(Play, AGameEndsAndAnotherBegins) {
    std::string ads;
    PageAds::current().showInterstitial = [&](const std::string& page, const auto&) { ads += page; };
    openAlmostOver(1233);
    put(0, {5, 5});
    wait(1.5f);
    EXPECT_TRUE(isShown("lbOverTitle"));
    EXPECT_EQ(ads, "Before") << "one ad is shown at the end of the game";
    // The new game's button is already there after 1.5 seconds but does not answer yet. The same
    // tap works after 1.5 seconds more.
    tap(fromMiddle(0, -157));
    EXPECT_TRUE(isShown("lbOverTitle")) << "not by a finger that was still playing";
    wait(1.5f);
    EXPECT_EQ(text("lbCurScoreO"), "1234");
    EXPECT_EQ(text("lbHighScoreO"), "1,234");
    EXPECT_EQ(text("lbBeatStr"), "");
    const engine::Node* const page = layer->getMember("lbOverTitle");
    // Ends a game that is over already. The pointer check shows that the page stays the same one.
    board()->endByDebug();
    wait(3);
    EXPECT_EQ(layer->getMember("lbOverTitle"), page) << "a second page would stay over the next game";
    tap(fromMiddle(0, -157));
    wait(1);
    EXPECT_FALSE(isShown("lbOverTitle"));
    EXPECT_EQ(board()->getPlayerLevel(), 22);
    EXPECT_EQ(text("lbCurScore"), "0");
    EXPECT_FALSE(board()->getGame().over);

    board()->endByDebug();
    wait(3);
    EXPECT_EQ(text("lbCurScoreO"), "0");
    EXPECT_EQ(text("lbHighScoreO"), "1,234");
    layer->_onStart(true, "");
    EXPECT_EQ(text("lbHighScore"), "1,234") << "from the first frame on";
}

TEST_F(Play, WhoSharesAGameTellsItsScore) {
    // A process can start its Java machine just once, so it is kept for the whole run and merely
    // attached for this test.
    static JavaVM* const phone = (engine::startJava(), Java::vm());
    Java::setVm(phone, nullptr);
    Java::call<void>("phone/Phone", "start", std::string(), false);
    // Stored before the game opens. With a best score of 500, a "34" in the text can come from
    // nothing but this game's 33 + 1.
    CDataJsonSer::_saveData(highKey, json11::Json::object{{"highScore", 500}}, false);
    openAlmostOver(33);
    put(0, {5, 5});
    wait(4);
    std::string shared;
    // One of the texts names only the best score.
    for (int text = 0; text < 10 && shared.find("34") == shared.npos; ++text) {
        tap(fromMiddle(-48, -254));
        wait(0.2f);
        shared = Java::call<std::string>("phone/Phone", "screen").value_or("");
    }
    Java::setVm(nullptr, nullptr);  // the other tests have no phone
    EXPECT_NE(shared.find("34"), shared.npos) << shared;
}

// The dealing layer deals, and says what a placement scores.
TEST_F(Play, ClearedLinesScoreForNewPlayers) {
    for (const int group : {29, 30}) {
        setCurrentGroup(group);
        openWith({"xxxxxxx."}, {Dot, Dot, Dot});
        // Subtracts the cell's place within the shape, so the dot lands at 7, 0 wherever its
        // pattern keeps it.
        put(0, Vec2(7, 0) - board()->getShapes()[0]->getCells()[0]);
        EXPECT_GT(layer->getMember("eraseEfx")->getChildren().front()->getOpacity(), 0)
            << "the board's rim lights up";
        wait(2);
        EXPECT_EQ(board()->getGame().score, 11);
    }
}

// The first five games decide how all later ones are dealt.
TEST_F(Play, TheFirstFiveGamesAreDealtAlikeToTheirEnd) {
    KestroFile* const reported = KestroFile::getInstance();
    // The guide takes the levels up to 3 and 4 follows it, so level 8 is the fifth game.
    data.setLevel(8);
    reported->setMaxLevel(8);
    open();
    board()->saveWhenAppTerminate();
    // The game is left with its save kept, so open() returns to level 8 although level 9 has been
    // reported. It must still be dealt like the first five.
    board()->onLvlFinish(eFailLeft);
    reported->setMaxLevel(9);  // as the report of its end does
    open();
    EXPECT_EQ(board()->getPlayerLevel(), 8);
    EXPECT_FALSE(layer->maxLevelGreaterThan(5));
    // A new game takes up the reported level, and with it the dealing for later games.
    layer->_onStart(true, "");
    EXPECT_TRUE(layer->maxLevelGreaterThan(5));
}

TEST_F(Play, ARatingIsAskedForWhenAGameBegins) {
    data.setLevel(9);
    openWith({}, {Dot, Dot, Dot});
    board()->saveWhenAppTerminate();
    board()->onLvlFinish(eFailLeft);
    open();
    EXPECT_EQ(board()->getPlayerLevel(), 9);
    EXPECT_FALSE(isShown("lbRateContent")) << "on the way back to a game that was left";
    // A new game, unlike the stored one that open() brought back, asks for the rating.
    layer->_onStart(true, "");
    EXPECT_TRUE(isShown("lbRateContent"));

    const Vec2 rateIt = fromMiddle(0, -128);
    const auto isAnswered = [] { return engine::UserStore::getInstance()->getInt("rateClicked") != 0; };
    wait(0.3f);
    // 0.3 seconds after the page came, a tap may still be meant for what was there before. At 0.5
    // seconds it counts.
    tap(rateIt);
    EXPECT_FALSE(isAnswered()) << "the button of the page before was there";
    wait(0.2f);
    tap(rateIt);
    EXPECT_TRUE(isAnswered());
    // The store outlasts the test, and a remembered answer would affect later ones.
    engine::UserStore::getInstance()->remove("rateClicked");
}

// ---- Going on after the end.

TEST_F(Play, AVideoLetsAGameGoOnOnce) {
    answerVideos(true);
    AdCallback reward;
    // Keeps the callback instead of answering, so that the test decides when the video ends.
    PageAds::current().showVideo = [&](const std::string& page, const AdCallback& rewarded, const AdCallback&,
                                       const AdCallback&) {
        videos += page + " ";
        reward = rewarded;
    };
    openAlmostOver();
    put(0, {5, 5});
    wait(1.5f);
    EXPECT_EQ(text("lbContinueScore"), "1");
    const std::string tiles = rows();
    const auto getTimeLeft = [this] {
        // The countdown turns a node, and its angle serves as the time left.
        return layer->getMember("countdown")->getChildren().back()->getChildren().front()->getRotation();
    };
    const float start = getTimeLeft();
    wait(3);
    const float timeLeft = getTimeLeft();
    EXPECT_NE(timeLeft, start);
    layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
    // A double press must not ask for a second video; `videos` names the page once below.
    layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
    wait(0.2f);
    layer->onKeyReleased(engine::KeyCode::Back, nullptr);
    // Longer than the 6 seconds after which an offer that nobody answers has lapsed.
    wait(8);
    EXPECT_FALSE(isShown("lbOverTitle")) << "the offer waits for its video";
    EXPECT_EQ(getTimeLeft(), timeLeft);
    reward();
    wait(1.5f);
    EXPECT_EQ(videos, "ReliveSingle ");
    EXPECT_FALSE(board()->getGame().over);
    EXPECT_EQ(rows(), tiles);
    EXPECT_FALSE(board()->shouldRefreshShape());

    // Opens from the last save without a farewell, so the offer that was used up must already be
    // stored in it.
    open();  // after a kill
    board()->endByDebug();
    wait(2);
    EXPECT_TRUE(isShown("lbOverTitle")) << "no second offer";
    EXPECT_EQ(statistics.lvlstats.back().l, 21) << "it is still the same game";
}

TEST_F(Play, AnOfferThatIsNotTakenEndsTheGame) {
    const auto skip = [this] {
        answerVideos(false);
        layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
    };
    const auto close = [this] { layer->onReliveClose(nullptr, engine::Control::TouchUpInside); };
    const auto letLapse = [this] { wait(6); };
    const auto losePatience = [this] {
        PageAds::current().showVideo = nullptr;  // its network says nothing
        layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
        // Just 0.2 seconds into a silent video the back key did nothing in the test before. After
        // 1.1 seconds it gives up the wait and ends the game.
        wait(1.1f);
        layer->onKeyReleased(engine::KeyCode::Back, nullptr);
    };
    for (const std::function<void()>& answer :
         {std::function<void()>(skip), std::function<void()>(close), std::function<void()>(letLapse),
          std::function<void()>(losePatience)}) {
        // Set again for each answer, since two of them replace how videos are answered.
        answerVideos(true);
        openAlmostOver();
        put(0, {5, 5});
        wait(1.5f);
        EXPECT_FALSE(isShown("lbOverTitle"));
        answer();
        wait(1);
        EXPECT_TRUE(isShown("lbOverTitle"));
    }
}

TEST_F(Play, AnOfferNeedsNoTimelinesButComeAndOut) {
    const SearchedFolder update;
    // A layout with two timelines and no nodes: the offer finds neither a countdown nor a label
    // and must still run out, after `come` has played its 2 seconds.
    update.write("scenes/offer.scene", R"(
timeline come 2s
timeline out 0.2s
QCoreLayer is CCLayer
)");
    makeScene(update.path, "offer.scene", "contiune.lumora");
    answerVideos(true);
    openAlmostOver();
    put(0, {5, 5});
    wait(4.5f);
    EXPECT_TRUE(isShown("lbOverTitle"));

    videos.clear();
    openAlmostOver();
    put(0, {5, 5});
    wait(1.5f);
    layer->onReliveClose(nullptr, engine::Control::TouchUpInside);
    // Arrives while the page is playing its 0.2 seconds of `out`.
    layer->onReliveOk(nullptr, engine::Control::TouchUpInside);  // with another finger
    EXPECT_EQ(videos, "") << "the player had turned it down";
    wait(1);
    EXPECT_TRUE(isShown("lbOverTitle"));
}

TEST_F(Play, AnOfferOnlyHearsOfItsOwnVideo) {
    answerVideos(true);
    AdCallback reward, skip, none;
    // The callbacks are kept apart for each video, so that the test can fire them late or for the
    // wrong offer.
    PageAds::current().showVideo = [&](const std::string&, const AdCallback& rewarded,
                                       const AdCallback& skipped, const AdCallback& notShown) {
        reward = rewarded;
        skip = skipped;
        none = notShown;
    };
    const auto loseAndTake = [this] {
        board()->endByDebug();
        wait(2);
        // text() answers so when the label is missing, which means that no offer came. The failed
        // check leaves the lambda, not the test.
        ASSERT_NE(text("lbContinueScore"), "no lbContinueScore");
        layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
        // Comes right after the video was asked for, and is ignored.
        layer->onReliveClose(nullptr, engine::Control::TouchUpInside);  // with another finger
        wait(0.5f);
    };
    openWith({}, {Dot, Dot, Dot});
    loseAndTake();
    // Copied now, because the next video overwrites `reward` and `skip`.
    const AdCallback oldReward = reward, oldSkip = skip;
    layer->onReliveClose(nullptr, engine::Control::TouchUpInside);
    layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
    reward();
    wait(1);
    EXPECT_TRUE(isShown("lbOverTitle")) << "the player had turned it down";

    layer->_onStart(true, "");
    loseAndTake();
    // Both belong to the first offer. The second must neither end nor be rewarded by them: the
    // game stays over and its page stays away.
    oldSkip();
    oldReward();
    wait(1);
    EXPECT_TRUE(board()->getGame().over);
    EXPECT_FALSE(isShown("lbOverTitle"));

    // The video could not be shown, so the offer is open again. Taking it asks for a new video,
    // and `reward` is then that video's callback.
    none();  // another one has been loaded meanwhile
    layer->onReliveOk(nullptr, engine::Control::TouchUpInside);
    reward();
    wait(1.5f);
    EXPECT_FALSE(board()->getGame().over);
}

TEST_F(Play, OnlyPlayersOfSomeGamesAreOfferedToGoOn) {
    answerVideos(true);
    openWith({}, {Dot, Dot, Dot});
    EXPECT_FALSE(layer->willShowRelive(8));
    EXPECT_TRUE(layer->willShowRelive(9));
    // The first level at which ads are allowed is still too low for an offer. Each condition is
    // put back before the next one is broken, so every refusal has a single cause.
    data.setLevel(g_bCfg.adMinLevel);
    EXPECT_FALSE(layer->willShowRelive(9));
    data.setLevel(21);
    g_rewardType = eRewardGiftCoin;
    EXPECT_FALSE(layer->willShowRelive(9));
    g_rewardType = eRewardRelive;
    PageAds::current().hasVideo = nullptr;
    EXPECT_FALSE(layer->willShowRelive(9));
}

TEST_F(Play, TheRankAppearsWhenItArrives) {
    g_bCfg.dayRankOn = 1;
    openAlmostOver();
    put(0, {5, 5});
    wait(2);
    // The end page is up, but the label stays hidden until an answer is there.
    EXPECT_FALSE(isShown("lbBeatStr"));
    layer->takeTodayRank(R"({"rate": 42.46})");
    EXPECT_TRUE(isShown("lbBeatStr"));
    // 42.46 is rounded to one decimal place.
    EXPECT_NE(text("lbBeatStr").find("42.5%"), std::string::npos) << text("lbBeatStr");
    // An answer that cannot be read leaves the rank that is already shown.
    layer->takeTodayRank("no answer");
    EXPECT_NE(text("lbBeatStr").find("42.5%"), std::string::npos);
}
