#pragma once
// Asks a time server for the time.

#include <cstdint>
#include <optional>
#include <string>

// By SNTP, once, in seconds since 1970. Waits for the answer, at most 5 seconds. `server` is a host, with a
// port when that is not 123.
std::optional<int64_t> askTimeServer(const std::string& server);
