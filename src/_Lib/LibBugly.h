#pragma once

#include <cstdint>
#include <map>
#include <string>

// Writes log lines for crash reports. Each begins with what is known about the app and the player. Does
// nothing until it is enabled. Drops a line that repeats the line before.
class LibBugly {
public:
    static void setEnable(bool enable) { _enable = enable; }

    // Sets the text with this number. `logStr` writes these texts before each line, in the order of their
    // numbers.
    static void setPart(int number, const std::string& text);
    static void logStr(const std::string& text);

    // Logs the label and the milliseconds since the last call with an empty label. An empty label starts the
    // count at 0.
    static void logTime(const std::string& label);

private:
    static void write(const std::string& line);

    static inline bool _enable = false;
    static inline std::map<int, std::string> partDic;
    static inline std::string partStr;
    static inline std::string lastStr;
    static inline int64_t start = 0;
};
