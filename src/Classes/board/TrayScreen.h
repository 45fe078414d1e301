#pragma once

#include "engine/base/Vec2.h"

class QCoreLayer;

// The functions that a board with a tray calls on the screen around it. Those that a screen does not override
// do nothing.
class TrayScreen {
public:
    virtual ~TrayScreen() = default;

    virtual QCoreLayer* getScreenLayer() = 0;

    // ---- The steps of guide levels, and the finger that shows them.

    virtual void onGuideStart() {}
    virtual void onNextGuide() {}
    virtual void tmpHideTeachLayer() {}
    virtual void controlFingerHide(bool /*hide*/) {}
    virtual void updateShouZhiMoving(engine::Vec2 /*delta*/) {}
};
