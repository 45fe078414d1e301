#pragma once
// Where the SDK's servers are. Each is a host, with a port when that is not the usual one.

#include <string>

struct Servers {
    std::string time = "pool.ntp.org";

    // The company's own. A report to a server without a host fails at once.
    std::string houseAd;
    std::string adTracking;
    std::string report;
    std::string adAccount;
    std::string levelStatistics;
    std::string retention;
    std::string statistics;
    std::string adPrices;  // with the folder of the price tables, as in "example.com/prices"
    std::string floorPrices;  // with the folder of the page that tells them
    std::string adLog;     // without a port

    // Services of others. Each with its protocol, as in "https://example.com"; one without an address is not
    // asked.
    std::string timeAndAddress;     // tells the time and the caller's IP address
    std::string googleConversions;  // take what players did who came from an ad
    std::string unityConversions;

    std::string companyPage;  // a whole address, opened in the browser

    static Servers& inUse();
};
