/*
 * Decodes through SDL_mixer, one file at a time across all threads, and copies the values out so
 * that the chunk can be freed.
 */
#include "engine/sound/Samples.h"

#include <SDL_mixer.h>

#include <mutex>

namespace engine {

// The library's decoders share some state that it does not guard.
static std::mutex decoding;

std::shared_ptr<const Samples> decodeSound(std::string_view file) {
    std::lock_guard guard(decoding);
    SDL_RWops* const source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    Mix_Chunk* const chunk = source ? Mix_LoadWAV_RW(source, 1) : nullptr;
    if (!chunk) return nullptr;
    const auto* const values = reinterpret_cast<const int16_t*>(chunk->abuf);
    // `alen` counts bytes and a frame takes 4, so 4,002 bytes give 1,000 frames.
    const size_t frames = chunk->alen / (2 * sizeof *values);
    auto samples = std::make_shared<const Samples>(values, values + 2 * frames);
    Mix_FreeChunk(chunk);
    return samples;
}

}  // namespace engine
