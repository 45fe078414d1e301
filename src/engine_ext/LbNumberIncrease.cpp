#include "engine_ext/LbNumberIncrease.h"

#include <cmath>

#include "engine/labels/Label.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace zubaction {

bool LbNumberIncrease::init(float seconds, int from, int to) {
    const float frames = seconds / static_cast<float>(Director::getInstance()->getAnimationInterval());
    from_ = from;
    to_ = to;
    step_ = (static_cast<float>(to) - static_cast<float>(from)) / frames;
    return initWithDuration(seconds);
}

void LbNumberIncrease::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    setNumber(from_);
}

// Shows the next number. Counting stops at the last number, because there are more steps than needed when
// frames are short.
void LbNumberIncrease::update(float /*t*/) {
    const float way = step_ * static_cast<float>(++count_);
    const bool isThere = !(std::abs(way) < std::abs(static_cast<float>(to_) - static_cast<float>(from_)));
    setNumber(isThere ? to_ : static_cast<int>(static_cast<float>(from_) + way));
}

void LbNumberIncrease::stop() {
    setNumber(to_);
    IntervalAction::stop();
    count_ = 0;
}

void LbNumberIncrease::setNumber(int number) {
    if (auto* const label = dynamic_cast<Label*>(getTarget())) label->setString(std::to_string(number));
}

}  // namespace zubaction
