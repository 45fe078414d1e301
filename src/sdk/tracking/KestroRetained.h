#pragma once
// On which days the player came back, and reports about that.

#include <array>
#include <cstdint>
#include <string>

#include "json11/json11.hpp"

// On the main thread, after `init`. Days are those of UTC, counted from 1970; times are seconds since then.
// All but the group is kept in the Java side's store.
class KestroRetained {
public:
    static KestroRetained* getInstance();

    void init();
    void applicationOnResume();
    void applicationOnPause();

    // The report on the player's return is due until the server has confirmed it on the same day.
    void handSendRequest();  // if it is due
    bool isIntervalSendDayFinished() const;
    void resetSendDay();      // makes it due again
    void setSendDay() const;  // the server has confirmed it today
    int getSendDay() const;

    // A change of one of these makes the report due again.
    void setLevelType(int type);
    int getLevelType() const;
    void setIntSpare(int index, int value);                   // 0 to 4
    int getIntSpare(int index) const;                         // -1 for another place
    void setStringSpare(int index, const std::string& text);  // 0 to 3

    void setGroup1_10(int group) { group1_10 = group; }
    int getGroup1_10() const { return group1_10; }

    int getLoginNumForDay(int day) const;
    int getUseSecForDay(int day) const;
    int getFirstVersionCode() const { return firstVersionCode; }
    int getClientLoginDay() const { return clientLoginDay; }  // of the first launch

    // Days since the first launch. Today's is 0 when that is not known.
    int getIntervalLoginDayForDay(int day) const { return day - clientLoginDay; }
    int getCurIntervalLoginDay() const;

    void setLastLoginDay(int day) const;  // the next daily report is about it
    int getLastLoginDay() const;

    // What the server has told and confirmed so far.
    int getServerLoginDate() const;  // by its own clock; 0 until it has answered
    void putServerLoginDate(int date) const;
    bool isSendDeviceInfoFinished() const;
    void setSendDeviceInfoFinished() const;
    bool isSendGoogleIdFinished() const;  // the device's id
    void setSendGoogleIdFinished() const;

private:
    using DayValues = json11::Json::object;  // by the day's number

    KestroRetained() = default;

    void initRetainedFromPlatformDataAndroid();
    void takeOverOldData();
    void listen();

    void enterGame();
    void exitGame();
    void addLoginNumForDay(int day);
    void addUseSecForDay(int day, int seconds);

    void createReturnArray();
    void initReturnArray();
    void saveReturnArray() const;
    void initIntSpareList();
    void saveIntSpareList() const;
    void initStringSpareList();
    void saveStringSpareList() const;

    void sendRequest(bool marksDay);  // the day's report; without the mark the day stays due
    json11::Json::array returnValues(const std::string& deviceId) const;
    void saveTimeForServer();
    void sendEverydayRequest() const;

    int firstVersionCode = 0;
    int clientLoginDay = 0;
    int enterGameSec = 0;
    int group1_10 = 1;
    bool isRequestingServerTime = false;

    std::array<int, 5> intSpareList{};
    std::array<std::string, 4> stringSpareList;
    std::array<uint32_t, 10> returnArray{};  // a bit for each day with a return, the lowest for the first one
    DayValues loginNumForDay;
    DayValues useSecForDay;
};
