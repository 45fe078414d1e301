#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Classes/board/EraseLines.h"

struct LibEffectRunParams;
class BoardScreen;
class CVexaBoard;

// The large effects that players of group 19 see when lines are cleared, in place of the flying score.
class BoardFeedback {
public:
    BoardFeedback(CVexaBoard* clearedBoard, BoardScreen* onScreen) : board(clearedBoard), screen(onScreen) {}

    // If the placement cleared lines, adds `score` to the score of the game and shows the effects. Call this
    // after every placement, since those without a clear end the combo. The points appear near `clearPoint`,
    // which is a point in the world.
    void show(int score, engine::Vec2 clearPoint, const std::vector<EraseObj>& cleared);

    void leaveScreen();  // ends the effects that are still shown, because the board leaves the screen

    // Whether this game's new record has been celebrated. Stays true when the player leaves and resumes the
    // game.
    bool recordShown = false;

    using Runs = std::vector<std::weak_ptr<LibEffectRunParams>>;

private:
    bool countCombo(bool cleared);
    engine::Vec2 keepOffEdges(engine::Vec2 worldPoint) const;
    void showScore(int score, engine::Vec2 worldPoint);
    void showLines(const std::vector<EraseObj>& cleared);

    CVexaBoard* const board;
    BoardScreen* const screen;
    int combo = 0;  // number of clears in the combo, from 1 to 5 and then from 1 again; 0: no combo
    int life = 3;   // how many more placements without a clear will end the combo
    // All effects that are still shown; null once the board has left the screen.
    std::shared_ptr<Runs> runs = std::make_shared<Runs>();
};
