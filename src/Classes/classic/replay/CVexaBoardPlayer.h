#pragma once

#include "Classes/classic/replay/CVexaBoardRecord.h"

// Shows a recorded game: deals the same shapes and drags them as the player did. If the player watched a
// video to go on after the end of the game, the replay goes on, too.
class CVexaBoardPlayer : public CVexaBoardRecord {
public:
    CVexaBoardPlayer(BoardScreen* screen, std::unique_ptr<Record> record, eLogMode logMode);

    bool onTouchBegan(engine::Touch* /*touch*/) override { return false; }
    Deal getRefreshPatterns() override;
    void checkedGameWillOver() override;

    void checkMoveShape();  // shows the next operation, if it is a move

private:
    void noteEnd();
    void blinkTitle() const;
    void play(const OpMoveShapeParams& move, TrayShape* shape);
    void followPath(const OpMoveShapeParams& move, TrayShape* shape);
    void slide(TrayShape* shape, engine::Vec2 target, float seconds, bool last);
    void letGo(TrayShape* shape, bool put);

    int dealsAsked = 0;
    bool nearEnd = false;  // whether one of the log's last two operations has been shown
    bool busy = false;     // whether the replay is still dragging a shape
};
