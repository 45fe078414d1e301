/*
 * Turns posted events into voices and mixes these into the output. `begin` carries out an event's
 * actions: those that play add voices, the others act at once or wait in `later_`. `mix` counts
 * the delays down in frames, carries out what is due, lets each voice add its samples and removes
 * those that have ended. Each post counts its sounds, and when the count reaches 0, `release` puts
 * it into `ended_` for the caller to fetch. Voices and delayed actions share ownership of their
 * bank, since they point into it.
 */
#include "soundengine/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/SoundOutput.h"

namespace soundengine {
namespace {

// Keeps choices that lead back to themselves from looping forever.
constexpr int deepestChoice = 8;
constexpr double shortestFade = 441;  // how long a fade-out takes at least: 10 ms, in frames of the output

// Limits for volume and pitch. Without them a mistake in a curve could hurt the ears or rush through a sound.
constexpr float loudest = 24;       // highest volume, in dB
// 48 semitones are four octaves, so the speed stays between 1/16 and 16.
constexpr float highestPitch = 48;  // in semitones; the lowest pitch is -48

int64_t framesOf(double seconds) {
    return std::llround(seconds * engine::SoundOutput::framesPerSecond);
}

}  // namespace

// ---- Banks

bool Stage::hasBank(uint32_t id) const {
    return std::any_of(banks_.begin(), banks_.end(), [id](const auto& bank) { return bank->id == id; });
}

void Stage::addBank(std::shared_ptr<const Bank> bank) {
    banks_.push_back(std::move(bank));
}

std::shared_ptr<const Bank> Stage::removeBank(uint32_t id) {
    const auto found =
        std::find_if(banks_.begin(), banks_.end(), [id](const auto& bank) { return bank->id == id; });
    if (found == banks_.end()) return nullptr;
    // Keeps the bank alive past the erase, which makes `found` invalid.
    const auto bank = *found;
    banks_.erase(found);
    // The events end at once, but voices that have begun go on through the shortest fade and hold
    // the bank until then.
    fadeOut(0, [&](const Voice& voice) { return voice.bank == bank; });
    // The picks are stored by address. A bank loaded later could have a choice at the same address
    // and would take over the old pick.
    for (const auto& [name, choice] : bank->description.choices) lastPicks_.erase(&choice);
    return bank;
}

std::shared_ptr<const Bank> Stage::bankOf(uint32_t event) const {
    // If several banks have the event, the one that was added first wins.
    const auto found = std::find_if(banks_.begin(), banks_.end(),
                                    [event](const auto& bank) { return bank->events.contains(event); });
    return found == banks_.end() ? nullptr : *found;
}

// ---- Events

bool Stage::hasEvent(uint32_t id) const {
    return bankOf(id) != nullptr;
}

void Stage::begin(const std::shared_ptr<Post>& post) {
    post->sounds = 1;  // keeps the post from ending before this function has added all its sounds
    // The bank may have been removed since the event was posted. The post then goes straight to
    // `release` and ends.
    if (const auto bank = bankOf(post->info.eventId)) {
        const std::string& event = bank->events.at(post->info.eventId);
        for (const Action& action : bank->description.events.at(event)) {
            const LaterAction later{framesOf(action.after), &action, bank, post};
            // A delayed sound is chosen now, by the present switches and states, and its voice
            // does the waiting.
            if (action.what == Action::Play) {
                play(bank, action, post);
            } else if (later.wait > 0) {
                later_.push_back(later);
            } else {
                // Acting at once keeps the order within the event: a stop does not touch sounds
                // that later actions of the event start.
                carryOut(later);
            }
        }
    }
    release(post);
}

void Stage::play(const std::shared_ptr<const Bank>& bank, const Action& action,
                 const std::shared_ptr<Post>& post) {
    const Sound* const sound = choose(*bank, action.target, *post->object);
    if (!sound) return;
    // Matched by one `release` when the voice ends. With two sounds the count goes from 1 to 3,
    // `begin` takes it back to 2, and the last voice to end brings it to 0.
    ++post->sounds;
    const int64_t wait = framesOf(action.after);
    voices_.push_back({post, bank, sound, engine::Playback(sound->content, sound->loops), wait, wait > 0});
}

void Stage::carryOut(const LaterAction& later) {
    const Action& action = *later.action;
    if (action.what == Action::Mute) {
        // Holds for all objects and banks. Mutes are not counted: one unmute lifts several.
        mutedBuses_.insert(action.target);
    } else if (action.what == Action::Unmute) {
        mutedBuses_.erase(action.target);
    } else {
        // Stops the sound that the action names, but only on the event's own object. If the event itself is
        // to start this sound later, that start still takes place.
        const auto sound = later.bank->description.sounds.find(action.target);
        // Comparing addresses limits the stop to this bank's sound. A target that names a choice
        // stops nothing, as it is not among the sounds.
        fadeOut(action.fade, [&](const Voice& voice) {
            return sound != later.bank->description.sounds.end() && voice.sound == &sound->second &&
                   voice.post->info.object == later.post->info.object &&
                   !(voice.waiting && voice.post == later.post);
        });
    }
}

void Stage::carryOutDue() {
    const auto isDue = [](const LaterAction& later) { return later.wait <= 0; };
    // Goes in the order in which the actions were added. `carryOut` must not change `later_`
    // during this loop, so the erasing comes afterwards.
    for (const LaterAction& later : later_) {
        if (isDue(later)) carryOut(later);
    }
    std::erase_if(later_, isDue);
}

// ---- Choices

// Returns the sound of this name or, if a choice has this name, the sound that is chosen. Returns null if
// there is no such sound, or if choices lead to further choices too many times.
const Sound* Stage::choose(const Bank& bank, const std::string& name, const Object& object) {
    const std::string* target = &name;
    // The name may pass through up to eight choices; a ninth gives null. `target` points into the
    // bank or to the caller's name, so nothing is copied.
    for (int depth = 0; depth <= deepestChoice; ++depth) {
        const auto sound = bank.description.sounds.find(*target);
        if (sound != bank.description.sounds.end()) return &sound->second;
        const auto choice = bank.description.choices.find(*target);
        if (choice == bank.description.choices.end()) return nullptr;
        target = &pick(choice->second, object);
    }
    return nullptr;
}

const std::string& Stage::pick(const Choice& choice, const Object& object) {
    // A group without a value, or a value that the choice does not list, leads to `otherwise`.
    if (choice.by == Choice::Switch || choice.by == Choice::State) {
        const auto& values = choice.by == Choice::Switch ? object.switches : states_;
        const auto value = values.find(choice.group);
        const auto member = value == values.end() ? choice.when.end() : choice.when.find(value->second);
        return member == choice.when.end() ? choice.otherwise : member->second;
    }
    const size_t count = choice.members.size();
    // Without members, the remainders below would divide by zero.
    if (count == 0) return choice.otherwise;
    const bool inOrder = choice.by == Choice::InOrder;
    // The first pick is member 0 in order, or any member at random. The pick is remembered for
    // each choice, not for each object, so all objects share the sequence.
    const auto [last, isFirst] = lastPicks_.try_emplace(&choice, inOrder ? 0 : random_() % count);
    // A random choice goes on by 1 to `count` - 1 members, so that no member is picked twice in a row.
    if (!isFirst && count > 1) last->second += inOrder ? 1 : 1 + random_() % (count - 1);
    // With 4 members, going in order from 3 gives 4 and wraps to 0. At random from 2, the steps 1
    // to 3 give 3, 0 or 1, but never 2.
    last->second %= count;
    return choice.members[last->second];
}

// ---- The end of sounds and events

template <class Condition>
void Stage::fadeOut(float milliseconds, Condition condition) {
    const auto frames = static_cast<double>(framesOf(milliseconds / 1000.0));
    for (Voice& voice : voices_) {
        if (!condition(voice)) continue;
        // Without a fade the event need not wait for the voice. The exchange makes sure that the
        // voice releases its post only once, even if it is stopped again.
        if (frames < 1 && std::exchange(voice.counts, false)) release(voice.post);
        // A voice that has not sounded yet cannot click, so it needs no short fade.
        voice.ended = voice.waiting || (frames < 1 && !voice.playback.hasBegun());
        // A second stop can speed up a fade but not slow it down. At level 1, a stop without a
        // fade sinks by 1/441 in each frame.
        voice.sinking = std::max(voice.sinking, voice.level / std::max(frames, shortestFade));
    }
    removeEnded();
}

void Stage::stopPlaying(uint32_t playingId, float fadeMilliseconds) {
    fadeOut(fadeMilliseconds, [&](const Voice& voice) { return voice.post->info.playingId == playingId; });
}

void Stage::stopAll(uint64_t object) {
    fadeOut(0, [&](const Voice& voice) { return voice.post->info.object == object; });
}

void Stage::removeEnded() {
    for (const Voice& voice : voices_) {
        // Voices that were stopped at once have released their post in `fadeOut` already.
        if (voice.ended && voice.counts) release(voice.post);
    }
    std::erase_if(voices_, [](const Voice& voice) { return voice.ended; });
}

void Stage::release(const std::shared_ptr<Post>& post) {
    if (--post->sounds == 0) ended_.push_back(post);
}

// ---- Mixing

void Stage::setParameterOfPlaying(const std::string& name, float value, uint32_t playingId) {
    // Sounds of the event that still wait are voices too and get the value. An event without
    // voices is left alone.
    for (const Voice& voice : voices_) {
        if (voice.post->info.playingId == playingId) voice.post->parameters[name] = value;
    }
}

float Stage::valueOf(const std::string& parameter, const Voice& voice) const {
    // The first level that has the parameter wins: the posted event, then the object, then the
    // bank's default.
    const std::map<std::string, float>* const levels[] = {
        &voice.post->parameters, &voice.post->object->parameters, &voice.bank->description.parameters};
    for (const auto* values : levels) {
        const auto value = values->find(parameter);
        if (value != values->end()) return value->second;
    }
    return 0;
}

// Mixes in pieces: each piece ends where the next delayed action is due.
void Stage::mix(std::span<float> mix) {
    while (!mix.empty()) {
        // Leaves only delays of at least one frame, so each round moves on. `mix` must hold whole
        // frames: a single sample left over would make a piece of 0 frames, and the loop would not
        // end.
        carryOutDue();
        auto frames = static_cast<int64_t>(mix.size() / 2);
        for (const LaterAction& later : later_) frames = std::min(frames, later.wait);
        // With 512 frames to mix and an action due in 200, the first piece has 200 frames. The
        // delay is then exactly 0, and the next round acts before mixing the other 312.
        for (LaterAction& later : later_) later.wait -= frames;
        const auto values = static_cast<size_t>(2 * frames);
        for (Voice& voice : voices_) mixVoice(voice, mix.first(values));
        removeEnded();
        mix = mix.subspan(values);
    }
}

void Stage::mixVoice(Voice& voice, std::span<float> mix) const {
    // Lets a sound start in the middle of a piece: with a delay of 100 and 256 frames, it gets the
    // last 156.
    const auto skipped = std::min(voice.wait, static_cast<int64_t>(mix.size() / 2));
    voice.wait -= skipped;
    mix = mix.subspan(static_cast<size_t>(2 * skipped));
    // The voice still counts as waiting here, so a stop removes it without a fade.
    if (mix.empty()) return;
    voice.waiting = false;

    if (voice.sinking > 0) {
        // At level 1 and 1/441 for each frame, about 441 frames are left. A piece of 256 frames
        // lowers the level to about 0.42, and the next piece of that size is cut short where the
        // level reaches 0.
        const auto framesLeft = static_cast<size_t>(std::ceil(voice.level / voice.sinking));
        voice.ended = framesLeft <= mix.size() / 2;
        if (voice.ended) mix = mix.first(2 * framesLeft);
        voice.level = voice.ended ? 0 : voice.level - voice.sinking * static_cast<double>(mix.size() / 2);
    }

    const Sound& sound = *voice.sound;
    float volume = sound.volume, pitch = sound.pitch;
    for (const Curve& curve : sound.curves) {
        (curve.changesPitch ? pitch : volume) += curve.at(valueOf(curve.parameter, voice));
    }
    // Turns dB into a factor: 0 dB gives 1, and -20 dB gives 0.1.
    float gain = std::pow(10.0f, std::min(volume, loudest) / 20) * static_cast<float>(voice.level);
    // A muted sound plays on silently, so after the unmute it is heard from where it has got to.
    if (mutedBuses_.contains(sound.bus)) gain = 0;
    float balance = 0;  // -1 is left, 1 is right
    if (sound.range > 0) {
        const engine::Vec3 position = voice.post->object->position;
        gain *= std::max(0.0f, 1 - position.length() / sound.range);
        // The balance reaches its end at half the range: with a range of 1000, x = 250 gives 0.5
        // and x = 500 gives 1.
        balance = std::clamp(2 * position.x / sound.range, -1.0f, 1.0f);
    }
    // Only the far side gets quieter. A balance of 0.5 halves the left side and leaves the right
    // at full gain.
    const engine::Loudness loudness{gain * std::min(1.0f, 1 - balance), gain * std::min(1.0f, 1 + balance)};
    // 12 semitones up double the speed, and 12 down halve it.
    const double speed = std::exp2(std::clamp(pitch, -highestPitch, highestPitch) / 12);
    // Only ever sets `ended`, so that the end of a fade found above is kept.
    if (!voice.playback.play(mix, loudness, speed)) voice.ended = true;
}

}  // namespace soundengine
