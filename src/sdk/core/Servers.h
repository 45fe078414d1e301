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

    std::string companyPage;  // a whole address, opened in the browser

    static Servers& inUse();
};
