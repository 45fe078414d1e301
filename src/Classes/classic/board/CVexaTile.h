#pragma once
// One tile of the classic board. Its value is its colour, from 1.

#include <functional>

#include "Classes/board/CEntity.h"
#include "engine/actions/Action.h"

class CVexaBoard;

enum eTileStatus : int {
    eTileNormal = 0,
    eTileSelected = 1,  // the shape in the hand would clear it
};

class CVexaTile : public CEntity {
public:
    CVexaTile(CVexaBoard* board, engine::Vec2 cell, int value);
    ~CVexaTile() override;

    void updateColorCustom();  // after a change of colours
    void chgStatus(eTileStatus newStatus);

    // ---- Leaving the board. At the end the tile calls the function and leaves its parent.
    using Done = std::function<void()>;
    void disappearAni(float delay, Done done, eDir dir);  // as the settings say
    void scaleRemoveAni(float delay, Done done);
    void dropAndRemoveAni(float delay, Done done, eDir dir);  // UNKNOWN_DIR draws a side
    void rotateRemoveAni(float delay, Done done);
    void opacityRemoveAni(float delay, Done done);
    void picsAndRemoveAni(float delay, Done done);

    void playDieAni(float seconds) override;
    void shakeAni(float delay, eDir dir, int length, float scaleBump);

private:
    CVexaBoard* vexaBoard() const;
    void show(const std::string& colorName);
    void burst(int color, const Done& done);
    void endBurst(const Done& done);
    void fall(const Done& done);
    engine::FiniteAction* leave(Done done);

    eTileStatus status = eTileNormal;
    engine::Node* effect = nullptr;  // the pool's

    // Of a falling tile: degrees, and points a frame.
    float dropAngle = 0;
    float dropSpeed = 0;
};
