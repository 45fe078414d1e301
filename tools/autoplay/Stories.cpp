#include "Stories.h"

#include <utility>

#include "Classes/classic/player/CDataCenter.h"
#include "Hand.h"
#include "engine/scene/Application.h"
#include "players/Screen.h"

using namespace engine;

namespace {

std::function<bool()> sees(const std::string& text) {
    return [text] { return screen::findText(text) != nullptr; };
}

Vec2 pauseButton() {
    return {60, Director::getInstance()->getWindowSize().height - 60};
}

// Waits long enough for all animations to end, then returns what the screen shows.
std::string stateAtRest(Session& game) {
    game.playFrames(300);
    return Hand::describe();
}

// Waits until the page with this text has come in, then saves a picture of it.
void lookAt(Session& game, const std::string& text, const std::string& picture) {
    game.expect(text);
    game.playFrames(60);
    game.savePicture(picture);
}

void playMoves(Session& game, int count) {
    Hand hand(game);
    hand.playUntil([&] { return count-- == 0; }, Temper::LooksAhead);
}

// Plays games until a lost one can be continued by watching a video. The game offers this only after it has
// loaded a video.
void playToOffer(Session& game) {
    Hand hand(game);
    constexpr int mostGames = 10;
    for (int i = 0; i < mostGames; ++i) {
        hand.playUntil([] { return sees("Continue")() || sees("Game over")(); }, Temper::Careless);
        if (sees("Continue")()) return;
        game.leaveBy("Play again");
    }
    game.fail("no game can be relived");
}

bool hasLevelEnded() {
    return sees("Try again")() || sees("Next level")() || sees("Continue")();
}

// Plays until a level is won. Even a good player loses now and then, so a lost level is played again.
void winLevel(Session& game) {
    Hand hand(game);
    constexpr int mostEnds = 10;
    for (int i = 0; i < mostEnds; ++i) {
        hand.playUntil(hasLevelEnded, Temper::LooksAhead);
        if (sees("Next level")()) return;
        if (sees("Continue")()) {
            game.closePopup("Continue");
        } else {
            game.leaveBy("Try again");
        }
    }
    game.fail("no level can be won");
}

// Plays carelessly until a level is lost. Accepts the first offer to continue. If a level is won all the
// same, plays the next one.
void loseLevel(Session& game) {
    Hand hand(game);
    constexpr int mostEnds = 20;
    bool hasGoneOn = false;
    for (int i = 0; i < mostEnds; ++i) {
        hand.playUntil(hasLevelEnded, Temper::Careless);
        if (sees("Try again")()) return;
        if (sees("Next level")()) {
            game.leaveBy("Next level");
        } else if (!std::exchange(hasGoneOn, true)) {
            game.leaveBy("Continue");
        } else {
            game.closePopup("Continue");
        }
    }
    game.fail("no level can be lost");
}

void pause(Session& game) {
    game.openBy(pauseButton(), "Paused");
}

void goAwayAndReturn(Session& game) {
    const std::string before = stateAtRest(game);
    Application::getInstance()->enterBackground();
    game.playFrames(30);
    Application::getInstance()->enterForeground();
    if (stateAtRest(game) != before) game.fail("the game has changed in the background");
}

void pressSomeButton(Session& game) {
    const auto buttons = screen::buttons();
    if (!buttons.empty())
        game.tap(screen::middleOf(buttons[static_cast<size_t>(game.dice(static_cast<int>(buttons.size())))]));
}

// Presses random buttons until a board is shown on which a shape can be placed. Then places the shape.
void findBoard(Session& game) {
    constexpr int mostTries = 100;
    Hand hand(game);
    for (int i = 0; i < mostTries; ++i) {
        game.playFrames(60);
        if (hand.move(Temper::LooksAhead)) return;
        pressSomeButton(game);
    }
    game.fail("no button leads back to a game");
}

}  // namespace

void playNewcomer(Session& game) {
    lookAt(game, "Play", "home");
    game.leaveBy("Play");
    lookAt(game, "Score", "guide");
    Hand(game).playUntil(sees("Game over"), Temper::Careless);
    lookAt(game, "Play again", "over");
    game.leaveBy("Play again");

    pause(game);
    lookAt(game, "Paused", "pause");
    const Vec2 soundButton(320 + 142, screen::middleOf(screen::findText("Paused")).y);
    for (int i = 0; i < 2; ++i) {
        game.tap(soundButton);
        game.playFrames(30);
    }
    game.leaveBy("Continue");
    playMoves(game, 2);
    pause(game);
    game.leaveBy("Restart");
    playMoves(game, 6);
    goAwayAndReturn(game);
    pause(game);
    game.leaveBy("Home");
    game.leaveBy("Classic");
    playMoves(game, 1);
    game.remember(stateAtRest(game));
}

void playJourney(Session& game) {
    game.expect("Play");
    constexpr int firstRelivedGame = 9;
    g_data->setLevel(firstRelivedGame);
    game.leaveBy("Play");
    game.recall(stateAtRest(game));

    lookAt(game, "Score", "classic");
    Hand hand(game);
    playToOffer(game);
    lookAt(game, "Continue", "relive");
    game.leaveBy("Continue");
    hand.playUntil(sees("Game over"), Temper::Careless);
    game.leaveBy("Play again");
    pause(game);
    game.leaveBy("Home");

    lookAt(game, "Levels", "home");
    game.leaveBy("Levels");
    lookAt(game, "Level ", "journey");
    game.leave("Journey", "Level ");
    for (int level = 1; level <= 3; ++level) {
        winLevel(game);
        lookAt(game, "Next level", "level" + std::to_string(level));
        game.leaveBy("Next level");
    }
    loseLevel(game);
    lookAt(game, "Try again", "lost");
    game.leaveBy("Try again");
    playMoves(game, 3);
    game.remember(stateAtRest(game));
}

void playWildly(Session& game) {
    game.leaveBy("Play");  // the journey is reached through the classic game's menu
    pause(game);
    game.leaveBy("Home");
    game.leaveBy("Levels");
    game.leave("Journey", "Level ");
    game.recall(stateAtRest(game));

    Hand hand(game);
    const int end = game.getFrame() + 5000;
    while (game.getFrame() < end) {
        const int act = game.dice(20);
        if (act == 0) {
            Application::getInstance()->enterBackground();
            game.playFrames(game.dice(20));
            Application::getInstance()->enterForeground();
        } else if (act < 3 || !hand.move(Temper::Careless)) {
            pressSomeButton(game);
        }
        game.playFrames(game.dice(30));
    }
    findBoard(game);
    game.savePicture("end");
}
