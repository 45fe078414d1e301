#pragma once

#include <string>

// The names of the SDK's servers: each is a host, with a port if that is not the usual one. `addressOn` makes
// an address from a name and a path.
struct Servers {
    std::string time = "pool.ntp.org";

    // ---- The company's own servers. Reports to a server without a name fail.

    std::string houseAd;
    std::string adTracking;
    std::string report;
    std::string adAccount;
    std::string levelStatistics;
    std::string retention;
    std::string statistics;
    std::string adPrices;  // host and folder of the price tables, as in "example.com/prices"
    // Host and folder of the page that tells the lowest prices that ad networks must pay.
    std::string floorPrices;
    std::string adLog;  // a host without a port

    // ---- Servers of other companies. A server without a name is not asked.

    std::string timeAndAddress;  // tells the time and the caller's IP address
    // Receives reports on players who came to the game through an ad of Google.
    std::string googleConversions;
    // Receives reports on players who came to the game through an ad of Unity.
    std::string unityConversions;

    std::string companyPage;  // a whole address, opened in the browser

    static Servers& current();
};

// Returns an address, as in "https://example.com/page". The host may name another protocol, as in
// "http://example.com", and may end in "/". An empty host gives an empty address.
std::string addressOn(std::string host, const std::string& path);
std::string withProtocol(const std::string& address);  // adds "https://" if the address names no protocol
