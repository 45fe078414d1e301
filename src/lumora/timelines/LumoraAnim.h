#pragma once
// A recorded movement that can be replayed between any two points.

#include <map>
#include <string>

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "lumora/timelines/ZUBSequence.h"

namespace lumora {

class LumoraAnim : public engine::Ref {
public:
    static LumoraAnim* createFromAnimFile(const std::string& name) {
        return engine::createObject<LumoraAnim>(name);
    }
    bool init(const std::string& name);

    // The replay between the present two points.
    engine::FiniteAction* getAction();

    engine::Vec2 startPosition, endPosition;  // those of the file until set

private:
    float duration_ = 0;
    std::map<std::string, engine::RefVector<ZUBKeyframe*>> tracks_;  // by property
};

}  // namespace lumora
