#pragma once

#include "engine/actions/Action.h"

namespace zubaction {

// Counts a label's number up or down, by the same step in every frame, however long the frame takes, and
// shows the last number at the end. Does nothing on nodes that are not labels.
class LbNumberIncrease : public engine::IntervalAction {
public:
    static LbNumberIncrease* create(float seconds, int from, int to) {
        return engine::createObject<LbNumberIncrease>(seconds, from, to);
    }
    bool init(float seconds, int from, int to);

    void startWithTarget(engine::Node* target) override;
    void update(float t) override;
    void stop() override;

private:
    void setNumber(int number);

    int from_ = 0, to_ = 0;
    float step_ = 0;
    int count_ = 0;
};

}  // namespace zubaction
