#pragma once

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/Animation.h"

namespace engine {

// Shows the frames of an Animation on a sprite, one after the other. The first frame appears when the action
// starts, and the last one stays at the end. The action copies the Animation, so changing the Animation later
// has no effect. Without frames the action ends on its first step.
class Animate : public IntervalAction {
public:
    static Animate* create(const Animation* animation) { return createObject<Animate>(animation); }
    bool init(const Animation* animation);

    Animate* clone() const override;
    void startWithTarget(Node* target) override;
    void update(float t) override { show(t * getExactDuration()); }

protected:
    void show(double elapsed) override;

private:
    void showFrame(size_t index);

    RefVector<SpriteFrame*> frames_;
    double delay_ = 0;
    uint32_t loops_ = 0;
    size_t shown_ = 0;
};

}  // namespace engine
