#pragma once
// A recorded movement that can be replayed between any two points.

#include <map>
#include <string>

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "lumora/timelines/ZUBSequence.h"

namespace lumora {

// The file is a scene file ".zubanim" with one timeline, which animates one node and moves it.
class LumoraAnim : public engine::Ref {
public:
    // Null, and a note in the log, for any other file.
    static LumoraAnim* createFromAnimFile(const std::string& name) {
        return engine::createObject<LumoraAnim>(name);
    }
    bool init(const std::string& name);

    // The replay between the present two points. Whole movements are turned and scaled to fit.
    engine::FiniteAction* getAction() const;

    engine::Vec2 startPosition, endPosition;  // those of the file until set

private:
    using Track = engine::RefVector<ZUBKeyframe*>;

    engine::FiniteAction* getMove(const ZUBKeyframe* from, const ZUBKeyframe* to) const;
    engine::Vec2 _getControlPoint(engine::Vec2 point) const;

    engine::Vec2 fileStart_, fileEnd_;
    std::map<std::string, Track> tracks_;  // by property, each from 0 to the end of the timeline
};

}  // namespace lumora
