#pragma once
// The token with which events are uploaded. It comes enciphered from a server of the company and is renewed
// before it expires.

#include <string>

namespace zublog {

// On the main thread.
class ZubLogTokenHandle {
public:
    static void initInSingleThread();

    // Asks for a new token when it is time to.
    static void updateToken();
    static void replaceToken();     // the service refuses this one
    static std::string getToken();  // updates it as well; empty while there is none
};

}  // namespace zublog
