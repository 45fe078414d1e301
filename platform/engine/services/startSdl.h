#pragma once

#include <SDL.h>

namespace engine {

// Starts a part of SDL, such as SDL_INIT_VIDEO, and returns whether it runs. SDL is kept from listening to
// Ctrl-C and SIGTERM, which it would turn into an event that most programs never read.
inline bool startSdl(Uint32 part) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    return SDL_InitSubSystem(part) == 0;
}

}  // namespace engine
