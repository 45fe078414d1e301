#pragma once
// The reports that the company's servers take, by number. `KestroNet` and `GameToolNet` share them out.

#include <string>

enum NET_ACT : int {};

enum class NetClient { KestroNet, GameToolNet };

// What is known about a report. The defaults stand for one that this client does not send.
struct NetEndpoint {
    std::string url;            // empty too when its server has no host
    bool checksStatus = false;  // the answer counts only with a "status" of 1
    bool isPacked = false;      // the answer is gzip data
};

NetEndpoint netEndpoint(NetClient client, NET_ACT act);
