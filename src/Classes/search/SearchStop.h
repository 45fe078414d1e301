#pragma once
// Lets others stop a search that has no time budget, when nobody waits for its answer any more.

#include <stop_token>

struct SearchStop {
    // Tells the search to stop early. Set the token before the search starts. Without a token the search runs
    // to its end.
    std::stop_token stopToken;
};
