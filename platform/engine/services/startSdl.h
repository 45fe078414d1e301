#pragma once

#include <SDL.h>

namespace engine {

// Starts a part of SDL, such as SDL_INIT_VIDEO, and returns whether it runs. Ctrl-C and SIGTERM still end the
// program, because SDL is told not to turn them into events.
inline bool startSdl(Uint32 part) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    return SDL_InitSubSystem(part) == 0;
}

}  // namespace engine
