#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Asks a server once by SNTP and returns the time in seconds since 1970, or nothing if there is no good
// answer. Waits at most 5 seconds. `server` is a host, with a port if that is not 123.
std::optional<int64_t> askTimeServer(const std::string& server);
