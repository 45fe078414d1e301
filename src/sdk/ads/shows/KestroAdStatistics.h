#pragma once
// Every ad that was shown, in the database, and reports about ads and those who click them.

#include <map>
#include <string>

#include "sdk/core/AdType.h"

// On the main thread. Worths are money for 1000 shows and 0 where no show fits. Counts are -1 when the
// database fails. "First" and "latest" go by the time of the show; today is a day of UTC.
class KestroAdStatistics {
public:
    static KestroAdStatistics* getInstance();

    // An object begins as the next run does.
    KestroAdStatistics();

    void recordAdShow(const std::string& adId, bool hasBidder, float worth);  // of a configured unit

    int queryInterVideoShowCount(int from, int to) const;  // seconds since 1970, both included
    int queryAdShowCount(ad::AdShowType type) const;
    int queryAdShowCountInDay(ad::AdShowType type) const;  // today
    int queryAdShowDays();                                 // dates of the device's time zone

    float getAvgPriceOfAdShow(ad::AdShowType type, int count) const;  // of the latest ones
    float getMaxPriceOfAdShow(ad::AdShowType type, int count) const;
    float getAvgPriceOfAdShowAfterRegister(ad::AdShowType type, int count) const;  // of the first ones
    float getMaxPriceOfBeginAdShow(ad::AdShowType type, int count) const;
    float getAvgPriceOfTodayBeginAdSHow(ad::AdShowType type, int count) const;  // today's with a worth
    // Of the first shows of each of the first days with shows.
    float getAvgPriceOfAdShowAfterRegisterInDays(ad::AdShowType type, int showsADay, int days) const;

    // Reports shows on a page. Off until the game wants it.
    void setOpenAdPositionShowAdStatistics() { reportsShows = true; }
    void sendAdPositionShow(const std::string& page);

    // Reports, once, that the player often clicks on ads.
    void sendAdVipUser() const;

private:
    int lastShowDay = 0;
    int showDays = -1;  // -1: not counted yet
    bool reportsShows = false;
    std::map<std::string, int> showsByPage;  // in this run
};
