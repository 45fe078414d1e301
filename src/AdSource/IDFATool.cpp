#include "AdSource/IDFATool.h"

#include <utility>

#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace {

engine::Scheduler& scheduler() {
    return *engine::Director::getInstance()->getScheduler();
}

}  // namespace

IDFATool* IDFATool::getInstance() {
    static auto* const only = new IDFATool;
    return only;
}

std::string IDFATool::getIDFAForUnity() const {
    return engine::UserStore::getInstance()->getText("adsource_idfa_real");
}

void IDFATool::getIdfa(const Callback& callback) {
    const std::string advertisingId = getIDFAForUnity();
    if (!advertisingId.empty()) return callback(advertisingId);
    waitingCallbacks.push_back(callback);
    if (!scheduler().isScheduled(&IDFATool::check, this)) {
        scheduler().schedule(&IDFATool::check, this, 1, false);
    }
}

void IDFATool::check(float) {
    const std::string advertisingId = getIDFAForUnity();
    if (advertisingId.empty()) return;
    scheduler().unscheduleAll(this);
    for (const Callback& callback : std::exchange(waitingCallbacks, {})) callback(advertisingId);
}
