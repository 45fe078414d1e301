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

// `count` frames, named by the number in the pattern, from `first` on and round to 0.
engine::Animation* createAnimation(const std::string& pattern, int count, int first, float delay,
                                   unsigned loops);
void cacheAnimationAni(const std::string& pattern, int count, int first, float delay, const std::string& name,
                       unsigned loops);

// Sheets by their names without ".plist", unless `withExtension`. The tag only names the call.
void cachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& tag);
void unCachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& tag);

// Counts the pictures that are loaded in the background.
class CMultiTexturesLoader : public engine::Ref {
public:
    static CMultiTexturesLoader* create() { return engine::createObject<CMultiTexturesLoader>(); }
    bool init() { return true; }

    void preloadMultiTexturesAsync(const std::vector<std::string>& names, engine::Handler<void()> done,
                                   const std::string& suffix);

private:
    int loaded = 0;
};

// Calls `done` once all have ended, missing ones too; at once for an empty list.
void preloadMultiTexturesAsync(const std::vector<std::string>& names, engine::Handler<void()> done,
                               const std::string& suffix);

}  // namespace qj::res
