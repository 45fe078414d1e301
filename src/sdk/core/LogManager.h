#pragma once
// The SDK's loggers, as "log.json" sets them up. Each writes to the device's log under its name.

#include <spdlog/logger.h>

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

#include "json11/json11.hpp"

namespace kestro {

// From "trace", 0, to "fatal", 5. Any other name is "off", 6.
int _str2Level(const std::string& name);

class LogManager {
public:
    static LogManager* getInstance();

    // From any thread. Made when it is not there.
    std::shared_ptr<spdlog::logger> getLogger(const char* name);

    // For loggers that there are; a name without one changes nothing.
    void setAllLogMode(int level, const std::string& unused);
    void setLogMode(int level, const std::string& name);
    void setAllLogPattern(const std::string& pattern);
    void setLogPattern(const std::string& name, const std::string& pattern);

    // "logs/logfile.txt" in the writable folder, for loggers that are to share a file.
    void _createSharedFileSink();

private:
    LogManager();

    void _initLogger(const json11::Json& settings);
    void _createLogger(const json11::Json& entry);
    void _createLogger(const std::string& name);

    bool allOff = false;
    std::unordered_map<std::string, std::shared_ptr<spdlog::logger>> loggers;
    std::shared_ptr<spdlog::sinks::sink> sharedFileSink;
    std::mutex lock;
};

}  // namespace kestro
