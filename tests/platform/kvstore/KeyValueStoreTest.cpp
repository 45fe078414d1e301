/*
 * Drives a file-backed key-value store through restarts, kills, damaged bytes, full disks, wrong
 * keys and rival processes, and checks what can still be read. The fixture opens a store in an
 * emptied folder and gathers its log lines; a test then changes values or the file's bytes, calls
 * reopened() to read from the file again, and compares. Helpers fork a process and kill it, or cap
 * the file size to imitate a full disk. A replacement for fdatasync shows which thread waits for
 * the disk and can make that wait long.
 */
#include "kvstore/KeyValueStore.h"

#include <gtest/gtest.h>
#include <linux/capability.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <random>
#include <thread>

#include "engine/files/Codecs.h"
#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;
using Kind = KeyValueStore::Kind;
using List = std::vector<std::string>;

namespace {

// Paths are made by plain appending, so the slash at the end is needed.
const std::string root = engine::folders::data() + "kvtest/";

// Atomic, because the store may sync on a thread of its own while a test polls this.
std::atomic<std::thread::id> waitsForDisk;   // who did so last
const std::string slowDisk = root + "slow";  // a file that is there until the disk has what it is to keep

// Members are initialised in the order they are declared: the folder is emptied, then the store
// opened, then the lines made. The log sink is set last, in the constructor's body, so it never
// touches lines before they exist, and messages from the first opening are not gathered.
class Stores : public testing::Test {
protected:
    Stores() {
        engine::setLogSink([this](int, const std::string&, const std::string& text) {
            // An earlier case may have had a full disk.
            if (!text.ends_with("can be written again")) lines += text + "\n";
        });
    }
    ~Stores() override {
        // Closing may still log, so the sink is taken away afterwards. It holds this object and
        // must not outlive it.
        store->close();
        engine::setLogSink({});
    }

    // Opening the same name again gives the same object, which is why tests go on using store
    // after calling this. A different key or folder takes effect because the store was closed
    // first.
    KeyValueStore& reopened(const std::string& key = {}, const std::string& folder = root) {
        store->close();
        return *KeyValueStore::open("_a b/中", key, folder);
    }

    // Before the store is opened.
    const uintmax_t leftovers = fs::remove_all(root);
    KeyValueStore* const store = KeyValueStore::open("_a b/中", {}, root);
    // The name is percent-encoded byte by byte: the space becomes %20, the slash %2F, and the
    // Chinese character its three UTF-8 bytes.
    const std::string file = root + "_a%20b%2F%E4%B8%AD.kv";
    std::string lines;
};

// Runs a part of a test in a process of its own and ends it hard.
template <class Function>
void inOtherProcess(Function function, int lifetimeMicroseconds) {
    // The child never returns into the test framework: after the function it sleeps until the
    // kill. SIGKILL cannot be caught, so no destructor or exit handler tidies up the store.
    const pid_t child = fork();
    if (child == 0) {
        function();
        while (true) pause();
    }
    usleep(lifetimeMicroseconds);
    kill(child, SIGKILL);
    // Waiting until the child is gone also makes sure that its file locks are released before the
    // parent opens the store.
    waitpid(child, nullptr, 0);
}

// What the function gives while no file can be written beyond this size.
template <class Function>
bool onSmallDisk(rlim_t largestFile, Function function) {
    // By default this signal ends the process. Ignored, a write beyond the limit fails with an
    // error instead, much as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    // Just the soft limit is lowered. The hard one stays unlimited, since a process without
    // privileges could not raise it again.
    const rlimit small{largestFile, RLIM_INFINITY}, none{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &small);
    const bool result = function();
    setrlimit(RLIMIT_FSIZE, &none);
    return result;
}

}  // namespace

