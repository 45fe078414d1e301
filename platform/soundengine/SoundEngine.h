#pragma once
// Plays the events of sound banks.

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"

// Calls come from the main thread. Callbacks run on one worker thread of the engine, never on the thread that
// mixes; after `stop` none comes any more. Posts, stops and settings take effect with the next `render`, in
// order.
class SoundEngine {
public:
    enum Result { Done = 1, Failed = 2 };

    static constexpr uint32_t endOfEvent = 1;         // flag of a post, and the kind of its notice
    static constexpr uint32_t firstPlayingId = 1000;  // smaller ones are the users' own marks

    struct EventInfo {
        void* cookie;
        uint64_t object;
        uint32_t playingId;
        uint32_t eventId;
    };
    using EventCallback = std::function<void(uint32_t kind, const EventInfo&)>;
    using BankCallback = std::function<void(uint32_t bankId, const void* memory, Result, void* cookie)>;

    static SoundEngine* getInstance();

    // Stopping forgets banks, objects, settings and base paths.
    Result start();
    void stop();
    bool isStarted() const;

    // Of an event, a bank without ".bnk", or any other name. Never 0.
    static uint32_t idOf(const std::string& name);

    // ---- Banks

    // Absolute, or relative to the package without "assets/"; the empty one is the package itself. Folders
    // added later are searched first.
    void addBasePath(const std::string& folder);

    // A loaded bank is left as it is. The forms with a callback answer through it, once, failures too, unless
    // the engine is not started: then they fail at once.
    Result loadBank(const std::string& file, uint32_t& bankId);
    Result loadBank(const std::string& file, BankCallback callback, void* cookie);

    // What still plays from the bank stops, with its end notices.
    Result unloadBank(const std::string& file);
    Result unloadBank(const std::string& file, BankCallback callback, void* cookie);

    // ---- Objects: what sounds belong to

    // Doing either twice is harmless. Sounds of an object that is unregistered go on.
    void registerObject(uint64_t object, const std::string& name = {});
    void unregisterObject(uint64_t object);

    // Accepted; object 1, the listener, hears every object.
    void addListener(uint64_t object, uint64_t listener);
    void removeListener(uint64_t object, uint64_t listener);

    // Design units from the centre of the screen, x to the right, y up. The directions change nothing.
    void setPosition(uint64_t object, engine::Vec3 front, engine::Vec3 top, engine::Vec3 position);

    // ---- Events

    // The playing id; 0 when no loaded bank has the event or the object is not registered. With the flag
    // `endOfEvent` the callback is called exactly once, after the last sound of the post.
    uint32_t postEvent(uint32_t eventId, uint64_t object, uint32_t flags = 0,
                       EventCallback callback = nullptr, void* cookie = nullptr);
    uint32_t postEvent(const std::string& event, uint64_t object, uint32_t flags = 0,
                       EventCallback callback = nullptr, void* cookie = nullptr);

    // Fades in a straight line, whatever the curve.
    void stopPlaying(uint32_t playingId, int fadeMilliseconds = 0, int curve = 4);
    void stopAll(uint64_t object);

    // The value of a playing id counts before that of its object, and that before the bank's.
    void setParameter(const std::string& name, float value, uint64_t object);
    void setParameterOfPlaying(const std::string& name, float value, uint32_t playingId);

    // For the choices of later posts. Empty names are ignored.
    void setSwitch(const std::string& group, const std::string& value, uint64_t object);
    void setState(const std::string& group, const std::string& value);

    // ---- Time

    // Once a frame.
    void render();

    // In between output and time stand still; ends wait.
    void suspend();
    void wakeUp();

private:
    struct State;

    SoundEngine();

    std::unique_ptr<State> state_;
};
