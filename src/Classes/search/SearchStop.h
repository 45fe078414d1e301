#pragma once
// How a search without a time budget learns that nobody waits for its answer any more.

#include <stop_token>

struct SearchStop {
    // Set by whoever asks, before the search starts. Without one the search runs to its end.
    std::stop_token stopToken;
};
