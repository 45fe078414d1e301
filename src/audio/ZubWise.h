#pragma once

#include <concepts>
#include <memory>
#include <optional>

#include "audio/BankCache.h"
#include "audio/EmitterCache.h"
#include "audio/EventCache.h"
#include "audio/JsonData.h"
#include "audio/QmtWwise.h"
#include "audio/ZWBankInfo.h"

struct ZWReturn {
    enum PostMode { NotPosted, Forced, Suppressed, Posted };

    bool found = false;  // whether a bank has an event of the requested name
    PostMode postMode = NotPosted;
    uint32_t eventId = 0;
    uint32_t playingId = 0;  // id of the playing event; 0 when the event did not start
    // Filled in only by functions that take a bank file. After all other functions, `ZubWise::getMessages`
    // has the messages.
    ZWMessages messages;
};

struct ZWLumoraParam {
    std::string name;
    float value = 0;
    float low = 0, high = 100;  // the lowest and the highest value that a designer can set
};

// The events of a bank, each with the parameters that change how it sounds.
struct ZWLumoraInfo {
    struct Event {
        std::string name;
        std::vector<ZWLumoraParam> params;
    };
    std::vector<Event> events;
    ZWMessages messages;
};

// How the volume changes during a fade. The sound engine only has linear fades.
enum class ZWCurveType { Linear = 4 };

// The game's sound service: plays the events of sound banks by their names. For the main thread only, on
// which it also calls its callbacks. Looks for a name in all banks, in alphabetical order. Loads a bank when
// the first of its events is posted. An event that is already playing is posted again only with `force`. No
// function throws: `ZWReturn` and `getMessages` tell what went wrong.
class ZubWise {
public:
    using Callback = engine::Handler<void()>;
    using BankCache = ::BankCache;
    using EventCache = ::EventCache;
    using EmitterCache = ::EmitterCache;

    // Passed to setParameter in place of a playing id, to change the parameter for all events that were not
    // posted on a node.
    static constexpr uint32_t noPlayingId = 14;

    // Returns the service. If there is none, makes one and starts it.
    static ZubWise* getInstance();
    static bool isStarted();  // whether there is a service

    // Ends the service and deletes this object. Callbacks that still wait are never called.
    ZWReturn clearAndReset();

    // initWwise and terminateWwise start and end only the sound engine, not this service. After a new start
    // the engine lacks its banks, and the service does not load them again, so their events stay silent. To
    // begin anew, call clearAndReset instead.
    void initWwise();
    void terminateWwise();

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationWillTerminate();

    // Moves sounds along with their nodes and drives the sound engine. The scheduler calls it once a frame.
    void update(float seconds);

    const ZWMessages& getMessages() const { return messages_; }

    // ---- Events. The callback `end` is called when the event has ended, but never if it has not started.

    ZWReturn postEvent(const std::string& name, bool force, Callback end);
    ZWReturn postEvent(uint32_t eventId, uint64_t gameObject, bool force, Callback end);

    // Plays the event at the place of the node on the screen. Always returns 1. Such an event cannot be
    // stopped, unless its bank is released, so it should not play without end.
    int post3DEvent(const std::string& name, engine::Node* node, Callback end);

    // Posts an event of a bank, which may be in any folder. An event that is already playing is posted again,
    // unless `force` is false.
    ZWReturn postEventByBnk(const std::string& bankFile, const std::string& name, Callback end);
    ZWReturn postEventByBnk(const std::string& bankFile, const std::string& name,
                            const std::vector<ZWLumoraParam>& params, bool force);

    void stop(const std::string& name);
    void stop(const ZWReturn& posted, int fadeMs = 0, ZWCurveType curve = ZWCurveType::Linear);

    // Stops all events except those that were posted on a node.
    void stopAllEvent();

    // ---- Switches and states

    // Sets the switch and posts the event that it changes. Returns false when no bank knows the switch.
    bool postEventBySwitch(const std::string& switchName, bool force, Callback end);
    bool setSwitch(const std::string& switchName, bool force);
    bool setSwitchBySerialNum(const std::string& prefix, long number);
    // Sets the state and posts the event that it changes. Returns false only when the name is empty.
    bool postEventByState(const std::string& stateName, bool force, Callback end);
    // Like postEventByState, without a callback. `force` must be a real bool: otherwise calls with two texts,
    // which are meant for the other setState, would end up here.
    bool setState(const std::string& stateName, std::same_as<bool> auto force) {
        return postEventByState(stateName, force, nullptr);
    }

