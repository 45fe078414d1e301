#include "engine/sound/SoundOutput.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <vector>

#include "engine/base/CallbackList.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "engine/services/startSdl.h"

namespace engine {
namespace {

constexpr int framesAtOnce = 1024;  // how many frames are mixed at once: 23 ms

// Returns all sources of sounds. The list is never destroyed: the mixing thread runs until the process ends.
CallbackList<void(std::span<float>)>& sources() {
    static auto& list = *new CallbackList<void(std::span<float>)>;
    return list;
}

// Turns the mix down at once when many sounds together are too loud, and up again within a moment. If the mix
// were cut off at full scale, it would crackle.
void limit(std::span<float> mix) {
    constexpr float fullScale = 32767, turnUp = 0.9998f;  // each frame multiplies `loudest` by `turnUp`
    static float loudest = fullScale;
    for (size_t i = 0; i < mix.size(); i += 2) {
        loudest = std::max({fullScale, loudest * turnUp, std::abs(mix[i]), std::abs(mix[i + 1])});
        mix[i] *= fullScale / loudest;
        mix[i + 1] *= fullScale / loudest;
    }
}

std::atomic<SDL_AudioDeviceID> device = 0;
std::atomic<bool> isAnotherWanted = false;  // whether the main thread still has to look for another device

bool openDevice();

void openAnotherDevice() {
    const SDL_AudioDeviceID lost = device;
    SDL_PauseAudioDevice(lost, 1);  // only one device may mix at a time
    if (openDevice()) {
        SDL_CloseAudioDevice(lost);
    } else {
        SDL_PauseAudioDevice(lost, 0);
    }
    isAnotherWanted = false;
}

// Asks the main thread for another device when the present one was unplugged. Makes no second request while
// one waits, because the main thread may stand still in the background.
void lookForLoss() {
    constexpr int stretchesBetweenTries = 100;  // about 2 seconds
    static int stretches = 0;
    if (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
    if (stretches++ % stretchesBetweenTries != 0 || isAnotherWanted.exchange(true)) return;
    scheduler().runOnMainThread(openAnotherDevice);
}

void mixSources(void* buffer, Uint8* stream, int size) {
    lookForLoss();
    auto& mix = *static_cast<std::vector<float>*>(buffer);
    auto* const output = reinterpret_cast<int16_t*>(stream);
    mix.assign(size / sizeof *output, 0);
    sources()(mix);
    limit(mix);
    std::transform(mix.begin(), mix.end(), output,
                   [](float value) { return static_cast<int16_t>(std::lrint(value)); });
}

bool openDevice() {
    static auto& mix = *new std::vector<float>;
    SDL_AudioSpec form{};
    form.freq = SoundOutput::framesPerSecond;
    form.format = AUDIO_S16SYS;
    form.channels = 2;
    form.samples = framesAtOnce;
    form.callback = mixSources;
    form.userdata = &mix;
    const SDL_AudioDeviceID opened = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    if (opened == 0) return false;
    device = opened;
    SDL_PauseAudioDevice(opened, 0);
    return true;
}

bool openFirstDevice() {
    return startSdl(SDL_INIT_AUDIO) && openDevice();
}

bool openAny() {
    if (openFirstDevice()) return true;
    log("There is no sound device (%s): sounds play unheard", SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    return openFirstDevice();
}

}  // namespace

bool SoundOutput::open() {
    static const bool opened = openAny();
    return opened;
}

void SoundOutput::add(Source source) {
    sources().append(std::move(source));
}

}  // namespace engine