// Stands in front of the system's function.
extern "C" int fdatasync(int file) {
    // Defined in the program itself, this is found before the C library's function of the same
    // name. The real work goes through syscall, because calling fdatasync here would recurse
    // without end.
    waitsForDisk = std::this_thread::get_id();
    // Removing the marker after a tenth of a second shows that somebody waited the sync out.
    if (fs::exists(slowDisk)) usleep(100000), fs::remove(slowDisk);
    return static_cast<int>(syscall(SYS_fdatasync, file));
}

TEST_F(Stores, KeepTypedValues) {
    // A quote, a line break, a zero byte and an unfinished UTF-8 character: texts must be kept as
    // plain bytes. The length 5 carries the zero byte along.
    const std::string text("\"\n\0\xe4\xbd", 5);
    // Run twice, on the values just set and on those read back from the file.
    const auto check = [&](KeyValueStore& s) {
        bool found = false;
        EXPECT_EQ(s.getText("text", "", &found), text);
        EXPECT_TRUE(found);
        // A value of another kind counts as not found and gives the default; it is not converted.
        EXPECT_EQ(s.getText("int", "no", &found), "no");
        EXPECT_FALSE(found);
        EXPECT_TRUE(s.getBool("bool"));
        EXPECT_EQ(s.getInt32("int"), -5);
        EXPECT_EQ(s.getUInt32("uint"), 4000000000u);
        EXPECT_EQ(s.getInt64("int64"), int64_t{1} << 60);
        EXPECT_EQ(s.getFloat("float"), 0.1f);
        EXPECT_EQ(s.getDouble("double"), 0.1);
        EXPECT_EQ(s.getTextList("list"), List({"", text}));
        // A stored empty list is a value of its own, so the default is not used.
        EXPECT_EQ(s.getTextList("empty", {"x"}), List());
        EXPECT_EQ(s.kindOf("list"), Kind::TextList);
        EXPECT_EQ(s.getInt32("gone", 7), 7);
        EXPECT_FALSE(s.has("gone"));
    };
    EXPECT_TRUE(store->setText("text", text) && store->setBool("bool", true) && store->setInt32("int", -5));
    EXPECT_TRUE(store->setUInt32("uint", 4000000000u) && store->setInt64("int64", int64_t{1} << 60));
    EXPECT_TRUE(store->setFloat("float", 0.1f) && store->setDouble("double", 0.1));
    EXPECT_TRUE(store->setTextList("list", {"", text}) && store->setTextList("empty", {}));
    EXPECT_TRUE(store->setInt32("gone", 1) && store->remove("gone"));
    check(*store);
    check(reopened());
    // While a store is open, its name alone decides: the other key and folder are ignored and the
    // same object comes back.
    EXPECT_EQ(KeyValueStore::open("_a b/中", "other key", "/elsewhere"), store);
    EXPECT_EQ(lines, "");
}

TEST_F(Stores, ValuesOutliveAnUpdateOfTheGame) {
    // A fixed image of a whole file with one value of each kind. Tests that write and read with
    // the same code would still pass after a change of the file layout; this one fails if old
    // files can no longer be read.
    constexpr char writtenByAnEarlierVersion[] =
        "S1ZTMQAAAAAAAAAAAAAAALQAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAEAAAABAAAAAQ"
        "AAAFpKy2NhAQEAAAAEAAAAAgAAAHfrLRJi+////wEAAAAEAAAAAwAAAHsLCp5jAChr7gEAAAAIAAAABAAAANGjT+RkAAAAAAAA"
        "ABABAAAABAAAAAUAAAC2YAC2Zc3MzD0BAAAACAAAAAYAAADZotYkZpqZmZmZmbk/AQAAAAQAAAAHAAAAJ+5M22d0ZXh0AQAAAA"
        "sAAAAIAAAA3H3rymgDAAAAb25lAAAAAA==";
    store->close();
    std::ofstream(file, std::ios::binary) << engine::base64Decode(writtenByAnEarlierVersion).view();
    EXPECT_TRUE(reopened().getBool("a"));
    EXPECT_EQ(store->getInt32("b"), -5);
    EXPECT_EQ(store->getUInt32("c"), 4000000000u);
    EXPECT_EQ(store->getInt64("d"), int64_t{1} << 60);
    EXPECT_EQ(store->getFloat("e"), 0.1f);
    EXPECT_EQ(store->getDouble("f"), 0.1);
    EXPECT_EQ(store->getText("g"), "text");
    EXPECT_EQ(store->getTextList("h"), List({"one", ""}));
}

