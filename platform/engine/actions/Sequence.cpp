#include "engine/actions/Sequence.h"

#include <algorithm>

namespace engine {
namespace {

using Parts = std::vector<FiniteAction*>;

Parts withoutNulls(Parts parts) {
    std::erase(parts, nullptr);
    return parts;
}

Parts clones(const RefVector<FiniteAction*>& actions) {
    Parts copies;
    for (const FiniteAction* action : actions) copies.push_back(static_cast<FiniteAction*>(action->clone()));
    return copies;
}

// Returns the time in a part that was due to start `elapsed` seconds ago. Easing may lead back before this
// start, so the time may be below 0. For a part without duration it is always 0: with a time below 0 the part
// would not end, and would run again in the next frame.
double timeIn(const FiniteAction& part, double elapsed) {
    return part.getExactDuration() > 0 ? elapsed : 0;
}

}  // namespace

Sequence* Sequence::create(FiniteAction* first, FiniteAction* second) {
    return first && second ? create({first, second}) : nullptr;
}

Sequence* Sequence::create(const Parts& steps) {
    return createObject<Sequence>(steps);
}

bool Sequence::init(const Parts& steps) {
    steps_ = RefVector<FiniteAction*>(withoutNulls(steps));
    double duration = 0;
    for (const FiniteAction* step : steps_) duration += step->getExactDuration();
    setDuration(duration);
    return !steps_.empty();
}

Sequence* Sequence::clone() const {
    return create(clones(steps_));
}

void Sequence::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    current_ = 0;
    started_ = false;
    begin_ = 0;
}

void Sequence::show(double elapsed) {
    while (current_ < steps_.size()) {
        FiniteAction* step = steps_[current_];
        if (!std::exchange(started_, true)) step->startWithTarget(getTarget());
        if (!getTarget()) return;  // starting the step has stopped this sequence

        // An easing curve may run the sequence beyond its end and back again. So the last step goes on when
        // its time is over. Only a last step without duration is stopped.
        const double duration = step->getExactDuration(), local = timeIn(*step, elapsed - begin_);
        const bool goesOn = duration > 0 && current_ + 1 == steps_.size();
        if (goesOn && local > duration + tolerance) {
            step->update(static_cast<float>(local / duration));
        } else {
            step->advanceTo(local);
        }
        if (!getTarget() || goesOn || !step->isOverAt(local)) return;
        step->stop();
        begin_ += duration;
        ++current_;
        started_ = false;
    }
}

void Sequence::stop() {
    if (started_) steps_[current_]->stop();
    started_ = false;
    IntervalAction::stop();
}

void Sequence::abandon() {
    if (started_) steps_[current_]->abandon();
    IntervalAction::abandon();
}

Spawn* Spawn::create(FiniteAction* first, FiniteAction* second) {
    return first && second ? create({first, second}) : nullptr;
}

Spawn* Spawn::create(const Parts& parts) {
    return createObject<Spawn>(parts);
}

bool Spawn::init(const Parts& parts) {
    parts_ = RefVector<FiniteAction*>(withoutNulls(parts));
    double duration = 0;
    for (const FiniteAction* part : parts_) duration = std::max(duration, part->getExactDuration());
    setDuration(duration);
    return !parts_.empty();
}

Spawn* Spawn::clone() const {
    return create(clones(parts_));
}

void Spawn::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    for (FiniteAction* part : parts_) {
        if (getTarget()) part->startWithTarget(target);
    }
}

// Moves all parts that are still running to the time `elapsed`. A part without a target has
// ended.
void Spawn::show(double elapsed) {
    for (FiniteAction* part : parts_) {
        if (!part->getTarget()) continue;
        const double duration = part->getExactDuration(), local = timeIn(*part, elapsed);
        const bool goesOn = duration > 0 && duration == getExactDuration();
        if (goesOn && local > duration + tolerance) {
            part->update(static_cast<float>(local / duration));
        } else {
            part->advanceTo(local);
        }
        if (!getTarget()) return;  // the part has stopped this action
        if (!goesOn && part->isOverAt(local)) part->stop();
    }
}

void Spawn::stop() {
    for (FiniteAction* part : parts_) {
        if (part->getTarget()) part->stop();
    }
    IntervalAction::stop();
}

void Spawn::abandon() {
    for (FiniteAction* part : parts_) part->abandon();
    IntervalAction::abandon();
}

}  // namespace engine
