#pragma once
// Log lines for crash reports. Each begins with what is known of app and player.

#include <cstdint>
#include <map>
#include <string>

// Off until it is enabled, and deaf until then. A line that repeats the one before is dropped.
class LibBugly {
public:
    static void setEnable(bool enable) { _enable = enable; }

    // Parts stand in front of every line in the order of their numbers.
    static void setPart(int number, const std::string& text);
    static void logStr(const std::string& text);

    // Without a label starts a stopwatch, with one logs its milliseconds.
    static void logTime(const std::string& label);

private:
    static void write(const std::string& line);

    static inline bool _enable = false;
    static inline std::map<int, std::string> partDic;
    static inline std::string partStr;
    static inline std::string lastStr;
    static inline int64_t start = 0;
};