TEST_F(Stores, AKilledWriterLeavesTheOldValueOrTheNewOne) {
    // Values of all sizes, so that the file grows and is rewritten all the time.
    const auto value = [](uint32_t round) {
        // The length jumps about: round 1 has 7919 letters, round 4 has 1676. The round stands in
        // front, so the reader can rebuild the whole expected text from the number it finds.
        std::string text(round * 7919 % 30000, static_cast<char>('a' + round % 26));
        return std::to_string(round) + ":" + text;
    };
    // The fixed seed gives the same run of random numbers each time.
    std::mt19937 random(5);
    for (const char* key : {"", "secret"}) {
        reopened(key).setText("value", value(0));
        reopened(key).setInt32("other", 42);
        store->close();
        uint32_t last = 0;
        for (int i = 0; i < 150; ++i) {
            inOtherProcess(
                [&] {
                    KeyValueStore& own = reopened(key);
                    // From the round that was cut off on, so that the three never fall further apart.
                    for (uint32_t round = last;; ++round) {
                        // The order of these three sets is what the checks below rely on. A kill
                        // after the second one in round 8 leaves before = 8, value = 8 and after =
                        // 7.
                        own.setUInt32("before", round);
                        own.setText("value", value(round));
                        own.setUInt32("after", round);
                    }
                },
                // Writers that hardly get on, on a busy machine, live longer and longer.
                static_cast<int>(random() % 8000) * (last == 0 ? 1 + i : 1));
            KeyValueStore& found = reopened(key);
            const std::string text = found.getText("value");
            const auto round = static_cast<uint32_t>(std::stoul(text));
            // Comparing the whole text catches a value mixed from two rounds, which the number
            // alone would not show.
            ASSERT_TRUE(text == value(round));
            // Nothing set before the kill is lost: the three stand at most one step apart.
            ASSERT_LE(found.getUInt32("after"), round);
            ASSERT_GE(found.getUInt32("after") + 1, round);
            ASSERT_GE(found.getUInt32("before"), round);
            ASSERT_EQ(found.getInt32("other"), 42);
            // A restart must never fall back behind a round that an earlier restart has already
            // seen.
            ASSERT_GE(round, last);
            last = round;
            store->close();
        }
        EXPECT_GT(last, 0u);  // the writers did get on
        fs::remove(file);
    }
    EXPECT_EQ(lines, "");
}

TEST_F(Stores, AWrongBitCostsOneValueAtMost) {
    const List keys = {"a", "b", "c"};
    for (const char* const cryptKey : {"", "secret"}) {
        store->close();
        fs::remove(file);
        reopened(cryptKey);
        for (const std::string& key : keys) store->setText(key, "of " + key);
        store->close();
        const std::string whole = engine::readWholeFile(file).value();
        // The zeros at the end of the file are left out, as no value lies there.
        for (size_t place = 0; place <= whole.find_last_not_of('\0'); ++place) {
            std::string damaged = whole;
            // Flips one bit per byte, a different one each time: at place 10 it is bit 2, so the
            // byte is XORed with 4.
            damaged[place] ^= static_cast<char>(1 << place % 8);
            std::ofstream(file, std::ios::binary) << damaged;
            lines.clear();
            reopened(cryptKey);
            const auto isThere = [&](const std::string& key) { return store->getText(key) == "of " + key; };
            // The first 64 bytes are the header, and damage there may cost no value. Behind it,
            // the one value that was hit may be lost.
            ASSERT_GE(std::ranges::count_if(keys, isThere), place < 64 ? 3 : 2) << place;
            // For bytes 8 to 63 neither a message nor a copy is demanded. Elsewhere there must be
            // exactly one log line, and the damaged file must be kept unchanged beside the new
            // one.
            if (place < 8 || place >= 64) {
                ASSERT_EQ(std::ranges::count(lines, '\n'), 1) << place << lines;
                ASSERT_EQ(engine::readWholeFile(file + ".damaged"), damaged);
            }
            ASSERT_TRUE(store->setText("d", "later"));
            ASSERT_EQ(reopened(cryptKey).getText("d"), "later");
        }
    }
}

