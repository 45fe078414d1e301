#pragma once
// Where the SDK's servers are.

#include <string>

// Each is a host, with a port when that is not the usual one. `addressOn` makes addresses of them.
struct Servers {
    std::string time = "pool.ntp.org";

    // The company's own. Reports to a server without a host fail.
    std::string houseAd;
    std::string adTracking;
    std::string report;
    std::string adAccount;
    std::string levelStatistics;
    std::string retention;
    std::string statistics;
    std::string adPrices;     // with the folder of the price tables, as in "example.com/prices"
    std::string floorPrices;  // with the folder of the page that tells them
    std::string adLog;        // without a port

    // Services of others. One without a host is not asked.
    std::string timeAndAddress;     // tells the time and the caller's IP address
    std::string googleConversions;  // take what players did who came from an ad
    std::string unityConversions;

    std::string companyPage;  // a whole address, opened in the browser

    static Servers& current();
};

// As in "https://example.com/page". A host may name another protocol, as in "http://example.com", and end in
// "/". Empty for an empty host.
std::string addressOn(std::string host, const std::string& path);
std::string withProtocol(const std::string& address);  // "https://", when it names none
