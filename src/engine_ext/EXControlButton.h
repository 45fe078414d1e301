#pragma once

#include "engine/widgets/ZoomingControl.h"

// A button that draws nothing itself: players see its children.
class EXControlButton : public engine::ZoomingControl {
public:
    static EXControlButton* create() { return engine::createObject<EXControlButton>(); }
    bool init() override;

    // Sets both the preferred size and the content size.
    void setPreferredSize(engine::Size size);
    engine::Size getPreferredSize() const { return preferredSize_; }

private:
    engine::Size preferredSize_;
};
