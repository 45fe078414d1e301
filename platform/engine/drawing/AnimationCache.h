#pragma once

#include <string>

#include "engine/base/RefMap.h"
#include "engine/drawing/Animation.h"

namespace engine {

// Keeps frame animations by name.
class AnimationCache {
public:
    static AnimationCache* getInstance();

    // Stores an animation under a name. An earlier one with this name is replaced.
    void add(Animation* animation, const std::string& name);
    Animation* find(const std::string& name) const { return animations_.at(name); }
    void remove(const std::string& name) { animations_.erase(name); }

private:
    AnimationCache() = default;

    RefMap<std::string, Animation*> animations_;
};

}  // namespace engine
