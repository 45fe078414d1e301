/*
 * Runs the FileUtils singleton on real files: in a writable folder that each test gets anew, and
 * in the test program's own package folder, which keeps its files from test to test. Search paths,
 * folder router, resource pack and log sink are shared state that outlasts a test. The fixture
 * resets the first three, and each test that sets a sink takes it away again.
 */
#include "engine/files/FileUtils.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <fstream>
#include <thread>

#include "engine/files/ResourcePack.h"
#include "engine/services/Log.h"
#include "engine/services/WholeFile.h"
#include "platform/engine/files/TestPackage.h"

using namespace engine;
using Paths = std::vector<std::string>;

class Files : public testing::Test {
protected:
    Files() {
        // Clears what the test before, or a run that was cut short, has left behind.
        files.removeFolder(folder);
        files.createFolder(folder);
    }
    ~Files() override {
        files.setFolderRouter({});
        files.setResourcePack(nullptr);
        files.setSearchPaths({});
    }

    // Must stay above folder, whose initializer already uses it; members are initialized in the
    // order of their declaration.
    FileUtils& files = *FileUtils::getInstance();
    // The space and the characters outside ASCII take part in each path built from this folder.
    const std::string folder = files.baseWritablePath() + "盒子 1/";
};

TEST_F(Files, SearchPathsKeepOneStoredForm) {
    files.addSearchPath("res");
    files.addSearchPath("/x", true);
    // A relative path is stored below "assets/", each gets a slash at its end, and "assets/"
    // itself is there without being asked for. The flag puts a path in front.
    const Paths expected = {"/x/", "assets/", "assets/res/"};
    EXPECT_EQ(files.searchPaths(), expected);
    // Handing the stored form back must not add the prefix a second time.
    files.setSearchPaths(files.searchPaths());
    EXPECT_EQ(files.searchPaths(), expected);

    // A path that is already known is not stored twice. Added plainly it keeps its place, added
    // with the flag it moves to the front.
    files.addSearchPath("/x/");
    files.addSearchPath("assets/res", true);
    EXPECT_EQ(files.searchPaths(), Paths({"assets/res/", "/x/", "assets/"}));

    // "res" is brought to its stored form before it is compared; the unknown and the empty path
    // remove nothing.
    for (const char* const path : {"res", "/other", ""}) files.removeSearchPath(path);
    EXPECT_EQ(files.searchPaths(), Paths({"/x/", "assets/"}));

    files.setSearchPaths({});
    EXPECT_EQ(files.searchPaths(), Paths({"assets/"}));
}

TEST_F(Files, FindsTheFirstRegularFile) {
    writePackageFile("res/ui/a.txt", "packed");
    // A folder with the name of a file, which a look-up of "ui/b.txt" must not take for one.
    files.createFolder(folder + "ui/b.txt");
    files.writeText("written", folder + "ui/a.txt");
    files.setSearchPaths({"res", folder});
    files.writeText("b", folder + "b.txt");

    EXPECT_EQ(files.fullPath("ui/a.txt"), "assets/res/ui/a.txt");
    EXPECT_EQ(files.readText("ui/a.txt"), "packed");
    // The folder was already the second search path; now it comes before the package, so the
    // written file hides the packed one.
    files.addSearchPath(folder, true);
    EXPECT_EQ(files.readText("ui/a.txt"), "written");
    EXPECT_EQ(files.fullPath("ui/b.txt"), "");
    // A path that starts with "assets/" comes back as it is, even though no such file exists.
    EXPECT_EQ(files.fullPath("assets/none"), "assets/none");

    EXPECT_FALSE(files.fileExists("ui"));
    EXPECT_FALSE(files.fileExists(""));
    // Nine characters, the last one a null. Cut at the null, the name would be that of an existing
    // file.
    EXPECT_FALSE(files.fileExists(std::string("ui/a.txt\0", 9)));
    EXPECT_TRUE(files.folderExists(folder + "ui") && files.folderExists("ui/"));
    EXPECT_FALSE(files.folderExists("ui/a.txt"));
    EXPECT_TRUE(files.readBytes(folder + "ui").isNull());
    EXPECT_EQ(files.fileSize("ui/a.txt"), 7);
    EXPECT_EQ(files.fileSize("ui"), -1);
}

