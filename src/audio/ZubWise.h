#pragma once
// The game's sound service: plays the events of sound banks by their names.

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

    bool found = false;  // some bank has an event of that name
    PostMode postMode = NotPosted;
    uint32_t eventId = 0;
    uint32_t playingId = 0;  // 0 when nothing plays
    ZWMessages messages;     // of operations with a bank file only; others leave theirs with the service
};

struct ZWLumoraParam {
    std::string name;
    float value = 0;
    float low = 0, high = 100;  // for people who set the value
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

// How a fade goes. The sound engine knows straight lines only.
enum class ZWCurveType { Linear = 4 };

// For the main thread, which also gets all callbacks. Names are looked for in all banks, in order of their
// names, and a bank is loaded when the first of its events is posted. An event that plays is posted again
// only by force. Nothing fails loudly: see `ZWReturn` and `getMessages`.
class ZubWise {
public:
    using Callback = engine::Handler<void()>;
    using BankCache = ::BankCache;
    using EventCache = ::EventCache;
    using EmitterCache = ::EmitterCache;

    // Stands for "no playing id".
    static constexpr uint32_t noPlayingId = 14;

    // Starts the service when it does not run.
    static ZubWise* getInstance();

    // Ends the service. Callbacks that wait are not called.
    ZWReturn clearAndReset();

    void initWwise();
    void terminateWwise();

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationWillTerminate();

    // Once a frame.
    void update(float seconds);

    const ZWMessages& getMessages() const { return messages_; }

    // ---- Events

    ZWReturn postEvent(const std::string& name, bool force, Callback end);
    ZWReturn postEvent(uint32_t eventId, uint64_t gameObject, bool force, Callback end);

    // Always 1.
    int post3DEvent(const std::string& name, engine::Node* node, Callback end);

    // Here the bank may lie anywhere. The first form posts by force.
    ZWReturn postEventByBnk(const std::string& bankFile, const std::string& name, Callback end);
    ZWReturn postEventByBnk(const std::string& bankFile, const std::string& name,
                            const std::vector<ZWLumoraParam>& params, bool force);

    void stop(const std::string& name);
    void stop(const ZWReturn& posted, int fadeMs = 0, ZWCurveType curve = ZWCurveType::Linear);

    // But for those of nodes.
    void stopAllEvent();

    // ---- Switches and states: set one, and play the event that it changes. False when there is none.

    bool postEventBySwitch(const std::string& switchName, bool force, Callback end);
    bool setSwitch(const std::string& switchName, bool force);
    bool setSwitchBySerialNum(const std::string& prefix, long number);
    bool postEventByState(const std::string& stateName, bool force, Callback end);
    // A pointer would pass for a bool, and two texts for this form.
    bool setState(const std::string& stateName, std::same_as<bool> auto force) {
        return postEventByState(stateName, force, nullptr);
    }

    // These play nothing.
    bool setSwitch(const std::string& group, const std::string& switchName, uint64_t gameObject);
    bool setState(const std::string& group, const std::string& stateName);

    // ---- Parameters

    ZWReturn setParameter(const std::string& name, float value);
    ZWReturn setParameterByEvent(const std::string& eventName, const std::string& name, float value);

    // With an event's name and `postOwner` also posts the event that the parameter changes.
    ZWReturn setParameter(const std::string& eventName, uint32_t playingId, const std::string& name,
                          float value, bool postOwner, bool force);

    // ---- The player's switches for music and effects. They survive the program.

    void setBGMEnable(bool on);
    void setSFXEnable(bool on);
    bool isBGMEnable() const { return settings_.get(musicOn, 1) != 0; }
    bool isSFXEnable() const { return settings_.get(effectsOn, 1) != 0; }
    void setBGMStatus(bool on) { setBGMEnable(on); }
    void setSFXStatus(bool on) { setSFXEnable(on); }

    // Keeps a switch as it is now, to come back to it.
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

    // None for "Init", which belongs to the sound engine.
    std::shared_ptr<const ZWBankInfo> readOneBank(const std::string& bank);
    ZWLumoraInfo getEventsByBnk(const std::string& bankFile);

    const ZWEventInfo* searchEventByID(uint32_t id) const;

    // A switch or state, with the event that it changes; empty when nothing is known to.
    struct Choice {
        std::string group, owner, bank;
    };
    std::optional<Choice> searchSwitch(const std::string& name) const;
    std::optional<Choice> searchState(const std::string& name) const;

    // The first event that the parameter changes, or none.
    std::string searchParameter(const std::string& name) const;

    // Where a bank lies, as the engine and as the sound engine name it.
    static std::string getDirForEngineIO(const std::string& bankFile);
    static std::string getDirForWwiseIO(const std::string& bankFile);

    // The same of the game's own banks.
    std::string getResourceDirFor_EngineIO_In_MAC_IOS();
    std::string getResourceDirFor_WwiseIO();

    // Folders outside the package, which may have banks too. The first has the newest.
    static std::vector<std::string> getUpdateFolders();

    // Makes the bank's folder known to both.
    void addSearchPath(const std::string& bankFile);

private:
    // Keys of the settings.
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
