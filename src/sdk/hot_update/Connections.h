#pragma once
// Connections of the hot update, which do not outlast the game.

#include <httplib.h>

#include <memory>
#include <string>

class AsyncWorker;

namespace QXHotUpdate {

// The host with its scheme and port. Null when it is none that can be asked.
std::unique_ptr<httplib::Client> connectTo(const std::string& host);

// Before another attempt. False when the game ends and there will be none.
bool waitSeconds(int seconds);

// The game ends: lets the worker finish its task. Servers that have not answered after three seconds are
// left.
void finishSoon(AsyncWorker& worker);

}  // namespace QXHotUpdate
