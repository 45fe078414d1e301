/*
 * Drives the log manager through its whole life in one test: setup from a JSON file, changes of
 * level and pattern for all loggers or for one, and the sink that writes to a file. The manager is
 * a shared instance, so the order counts: log.json and its search path must exist when
 * getInstance() is called, and each block builds on the levels the block before it has left. What
 * the loggers write is collected in LogLines and compared as text.
 */
#include "sdk/core/LogManager.h"

#include <filesystem>
#include <fstream>

#include "engine/files/FileUtils.h"
#include "platform/jni/JavaTest.h"

using engine::FileUtils;
using kestro::LogManager;
using Texts = std::vector<std::string>;

TEST(LogManager, SetsLoggersUpAsTheFileSays) {
    FileUtils* const files = FileUtils::getInstance();
    const std::string folder = files->baseWritablePath() + "log_test/";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "log.json") << R"({"loggers": [
        {"name": "plain", "level": "info"},
        {"name": "signed", "level": "fatal", "format": "<%n> %v", "multi-thread": true},
        {"name": "silent", "level": "verbose"},
        {"name": "silent too"},
        {"level": "info"}]})";
    const std::vector<std::string> paths = files->searchPaths();
    files->addSearchPath(folder, true);
    LogManager* const manager = LogManager::getInstance();
    // The paths and the folder go as soon as the manager exists, so the loggers below can't depend
    // on the file any longer.
    files->setSearchPaths(paths);
    files->removeFolder(folder);

    LogLines log;
    for (const char* name : {"plain", "signed", "silent", "silent too", "new"}) {
        manager->getLogger(name)->debug("d");
        manager->getLogger(name)->info("i");
        manager->getLogger(name)->critical("c");
    }
    // "plain" gives two lines and "signed" one. The other three names add three more between them,
    // whose text is left open.
    ASSERT_EQ(log.lines.size(), 6u);
    EXPECT_EQ(Texts(log.lines.begin(), log.lines.begin() + 3),
              Texts({"plain: i", "plain: c", "signed: <signed> c"}));

    log.lines.clear();
    manager->setAllLogMode(kestro::_str2Level("error"), "");
    // Comes after the call for all loggers and has to win over it: "plain" then drops its warning,
    // while "silent" writes both lines.
    manager->setLogMode(kestro::_str2Level("trace"), "silent");
    // A name without a logger must do no harm, here and for the pattern.
    manager->setLogMode(kestro::_str2Level("trace"), "absent");
    manager->setAllLogPattern("%v!");
    manager->setLogPattern("silent", "%v?");
    manager->setLogPattern("absent", "%v?");
    for (const char* name : {"plain", "silent"}) {
        manager->getLogger(name)->warn("w");
        manager->getLogger(name)->error("e");
    }
    EXPECT_EQ(log.lines, Texts({"plain: e!", "silent: w?", "silent: e?"}));

    log.lines.clear();
    manager->setAllLogMode(kestro::_str2Level("off"), "");
    // A logger made later takes the level last set for all: nothing is written under "off", one
    // line under "debug".
    manager->getLogger("made while off")->critical("c");
    EXPECT_TRUE(log.lines.empty());
    manager->setAllLogMode(kestro::_str2Level("debug"), "");
    manager->getLogger("made while on")->debug("d");
    EXPECT_EQ(log.lines.size(), 1u);

    manager->_createSharedFileSink();
    // The second call meets a sink and a file that are already there.
    manager->_createSharedFileSink();
    EXPECT_TRUE(std::filesystem::exists(files->writablePath() + "logs/logfile.txt"));
}
