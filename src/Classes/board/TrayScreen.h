#pragma once
// What a board that is played by hand needs of the screen around it.

#include "engine/base/Vec2.h"

class QCoreLayer;

// An operation that a screen does not override does nothing.
class TrayScreen {
public:
    virtual ~TrayScreen() = default;

    virtual QCoreLayer* getScreenLayer() = 0;

    // ---- The finger that shows a move.

    virtual void onGuideStart() {}
    virtual void onNextGuide() {}
    virtual void tmpHideTeachLayer() {}
    virtual void controlFingerHide(bool /*hide*/) {}
    virtual void updateShouZhiMoving(engine::Vec2 /*delta*/) {}
};