TEST_F(Stores, ACutFileKeepsWhatIsLeft) {
    // 64 bytes of header, 16 that go before the key, and 6 for "a" and "first" make 86. The first
    // cut falls right behind the first value; the second leaves 20 bytes of the next, too few for
    // its 16 and the 7 of "b" and "second".
    constexpr uintmax_t endOfFirst = 64 + 16 + 6;
    for (const uintmax_t size : {endOfFirst, endOfFirst + 20}) {
        store->setText("a", "first");
        store->setText("b", "second");
        store->close();
        fs::resize_file(file, size);
        EXPECT_EQ(reopened().getText("a"), "first");
        EXPECT_FALSE(store->has("b"));
    }
    store->close();
    const std::string copy = engine::readWholeFile(file + ".damaged").value();
    fs::resize_file(file, 0);
    EXPECT_TRUE(reopened().setText("c", "new"));
    // A copy put aside earlier must not be replaced by an empty file, which holds nothing to
    // rescue.
    EXPECT_EQ(engine::readWholeFile(file + ".damaged"), copy) << "the empty file says less";
    // One line for each of the two cuts and one for the emptied file.
    EXPECT_EQ(std::ranges::count(lines, '\n'), 3) << lines;

    store->close();
    std::ofstream(file) << "no store at all, but longer than the header of sixty-four bytes would be";
    EXPECT_FALSE(reopened().has("c"));
    EXPECT_TRUE(store->setBool("a", true) && reopened().getBool("a"));

    // Cut while its values moved to the front: their copy would begin behind the end.
    store->close();
    // These overwrite bytes 8 to 23 of the header. Opening the stream for both reading and writing
    // keeps the rest of the file, where writing alone would empty it.
    const uint64_t counts[] = {20000, 21000};
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary)
        .seekp(8)
        .write(reinterpret_cast<const char*>(counts), sizeof counts);
    EXPECT_TRUE(reopened().getBool("a"));
}

TEST_F(Stores, OfADamagedValueTheOneBeforeIsLeft) {
    for (const char* const text : {"first", "second", "third"}) store->setText("a", text);
    store->close();
    std::string bytes = engine::readWholeFile(file).value();
    // The last occurrence is the current value. With it spoilt, reading falls back to the one set
    // just before, not to nothing.
    bytes[bytes.rfind("third")] = 'b';
    std::ofstream(file, std::ios::binary) << bytes;
    EXPECT_EQ(reopened().getText("a"), "second");
}

// After a crash the file may hold a later value, but neither the one before it nor the header that counts
// both.
TEST_F(Stores, OldBytesBehindTheLastValueStayForgotten) {
    store->setText("a", "last");
    const std::string before = engine::readWholeFile(file).value();
    store->setText("b", "1");
    store->setText("a", "never");
    store->close();
    std::string bytes = engine::readWholeFile(file).value();
    // The older header knows of "last" alone, while the bytes of both later values still follow
    // it. Spoiling the first of these makes a gap between "last" and "never".
    bytes.replace(0, 64, before, 0, 64);
    bytes[bytes.find("b1")] = 'x';
    std::ofstream(file, std::ios::binary) << bytes;
    // The new value has the same length as the spoilt one and fills the gap exactly. Without a
    // guard, the next start would read on into "never" and take it for the current value.
    reopened().setText("b", "2");  // ends where the old bytes go on
    EXPECT_EQ(reopened().getText("a"), "last");
}

