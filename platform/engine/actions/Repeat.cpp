#include "engine/actions/Repeat.h"

#include <cmath>

namespace engine {

bool RepeatForever::init(IntervalAction* inner) {
    inner_ = inner;
    return inner;
}

RepeatForever* RepeatForever::clone() const {
    return create(static_cast<IntervalAction*>(inner_->clone()));
}

void RepeatForever::step(float seconds) {
    inner_->step(seconds);
    if (!getTarget() || !inner_->isDone()) return;

    // `surplus` tells how long ago this round should have ended. The next round starts as if it had been
    // running since then. A round may also end slightly too early, which makes the surplus negative. The next
    // round then starts later, so that the rounds keep time over hours.
    const double duration = inner_->getExactDuration();
    double surplus = inner_->elapsed_ - duration;
    surplus = duration > 0 ? std::fmod(surplus, duration) : 0;
    inner_->stop();
    if (!getTarget()) return;
    inner_->startWithTarget(getTarget());
    if (!getTarget()) return;
    if (surplus > 0) {
        inner_->advanceTo(surplus);
    } else {
        inner_->elapsed_ = surplus;
    }
}

bool Speed::init(Action* inner, float factor) {
    inner_ = inner;
    factor_ = factor;
    return inner;
}

Speed* Speed::clone() const {
    return create(inner_->clone(), factor_);
}

}  // namespace engine
