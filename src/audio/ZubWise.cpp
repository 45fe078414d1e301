/*
 * Turns calls by name into work for the sound engine: finds the event in the bank descriptions,
 * has its bank loaded, and posts it on the listener or, for a node, through `emitters_`. `events_`
 * lists the events posted without a node until their end notices arrive on the main thread. That
 * list decides whether a post without `force` is suppressed and which playing ids `stop` and
 * `setParameterByEvent` reach. Problems are collected in `messages_`.
 */
#include "audio/ZubWise.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "soundengine/SoundEngine.h"

using engine::Director;
using engine::Scheduler;

// ---- Start and end

static ZubWise* instance = nullptr;

// The pointer is set only after the constructor returns, so nothing that the constructor calls may
// use `getInstance`: it would start a second service.
ZubWise* ZubWise::getInstance() {
    if (!instance) instance = new ZubWise;
    return instance;
}

bool ZubWise::isStarted() {
    return instance;
}

ZubWise::ZubWise() {
    initWwise();
    Director::getInstance()->getScheduler()->scheduleUpdate(this, Scheduler::firstUserPriority, false);
    readBankInfo();
    settings_.setup("_2021_02_27_ZubWise", false);
    // Must come before the two calls below. Each stores its setting by rewriting all values, so
    // stashed settings that had not been loaded would be lost.
    settings_.loadData();
    // Posts the event that matches the stored setting. Without a stored value, music and effects
    // are on.
    setBGMEnable(isBGMEnable());
    setSFXEnable(isSFXEnable());
}

// Ends the calls of `update` first, then drops waiting notices, which hold a pointer to this
// object. The banks are cleared while the engine still runs.
ZubWise::~ZubWise() {
    Director::getInstance()->getScheduler()->unscheduleUpdate(this);
    notices_.close();
    banks_.clear();
    terminateWwise();
}

ZWReturn ZubWise::clearAndReset() {
    instance = nullptr;
    delete this;
    return {};
}

// Adds the folder of the game's own banks first and the folders of updates last. The sound engine begins its
// search with the folder that was added last, so it finds the banks of updates first.
void ZubWise::initWwise() {
    QmtWwise& engine = *QmtWwise::GetInstance();
    const std::string own = getResourceDirFor_WwiseIO();
    engine.AddSearchPath(own);
    const std::vector<std::string> updates = getUpdateFolders();
    // With the updates {new, old}, the folders are added as own, old, new and searched as new,
    // old, own.
    std::for_each(updates.rbegin(), updates.rend(), [&](const auto& path) { engine.AddSearchPath(path); });
    engine.Initialize(own);
}

void ZubWise::terminateWwise() {
    QmtWwise::TerminateWwise();
}

void ZubWise::applicationDidEnterBackground() {
    settings_.saveData();
    SoundEngine::getInstance()->suspend();
}

void ZubWise::applicationWillEnterForeground() {
    SoundEngine::getInstance()->wakeUp();
}

void ZubWise::applicationWillTerminate() {
    // Closed before the engine stops, so that sounds cut off by the stop call no callbacks.
    notices_.close();
    terminateWwise();
}

void ZubWise::update(float /*seconds*/) {
    // Positions go first, so that the engine renders with those of this frame.
    emitters_.update();
    QmtWwise::GetInstance()->UpdateWwise();
}

// ---- Events

ZWReturn ZubWise::postEvent(const std::string& name, bool force, Callback end) {
    const ZWEventInfo* const event = findEvent(name);
    if (!event) {
        messages_.addError("Error:" + name + "(Event)不存在,请检查你调用的是否应当是 setState()/setSwitch()");
        return {};
    }
    banks_.cacheBank(event->bank);
    ZWReturn posted = postEvent(event->id, QmtWwise::listener, force, std::move(end));
    posted.found = true;
    if (posted.postMode == ZWReturn::Forced) {
        messages_.addWarning("Tip:" + name + "(Event)成功强制生效,但可能导致多个该事件叠加活动," +
                             std::to_string(event->id) + "(EventID)");
    } else if (posted.postMode == ZWReturn::Suppressed) {
        messages_.addWarning("Tip:" + name + "(Event)未生效,因为事件参数`ForcePostEvent`不允许叠加");
    }
    return posted;
}

ZWReturn ZubWise::postEvent(uint32_t eventId, uint64_t gameObject, bool force, Callback end) {
    ZWReturn posted;
    posted.eventId = eventId;
    // Tells what was asked for, not what came of it: a forced post is Forced even if the event was
    // not playing. Only `playingId` tells whether it started.
    posted.postMode = force ? ZWReturn::Forced : ZWReturn::Posted;
    if (!force && events_.isActive(eventId)) {
        posted.postMode = ZWReturn::Suppressed;
        return posted;
    }
    // Called when the event has ended. Removes the event from `events_`, then calls its callback, which may
    // post the event again.
    const auto notice = [this, carry = notices_.carrier()](uint32_t, const SoundEngine::EventInfo& info) {
        // `info` is copied, since the work runs after this call has returned.
        carry([this, info] { events_.removePlayInfoOfEvent(info.eventId, info.playingId)(); });
    };
    posted.playingId =
        SoundEngine::getInstance()->postEvent(eventId, gameObject, SoundEngine::endOfEvent, notice);
    // In time even for a very short sound, because the work that removes the entry runs later on
    // this same thread. If the event did not start, its callback is dropped here.
    if (posted.playingId) events_.addPlayInfoOfEvent(eventId, posted.playingId, std::move(end));
    return posted;
}

