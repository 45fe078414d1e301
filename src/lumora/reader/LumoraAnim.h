#pragma once

#include <map>
#include <string>

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "lumora/timelines/ZUBSequence.h"

namespace lumora {

// A recorded movement, which can be replayed between any two points. It is read from a scene file with the
// ending ".zubanim", in which a single timeline moves a single node.
class LumoraAnim : public engine::Ref {
public:
    // Reads a recorded movement from a file. If the file does not hold one, logs why and returns null.
    static LumoraAnim* createFromAnimFile(const std::string& name) {
        return engine::createObject<LumoraAnim>(name);
    }
    bool init(const std::string& name);

    // Returns an action that replays the movement from `startPosition` to `endPosition`. The recorded
    // movement is turned and scaled to fit.
    engine::FiniteAction* getAction() const;

    // The points between which the movement is replayed. At first they are those of the recorded movement.
    engine::Vec2 startPosition, endPosition;

private:
    using Track = engine::RefVector<ZUBKeyframe*>;

    engine::FiniteAction* getMove(const ZUBKeyframe* from, const ZUBKeyframe* to) const;
    engine::Vec2 _getControlPoint(engine::Vec2 point) const;

    engine::Vec2 fileStart_, fileEnd_;
    // The keyframes of each property; the first is at time 0, the last at the end of the timeline.
    std::map<std::string, Track> tracks_;
};

}  // namespace lumora
