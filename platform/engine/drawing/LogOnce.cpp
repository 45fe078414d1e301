#include "engine/drawing/LogOnce.h"

#include <mutex>
#include <unordered_set>

#include "engine/services/Log.h"

namespace engine {

void logOnce(const std::string& text) {
    static std::mutex mutex;

    // Never destroyed, because static destructors may log.
    static auto* const logged = new std::unordered_set<std::string>;
    {
        const std::lock_guard lock(mutex);
        if (!logged->insert(text).second) return;
    }
    log("%s", text.c_str());
}

}  // namespace engine
