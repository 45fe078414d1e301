#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"

// Plays the events of sound banks. Call it on the main thread only. Callbacks come on a worker thread of the
// engine; after `stop` no more come. What is posted, stopped or set takes effect at the next `render`, in the
// order of the calls.
class SoundEngine {
public:
    enum Result { Done = 1, Failed = 2 };

    // Flag for `postEvent` that asks for a callback at the end of the event. The callback gets this number as
    // its `kind`.
    static constexpr uint32_t endOfEvent = 1;
    // The first playing id that `postEvent` returns; each later one is larger. Callers may use smaller
    // numbers for ids of their own.
    static constexpr uint32_t firstPlayingId = 1000;

    struct EventInfo {
        void* cookie;
        uint64_t object;
        uint32_t playingId;
        uint32_t eventId;
    };
    using EventCallback = std::function<void(uint32_t kind, const EventInfo&)>;
    using BankCallback = std::function<void(uint32_t bankId, const void* memory, Result, void* cookie)>;

    static SoundEngine* getInstance();

    Result start();  // starts the engine; returns Failed if the sound output cannot be opened
    // Ends all sounds, and forgets banks, objects, settings and base paths.
    void stop();
    bool isStarted() const;

    // Returns the id of an event, of a bank (its name without ".bnk") or of any other name. Never 0.
    static uint32_t idOf(const std::string& name);

    // ---- Banks

    // Adds a folder in which banks are looked for. A relative path counts from the package's folder "assets".
    // The folder that was added last is searched first.
    void addBasePath(const std::string& folder);

    // Loads a bank on the calling thread and sets `bankId`. A bank that is loaded already is left as it is.
    Result loadBank(const std::string& file, uint32_t& bankId);
    // Loads a bank on the worker thread. The callback is called once and tells the result. If the engine is
    // not started, returns Failed and does not call back.
    Result loadBank(const std::string& file, BankCallback callback, void* cookie);

    // Removes a bank and stops its sounds. The events that played these sounds end, with their usual
    // callbacks.
    Result unloadBank(const std::string& file);
    // Removes a bank on the worker thread. The callback is called once and tells the result. If the engine is
    // not started, returns Failed and does not call back.
    Result unloadBank(const std::string& file, BankCallback callback, void* cookie);

    // ---- Objects. Every event is posted on an object, to which its sounds then belong.

    // Makes an object known to the engine. Events can be posted only on known objects.
    void registerObject(uint64_t object, const std::string& name = {});
    // Forgets an object. Sounds that already play on the object go on.
    void unregisterObject(uint64_t object);

    // addListener and removeListener do nothing: all objects are heard from the centre of the screen.
    void addListener(uint64_t object, uint64_t listener);
    void removeListener(uint64_t object, uint64_t listener);

    // Places an object. `position` is in design units from the centre of the screen, x to the right and y up.
    // `front` and `top` change nothing.
    void setPosition(uint64_t object, engine::Vec3 front, engine::Vec3 top, engine::Vec3 position);

    // ---- Events

    // Plays an event on an object. Returns the playing id, or 0 if no loaded bank has the event or the object
    // is not registered. With the flag `endOfEvent`, the callback is called once, after the last sound of the
    // event. Without this flag the callback is never called.
    uint32_t postEvent(uint32_t eventId, uint64_t object, uint32_t flags = 0,
                       EventCallback callback = nullptr, void* cookie = nullptr);
    uint32_t postEvent(const std::string& event, uint64_t object, uint32_t flags = 0,
                       EventCallback callback = nullptr, void* cookie = nullptr);

    // Stops the sounds of a posted event. They fade out evenly; `curve` changes nothing.
    void stopPlaying(uint32_t playingId, int fadeMilliseconds = 0, int curve = 4);
    void stopAll(uint64_t object);

    // Sets a parameter for all sounds of an object. This value replaces the default value that the bank has.
    void setParameter(const std::string& name, float value, uint64_t object);
    // Sets a parameter for the sounds of one posted event. For these sounds, the value replaces that of the
    // object.
    void setParameterOfPlaying(const std::string& name, float value, uint32_t playingId);

    // Sets a switch, which may change what later events on this object play. If `group` or `value` is empty,
    // does nothing.
    void setSwitch(const std::string& group, const std::string& value, uint64_t object);
    // Sets a state, which may change what later events on any object play. If `group` or `value` is empty,
    // does nothing.
    void setState(const std::string& group, const std::string& value);

    // ---- Time

    // Carries out what was posted, stopped or set since the last `render`. Call it once in each frame.
    void render();

    // Silences the engine until `wakeUp`. Meanwhile its time stands still, and no end of an event is
    // reported.
    void suspend();
    void wakeUp();

private:
    struct State;

    SoundEngine();

    std::unique_ptr<State> state_;
};
