#pragma once
// Tells who reads a configuration file that an update of the game has brought a new one.

#include <string>

#include "engine/base/Handler.h"

// The update service connects it before the SDK starts its parts. Until then nobody hears of updates.
struct FileUpdates {
    // Calls `reload` on the main thread after each update that has replaced the file of this name.
    engine::Handler<void(const std::string& name, const engine::Handler<void()>& reload)> listen;

    static FileUpdates& connected();
};
