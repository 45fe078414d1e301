/*
 * Checks how texts and small pieces of data are filled in, looked up, stored and passed on. It
 * covers patterns in the manner of printf, texts by language, property lists, Json values kept
 * under a name, and a log with a sink for each shape of message. The Texts fixture writes its
 * property lists to a folder of its own. The language test changes the environment and a shared
 * object, so the order of its steps matters.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "support/NewFolder.h"
#include "ui/core/CDataJsonSer.h"
#include "ui/core/CDataPlistReader.h"
#include "ui/core/CGString.h"
#include "ui/core/QjLog.h"

using engine::FileUtils;
using json11::Json;

TEST(FillText, FillsOnlyMatchingConversions) {
    // An argument of the wrong type leaves its conversion as it stands and is still used up: with
    // "a" and 5, neither %d nor %s is filled. Missing arguments, huge widths, stars and %n stay as
    // text too. In "100 % de %s" the lone percent sign takes no argument, so "a" is left for %s.
    const struct {
        const char* text;
        std::vector<TextArgument> arguments;
        const char* filled;
    } cases[] = {
        {"Level %d", {int64_t{5}}, "Level 5"},
        {"%s: %03d of %.1f", {"Score", int64_t{7}, 2.5}, "Score: 007 of 2.5"},
        {"100%% of %d", {int64_t{5}}, "100% of 5"},
        {"%d and %s", {"a", int64_t{5}}, "%d and %s"},
        {"%d %d", {int64_t{5}}, "5 %d"},
        {"%n%9999d%*d%", {int64_t{5}, int64_t{6}}, "%n%9999d%*d%"},
        {"%ld %c", {int64_t{1} << 40, int64_t{'x'}}, "1099511627776 x"},
        {"100 % de %s", {"a"}, "100 % de a"},
        {"", {int64_t{5}}, ""},
    };
    for (const auto& [text, arguments, filled] : cases) EXPECT_EQ(fillText(text, arguments), filled);
}

class Texts : public testing::Test {
protected:
    std::string write(const std::string& name, const std::string& dictionary) const {
        const std::string path = folder / name;
        // The stream is a temporary that closes at the end of the statement, so the file is
        // complete before its path is handed out.
        std::ofstream(path) << "<plist version=\"1.0\"><dict>" << dictionary << "</dict></plist>";
        return path;
    }

    // Has to stand before folder, which refers to its path, because members are set up in the
    // order of their declaration.
    const NewFolder own;
    const std::filesystem::path& folder = own.path;
};

TEST_F(Texts, ComeInEnglishWhereThePlayersLanguageIsMissing) {
    const std::string list = write("loc.plist",
                                   "<key>xx</key><dict><key>hello</key><string>?</string></dict>"
                                   "<key>en</key><dict><key>hello</key><string>Hello</string>"
                                   "<key>left</key><string>%d left, 100%%</string>"
                                   "<key>long</key><string>%s</string></dict>");
    CGString& texts = *CGString::instance();
    // "de" is not in the list, so the texts come from "en". Before setUpLoc there are none, and a
    // lookup gives an empty string.
    setenv("LC_ALL", "de", 1);
    EXPECT_EQ(texts.lString("hello"), "");
    EXPECT_TRUE(texts.setUpLoc(list));
    // The text has no conversion, so the argument is simply ignored.
    EXPECT_EQ(texts.lString("hello", 5), "Hello");
    EXPECT_EQ(texts.lString("left", 5), "5 left, 100%");
    EXPECT_EQ(texts.lString("missing"), "");
    // 20001 characters go in and 10239 come out: a filled text that is too long is cut, not
    // refused.
    EXPECT_EQ(texts.lString("long", "x" + std::string(20000, 'x')).size(), 10239u);
    setenv("LC_ALL", "xx", 1);
    // Reads the list again after the change of language, this time with "xx" present.
    texts.setUpLoc(list);
    EXPECT_EQ(texts.lString("hello"), "?");
    setenv("LC_ALL", "C.UTF-8", 1);
    // A list that cannot be found clears the old texts, so nothing of the former language lingers.
    texts.setUpLoc(folder / "missing.plist");
    EXPECT_EQ(texts.lString("hello"), "");
}

TEST_F(Texts, OfAPropertyList) {
    CDataPlistReader reader;
    EXPECT_EQ(reader.getStringForKey("name"), "");
    reader.loadFromFile(write("proj.plist", "<key>name</key><string>Blocks</string>"));
    EXPECT_EQ(reader.getStringForKey("name"), "Blocks");
    EXPECT_EQ(reader.getStringForKey("other"), "");
    // With the dictionary taken away, lookups must fall back to an empty string, as they do before
    // a file is loaded.
    reader.setDic(nullptr);
    EXPECT_EQ(reader.getStringForKey("name"), "");
}

TEST(CDataJsonSer, KeepsOneValueUnderItsName) {
    // The process id keeps test runs at the same time from sharing one stored value.
    const std::string name = "state_" + std::to_string(getpid());
    const Json value = Json::object{{"board", Json::array{1, 2}}, {"name", "ü"}};
    for (const bool asFile : {false, true}) {
        SCOPED_TRACE(asFile);
        EXPECT_TRUE(CDataJsonSer::_loadData(name, asFile, true).is_null());
        CDataJsonSer::_saveData(name, value, asFile);
        // Loading leaves the value in place, since the second load finds it again. The last
        // argument makes no difference to what is returned.
        EXPECT_EQ(CDataJsonSer::_loadData(name, asFile, true), value);
        EXPECT_EQ(CDataJsonSer::_loadData(name, asFile, false), value);
        CDataJsonSer::_deleteData(name, asFile);
        EXPECT_TRUE(CDataJsonSer::_loadData(name, asFile, false).is_null());
    }
    // Puts broken Json straight into the store, where values not kept as files live. Loading it
    // must give null and not fail.
    engine::UserStore::getInstance()->setText(name, "{\"cut");
    EXPECT_TRUE(CDataJsonSer::_loadData(name, false).is_null());
    engine::UserStore::getInstance()->remove(name);
}

TEST(QjLog, ForwardsEachShapeToItsOwnSinkWhileItIsOn) {
    QjLog log;
    std::string heard;
    log.textSink = [&](const std::string& text) { heard += text + ";"; };
    log.fieldsSink = [&](const std::string& channel, const std::string& name, const QjLog::Fields& fields) {
        heard += channel + "/" + name + "/" + fields.at("k") + ";";
    };
    const auto write = [&log] {
        log.visualLog("text");
        // A plain text with a channel and a name has no sink, so it is dropped even while the log
        // is on.
        log.visualLog("GT", "name", "text without a sink");
        log.visualLog("GT", "name", QjLog::Fields{{"k", "v"}});
    };
    // A new log starts switched off, so having sinks is not enough for anything to be heard.
    write();
    EXPECT_EQ(heard, "");
    log.setEnable(true);
    write();
    EXPECT_EQ(heard, "text;GT/name/v;");
}
