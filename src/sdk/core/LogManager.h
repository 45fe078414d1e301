#pragma once

#include <spdlog/logger.h>

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

#include "json11/json11.hpp"

namespace kestro {

// Returns the number of a log level, from 0 for "trace" to 5 for "fatal". Any other name means "off", 6.
int _str2Level(const std::string& name);

// The SDK's loggers, as "log.json" sets them up. Each writes to the device's log under its name.
class LogManager {
public:
    static LogManager* getInstance();

    // Returns the logger of this name, and makes it if there is none. From any thread.
    std::shared_ptr<spdlog::logger> getLogger(const char* name);

    // Sets the level of all loggers. If `level` is 6, "off", loggers that are made later are off, too.
    void setAllLogMode(int level, const std::string& unused);
    // Sets the level of one logger. Does nothing if no logger has this name.
    void setLogMode(int level, const std::string& name);
    void setAllLogPattern(const std::string& pattern);
    // Sets the pattern of one logger. Does nothing if no logger has this name.
    void setLogPattern(const std::string& name, const std::string& pattern);

    // Opens "logs/logfile.txt" in the writable folder, a file that several loggers can share.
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
