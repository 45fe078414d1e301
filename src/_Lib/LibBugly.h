#pragma once
// Writes log lines for crash reports. Each begins with what is known about the app and the player.

#include <cstdint>
#include <map>
#include <string>

// Ignores all calls until it is enabled. A line that repeats the one before is dropped.
class LibBugly {
public:
    static void setEnable(bool enable) { _enable = enable; }

    // Sets a text that stands in front of every line from now on. Such texts are in the order of their
    // numbers.
    static void setPart(int number, const std::string& text);
    static void logStr(const std::string& text);

    // With an empty label starts a stopwatch. With any other label logs the milliseconds since then.
    static void logTime(const std::string& label);

private:
    static void write(const std::string& line);

    static inline bool _enable = false;
    static inline std::map<int, std::string> partDic;
    static inline std::string partStr;
    static inline std::string lastStr;
    static inline int64_t start = 0;
};
