#pragma once
// How a search without a time budget learns that nobody waits for its answer any more.

#include <stop_token>

struct SearchStop {
    // Set it before the search starts. Without a token the search runs to its end.
    std::stop_token stopToken;
};