// A folder in its place stands for a file that the disk does not give.
TEST_F(Stores, WhatCannotBeReadIsPutAside) {
    store->close();
    fs::remove(file);
    fs::create_directory(file);
    // With a limit of 0 no new file can be written, so the set has to fail and the folder has to
    // stay where it is.
    EXPECT_FALSE(onSmallDisk(0, [&] { return reopened().setText("a", "new"); }));
    EXPECT_TRUE(fs::is_directory(file)) << "there could be no new one";
    EXPECT_TRUE(reopened().setText("a", "new"));
    EXPECT_EQ(reopened().getText("a"), "new");
    EXPECT_TRUE(fs::is_directory(file + ".damaged"));
}

TEST_F(Stores, ADamagedFileIsPutAsideWhereTheDiskHasNoRoomForACopy) {
    store->setText("a", std::string(20000, 'a'));
    store->setText("b", "kept");
    store->close();
    std::string bytes = engine::readWholeFile(file).value();
    // Byte 1000 lies within the 20000 letters of "a", so "b" is unharmed.
    bytes[1000] = 'b';
    std::ofstream(file, std::ios::binary) << bytes;
    // The damaged file is larger than 20000 bytes, so a copy cannot be written under a limit of
    // 11000. It has to be moved as it is, and the new file must fit with "b" and "c" in it.
    EXPECT_TRUE(onSmallDisk(11000, [&] { return reopened().setText("c", "new"); }));
    EXPECT_EQ(reopened().getText("b") + store->getText("c"), "keptnew");
    EXPECT_TRUE(engine::readWholeFile(file + ".damaged") == bytes);
}

TEST_F(Stores, AFileStaysSmallHoweverOftenAValueChanges) {
    for (int i = 0; i < 1000; ++i) store->setText("a", std::string(10000 + i, 'a'));
    // All the values together come to about 10.5 million bytes, so staying below 2 million means
    // that the room of old values is used again.
    EXPECT_LT(fs::file_size(file), 2000000u);
}

TEST_F(Stores, AWrongKeyReadsAsEmptyAndLeavesTheFileWhole) {
    reopened().setText("open", "words");
    // A key given for a file written without one must not lead to the file being taken as damaged
    // and replaced.
    EXPECT_FALSE(reopened("secret").has("open"));
    EXPECT_EQ(reopened().getText("open"), "words");
    store->close();
    fs::remove(file);

    reopened("secret").setText("name", "sealed words");
    store->close();
    std::ifstream stream(file, std::ios::binary);
    const std::string bytes((std::istreambuf_iterator<char>(stream)), {});
    EXPECT_EQ(bytes.find("sealed"), std::string::npos);
    // The names of values are hidden too, not just their contents.
    EXPECT_EQ(bytes.find("name"), std::string::npos);
    for (const char* key : {"wrong", ""}) {
        EXPECT_FALSE(reopened(key).has("name"));
        // With the wrong key, sets and backups are refused, so the sealed file stays as it was for
        // the right key.
        EXPECT_FALSE(store->setText("name", "x"));
        EXPECT_FALSE(store->backup(root + "copy"));
    }
    EXPECT_EQ(reopened("secret").getText("name"), "sealed words");

    // Nor can a copy be restored with another key than its own.
    EXPECT_TRUE(store->backup(root + "copy"));
    store->close();
    fs::remove(file);
    for (const char* key : {"other", ""}) {
        reopened(key).setText("own", "words");
        EXPECT_FALSE(store->restore(root + "copy"));
        // A refused restore must leave the current values in place.
        EXPECT_EQ(store->getText("own"), "words");
        store->close();
        fs::remove(file);
    }
}

TEST_F(Stores, AClosedStoreLetsItsFolderGo) {
    store->setInt32("a", 1);
    store->close();
    // A closed store stays usable as an object: reads give the default, and changes and backups
    // report failure.
    EXPECT_EQ(store->getInt32("a", 9), 9);
    EXPECT_FALSE(store->setInt32("a", 2) || store->remove("a") || store->backup(root + "copy"));
    // A folder left by an earlier run would make the rename fail, as its target must be missing or
    // empty.
    fs::remove_all(engine::folders::data() + "kvmoved");
    fs::rename(root, engine::folders::data() + "kvmoved");
    EXPECT_EQ(reopened({}, engine::folders::data() + "kvmoved").getInt32("a"), 1);
}

