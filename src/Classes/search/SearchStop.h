#pragma once

#include <stop_token>

// Lets another thread stop a search whose answer is no longer needed. Searches with a time budget do not need
// this.
struct SearchStop {
    // Tells the search to stop early. Set the token before the search starts. Without a token the search runs
    // to its end.
    std::stop_token stopToken;
};
