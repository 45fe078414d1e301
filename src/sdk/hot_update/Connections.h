#pragma once
// Connections of the hot update. They are cut when the game ends.

#include <httplib.h>

#include <memory>
#include <string>

class AsyncWorker;

namespace QXHotUpdate {

// Returns a client for a host, which is given with its protocol and port. Returns null if the host's text is
// unusable.
std::unique_ptr<httplib::Client> connectTo(const std::string& host);

// Waits before a request is sent again. Returns false if the game ends: the request must not be sent then.
bool waitSeconds(int seconds);

// Called when the game ends: ends the worker. Its running task may finish, but after three seconds all
// connections are cut.
void finishSoon(AsyncWorker& worker);

}  // namespace QXHotUpdate
