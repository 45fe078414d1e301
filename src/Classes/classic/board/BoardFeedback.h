#pragma once
// The large effects that answer clears, for players of one group. They stand in for the flying score.

#include <functional>
#include <memory>
#include <vector>

#include "Classes/board/EraseLines.h"

struct LibEffectRunParams;
class BoardScreen;
class CVexaBoard;

class BoardFeedback {
public:
    BoardFeedback(CVexaBoard* clearedBoard, BoardScreen* onScreen) : board(clearedBoard), screen(onScreen) {}

    // After each placement. The score starts near the point in the world.
    void show(int score, engine::Vec2 clearPoint, const std::vector<EraseObj>& cleared);

    void leaveScreen();  // what is still seen goes with the board

    bool recordShown = false;  // in this game, which may have been left since

    using Runs = std::vector<std::weak_ptr<LibEffectRunParams>>;

private:
    bool countCombo(bool cleared);
    engine::Vec2 keepOffEdges(engine::Vec2 worldPoint) const;
    void showScore(int score, engine::Vec2 worldPoint);
    void showLines(const std::vector<EraseObj>& cleared);

    CVexaBoard* const board;
    BoardScreen* const screen;
    int combo = 0;  // 1 to 5, and round again
    int life = 3;   // placements without a clear that the combo outlives
    std::shared_ptr<Runs> runs = std::make_shared<Runs>();  // of all effects; null once the board has left
};
