#pragma once

#include "engine/actions/Action.h"

namespace engine {

// The base of actions that run one inner action. `Kind` is what they are themselves: an Action or an
// IntervalAction. `Inner` is the class of the inner action.
template <class Kind, class Inner>
class OuterAction : public Kind {
public:
    void startWithTarget(Node* target) override {
        Kind::startWithTarget(target);
        inner_->startWithTarget(target);
    }
    void stop() override {
        inner_->stop();
        Kind::stop();
    }
    void abandon() override {
        inner_->abandon();
        Kind::abandon();
    }

protected:
    RefPtr<Inner> inner_;
};

}  // namespace engine