// What an update removes is in use until the update takes effect.
TEST_F(Files, FindsMovedFilesUntilTheirNewFolderIsNoSearchPathAnyMore) {
    files.setSearchPaths({folder});
    files.createFolder(folder + "away");
    files.writeText("b", folder + "b.txt");
    const FileUtils::Moment before = files.getMoment();
    // Noted before the file moves, so that no look-up in between misses it at both places.
    files.noteMove(folder, folder + "away");
    files.renameFile(folder + "b.txt", folder + "away/b.txt");
    EXPECT_EQ(files.readText("b.txt"), "b");
    const FileUtils::Moment during = files.getMoment();
    // Setting the search paths ends the search in the new folder for look-ups without a moment.
    // Those that pass a moment from before this call still find the file, even with the one taken
    // before the move was noted.
    files.setSearchPaths({folder});
    EXPECT_EQ(files.fullPath("b.txt"), "");
    EXPECT_EQ(files.fullPath("b.txt", before), folder + "away/b.txt");
    EXPECT_EQ(files.fullPath("b.txt", during), folder + "away/b.txt");
}

TEST_F(Files, LooksUpWhileAnotherThreadChangesTheSearchPaths) {
    writePackageFile("here.txt", "");
    std::atomic<bool> done = false;
    std::thread changer([&] {
        while (!done) files.setSearchPaths({folder + "a", folder + "b"});
    });
    // "assets/" remains a search path whatever the other thread sets, so a single miss would mean
    // that a half-changed list was seen.
    for (int i = 0; i < 5000; ++i) EXPECT_TRUE(files.fileExists("here.txt"));
    done = true;
    changer.join();
}

TEST_F(Files, AFailedLookUpIsLoggedOnlyWhenAskedFor) {
    std::string lines;
    setLogSink([&](int, const std::string&, const std::string& text) { lines += text + "\n"; });
    // Fails silently, as the notice is still off; the one expected line comes from readBytes.
    files.fullPath("none.png");
    files.setMissingFileNotice(true);
    files.readBytes("none.png");
    files.setMissingFileNotice(false);
    setLogSink({});
    EXPECT_EQ(lines, "no such file: none.png\n");
}

TEST_F(Files, KeepsEveryByte) {
    const std::string bytes("\r\n\0\xff\n", 5);
    EXPECT_TRUE(files.writeBytes(Data(bytes), folder + "a"));
    EXPECT_EQ(files.readText(folder + "a"), bytes);
    EXPECT_TRUE(files.writeText("", folder + "a"));
    // An empty file gives Data that is not null, which tells it from a file that could not be
    // read.
    EXPECT_FALSE(files.readBytes(folder + "a").isNull());
    EXPECT_EQ(files.listFiles(folder), Paths({folder + "a"}));
}

