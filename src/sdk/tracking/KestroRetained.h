#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "json11/json11.hpp"

// Remembers on which days the player came back, and reports this to the company. Call `init` before anything
// else. Main thread only. Days are days of UTC since 1970, times are seconds since 1970. Everything but the
// player's group is stored on the Java side.
class KestroRetained {
public:
    static KestroRetained* getInstance();

    void init();
    void applicationOnResume();
    void applicationOnPause();

    // ---- The report about the player's return. It is due every day until the server has confirmed it.

    void handSendRequest();                  // sends the report about the player's return if it is due
    bool isIntervalSendDayFinished() const;  // in spite of its name, true while the report is due
    void resetSendDay();                     // makes the report about the player's return due again
    void setSendDay() const;                 // notes that the server has confirmed today's report
    int getSendDay() const;

    // ---- Values that the game sets. When one changes, the report about the player's return is due again.

    void setLevelType(int type);
    int getLevelType() const;
    void setIntSpare(int index, int value);  // sets a number of the game; `index` is 0 to 4
    int getIntSpare(int index) const;        // returns a number of the game; -1 if `index` is not 0 to 4
    void setStringSpare(int index, const std::string& text);  // sets a text of the game; `index` is 0 to 3

    // ---- The player's group, and the days of play.

    void setGroup1_10(int group) { group1_10 = group; }
    int getGroup1_10() const { return group1_10; }

    int getLoginNumForDay(int day) const;
    int getUseSecForDay(int day) const;
    int getFirstVersionCode() const { return firstVersionCode; }
    int getClientLoginDay() const { return clientLoginDay; }  // day of the first launch

    // Returns how many days after the first launch this day is.
    int getIntervalLoginDayForDay(int day) const { return day - clientLoginDay; }
    // Returns the days since the first launch; 0 if the day of the first launch is not known.
    int getCurIntervalLoginDay() const;

    void setLastLoginDay(int day) const;  // sets the day that the next daily report is about
    int getLastLoginDay() const;

    // ---- What the server has told and confirmed so far.

    // The server's time at its first answer, in seconds since 1970; 0 until the server has answered.
    int getServerLoginDate() const;
    void putServerLoginDate(int date) const;
    bool isSendDeviceInfoFinished() const;
    void setSendDeviceInfoFinished() const;
    bool isSendGoogleIdFinished() const;  // whether the server has confirmed the device's id
    void setSendGoogleIdFinished() const;

private:
    using DayValues = json11::Json::object;  // a value for each day; the key is the number of the day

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

    // Sends the report about the player's return. With `marksDay`, also marks today in `returnArray`. Once
    // the server has confirmed such a report, no other is due today.
    void sendRequest(bool marksDay);
    json11::Json::array returnValues(const std::string& deviceId) const;
    void saveTimeForServer();
    void sendEverydayRequest();

    int firstVersionCode = 0;
    int clientLoginDay = 0;
    int enterGameSec = 0;
    int group1_10 = 1;
    bool isRequestingServerTime = false;
    bool isReportingDay = false;  // whether the report about a day of play has no answer yet

    std::array<int, 5> intSpareList{};
    std::array<std::string, 4> stringSpareList;
    // One bit for each day after the first launch, from the lowest bit on. The bit is 1 if the player came
    // back on that day.
    std::array<uint32_t, 10> returnArray{};
    DayValues loginNumForDay;
    DayValues useSecForDay;
};
