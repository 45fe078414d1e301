#pragma once

#include <random>
#include <set>
#include <span>
#include <utility>

#include "engine/sound/Playback.h"
#include "soundengine/Bank.h"
#include "soundengine/SoundEngine.h"

namespace soundengine {

struct Object {
    std::map<std::string, std::string> switches;  // the value of each group of switches
    std::map<std::string, float> parameters;
    engine::Vec3 position;
};

// An event that was posted with `SoundEngine::postEvent`.
struct Post {
    SoundEngine::EventInfo info;
    SoundEngine::EventCallback callback;
    std::shared_ptr<const Object> object;
    std::map<std::string, float> parameters = {};
    int sounds = 0;  // number of sounds that must end before the event ends
};

// Holds all sounds that play or will start later, and mixes them. Not safe from several threads: the caller
// must lock.
class Stage {
public:
    bool hasBank(uint32_t id) const;
    void addBank(std::shared_ptr<const Bank> bank);

    // Removes a bank, stops its sounds and returns it. Returns null if there is no such bank.
    std::shared_ptr<const Bank> removeBank(uint32_t id);

    bool hasEvent(uint32_t id) const;
    void begin(const std::shared_ptr<Post>& post);

    void stopPlaying(uint32_t playingId, float fadeMilliseconds);
    void stopAll(uint64_t object);
    void setParameterOfPlaying(const std::string& name, float value, uint32_t playingId);
    void setState(const std::string& group, const std::string& value) { states_[group] = value; }

    // Adds the next samples of all sounds to `mix`, which holds two samples for each frame: left and right.
    void mix(std::span<float> mix);

    // Returns the posted events that have ended since the last call.
    std::vector<std::shared_ptr<Post>> takeEnded() { return std::exchange(ended_, {}); }

private:
    // A sound that plays or will start later. Its times count in frames of the output.
    struct Voice {
        std::shared_ptr<Post> post;
        std::shared_ptr<const Bank> bank;
        const Sound* sound;
        engine::Playback playback;
        int64_t wait;
        bool waiting;        // true while the start of the sound is delayed
        double level = 1;    // factor of the loudness; sinks while the sound fades out
        double sinking = 0;  // how much `level` sinks in each frame
        // Whether the posted event lasts until this sound has ended. False for a sound that is stopped at
        // once: it only fades out for a moment so as not to click.
        bool counts = true;
        bool ended = false;
    };
    struct LaterAction {
        int64_t wait;  // frames of the output until the action is due
        const Action* action;
        std::shared_ptr<const Bank> bank;
        std::shared_ptr<const Post> post;
    };

    std::shared_ptr<const Bank> bankOf(uint32_t event) const;
    void play(const std::shared_ptr<const Bank>& bank, const Action& action,
              const std::shared_ptr<Post>& post);
    void carryOut(const LaterAction& later);
    void carryOutDue();

    const Sound* choose(const Bank& bank, const std::string& name, const Object& object);
    const std::string& pick(const Choice& choice, const Object& object);

    // Fades out and ends the voices for which `condition` is true.
    template <class Condition>
    void fadeOut(float milliseconds, Condition condition);
    void removeEnded();
    void release(const std::shared_ptr<Post>& post);

    void mixVoice(Voice& voice, std::span<float> mix) const;
    float valueOf(const std::string& parameter, const Voice& voice) const;

    std::vector<std::shared_ptr<const Bank>> banks_;
    std::map<std::string, std::string> states_;  // the value of each group of states
    std::set<std::string> mutedBuses_;
    std::map<const Choice*, size_t> lastPicks_;
    std::minstd_rand random_{std::random_device()()};
    std::vector<Voice> voices_;
    std::vector<LaterAction> later_;
    std::vector<std::shared_ptr<Post>> ended_;
};

}  // namespace soundengine