    // Sets a switch or a state of this group. Posts no event, unlike the functions of the same name without
    // `group`.
    bool setSwitch(const std::string& group, const std::string& switchName, uint64_t gameObject);
    bool setState(const std::string& group, const std::string& stateName);

    // ---- Parameters

    ZWReturn setParameter(const std::string& name, float value);
    ZWReturn setParameterByEvent(const std::string& eventName, const std::string& name, float value);

    // Sets the parameter for one playing id, or with `noPlayingId` for all events that were not posted on a
    // node. With `postOwner` and an `eventName`, also posts an event: the named one if the parameter changes
    // it, otherwise the first event that the parameter changes.
    ZWReturn setParameter(const std::string& eventName, uint32_t playingId, const std::string& name,
                          float value, bool postOwner, bool force);

    // ---- The player's settings for music and effects, which are stored

    void setBGMEnable(bool on);
    void setSFXEnable(bool on);
    bool isBGMEnable() const { return settings_.get(musicOn, 1) != 0; }
    bool isSFXEnable() const { return settings_.get(effectsOn, 1) != 0; }
    void setBGMStatus(bool on) { setBGMEnable(on); }
    void setSFXStatus(bool on) { setSFXEnable(on); }

    // stashBGMStatus stores whether music is on now, and applyStashedBGMStatus restores that. The functions
    // with SFX do the same for effects.
    void stashBGMStatus() { settings_.set(stashedMusicOn, isBGMEnable()); }
    void stashSFXStatus() { settings_.set(stashedEffectsOn, isSFXEnable()); }
    void applyStashedBGMStatus() { setBGMEnable(settings_.get(stashedMusicOn, 1) != 0); }
    void applyStashedSFXStatus() { setSFXEnable(settings_.get(stashedEffectsOn, 1) != 0); }

    // ---- Banks

    int retainBank(const std::string& bank, Callback loaded) { return banks_.retainBank(bank, loaded); }
    int releaseBank(const std::string& bank, Callback unloaded) { return banks_.releaseBank(bank, unloaded); }
    void loadBank(const std::string& bank) { banks_.loadBank(bank); }

    std::vector<std::string> getAllBanksName();
    void readBankInfo();

    // Reads the description of a bank. Returns null for "Init", which belongs to the sound engine.
    std::shared_ptr<const ZWBankInfo> readOneBank(const std::string& bank);
    ZWLumoraInfo getEventsByBnk(const std::string& bankFile);

    const ZWEventInfo* searchEventByID(uint32_t id) const;

    // Where a switch or state belongs: its group, the first event that the group changes, and its bank.
    // `owner` is empty when no such event is known.
    struct Choice {
        std::string group, owner, bank;
    };
    std::optional<Choice> searchSwitch(const std::string& name) const;
    std::optional<Choice> searchState(const std::string& name) const;

    // Returns the first event that the parameter changes, or an empty text.
    std::string searchParameter(const std::string& name) const;

    // Returns the folder that holds the bank's file. getDirForEngineIO gives the path for the game engine.
    // getDirForWwiseIO gives the path for the sound engine, without "assets/" in front.
    static std::string getDirForEngineIO(const std::string& bankFile);
    static std::string getDirForWwiseIO(const std::string& bankFile);

    // Returns the folder of the game's own banks. getResourceDirFor_EngineIO_In_MAC_IOS gives the path for
    // the game engine. getResourceDirFor_WwiseIO gives the path for the sound engine, without "assets/" in
    // front.
    std::string getResourceDirFor_EngineIO_In_MAC_IOS();
    std::string getResourceDirFor_WwiseIO();

    // Returns the folders outside the package, which may hold banks that updates have brought. The folder
    // with the newest banks comes first.
    static std::vector<std::string> getUpdateFolders();

    // Adds the folder of the bank's file to those in which the game engine and the sound engine look for
    // files.
    void addSearchPath(const std::string& bankFile);

private:
    // The keys under which `settings_` stores whether music and effects are on.
    enum { effectsOn = 1, musicOn, stashedEffectsOn, stashedMusicOn };

    ZubWise();
    ~ZubWise();

    const ZWEventInfo* findEvent(const std::string& name) const;
    bool knowsBank(const std::string& bankFile);
    ZWMessages takeMessages();

    ZWMessages messages_;
    Notices notices_;
    BankCache banks_{notices_, messages_};
    EventCache events_;
    EmitterCache emitters_{notices_};
    std::map<std::string, std::shared_ptr<const ZWBankInfo>> catalogue_;
    zw::JsonData settings_;
    std::string engineFolder_, soundEngineFolder_;
};

inline ZubWise* _zubwise() {
    return ZubWise::getInstance();
}
