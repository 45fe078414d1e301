#pragma once

#include <cstdint>
#include <string>
#include <vector>

// A date with its time of day, or a span of days, hours, minutes and seconds. Times are local, in the
// Gregorian calendar. Weeks run from Monday to Sunday, and week 1 begins on 1900-01-01, a Monday.
struct LibTime {
    int year = 0, month = 0, day = 0;  // in a span, `day` is a number of days, and year and month are 0
    int hour = 0, minute = 0, second = 0;
    // In a date: the seconds since 1970, or 0 if they are unknown. In a span that `deltaByUTC` has made: the
    // length of the span in seconds.
    int64_t utcSeconds = 0;

    // ---- Making times.

    static LibTime current();
    static LibTime utcToTime(int64_t seconds);

    // Returns the date that lies `days` days after 1900-01-01, with the present time of day. For negative
    // `days`, year, month and day are 0.
    static LibTime dayToTime(int days);

    // Sets `first` and `last` to the first and the last day of a week. Weeks begin on Monday if `offset` is
    // 1, on Tuesday if it is 2.
    static void weekID2Time(int week, LibTime& first, LibTime& last, int offset);

    // ---- Texts from times, and times from texts.

    // Reads a text that `toSaveStr` has made. Fields that are missing in the text do not change.
    void initByStr(const std::string& saved);
    std::string toSaveStr() const;

    enum Unit { Year = 1, Month = 2, Day = 4, Hour = 8, Minute = 16, Second = 32 };
    using Units = std::vector<Unit>;
    static const Units YMD, MDY, YM, MY, MD, DH, HMS, YMDHMS;
    std::string toStr(const Units& units, const std::string& separator, bool monthName) const;

    bool isValid() const;  // returns false if any field is negative
    bool isZero() const;

    // ---- Numbers of days, weeks and months.

    int daysTo19000101() const;  // returns the number of this day; 1900-01-01 is day 1
    // Returns the days from 1900-01-01 to the month's first day.
    static int daysTo19000101(int ofYear, int ofMonth);
    static int todayTo19000101();  // returns the days from 1900-01-01 to today
    // Returns the days from 1900-01-01 to the day of a moment, which is given in seconds since 1970.
    static int todayTo19000101(int64_t seconds);
    static int64_t secondsTo19000101();  // returns the seconds since 1970, in spite of its name
    int weekIDTo19000101() const { return weekIDTo19000101(1); }
    int weekIDTo19000101(int offset) const { return (daysTo19000101() - offset) / 7 + 1; }
    bool equalWeek(const LibTime& other) const;
    int weekDayIn_1_7() const { return weekDay(*this); }  // returns 1 for Monday to 7 for Sunday
    static int weekDay(const LibTime& date);
    int getMonthID() const { return getMonthID(year, month); }
    static int getMonthID(int ofYear, int ofMonth) { return 12 * ofYear + ofMonth; }
    int YMDID() const { return year * 10000 + month * 100 + day; }
    int YMID() const { return year * 10000 + month * 100; }
    static float sec2Min(int seconds) { return static_cast<float>(seconds) / 60; }

    // ---- Lengths of months and years.

    static int daysInMonth(int ofYear, int ofMonth);
    static int daysInMonth(int monthID);
    static int daysInYear(int ofYear);
    static int dayEnough(int ofYear, int ofMonth, int ofDay) { return ofDay - daysInMonth(ofYear, ofMonth); }
    static bool dayExist(int ofYear, int ofMonth, int ofDay) {
        return dayEnough(ofYear, ofMonth, ofDay) <= 0;
    }

    // ---- Spans of time.

    // Returns the span from `other` to this time. If `other` is later, the span has negative fields.
    LibTime delta(const LibTime& other) const;
    // Returns the span from the `utcSeconds` of `other` to those of this time. If `other` is later, the span
    // has negative fields.
    LibTime deltaByUTC(const LibTime& other) const;
    LibTime operator+(const LibTime& span) const;
    // Returns the span until the week ends. Weeks begin on Monday if `offset` is 1, on Tuesday if it is 2.
    LibTime remainInWeek(int offset) const;
    static LibTime remainInDay();  // returns the span until midnight
};
