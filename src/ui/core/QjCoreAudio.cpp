/*
 * Holds the switches and volumes for effects and music, and drives AudioEngine with them.
 * initCoreAudio reads the stored values and has to run before sounds are played; later changes are
 * stored at once. `musicIds` maps music files to sound ids, with -1 for a file that was stopped by
 * name or requested while music was off. The music switch, volume and fades work through this map,
 * while effects are remembered per frame only.
 */
#include "ui/core/QjCoreAudio.h"

#include <algorithm>

#include "audio/ZubWise.h"
#include "engine/base/EngineConfig.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/sound/AudioEngine.h"
#include "engine/time/Scheduler.h"

using namespace engine;

namespace {

constexpr float fadeInterval = 0.15f;  // seconds from one step of a fade to the next

using State = AudioEngine::State;

std::string fadeInKey(int id) {
    return "QjBGMUSICIN" + std::to_string(id);
}

std::string fadeOutKey(int id) {
    return "QjBGMUSICOUT" + std::to_string(id);
}

// Returns whether a switch is on. The user store has 0 for "on" and 1 for "off".
bool isOn(const char* key) {
    // A missing key counts as 0, so the switch is on until the player changes it.
    return UserStore::getInstance()->getInt(key, 0) == 0;
}

void saveSwitch(const char* key, bool on) {
    UserStore::getInstance()->setInt(key, on ? 0 : 1);
    UserStore::getInstance()->flush();
}

void saveVolume(const char* key, float volume) {
    UserStore::getInstance()->setFloat(key, volume);
    UserStore::getInstance()->flush();
}

}  // namespace

QjCoreAudio* QjCoreAudio::instance() {
    // Never deleted, so the fade tasks can hold `this` without a check.
    static QjCoreAudio* const only = new QjCoreAudio;
    return only;
}

void QjCoreAudio::initCoreAudio() {
    effectsOn = isOn("KEY_SOUND");
    effectVolume = UserStore::getInstance()->getFloat("SOUND_V", 1);
    musicOn = isOn("KEY_MUSIC");
    musicVolume = UserStore::getInstance()->getFloat("MUSIC_V", 1);
    EngineConfig::setCCBAudioEnable(effectsOn);
}

// ---- Switches

bool QjCoreAudio::switchEFSound() {
    effectsOn = !effectsOn;
    saveSwitch("KEY_SOUND", effectsOn);
    EngineConfig::setCCBAudioEnable(effectsOn);
    if (ZubWise::isStarted()) switchSceneSounds();
    return effectsOn;
}

bool QjCoreAudio::switchBGMusic() {
    musicOn = !musicOn;
    saveSwitch("KEY_MUSIC", musicOn);
    if (ZubWise::isStarted()) switchSceneSounds();
    // `id` is a reference, so a newly started sound is stored in the map and can be stopped later.
    // A file requested while music was off has -1, which is not paused, so switching on starts it
    // here, in a loop.
    for (auto& [file, id] : musicIds) {
        const State state = AudioEngine::getState(id);
        if (!musicOn) {
            if (state == State::Playing) AudioEngine::pause(id);
        } else if (state == State::Paused) {
            AudioEngine::resume(id);
        } else if (!file.empty()) {
            id = AudioEngine::play(file, true, musicVolume);
        }
    }
    return musicOn;
}

// ---- Sound effects

int QjCoreAudio::playEFSound(const std::string& file, float volume) {
    if (!effectsOn) return 0;
    const unsigned frame = Director::getInstance()->getTotalFrames();
    // `begunNow` covers one frame. If three objects ask for the same file at the same loudness in
    // one frame, the first call starts it and the other two get its id while it still exists.
    // Another loudness makes another key and so a sound of its own.
    if (std::exchange(frameNow, frame) != frame) begunNow.clear();
    // A negative volume stands for the player's setting: -1 with `effectVolume` 0.4 gives 0.4,
    // while 1.5 is cut to 1.
    const float loudness = std::min(volume < 0 ? effectVolume : volume, 1.0f);
    int& id = begunNow[{file, loudness}];
    if (AudioEngine::getState(id) == State::None) id = AudioEngine::play(file, false, loudness);
    return id;
}

void QjCoreAudio::stopEFSound(int id) {
    AudioEngine::stop(id);
}

