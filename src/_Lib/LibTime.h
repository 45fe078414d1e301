#pragma once
// A date with its time of day, or a span of days, hours, minutes and seconds.

#include <cstdint>
#include <string>
#include <vector>

// Local time and the Gregorian calendar. Days are counted from 1900-01-01, which is day 1 and a Monday; weeks
// run from Monday to Sunday, and week 1 begins on day 1.
struct LibTime {
    int year = 0, month = 0, day = 0;  // both 0 in a span
    int hour = 0, minute = 0, second = 0;
    int64_t utcSeconds = 0;  // since 1970, of the moment the value was taken at; 0: unknown

    // ---- Taking times.
    static LibTime current();
    static LibTime utcToTime(int64_t seconds);

    // So many days after 1900-01-01, at the present time of day.
    static LibTime dayToTime(int days);

    // First and last day of a week; weeks begin on Monday for the offset 1, on Tuesday for 2.
    static void weekID2Time(int week, LibTime& first, LibTime& last, int offset);

    // ---- As text. What the text lacks stays as it is.
    void initByStr(const std::string& saved);
    std::string toSaveStr() const;

    enum Unit { Year = 1, Month = 2, Day = 4, Hour = 8, Minute = 16, Second = 32 };
    using Units = std::vector<Unit>;
    static const Units YMD, MDY, YM, MY, MD, DH, HMS, YMDHMS;
    std::string toStr(const Units& units, const std::string& separator, bool monthName) const;

    bool isValid() const;  // nothing is negative
    bool isZero() const;

    // ---- Counting.
    int daysTo19000101() const;                          // the day number
    static int daysTo19000101(int ofYear, int ofMonth);  // the days before that month
    static int todayTo19000101();                        // from here on the days before that date
    static int todayTo19000101(int64_t seconds);
    static int64_t secondsTo19000101();  // since 1970, in spite of its name
    int weekIDTo19000101() const { return weekIDTo19000101(1); }
    int weekIDTo19000101(int offset) const { return (daysTo19000101() - offset) / 7 + 1; }
    bool equalWeek(const LibTime& other) const;
    int weekDayIn_1_7() const { return weekDay(*this); }  // from Monday
    static int weekDay(const LibTime& date);
    int getMonthID() const { return getMonthID(year, month); }
    static int getMonthID(int ofYear, int ofMonth) { return 12 * ofYear + ofMonth; }
    int YMDID() const { return year * 10000 + month * 100 + day; }
    int YMID() const { return year * 10000 + month * 100; }
    static float sec2Min(int seconds) { return static_cast<float>(seconds) / 60; }

    // ---- Lengths.
    static int daysInMonth(int ofYear, int ofMonth);
    static int daysInMonth(int monthID);
    static int daysInYear(int ofYear);
    static int dayEnough(int ofYear, int ofMonth, int ofDay) { return ofDay - daysInMonth(ofYear, ofMonth); }
    static bool dayExist(int ofYear, int ofMonth, int ofDay) {
        return dayEnough(ofYear, ofMonth, ofDay) <= 0;
    }

    // ---- Spans. When the other time is the later one, the span is not valid.
    LibTime delta(const LibTime& other) const;
    LibTime deltaByUTC(const LibTime& other) const;
    LibTime operator+(const LibTime& span) const;
    LibTime remainInWeek(int offset) const;
    static LibTime remainInDay();
};