TEST_F(Stores, BackupsComeBackWhole) {
    store->setInt32("a", 1);
    // Missing folders on the way are created, and a backup into the store's own folder must
    // succeed without harming it.
    EXPECT_TRUE(store->backup(root + "copy/deep") && store->backup(root));
    store->setInt32("a", 2);
    store->setInt32("b", 2);
    // A restore from a folder that is not there fails and changes nothing.
    EXPECT_FALSE(store->restore(root + "none"));
    EXPECT_EQ(store->getInt32("b"), 2);
    EXPECT_TRUE(store->restore(root + "copy/deep"));
    EXPECT_EQ(store->getInt32("a"), 1);
    // A restore replaces all values and does not merge: "b" was set after the backup, so it is
    // gone.
    EXPECT_FALSE(store->has("b"));
    EXPECT_TRUE(store->setInt32("c", 3));
    EXPECT_EQ(reopened().getInt32("a") + store->getInt32("c"), 4);
}

TEST_F(Stores, ASecondProcessReadsAndWritesOnlyOnceTheFirstHasEnded) {
    store->close();
    // The pipes fix the order: the first process reports that it has set 1 and holds the store,
    // then waits for a word before it sets 2.
    int toParent[2], toChild[2];
    ASSERT_EQ(pipe(toParent) + pipe(toChild), 0);
    const pid_t first = fork();
    if (first == 0) {
        char word;
        reopened().setInt32("a", 1);
        (void)!write(toParent[1], "x", 1);
        (void)!read(toChild[0], &word, 1);
        store->setInt32("a", 2);
        // Leaves without exit handlers, so that the child does not run the parent's clean-up or
        // the rest of the tests.
        _exit(0);
    }
    char word;
    ASSERT_EQ(read(toParent[0], &word, 1), 1);
    // While the first process lives, the second can read what it finds but both sets are refused,
    // with a single log line for all of it.
    EXPECT_EQ(reopened().getInt32("a"), 1);
    EXPECT_FALSE(store->setInt32("a", 7) || store->setInt32("b", 7));
    EXPECT_EQ(std::count(lines.begin(), lines.end(), '\n'), 1) << lines;
    ASSERT_EQ(write(toChild[1], "x", 1), 1);
    waitpid(first, nullptr, 0);
    // No reopening is needed: the set itself notices that the other process has ended.
    EXPECT_TRUE(store->setInt32("b", 3));
    // 2 from the first process and 3 from here. Had the second written back its outdated 1, the
    // sum would be 4.
    EXPECT_EQ(reopened().getInt32("a") + store->getInt32("b"), 5);
}

// Files that can be read only stand for those that another user's process has left.
TEST_F(Stores, AnotherUsersFilesAreReplaced) {
    store->setInt32("a", 1);
    store->close();
    // Both the store's file and its lock file are made read-only.
    for (const char* const suffix : {"", ".lock"}) {
        fs::permissions(file + suffix, fs::perms::owner_read);
    }
    const pid_t child = fork();
    if (child == 0) {
        // Root could write them all the same.
        __user_cap_header_struct own{_LINUX_CAPABILITY_VERSION_3, 0};
        // This version of the capability interface takes two of these structures; all zero, they
        // give up every capability.
        const __user_cap_data_struct none[2] = {};
        const bool isPlain = syscall(SYS_capset, &own, none) == 0;
        // Checks in the child would not reach the parent's test result, so success travels in the
        // exit status.
        _exit(isPlain && reopened().setInt32("b", 2) ? 0 : 1);
    }
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
    EXPECT_EQ(reopened().getInt32("a"), 1);
    EXPECT_EQ(store->getInt32("b"), 2);
}

