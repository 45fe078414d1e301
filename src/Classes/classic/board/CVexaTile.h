#pragma once

#include <functional>

#include "Classes/board/CEntity.h"
#include "engine/actions/Action.h"

class CVexaBoard;

enum eTileStatus : int {
    eTileNormal = 0,
    eTileSelected = 1,  // the shape in the hand would clear this tile
};

// One tile of the classic board. Its value is its colour, from 1.
class CVexaTile : public CEntity {
public:
    CVexaTile(CVexaBoard* board, engine::Vec2 cell, int value);
    ~CVexaTile() override;

    void updateColorCustom();  // paints the tile anew after a change of colours
    void chgStatus(eTileStatus newStatus);

    // ---- Leaving the board. At the end the tile calls `done` and leaves its parent.

    using Done = std::function<void()>;
    // Removes the tile with the animation that CbCfg::effectStyle chooses.
    void disappearAni(float delay, Done done, eDir dir);
    void scaleRemoveAni(float delay, Done done);
    // Lets the tile fall out of the screen, to a random side if `dir` is UNKNOWN_DIR.
    void dropAndRemoveAni(float delay, Done done, eDir dir);
    void rotateRemoveAni(float delay, Done done);
    void opacityRemoveAni(float delay, Done done);
    void picsAndRemoveAni(float delay, Done done);

    void playDieAni(float seconds) override;

private:
    float getShakeTime() const override;
    CVexaBoard* vexaBoard() const;
    void show(const std::string& colorName);
    void burst(int color, const Done& done);
    void endBurst(const Done& done);
    void fall(const Done& done);
    engine::FiniteAction* leave(Done done);

    eTileStatus status = eTileNormal;
    engine::Node* effect = nullptr;  // the burst with which the tile leaves; belongs to g_efxPool

    float dropAngle = 0;  // the direction in which the tile falls, in degrees
    float dropSpeed = 0;  // the speed with which the tile falls, in points a frame
};
