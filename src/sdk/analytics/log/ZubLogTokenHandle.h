#pragma once

#include <string>

namespace zublog {

// Keeps the token with which events are uploaded. It comes enciphered from a server of the company and is
// renewed before it expires. Main thread only.
class ZubLogTokenHandle {
public:
    static void initInSingleThread();

    // Asks for a new token if there is none, or if the present one is due to be renewed.
    static void updateToken();
    static void replaceToken();     // asks for a new token after the service has refused the present one
    static std::string getToken();  // returns the token, or "" if there is none; renews a token that is due
};

}  // namespace zublog