TEST_F(Stores, AFullDiskRefusesTheSetAndKeepsTheRest) {
    const std::string large(10000, 'a'), larger(100000, 'b');
    // 100000 bytes cannot fit under the limit of 11000, while the 10000 of the old value can.
    const auto setLarger = [&] { return store->setText("a", larger); };
    for (const std::string& old : {large, std::string("small")}) {  // the file would grow, or be written anew
        EXPECT_TRUE(store->setText("a", large) && store->setText("a", old));
        lines.clear();
        EXPECT_FALSE(onSmallDisk(11000, setLarger));
        const std::string told = lines;
        EXPECT_NE(told, "");
        EXPECT_FALSE(onSmallDisk(11000, setLarger));
        // The same failure again is not logged a second time, so a full disk does not flood the
        // log.
        EXPECT_EQ(lines, told);
        EXPECT_TRUE(store->getText("a") == old);
        // With room again, the same open store has to accept the value.
        EXPECT_TRUE(setLarger());
        EXPECT_TRUE(reopened().getText("a") == larger);
        store->close();
        fs::remove(file);
        reopened();
    }
}

// Also where a process is killed while it makes room.
TEST_F(Stores, OnAFullDiskNewValuesTakeTheRoomOfOldOnes) {
    const auto value = [](uint32_t round) { return std::to_string(round) + std::string(round % 700, 'a'); };
    for (const char* const key : {"", "secret"}) {
        reopened(key).setText("value", value(0));
        store->setText("other", std::string(5000, 'b'));
        // Set and removed on purpose: when room is made, a removed value must not come back.
        store->setBool("gone", true);
        store->remove("gone");
        store->close();
        uint32_t last = 0;
        // The file has room for a tenth of these.
        const auto writeOn = [&] {
            KeyValueStore& own = reopened(key);
            uint32_t round = last;
            while (round < last + 500 && own.setText("value", value(round))) own.setUInt32("round", round++);
            // True only if all 500 rounds were stored.
            return round == last + 500;
        };
        for (int start = 0; start < 50; ++start) {
            // The lifetimes grow from 0 to 19600 microseconds, so the kills fall at different
            // points of the work.
            inOtherProcess([&] { onSmallDisk(16384, writeOn); }, 400 * start);
            const std::string text = reopened(key).getText("value");
            last = static_cast<uint32_t>(std::stoul(text));
            ASSERT_TRUE(text == value(last));
            // The value is set before its round, so a kill in between leaves the round one behind.
            ASSERT_LE(last, store->getUInt32("round") + 1);
            ASSERT_EQ(store->getText("other").size(), 5000u);
            ASSERT_FALSE(store->has("gone"));
            store->close();
        }
        EXPECT_TRUE(onSmallDisk(16384, writeOn));
        // The file fills the limit to the last byte, so every later change had to reuse room
        // inside it.
        EXPECT_EQ(fs::file_size(file), 16384u);
        EXPECT_FALSE(fs::exists(file + ".damaged"));
        fs::remove(file);
    }
}

TEST_F(Stores, OnAFullDiskNoOldValueComesBack) {
    std::map<std::string, std::string> values;
    const auto changeValues = [&] {
        for (int round = 0; round < 2000 && !HasFailure(); ++round) {
            const std::string key = std::to_string(round % 40);
            // After long values come short ones, which are written over the remains of the long ones.
            const int longest = round / 500 % 2 == 0 ? 60 : 10;
            // Rounds 0 to 499 give up to 59 letters, rounds 500 to 999 up to 9, and so on in turn.
            values[key] = std::string(round * 7 % longest, static_cast<char>('a' + round % 26));
            if (!store->setText(key, values[key])) return false;
            // A copy of the file shows what the next start would read.
            fs::copy_file(file, root + "copy.kv", fs::copy_options::overwrite_existing);
            KeyValueStore& copy = *KeyValueStore::open("copy", {}, root);
            // All keys are compared, not just the one changed: an older value may surface under
            // any of them.
            for (const auto& [each, value] : values) EXPECT_EQ(copy.getText(each), value) << round;
            copy.close();
        }
        return true;
    };
    // The limit is the file's size at this moment, so it cannot grow at all.
    EXPECT_TRUE(onSmallDisk(fs::file_size(file), changeValues));
}

