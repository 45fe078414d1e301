#pragma once
// Connections of the hot update. They are cut when the game ends.

#include <httplib.h>

#include <memory>
#include <string>

class AsyncWorker;

namespace QXHotUpdate {

// Returns a client for a host, which is given with its scheme and port. Null if the host cannot be asked.
std::unique_ptr<httplib::Client> connectTo(const std::string& host);

// Waits before another attempt. Returns false if the game ends: then there must be no other attempt.
bool waitSeconds(int seconds);

// Ends the worker because the game ends. Its running task may finish, but after three seconds all connections
// are cut.
void finishSoon(AsyncWorker& worker);

}  // namespace QXHotUpdate
