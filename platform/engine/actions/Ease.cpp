#include "engine/actions/Ease.h"

namespace engine {

bool EaseAction::init(IntervalAction* inner) {
    inner_ = inner;
    return inner && initWithDuration(inner->getDuration());
}

void EaseAction::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    inner_->startWithTarget(target);
}

void EaseAction::stop() {
    inner_->stop();
    IntervalAction::stop();
}

void EaseAction::abandon() {
    inner_->abandon();
    IntervalAction::abandon();
}

}  // namespace engine