int ZubWise::post3DEvent(const std::string& name, engine::Node* node, Callback end) {
    if (const ZWEventInfo* const event = findEvent(name); event && node) {
        banks_.cacheBank(event->bank);
        emitters_.post(name, node, std::move(end));
    }
    return 1;
}

ZWReturn ZubWise::postEventByBnk(const std::string& bankFile, const std::string& name, Callback end) {
    ZWReturn posted;
    if (knowsBank(bankFile)) posted = postEvent(name, true, std::move(end));
    posted.messages = takeMessages();
    return posted;
}

ZWReturn ZubWise::postEventByBnk(const std::string& bankFile, const std::string& name,
                                 const std::vector<ZWLumoraParam>& params, bool force) {
    ZWReturn posted;
    if (knowsBank(bankFile)) {
        posted = postEvent(name, force, nullptr);
        for (const ZWLumoraParam& param : params) setParameterByEvent(name, param.name, param.value);
    }
    // Set last, because the result of `postEvent` replaces `posted` and the calls above may add
    // messages.
    posted.messages = takeMessages();
    return posted;
}

void ZubWise::stop(const std::string& name) {
    const ZWEventInfo* const event = findEvent(name);
    if (!event) return;
    // The ids stay in `events_` until their end notices arrive, so the event still counts as
    // active right after this call.
    for (const uint32_t id : events_.getPlayIDsByEvent(event->id))
        SoundEngine::getInstance()->stopPlaying(id);
}

void ZubWise::stop(const ZWReturn& posted, int fadeMs, ZWCurveType curve) {
    SoundEngine::getInstance()->stopPlaying(posted.playingId, fadeMs, static_cast<int>(curve));
}

void ZubWise::stopAllEvent() {
    SoundEngine::getInstance()->stopAll(QmtWwise::listener);
}

// ---- Switches and states

bool ZubWise::postEventBySwitch(const std::string& switchName, bool force, Callback end) {
    const auto choice = searchSwitch(switchName);
    if (switchName.empty() || !choice) return false;
    // Set before the post, so that the event starts with it, and on the listener, because
    // `postEvent` posts named events there.
    setSwitch(choice->group, switchName, QmtWwise::listener);
    postEvent(choice->owner, force, std::move(end));
    return true;
}

bool ZubWise::setSwitch(const std::string& switchName, bool force) {
    return postEventBySwitch(switchName, force, nullptr);
}

bool ZubWise::setSwitchBySerialNum(const std::string& prefix, long number) {
    // For "Level" and 3, this sets the switch "Level3".
    return setSwitch(prefix + std::to_string(number), true);
}

bool ZubWise::setSwitch(const std::string& group, const std::string& switchName, uint64_t gameObject) {
    SoundEngine::getInstance()->setSwitch(group, switchName, gameObject);
    return true;
}

// Sets the state and posts the event that it changes. Returns true even if no bank knows the state: only a
// message in `getMessages` tells of this.
bool ZubWise::postEventByState(const std::string& stateName, bool force, Callback end) {
    if (stateName.empty()) return false;
    const Choice choice = searchState(stateName).value_or(Choice());
    banks_.cacheBank(choice.bank);
    setState(choice.group, stateName);
    postEvent(choice.owner, force, std::move(end));
    return true;
}

bool ZubWise::setState(const std::string& group, const std::string& stateName) {
    SoundEngine::getInstance()->setState(group, stateName);
    return true;
}

// ---- Parameters

ZWReturn ZubWise::setParameter(const std::string& name, float value) {
    // Posts no event despite `postOwner`, since the event name is empty.
    return setParameter("", noPlayingId, name, value, true, false);
}

ZWReturn ZubWise::setParameterByEvent(const std::string& eventName, const std::string& name, float value) {
    const ZWEventInfo* const event = findEvent(eventName);
    if (!event) {
        messages_.addError("Error:" + eventName + "(Event)不存在");
        return {};
    }
    ZWReturn last;
    // The ids are a copy, so posts made inside the loop do not disturb it. If the event plays as 7
    // and 9 and the parameter changes it, both posts are suppressed, the value is set for 7 and
    // then for 9, and the result for 9 is returned.
    for (const uint32_t id : events_.getPlayIDsByEvent(event->id))
        last = setParameter(eventName, id, name, value, true, false);
    return last;
}

ZWReturn ZubWise::setParameter(const std::string& eventName, uint32_t playingId, const std::string& name,
                               float value, bool postOwner, bool force) {
    if (name.empty()) return {};
    ZWReturn posted;
    if (postOwner && !eventName.empty()) {
        // Several events may share the parameter. Posts `eventName` if it is one of them, otherwise the first
        // of them.
        const ZWEventInfo* const event = findEvent(eventName);
        const bool isOwner = event && event->parameters.contains(name);
        posted = postEvent(isOwner ? eventName : searchParameter(name), force, nullptr);
    }
    if (playingId == noPlayingId) {
        SoundEngine::getInstance()->setParameter(name, value, QmtWwise::listener);
    } else {
        SoundEngine::getInstance()->setParameterOfPlaying(name, value, playingId);
    }
    return posted;
}

// ---- The player's settings for music and effects

void ZubWise::setBGMEnable(bool on) {
    // Forced, so that it is posted even while an earlier post of the same event is still active.
    postEvent(on ? "unmuteBGM" : "muteBGM", true, nullptr);
    settings_.set(musicOn, on);
}

void ZubWise::setSFXEnable(bool on) {
    postEvent(on ? "unmuteSFX" : "muteSFX", true, nullptr);
    // Stored at once as 1 or 0, under a key separate from that of music.
    settings_.set(effectsOn, on);
}
