#include "engine/sound/SoundOutput.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "callbacks/CallbackList.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

constexpr int framesAtOnce = 1024;  // 23 ms

// Never destroyed: the mixing thread runs until the process ends.
CallbackList<void(std::span<float>)>& sources() {
    static auto& list = *new CallbackList<void(std::span<float>)>;
    return list;
}

void mixSources(void* buffer, Uint8* stream, int size) {
    auto& mix = *static_cast<std::vector<float>*>(buffer);
    auto* const output = reinterpret_cast<int16_t*>(stream);
    mix.assign(output, output + size / sizeof *output);
    sources()(mix);
    std::transform(mix.begin(), mix.end(), output, [](float value) {
        return static_cast<int16_t>(std::lrint(std::clamp(value, -32768.0f, 32767.0f)));
    });
}

bool openDevice() {
    return Mix_OpenAudioDevice(SoundOutput::framesPerSecond, AUDIO_S16SYS, 2, framesAtOnce, nullptr, 0) == 0;
}

bool openAny() {
    bool opened = openDevice();
    if (!opened) {
        log("There is no sound device (%s): sounds play unheard", Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        opened = openDevice();
    }
    if (opened) Mix_SetPostMix(mixSources, new std::vector<float>);
    return opened;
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
