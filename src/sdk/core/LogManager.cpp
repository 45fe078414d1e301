/*
 * Builds named spdlog loggers from "log.json" and makes others when they are first asked for. The
 * constructor reads the settings once, and `getLogger` then serves from the map `loggers` or adds
 * a logger with default settings. The public methods that use the map hold `lock` while they do
 * so. The private helpers do not take it, because the mutex is not recursive and `getLogger` calls
 * one of them while holding it.
 */
#include "sdk/core/LogManager.h"

#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/spdlog.h>

#include "engine/files/FileUtils.h"
#include "engine/services/AndroidLogSink.h"

using engine::AndroidLogSink;
using engine::FileUtils;

namespace kestro {

namespace {

// The number of the level "off". Names that are not in the table also mean "off".
constexpr int offLevel = 6;

// The numbers equal those of spdlog's own levels, so `levelOf` can simply cast them. A change here
// must keep that match.
const std::unordered_map<std::string, int> kStr2Level = {
    {"trace", 0}, {"debug", 1}, {"info", 2}, {"warn", 3}, {"error", 4}, {"fatal", 5}, {"off", offLevel},
};

// Does not check the range: `number` must be from 0 to 6.
spdlog::level::level_enum levelOf(int number) {
    return static_cast<spdlog::level::level_enum>(number);
}

}  // namespace

int _str2Level(const std::string& name) {
    const auto found = kStr2Level.find(name);
    return found == kStr2Level.end() ? offLevel : found->second;
}

LogManager* LogManager::getInstance() {
    static auto* const only = new LogManager;
    return only;
}

// Needs no lock, because the static variable in `getInstance` is initialized by one thread while
// others wait. If the file is missing or damaged, the map stays empty and `getLogger` makes each
// logger on demand.
LogManager::LogManager() {
    std::string problem;
    const auto settings = json11::Json::parse(FileUtils::getInstance()->readText("log.json"), problem);
    if (problem.empty()) _initLogger(settings);
}

void LogManager::_initLogger(const json11::Json& settings) {
    for (const json11::Json& entry : settings["loggers"].array_items()) _createLogger(entry);
}

// Sets up one logger from its entry. An entry without a level is silent, because `_str2Level`
// turns the empty text into 6, "off".
void LogManager::_createLogger(const json11::Json& entry) {
    const std::string& name = entry["name"].string_value();
    if (name.empty()) return;
    std::shared_ptr<spdlog::sinks::sink> sink;
    if (entry["multi-thread"].bool_value()) {
        sink = std::make_shared<AndroidLogSink<std::mutex>>(name);
    } else {
        // This sink does no locking, so a logger without "multi-thread" must be used by one thread
        // at a time.
        sink = std::make_shared<AndroidLogSink<spdlog::details::null_mutex>>(name);
    }
    const auto logger = std::make_shared<spdlog::logger>(name, sink);
    const std::string& format = entry["format"].string_value();
    // "%v" prints the bare message, without time, level or name.
    logger->set_pattern(format.empty() ? "%v" : format);
    logger->set_level(levelOf(_str2Level(entry["level"].string_value())));
    // spdlog throws an exception if a name is registered twice, so an older logger of this name
    // has to go first.
    spdlog::drop(name);
    spdlog::register_logger(logger);
    loggers[name] = logger;
}

// Makes a logger that the settings do not name. It is not registered with spdlog, so it is found
// through `getLogger` but not through `spdlog::get`.
void LogManager::_createLogger(const std::string& name) {
    const auto logger =
        std::make_shared<spdlog::logger>(name, std::make_shared<AndroidLogSink<std::mutex>>(name));
    logger->set_level(allOff ? spdlog::level::off : spdlog::level::debug);
    loggers[name] = logger;
}

std::shared_ptr<spdlog::logger> LogManager::getLogger(const char* name) {
    std::lock_guard guard(lock);
    // The explicit `std::string` selects the right overload: a plain `const char*` could become a
    // `Json` just as well, and the call would be ambiguous.
    if (!loggers.contains(name)) _createLogger(std::string(name));
    return loggers[name];
}

void LogManager::setAllLogMode(int level, const std::string& /*unused*/) {
    std::lock_guard guard(lock);
    // Any level but 6 clears the flag again. Loggers made later then start at "debug", not at
    // `level`.
    allOff = level == offLevel;
    for (const auto& [name, logger] : loggers) logger->set_level(levelOf(level));
}

void LogManager::setLogMode(int level, const std::string& name) {
    std::lock_guard guard(lock);
    const auto found = loggers.find(name);
    if (found != loggers.end()) found->second->set_level(levelOf(level));
}

void LogManager::setAllLogPattern(const std::string& pattern) {
    std::lock_guard guard(lock);
    for (const auto& [name, logger] : loggers) logger->set_pattern(pattern);
}

void LogManager::setLogPattern(const std::string& name, const std::string& pattern) {
    std::lock_guard guard(lock);
    const auto found = loggers.find(name);
    if (found != loggers.end()) found->second->set_pattern(pattern);
}

void LogManager::_createSharedFileSink() {
    // A second call keeps the open file. With two rotated files beside the current one, the logs
    // take up about 6 MB at most.
    if (sharedFileSink) return;
    constexpr size_t largestFile = 2 * 1024 * 1024, rotatedFiles = 2;
    sharedFileSink = std::make_shared<spdlog::sinks::rotating_file_sink_mt>(
        FileUtils::getInstance()->writablePath() + "logs/logfile.txt", largestFile, rotatedFiles);
}

}  // namespace kestro
