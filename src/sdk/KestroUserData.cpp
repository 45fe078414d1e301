/*
 * Reads the time of the first launch and the highest level from storage on the Java side, where 0
 * stands for nothing stored.
 */
#include "sdk/KestroUserData.h"

#include "engine/base/Clock.h"
#include "jni/Java.h"

using engine::Java;

namespace {

constexpr char phone[] = "common/platform";
constexpr char firstLaunch[] = "KestroFirstLaunchSec";
constexpr char highestLevel[] = "CurMaxLevel";

// A call that fails gives 0 as well.
int32_t stored(const char* key) {
    return Java::call<int32_t>(phone, "getIntForKey", key, int32_t{0}).value_or(0);
}

}  // namespace

int32_t KestroUserData::getFirstLaunchSec() {
    // The clock is read only while nothing is stored, so later calls return the same time.
    if (const int32_t known = stored(firstLaunch)) return known;
    const auto now = static_cast<int32_t>(engine::Clock::seconds());
    Java::call<void>(phone, "setIntForKey", firstLaunch, now);
    return now;
}

int32_t KestroUserData::getMaxLevel() {
    return stored(highestLevel);
}
