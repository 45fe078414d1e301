/*
 * Holds one configured event from its creation to its repeated sends. `create` claims the event's
 * number, and `init` loads the sent count, tests the gate and reads the settings. After that a
 * caller asks `checkEventSend` and, if the event is due, calls `sendMsgToPlatform`, which sends,
 * records the send and may swap in changed settings. The sent count is stored under the event's
 * name and the time of the last send under its number, so both outlast a restart.
 */
#include "sdk/ads/event/AdWorthEvent.h"

#include <map>
#include <utility>

#include "_Lib/StoredNumbers.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace ad::event {

namespace {

const std::map<std::string, AWESendingTime> sendingTimeNames = {
    {"update", AWESendingTime::update},       {"dayFirstLogin", AWESendingTime::dayFirstLogin},
    {"gameStart", AWESendingTime::gameStart}, {"interShow", AWESendingTime::interShow},
    {"adShow", AWESendingTime::adShow},       {"interShouldShow", AWESendingTime::interShouldShow}};

AWECombinedCondition* readConditions(const Members& members, const std::string& name) {
    return AWECombinedCondition::create("and", membersOf(members, name));
}

}  // namespace

AdWorthEvent* AdWorthEvent::create(const Members& members, int number) {
    if (_checkKeyisExist(kEventNumSet, number)) return nullptr;
    return engine::createObject<AdWorthEvent>(members, number);
}

bool AdWorthEvent::init(const Members& members, int eventNumber) {
    number = eventNumber;
    eventName = _initString("eventName", std::to_string(number), members, false);
    // Loaded before the first condition is evaluated, because "init" and "trigger" are handed this
    // event and can ask it for its count.
    sentCount = storedCount(store().getInt(eventName));
    if (!isGateOpen(members)) return false;

    // The change goes first so that its settings win. The three steps below fill in only what it
    // has left open.
    _checkEventChange(members);
    if (!condition) _initConditon(members);
    if (!sendPlatform) _initSendPlatform(members);
    if (sendingTimes.empty()) _setSendingTime(members);
    lastSendTime = platform().getIntForKey(getLastSendTimeStampKey(), 0);
    minInterval = _initInt("minContinuousSendingInterval", 0, members, false);
    return true;
}

bool AdWorthEvent::isGateOpen(const Members& members) const {
    return !members.contains("init") || readConditions(members, "init")->getResult(*this);
}

void AdWorthEvent::_checkEventChange(const Members& members) {
    if (!members.contains("changed") || !members.contains("trigger")) return;
    trigger = readConditions(members, "trigger");
    // A trigger that already holds at the start applies the change at once. Otherwise the change
    // is kept, and `_updateEvent` tests the trigger again after each send.
    if (trigger->getResult(*this)) {
        applyChange(membersOf(members, "changed"));
    } else {
        pendingChange = membersOf(members, "changed");
    }
}

void AdWorthEvent::applyChange(const Members& change) {
    if (change.contains("condition")) condition = readConditions(change, "condition");
    if (change.contains("sendPlatform")) {
        sendPlatform = AWESendPlatform::create(membersOf(change, "sendPlatform"));
    }
    _setSendingTime(change);
    // Without a trigger `_updateEvent` stops early, so a change is applied at most once.
    trigger.reset();
}

void AdWorthEvent::_initConditon(const Members& members) {
    QXASSERT(members.contains("condition"), "【AWE】没有条件！");
    if (members.contains("condition")) condition = readConditions(members, "condition");
}

void AdWorthEvent::_initSendPlatform(const Members& members) {
    QXASSERT(members.contains("sendPlatform"), "【AWE】没有发送平台！");
    if (!members.contains("sendPlatform")) return;
    const Members& platforms = membersOf(members, "sendPlatform");
    sendPlatform = AWESendPlatform::create(platforms);
    for (const auto& [name, settings] : platforms) sendPlatformNames.insert(name);
}

// A list replaces the present moments, but a missing list adds `update` to them. For a change
// without "sendingTime" this means that the earlier moments stay. Unknown names are skipped
// without notice.
void AdWorthEvent::_setSendingTime(const Members& members) {
    const auto names = members.find("sendingTime");
    if (names == members.end()) {
        sendingTimes.insert(AWESendingTime::update);
        return;
    }
    sendingTimes.clear();
    for (const json11::Json& name : names->second.array_items()) {
        const auto time = sendingTimeNames.find(name.string_value());
        if (time != sendingTimeNames.end()) sendingTimes.insert(time->second);
    }
}

bool AdWorthEvent::checkEventSend(bool ignoreInterval) {
    // With `minInterval` 60, an event that was sent 45 seconds ago is refused here, before its
    // condition is evaluated.
    if (!ignoreInterval && timeFrom(lastSendTime) < minInterval) return false;
    if (!condition || isBeingChecked) return false;
    isBeingChecked = true;
    const bool isDue = condition->getResult(*this);
    isBeingChecked = false;
    return isDue;
}

void AdWorthEvent::sendMsgToPlatform() {
    // Without platforms nothing is sent, and the count and the time of the last send stay as they
    // are.
    if (!sendPlatform) return;
    sendPlatform->sendMsgToPlatform();
    _updateEvent();
}

void AdWorthEvent::_updateEvent() {
    // The count and the time are updated before the trigger is tested, so a trigger that asks for
    // one send can hold right after the first.
    _updateEventStatus();
    _updateLastSendTimeStamp();
    if (!trigger || pendingChange.empty() || !trigger->getResult(*this)) return;
    // Empties `pendingChange` while handing it over. The old `sendPlatform` can be replaced here
    // because its own send has already returned.
    applyChange(std::exchange(pendingChange, {}));
    // Reading the change may have named new counter keys, so the named keys are initialised again.
    AdWorthEventUtils::initNamedKeys();
}

void AdWorthEvent::_updateEventStatus() {
    // An event with an empty name has no key to store its count under, so its sends are not
    // counted.
    if (!eventName.empty()) store().setInt(eventName, ++sentCount);
}

std::string AdWorthEvent::getLastSendTimeStampKey() const {
    return "qx_awe_lastsendtime_" + std::to_string(number);
}

void AdWorthEvent::_updateLastSendTimeStamp() {
    lastSendTime = getTime();
    platform().setIntForKey(getLastSendTimeStampKey(), lastSendTime);
}

}  // namespace ad::event