TEST_F(Files, ALongGameReadsMoreFilesThanMayBeOpen) {
    files.writeText("read", folder + "a");
    rlimit usual;
    getrlimit(RLIMIT_NOFILE, &usual);
    // Lowers just the soft limit, which may be raised again afterwards. Standard input, output and
    // error already take three of the 200, so a read that left its file open would make later ones
    // fail.
    const rlimit few{200, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    for (int i = 0; i < 200; ++i) files.readText(folder + "a");
    EXPECT_EQ(files.readText(folder + "a"), "read");
    setrlimit(RLIMIT_NOFILE, &usual);
}

TEST_F(Files, ChangesNothingOutsideItsReach) {
    files.createFolder(folder + "outside");
    files.createFolder(folder + "inner");
    files.writeText("kept", folder + "outside/kept");
    // One link lies inside a folder that gets removed, the other is handed to removeFolder itself.
    // In both cases the link must go and its target stay.
    ASSERT_EQ(symlink((folder + "outside").c_str(), (folder + "inner/link").c_str()), 0);
    ASSERT_EQ(symlink((folder + "outside").c_str(), (folder + "link").c_str()), 0);

    setLogSink([](int, const std::string&, const std::string&) {});
    EXPECT_FALSE(files.writeText("x", "relative.txt"));
    EXPECT_FALSE(files.writeText("x", "assets/a.txt"));
    EXPECT_FALSE(files.writeText("x", folder + "none/a.txt"));
    // The missing file gives null Data, and writing that must fail instead of emptying the kept
    // file.
    EXPECT_FALSE(files.writeBytes(files.readBytes("none"), folder + "outside/kept"));
    setLogSink({});
    EXPECT_TRUE(files.removeFolder(folder + "inner") && files.removeFolder(folder + "link/"));
    // A folder that is already gone counts as removed, whereas removeFile further down reports
    // failure for a missing file.
    EXPECT_TRUE(files.removeFolder(folder + "inner"));
    // Neither function removes the other's kind.
    EXPECT_FALSE(files.removeFolder(folder + "outside/kept"));
    EXPECT_FALSE(files.removeFile(folder + "outside"));
    EXPECT_EQ(files.readText(folder + "outside/kept"), "kept");
    EXPECT_EQ(files.listFiles(folder), Paths({folder + "outside/"}));
    EXPECT_TRUE(files.removeFile(folder + "outside/kept"));
    EXPECT_FALSE(files.removeFile(folder + "outside/kept"));
}

TEST_F(Files, AKilledWriterLeavesTheOldFileOrTheNewOne) {
    const std::string path = folder + "saved";
    const auto content = [](int round) {
        // The length tells the round: 200003 bytes belong to round 3 and must all be 'd'. Any
        // mixture of two rounds, or a part of one, fails the comparison.
        return std::string(200000 + round, static_cast<char>('a' + round % 26));
    };
    files.writeText(content(0), path);
    for (int i = 0; i < 100; ++i) {
        const pid_t writer = fork();
        if (writer == 0) {
            // The child never leaves this loop, so it can't run on into the rest of the test; the
            // kill ends it.
            for (int round = 0;; ++round) files.writeText(content(round), path);
        }
        // Waits between 100 and 3099 microseconds, varying from round to round, so that the kill
        // hits different steps of the writing.
        usleep(100 + i * 37 % 3000);
        kill(writer, SIGKILL);
        // Makes sure that the writer is gone before the file is read, and leaves no zombie
        // process.
        waitpid(writer, nullptr, 0);
        const std::string found = files.readText(path);
        ASSERT_GE(found.size(), 200000u);
        ASSERT_TRUE(found == content(static_cast<int>(found.size()) - 200000));
    }
    // Imitates the remains of a killed writer. They are longer than the next content, so a writer
    // that didn't cut them off would leave their tail behind "short".
    std::ofstream(path + std::string(unfinishedSuffix)) << "more than follows";
    files.writeText("short", path);
    EXPECT_EQ(files.readText(path), "short");
}

TEST_F(Files, ThreadsMayReplaceOneFile) {
    const std::string path = folder + "shared";
    std::vector<std::thread> writers;
    for (char letter : {'a', 'b', 'c', 'd'}) {
        writers.emplace_back([&, letter] {
            for (int i = 0; i < 200; ++i)
                EXPECT_TRUE(files.writeText(std::string(letter * 100, letter), path));
        });
    }
    for (std::thread& writer : writers) writer.join();
    const std::string found = files.readText(path);
    EXPECT_EQ(found, std::string(found[0] * 100, found[0]));
    // None of the 800 writes may leave a second file behind.
    EXPECT_EQ(files.listFiles(folder), Paths({path}));
}

TEST_F(Files, ARouterMayAskForTheFolderItRoutes) {
    std::string inner;
    files.setFolderRouter([&](FileUtils::Folder kind) {
        // Asked from within the router, writablePath must answer with the base folder instead of
        // calling the router again without end.
        inner = files.writablePath();
        return folder + (kind == FileUtils::Folder::Insync ? "local" : "sync");
    });
    // The router's answer had no slash at its end and its folder need not exist; both are added.
    EXPECT_EQ(files.writablePath(), folder + "sync/");
    EXPECT_EQ(files.insyncPath(), folder + "local/");
    EXPECT_TRUE(files.folderExists(folder + "local"));
    EXPECT_EQ(inner, files.baseWritablePath());
    files.setFolderRouter({});
    EXPECT_EQ(files.insyncPath(), files.baseWritablePath());
}

TEST_F(Files, APackRenamesAndDeciphers) {
    struct Pack : ResourcePack {
        void mapName(std::string& folder, std::string& file) override {
            // Folder and file arrive apart, and together they form the path of one candidate of
            // the look-up.
            if (folder + file != "assets/res/a.png") return;
            folder = "assets/x/";
            file = "y.bin";
        }
        bool cached(const std::string& path, Data& data) override {
            if (path != "assets/kept") return false;
            data = Data("from the pack");
            return true;
        }
        bool isEnciphered(const std::string& path) override { return path == "assets/x/y.bin"; }
        void decipher(uint8_t* bytes, size_t size) override {
            // Flips the lowest bit of each byte, which turns the stored "`bc" into "acb".
            for (size_t i = 0; i < size; ++i) bytes[i] ^= 1;
        }
        void offer(const std::string& path, const uint8_t* bytes, size_t size) override {
            offered += path + "=" + std::string(reinterpret_cast<const char*>(bytes), size);
        }
        std::string offered;
    } pack;
    writePackageFile("x/y.bin", "`bc");
    files.setSearchPaths({"assets/", "res"});
    // Without the pack no search path leads to this name, so the reads below succeed through the
    // mapping alone.
    EXPECT_FALSE(files.fileExists("a.png"));

    files.setResourcePack(&pack);
    EXPECT_EQ(files.readText("res/a.png"), "acb");
    EXPECT_EQ(files.readText("a.png"), "acb");
    EXPECT_EQ(files.readText("assets/kept"), "from the pack");
    // Offered are the deciphered bytes under the mapped path, once for each read from the disk.
    // What came from cached is not offered again.
    EXPECT_EQ(pack.offered, "assets/x/y.bin=acbassets/x/y.bin=acb");
}

TEST_F(Files, PropertyListsBecomeValues) {
    files.writeText(R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://127.0.0.1:1/PropertyList-1.0.dtd">
<plist version="1.0"><dict>
  <key>texts</key><array><string> a&lt;<![CDATA[<b>]]><!-- note --> c</string><string> </string><data>QUJD</data></array>
  <key>n</key><integer>-7</integer><key>big</key><integer>4294967296</integer>
  <key>r</key><real>0.25</real>
  <key>same</key><true/><key>same</key><dict><key>中</key><false/></dict>
</dict></plist>)",
                    folder + "a.plist");
    // Text, entity, CDATA and the text behind the comment join into one string, and a string of
    // one space is kept. The data element stays undecoded text. 4294967296 is 2^32, too big for a
    // 32-bit integer, and becomes a float. Of two equal keys the last one wins.
    EXPECT_EQ(files.readPropertyList(folder + "a.plist"),
              (ValueMap{{"texts", Value(ValueVector{Value(" a<<b> c"), Value(" "), Value("QUJD")})},
                        {"n", Value(-7)},
                        {"big", Value(4294967296.0f)},
                        {"r", Value(0.25f)},
                        {"same", Value(ValueMap{{"中", Value(false)}})}}));
}

