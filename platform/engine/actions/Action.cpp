#include "engine/actions/Action.h"

#include <cassert>

namespace engine {

void Action::startWithTarget(Node* target) {
    assert(!target_);  // else the same object is part of two running actions; `clone` makes another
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

void InstantAction::advanceTo(double) {
    done_ = true;
    update(1);
}

bool IntervalAction::initWithDuration(float seconds) {
    setDuration(seconds);
    return true;
}

void IntervalAction::startWithTarget(Node* target) {
    FiniteAction::startWithTarget(target);
    elapsed_ = 0;
    done_ = false;
}

}  // namespace engine