void QjCoreAudio::setEFSoundVolume(float volume) {
    // Applies to effects started from now on; running ones keep their loudness.
    effectVolume = volume;
    saveVolume("SOUND_V", volume);
}

// ---- Music

void QjCoreAudio::playBGMusic(const std::string& file, bool loop) {
    musicIds[file] = musicOn ? AudioEngine::play(file, loop, musicVolume) : -1;
    lastMusic = file;
}

void QjCoreAudio::stopBGMusic(const std::string& file) {
    const auto found = musicIds.find(file);
    if (found == musicIds.end()) return;
    AudioEngine::stop(found->second);
    found->second = -1;
}

void QjCoreAudio::stopAllBG() {
    for (const auto& [file, id] : musicIds) AudioEngine::stop(id);
    musicIds.clear();
}

void QjCoreAudio::setBGMusicVolume(float volume) {
    musicVolume = volume;
    saveVolume("MUSIC_V", volume);
    for (const auto& [file, id] : musicIds) AudioEngine::setVolume(id, volume);
}

void QjCoreAudio::onPause() {
    if (const auto last = musicIds.find(lastMusic); last != musicIds.end()) AudioEngine::pause(last->second);
}

void QjCoreAudio::onResume() {
    const auto last = musicIds.find(lastMusic);
    // The switch pauses music as well, so without the check of `musicOn` this would bring back
    // music that the player has turned off.
    if (musicOn && last != musicIds.end()) AudioEngine::resume(last->second);
}

// ---- Fades. A new fade ends a fade of the same sound in the opposite direction. If the sound already fades
// in the same direction, that fade goes on.

void QjCoreAudio::fadeInAudio(int id, float step) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    scheduler->unschedule(fadeOutKey(id), this);
    if (AudioEngine::getState(id) == State::Paused) AudioEngine::resume(id);
    AudioEngine::setVolume(id, 0);
    if (scheduler->isScheduled(fadeInKey(id), this)) return;
    // The scheduled copy counts the volume itself. With `musicVolume` 0.3 and `step` 0.125 it sets
    // 0.125, 0.25 and 0.3, then ends. `step` must be positive, or the target is not reached. The
    // target is read again at each step, so it follows a change of the music volume.
    const auto louder = [this, id, step, volume = 0.0f](float) mutable {
        const float target = std::min(musicVolume, 1.0f);
        volume = std::min(volume + step, target);
        AudioEngine::setVolume(id, volume);
        if (volume >= target) Director::getInstance()->getScheduler()->unschedule(fadeInKey(id), this);
    };
    scheduler->schedule(louder, this, fadeInterval, false, fadeInKey(id));
}

void QjCoreAudio::fadeOutAudio(int id, float step) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    scheduler->unschedule(fadeInKey(id), this);
    if (scheduler->isScheduled(fadeOutKey(id), this)) return;
    // Starts at the sound's present volume, so a fade-in that was cut short does not jump. From
    // 0.3 with `step` 0.125 it sets 0.175, 0.05 and 0, then pauses the sound, which fadeInAudio
    // can resume.
    const auto quieter = [this, id, step, volume = AudioEngine::getVolume(id)](float) mutable {
        volume = std::max(volume - step, 0.0f);
        AudioEngine::setVolume(id, volume);
        if (volume > 0) return;
        if (AudioEngine::getState(id) == State::Playing) AudioEngine::pause(id);
        Director::getInstance()->getScheduler()->unschedule(fadeOutKey(id), this);
    };
    scheduler->schedule(quieter, this, fadeInterval, false, fadeOutKey(id));
}

void QjCoreAudio::fadeInAllMusic(float step) {
    for (const auto& [file, id] : musicIds) {
        fadeInAudio(id, step);
        // fadeInAudio resumes paused sounds, so with music off they must be paused again right
        // after it.
        if (!musicOn) AudioEngine::pause(id);
    }
}

void QjCoreAudio::fadeOutAllMusic(float step) {
    for (const auto& [file, id] : musicIds) fadeOutAudio(id, step);
}

void QjCoreAudio::preload(const std::string& file, Handler<void(const std::string&)> callback) {
    // The callback also runs when loading failed, and it is not told so.
    AudioEngine::preload(file, [file, callback](bool /*success*/) { callback(file); });
}