TEST_F(Files, BrokenPropertyListsAreEmptyAndNamedInOneLine) {
    std::string deep = "<plist><dict><key>a</key>";
    // 200000 levels deep: reading or destroying this with one nested call per level could exhaust
    // the stack.
    for (int i = 0; i < 200000; ++i) deep += "<array>";
    for (int i = 0; i < 200000; ++i) deep += "</array>";
    files.writeText(deep + "</dict></plist>", folder + "deep");
    EXPECT_EQ(files.readPropertyList(folder + "deep").size(), 1u);

    // In turn: cut off, empty, an array where a dictionary is needed, and no XML at all. Each
    // gives an empty map and exactly one line in the log.
    for (const char* text : {"<plist><dict><key>a</key>", "", "<plist><array/></plist>", "\x89PNG"}) {
        int lines = 0;
        setLogSink([&](int, const std::string&, const std::string&) { ++lines; });
        files.writeText(text, folder + "a");
        EXPECT_TRUE(files.readPropertyList(folder + "a").empty());
        setLogSink({});
        EXPECT_EQ(lines, 1) << text;
    }
    EXPECT_TRUE(files.readPropertyList("none").empty());
}

TEST_F(Files, ListsPlainFilesOfThePackage) {
    writePackageFile("bank/Init.bnk", "");
    writePackageFile("bank/deep/x", "");
    writePackageFile("bank/A.txt", "");
    // All four spellings mean the same folder. The names come back sorted and without their path,
    // and neither the subfolder nor the file in it is listed.
    for (const char* name : {"bank", "bank/", "/bank", "assets/bank/"})
        EXPECT_EQ(files.packageFiles(name), (std::vector<std::string>{"A.txt", "Init.bnk"})) << name;
    // The result tells a folder that was listed from one that is not there; both of these names
    // mean the package itself.
    EXPECT_TRUE(files.packageFiles("assets"));
    EXPECT_TRUE(files.packageFiles(""));
    EXPECT_FALSE(files.packageFiles("none"));
    EXPECT_FALSE(files.packageFiles(folder));  // exists, but not in the package
}
