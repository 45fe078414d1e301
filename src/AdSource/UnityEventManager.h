#pragma once

#include <cstdint>
#include <map>
#include <sstream>
#include <string>
#include <vector>

// Writes a number in the form that Unity's ad network expects.
template <class Number>
std::string to_string_unityonly(const Number& value) {
    std::ostringstream text;
    text << value;
    return text.str();
}

// The report of a session. Times are seconds since 1970.
struct SessionEvent_st {
    std::string ifa;  // the advertising id
    int tracking_enabled = 1;
    std::string platform = "android";
    std::string store_id;  // the app's package name
    int64_t ts = 0;
    int64_t install_ts = 0;
    int was_conversion_attributed = 1;
};

struct PurchaseEvent_st : SessionEvent_st {
    float value = 0;
    std::string currency = "USD";
};

// Reports sessions to Unity's ad network. If the player came from that network, also reports what ads earn.
// Each of these reports is stored, even beyond this run, until the network has confirmed it. Main thread
// only.
class UnityEventManager {
public:
    static UnityEventManager* GetUnityEventManager();

    UnityEventManager();

    // Stores the ids that Unity's ad network has given this installation. Nothing is reported until these ids
    // are known.
    void SaveActData(const std::string& campaign, const std::string& gamer, const std::string& game);

    // Call this after each shown ad, to add up what ads earn. `price` is in dollars for 1000 shows.
    void UnityPurchaseEventCountEcpm(float price);

    void SendSessionEventByAuto();  // reports a session that begins now
    void scanUnityEventLogSend();   // repeats the reports of sessions that were not confirmed
    void scanUnityEventRevenue();   // starts to report what ads earn

    void setNewEventRecordSession(const std::string& ts);
    void setNewEventRecordAdRevenue(int64_t ts, float value);
    const std::vector<std::string>& getSessionRecords() const { return sessionRecords; }
    const std::map<int64_t, float>& getAdRevenueRecords() const { return adRevenueRecords; }

    void SendSessionEvent(const SessionEvent_st& event);
    void SendAdRevenueEvent(const PurchaseEvent_st& event);
    std::string FormatSessionUrl(const SessionEvent_st& event) const;  // the request's path and query
    std::string FormatAdRevenueUrl(const PurchaseEvent_st& event) const;

private:
    void readUnityEventRecordSession();
    void saveUnityEventRecordSession() const;
    void readUnityEventRecordAdRevenue();
    void saveUnityEventRecordAdRevenue();
    void deleteRecordAboutSession(const std::string& ts);
    void deleteRecordAboutAdRevenue(int64_t ts);

    bool hasActData() const { return !campaignId.empty() && !gameRid.empty() && !gameId.empty(); }
    std::string startOfUrl(const SessionEvent_st& event) const;
    std::string endOfUrl(const SessionEvent_st& event) const;
    void startAdRevenuePeriod(int now);
    void closeAdRevenuePeriod();
    void sendNextAdRevenue();

    int adRevenueOldTime = 0;      // when the last record of earnings was made, in seconds since 1970
    float adRevenueEcpmCount = 0;  // the sum of the prices of the ads shown since the last record of earnings
    std::string campaignId;
    std::string gameRid;  // the network's id for the player
    std::string gameId;
    std::map<int64_t, float> adRevenueRecords;  // dollars earned, by the time of the record
    std::vector<std::string> sessionRecords;    // the times of sessions that were not confirmed yet
    std::vector<int64_t> adRevenueSending;      // the times of the records of earnings that are being sent
    int64_t adRevenueAnswered = 0;  // the time of the record of earnings that was last confirmed or refused
    int adRevenuePause = 0;         // number of checks until the next record of earnings is sent
    int nextAdRevenuePause = 1;     // what `adRevenuePause` becomes after the next failure
    std::vector<std::string> sessionSending;  // the times of the sessions that are being reported
};
