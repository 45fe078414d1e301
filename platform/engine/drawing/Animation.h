#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/SpriteFrame.h"

namespace engine {

// Sprite frames that the action `Animate` shows one after the other. The action copies all values when it is
// created, so later changes of the animation do not change the action.
class Animation : public Ref {
public:
    // Makes an animation that shows each frame for `delay` seconds. Null frames are left out.
    static Animation* create(const std::vector<SpriteFrame*>& frames = {}, float delay = 0,
                             uint32_t loops = 1) {
        return createObject<Animation>(frames, delay, loops);
    }
    bool init(const std::vector<SpriteFrame*>& frames, float delay, uint32_t loops);

    void addFrame(SpriteFrame* frame);
    const RefVector<SpriteFrame*>& getFrames() const { return frames_; }

    // How many seconds each frame is shown.
    void setDelay(float seconds) { delay_ = seconds; }
    float getDelay() const { return delay_; }

    uint32_t getLoops() const { return loops_; }

private:
    RefVector<SpriteFrame*> frames_;
    float delay_ = 0;
    uint32_t loops_ = 1;
};

}  // namespace engine
