#include "engine/actions/Action.h"

#include <algorithm>

namespace engine {

void Action::startWithTarget(Node* target) {
    target_ = target;
}

void Action::stop() {
    target_ = nullptr;
}

void Action::abandon() {
    target_ = nullptr;
}

void InstantAction::startWithTarget(Node* target) {
    FiniteAction::startWithTarget(target);
    done_ = false;
}

void InstantAction::step(float) {
    done_ = true;
    update(1);
}

bool IntervalAction::initWithDuration(float seconds) {
    setDuration(seconds);
    return true;
}

bool IntervalAction::isDone() const {
    return stepped_ && !(getDuration() - elapsed_ >= actionTolerance);
}

void IntervalAction::startWithTarget(Node* target) {
    FiniteAction::startWithTarget(target);
    elapsed_ = 0;
    stepped_ = false;
}

void IntervalAction::step(float seconds) {
    elapsed_ += seconds;
    stepped_ = true;
    update(isDone() ? 1 : static_cast<float>(std::max(0.0, elapsed_ / getDuration())));
}

}  // namespace engine
