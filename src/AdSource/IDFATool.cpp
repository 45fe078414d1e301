/*
 * Hands out the advertising id from the store, at once if it is there; otherwise callers wait in a
 * list that a timer checks.
 */
#include "AdSource/IDFATool.h"

#include <utility>

#include "engine/scene/scheduler.h"
#include "sdk/core/Parts.h"

IDFATool* IDFATool::getInstance() {
    static auto* const only = new IDFATool;
    return only;
}

std::string IDFATool::getIDFAForUnity() const {
    return store().getText("adsource_idfa_real");
}

void IDFATool::getIdfa(const Callback& callback) {
    const std::string advertisingId = getIDFAForUnity();
    if (!advertisingId.empty()) return callback(advertisingId);
    waitingCallbacks.push_back(callback);
    // One timer serves all waiting callers.
    if (!engine::scheduler().isScheduled(&IDFATool::check, this)) {
        engine::scheduler().schedule(&IDFATool::check, this, 1, false);
    }
}

void IDFATool::check(float) {
    const std::string advertisingId = getIDFAForUnity();
    if (advertisingId.empty()) return;
    engine::scheduler().unscheduleAll(this);
    // The list is emptied before the calls, so each callback runs once and may itself use this
    // object.
    for (const Callback& callback : std::exchange(waitingCallbacks, {})) callback(advertisingId);
}
