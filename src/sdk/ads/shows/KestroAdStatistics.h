#pragma once

#include <map>
#include <string>

#include "sdk/core/AdType.h"

// Stores every show of an ad in the database, and answers questions about the shows. Reports on ads, and on
// players who often click them. Main thread only. Prices and worths are money for 1000 shows, and 0 if there
// was no such show. Counts are -1 if the database fails. Today is a calendar day of UTC.
class KestroAdStatistics {
public:
    static KestroAdStatistics* getInstance();

    // Makes the table of shows in the database if it is missing.
    KestroAdStatistics();

    // Stores a show. The ad must be one of the configured units.
    void recordAdShow(const std::string& adId, bool hasBidder, float worth);

    // Counts the interstitials and videos that were shown from `from` to `to`, both included. Both are
    // seconds since 1970.
    int queryInterVideoShowCount(int from, int to) const;
    int queryAdShowCount(ad::AdShowType type) const;
    int queryAdShowCountInDay(ad::AdShowType type) const;  // counts the ads shown today
    int queryAdShowDays();  // counts the days on which ads were shown, in the device's time zone

    // Returns the average price of the latest `count` shows.
    float getAvgPriceOfAdShow(ad::AdShowType type, int count) const;
    // Returns the highest price of the latest `count` shows.
    float getMaxPriceOfAdShow(ad::AdShowType type, int count) const;
    // Returns the average price of the first `count` shows.
    float getAvgPriceOfAdShowAfterRegister(ad::AdShowType type, int count) const;
    // Returns the highest price of the first `count` shows.
    float getMaxPriceOfBeginAdShow(ad::AdShowType type, int count) const;
    // Returns the average price of today's first `count` shows. Shows without a price are left out.
    float getAvgPriceOfTodayBeginAdSHow(ad::AdShowType type, int count) const;
    // Returns the average price of the first `showsADay` shows on each of the first `days` days with shows.
    float getAvgPriceOfAdShowAfterRegisterInDays(ad::AdShowType type, int showsADay, int days) const;

    // Turns `sendAdPositionShow` on. Before this call, `sendAdPositionShow` does nothing.
    void setOpenAdPositionShowAdStatistics() { reportsShows = true; }
    void sendAdPositionShow(const std::string& page);  // reports that an ad was shown on a page

    // Tells the company's server that this player has clicked at least ten interstitials. Does nothing after
    // fewer clicks, or once the server has accepted a report.
    void sendAdVipUser() const;

private:
    int lastShowDay = 0;
    int showDays = -1;  // number of days on which ads were shown; -1: not counted yet
    bool reportsShows = false;
    std::map<std::string, int> showsByPage;  // number of shows on each page in this run
};
