#pragma once

#include <string>

#include "AdSource/ConversionEvents.h"

// Reports to Google what the player does. Google answers whether an ad has led to the installation.
class AdMobNetWork {
public:
    // Returns the only object. The first call makes this object with the given token and link id; later calls
    // ignore both arguments.
    static AdMobNetWork* getInstance(const std::string& developerToken, const std::string& linkId);

    // Reports an event to Google. First asks a service for the time and the player's network address. `rdid`
    // is the advertising id.
    void SendAdMobEvent(const AdMobRequestEvent& event, const std::string& appVersion,
                        const std::string& osVersion, const std::string& rdid,
                        AdMobResponseCallback callback);

private:
    // The data of a report that is being prepared. Each report has its own data, because several reports may
    // be under way.
    struct Conversion {
        AdMobRequestEvent event;
        std::string appVersion;
        std::string osVersion;
        std::string rdid;
        AdMobResponseCallback callback;
    };

    AdMobNetWork(const std::string& token, const std::string& link) : devToken(token), linkId(link) {}

    void GetUnixTimeAndIP(const Conversion& conversion) const;
    void PaseTimeSeverData(const std::string& body, bool isOwnServer, const Conversion& conversion) const;
    void SendS2SRequest(const std::string& query, AdMobResponseCallback callback) const;
    std::string queryOf(const Conversion& conversion, int time) const;

    const std::string devToken;
    const std::string linkId;
};