TEST_F(Stores, AFullDiskTakesEveryChangeHoweverMuchLives) {
    // From one living value to eleven, or 3000 to 33000 letters, so that the share of free room in
    // the file differs.
    for (int keys = 1; keys < 12; ++keys) {
        store->close();
        fs::remove(file);
        reopened();
        const auto set = [&](int round) {
            // With 3 keys, rounds 3 to 5 write "b" and rounds 6 to 8 write "c": each pass changes
            // every value.
            return store->setText(std::to_string(round % keys),
                                  std::string(3000, static_cast<char>('a' + round / keys)));
        };
        for (int round = 0; round < keys; ++round) set(round);
        const auto changeAll = [&] {
            int round = keys;
            while (round < 20 * keys && set(round)) ++round;
            return round == 20 * keys;
        };
        // Measured after the first pass, so the 19 passes that follow must manage within the file
        // as it stands.
        EXPECT_TRUE(onSmallDisk(fs::file_size(file), changeAll)) << keys;
    }
}

TEST_F(Stores, AreWrittenWhileTheProgramEnds) {
    store->close();
    const pid_t child = fork();
    if (child == 0) {
        // Static, because atexit takes a plain function, which cannot capture anything.
        static KeyValueStore* const own = store;
        // Exit handlers run in reverse order, so this one comes after any that the opening below
        // registers. Its set must still reach the file.
        std::atexit([] { own->setText("last", "words"); });
        reopened("secret").setText("first", "words");
        exit(0);
    }
    waitpid(child, nullptr, 0);
    EXPECT_EQ(reopened("secret").getText("last"), "words");
}

TEST_F(Stores, ReachASlowDiskBeforeTheProgramHasEnded) {
    const auto endAtOnce = [this] {
        // The marker makes the next sync last a tenth of a second, and the program ends straight
        // after asking for it. If the exit did not wait, the marker would still be there.
        std::ofstream(slowDisk) << "";
        store->flushSoon();
        exit(0);
    };
    // A plain fork carries over just the calling thread, so a thread of the store that does the
    // flushing would be missing.
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a program of its own, with all threads
    EXPECT_EXIT(endAtOnce(), testing::ExitedWithCode(0), "");
    EXPECT_FALSE(fs::exists(slowDisk));
}

TEST_F(Stores, ReachTheDiskWithoutHoldingUpTheCaller) {
    store->setInt32("moves", 1);
    // Forgets syncs from before, so that an id seen below belongs to this flush.
    waitsForDisk = std::thread::id();
    store->flushSoon();
    // Waits at most about ten seconds, in steps of 10 milliseconds.
    for (int i = 0; i < 1000 && waitsForDisk == std::thread::id(); ++i) usleep(10000);
    EXPECT_NE(waitsForDisk, std::thread::id());
    EXPECT_NE(waitsForDisk, std::this_thread::get_id());
}

TEST_F(Stores, ThreadsShareAnInstance) {
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t) {
        threads.emplace_back([&, t] {
            for (int i = 1; i <= 2000; ++i) {
                store->setInt32("own" + std::to_string(t), i);
                store->setTextList("shared", List(i % 50, std::string(20, static_cast<char>('a' + i % 26))));
                const List seen = store->getTextList("shared");
                // All texts of one list are equal, so a first and last that differ would show a
                // mix of two sets. Every 50th list is empty.
                EXPECT_TRUE(seen.empty() || seen.front() == seen.back());
            }
        });
    }
    for (std::thread& thread : threads) thread.join();
    for (int t = 0; t < 4; ++t) EXPECT_EQ(reopened().getInt32("own" + std::to_string(t)), 2000);
}
