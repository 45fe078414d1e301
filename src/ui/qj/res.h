#pragma once
// Fills the engine's caches before a screen needs them.

#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"

namespace engine {
class Animation;
}

namespace qj::res {

// Makes an animation of `count` frames. A frame's name is the pattern with the frame's number. The numbers go
// from `first` to `count` - 1, and then on from 0.
engine::Animation* createAnimation(const std::string& pattern, int count, int first, float delay,
                                   unsigned loops);
void cacheAnimationAni(const std::string& pattern, int count, int first, float delay, const std::string& name,
                       unsigned loops);

// Loads sprite sheets. They are named without ".plist", unless `withExtension` is set. The tag has no effect.
void cachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& tag);
void unCachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& tag);

// Loads pictures in the background and counts those that are done.
class CMultiTexturesLoader : public engine::Ref {
public:
    static CMultiTexturesLoader* create() { return engine::createObject<CMultiTexturesLoader>(); }

    void preloadMultiTexturesAsync(const std::vector<std::string>& names, engine::Handler<void()> done,
                                   const std::string& suffix);

private:
    int loaded = 0;
};

// Loads pictures in the background. Calls `done` when every picture is loaded or found missing. For an empty
// list, calls it at once.
void preloadMultiTexturesAsync(const std::vector<std::string>& names, engine::Handler<void()> done,
                               const std::string& suffix);

}  // namespace qj::res
