// What the hot update is made of: state files, downloads, work on files, settings, the worker.

#include <dlfcn.h>
#include <sys/statvfs.h>
#include <zip.h>

#include <future>

#include "engine/files/UserStore.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/hot_update/Connections.h"
#include "sdk/hot_update/Downloads.h"
#include "sdk/hot_update/PatchFiles.h"
#include "sdk/hot_update/Requests.h"
#include "sdk/hot_update/StateFiles.h"
#include "sdk/hot_update/UpdateServer.h"
#include "support/Starts.h"
#include "support/TextFile.h"

using namespace QXHotUpdate;
using Texts = std::vector<std::string>;

namespace {

// Tests build paths by adding a name straight onto this one, as in data + "state", so it has to
// end with a slash.
const std::string data = engine::folders::writable();

// Takes a full path or a bare name such as "a". The tests count on a missing file reading as empty
// text, so compare with "" only where missing and empty may be the same.
std::string read(const std::string& name) {
    return files().readText(name);
}

void write(const std::string& path, const std::string& text) {
    ensureDirectoryExists(path);
    files().writeText(text, path);
}

// 32 MiB. It has to equal the reserve that the updates themselves keep free, because tests set
// freeBytes to a few bytes around it to hit the exact limit.
constexpr uint64_t roomLeft = 32 << 20;  // by updates
std::optional<uint64_t> freeBytes;       // on the disk; none asks the real one

class UpdateParts : public StartsOnNewData {
protected:
    // Runs after a failed test too, so a small disk can't leak into the next one.
    ~UpdateParts() override { freeBytes.reset(); }
};

}  // namespace

// Stands in front of the system's function, so that a test can have a small disk.
extern "C" int statvfs(const char* path, struct statvfs* disk) noexcept {
    // RTLD_NEXT finds the definition behind this one; a plain call to statvfs would end up here
    // again without end. The static makes the lookup happen once.
    static const auto ask = reinterpret_cast<decltype(&statvfs)>(dlsym(RTLD_NEXT, "statvfs"));
    const int result = ask(path, disk);
    // f_bavail counts blocks of f_frsize bytes, so a block size of 1 lets freeBytes be given in
    // bytes. The real call comes first and fills the other fields.
    if (freeBytes) disk->f_bavail = *freeBytes, disk->f_frsize = 1;
    return result;
}

// Earlier versions of the app have written such files.
TEST_F(UpdateParts, StateFilesKeepTheirForm) {
    const std::string path = data + "state";
    DownloadState run;
    run.set_stage(Error);
    run.set_lasterrormsg("x");
    serializeHotUpdateState(run, path);
    // In protobuf's wire form 08 is field 1 as a number, here 9 for Error, and 22 is field 4 as
    // text, with length 1 and then x. Renumbering a field or a stage breaks files already on
    // devices.
    EXPECT_EQ(read(path), std::string("\x08\x09\x22\x01x"));

    LocalState installed;
    KVInfo& set = *installed.add_kvinfos();
    set.set_id("a");
    set.set_applied(true);
    serializeHotUpdateState(installed, path);
    // 2a 05 opens field 5 with five bytes: id "a" takes three, applied takes two. The literal is
    // split before the a because \x01a would be read as one hex number.
    EXPECT_EQ(read(path), std::string("\x2a\x05\x0a\x01"
                                      "a\x18\x01"));

    // Stage 20 and field 15 are unknown; in the second text a byte is no letter.
    const std::string newer = "\x08\x14\x78\x01";
    write(path, newer);
    // run still holds Error and "x" from above. Reading has to replace both, or the text written
    // next would differ from newer.
    EXPECT_TRUE(deserializeHotUpdateState(run, path));
    serializeHotUpdateState(run, path);
    // Unknown values survive reading and writing, so an app that doesn't know them loses nothing
    // of a file from one that does.
    EXPECT_EQ(read(path), newer);
    const std::string damaged = "\x08\x09\x22\x01\xff";
    write(path, damaged);
    EXPECT_FALSE(deserializeHotUpdateState(run, path));
    // The unreadable bytes are kept under a second name.
    EXPECT_EQ(read(path + ".damaged"), damaged);
}

// Half a patch would count as installed, without its folders.
TEST_F(UpdateParts, OfACutStateFileOnlyWholeEntriesAreRead) {
    const std::string path = data + "state";
    LocalState installed, found;
    for (const std::string name : {"first", "second"}) {
        LocalPatchInfo& patch = *installed.add_patches();
        patch.set_version(1);
        patch.set_patchname(name);
        patch.add_needdeletetemppaths(data + name + "___1_delete");
    }
    // The settings come last in the serialized text, so the longest cut, one byte short, damages
    // them alone and leaves both patches whole.
    installed.add_kvinfos()->set_id("settings");
    const std::string whole = installed.SerializeAsString();
    for (size_t size = 0; size < whole.size(); ++size) {
        write(path, whole.substr(0, size));
        // The result is ignored, since only what was read matters here. found is used again each
        // round, so entries left from the round before would spoil the comparison.
        deserializeHotUpdateState(found, path);
        // A half-read patch would be written with a smaller length in front, and the text would no
        // longer be a beginning of whole. Nothing read at all passes, as for size 0.
        EXPECT_TRUE(whole.starts_with(found.SerializeAsString())) << size;
    }
    EXPECT_EQ(found.patches_size(), 2);
}

TEST_F(UpdateParts, DownloadsGoOnWhereTheyWereCutOff) {
    UpdateServer server;
    const json11::Json::object file = server.upload("id", "0123456789");
    // there is what lies on disk before, range the last Range header the server saw, after the
    // file's text at the end. Four bytes on disk ask for "bytes=4-". With "xxxx" the joined text
    // has the wrong MD5 and is not kept. Ten wrong bytes still cause a request, while ten right
    // ones cause none: the sum decides, not the length.
    const struct {
        std::string there, range, after;
        bool succeeds;
    } cases[] = {
        {"", "", "0123456789", true},
        {"0123", "bytes=4-", "0123456789", true},
        {"0123456789", "no request", "0123456789", true},
        {"xxxx", "bytes=4-", "", false},
        {"xxxxxxxxxx", "bytes=10-", "", false},
    };
    const std::string path = data + "id";
    for (const auto& [there, range, after, succeeds] : cases) {
        // The first case needs no file at all, not an empty one.
        files().removeFile(path);
        if (!there.empty()) write(path, there);
        // A marker that stays last if the server is never asked; a request without a Range header
        // shows as "".
        server.ranges = {"no request"};
        AssetDownloadState asset;
        asset.set_fileid("id");
        asset.set_md5(file.at("md5").string_value());
        asset.set_downloadurl(file.at("url").string_value());
        EXPECT_EQ(downloadFile(asset, data), succeeds) << there;
        EXPECT_EQ(asset.stage(), succeeds ? ASSET_DOWNLOADED : ASSET_DOWNLOAD_ERROR) << there;
        EXPECT_EQ(server.ranges.back(), range);
        EXPECT_EQ(read(path), after);
    }
}

TEST_F(UpdateParts, OnlyContentGetsIntoADownload) {
    TestServer server;
    const std::string path = data + "file";
    write(path, "begin");
    // The answer is copied into the inner lambda because the server keeps using it after load has
    // returned.
    const auto load = [&](const std::string& answer) {
        server.answerWith([answer](const std::string&) { return answer; });
        return downloadFileUsingHttpLib(server.address("/x"), path, "bytes=5-");
    };
    // Error pages and redirects must leave the file as it was, or their text would end up in the
    // middle of the content.
    EXPECT_FALSE(load(answerOf("no such page", "404 Not Found")));
    EXPECT_FALSE(load(answerOf("", "302 Found")));
    EXPECT_EQ(read(path), "begin");
    // Nine bytes are promised and five arrive. The call fails but the five stay, so that a later
    // download can go on after them.
    EXPECT_FALSE(load("HTTP/1.1 206 Partial Content\r\nContent-Length: 9\r\n\r\n, mid"));
    EXPECT_EQ(read(path), "begin, mid");
    EXPECT_TRUE(load(answerOf(", end", "206 Partial Content")));
    EXPECT_EQ(read(path), "begin, mid, end");
    // No address, no path, another scheme, a port too large for a number, no host: each has to
    // give false rather than throw.
    for (const char* const url :
         {"", "http://127.0.0.1", "ftp://127.0.0.1/x", "http://x:99999999999/x", "/x"}) {
        EXPECT_FALSE(downloadFileUsingHttpLib(url, path, "")) << url;
    }
}

TEST_F(UpdateParts, DownloadsLeaveRoomForThePlayersProgress) {
    TestServer server;
    const std::string path = data + "file";
    // Ten bytes fit. The second answer announces 11 and is refused by its length. The third is
    // chunked and announces none, so its b (11) bytes have to be counted as they come. Neither may
    // change what was in the file.
    const struct {
        std::string answer, after;
    } cases[] = {
        {answerOf("0123456789"), "begin0123456789"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 11\r\n\r\n0", "begin"},
        {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nb\r\n0123456789a\r\n0\r\n\r\n", "begin"},
    };
    freeBytes = roomLeft + 10;
    for (const auto& [answer, after] : cases) {
        write(path, "begin");
        server.answerWith([answer](const std::string&) { return answer; });
        // "begin" has five letters, so a longer text marks the case that succeeds.
        EXPECT_EQ(downloadFileUsingHttpLib(server.address("/x"), path, ""), after.size() > 5) << answer;
        EXPECT_EQ(read(path), after);
    }
}

TEST_F(UpdateParts, UpdatesNeedRoomForEachPlaceOfAFile) {
    start([] {
        UpdateServer server;
        // One asset of five bytes is wanted in three places. The limit lies at 10 bytes above the
        // reserve, which is two further copies of five; 9 is too little.
        json11::Json::object patch = server.patch("p", 1, {{"/a", "12345"}});
        json11::Json::array places;
        for (const char* const place : {"/a", "/b", "/c"})
            places.push_back(json11::Json::object{{"file_assetId", "p1_0"}, {"config_path", place}});
        patch["add"] = places;
        server.answerPatches({patch});
        Runs runs(server);
        freeBytes = roomLeft + 9;
        EXPECT_FALSE(runs.next().success);
        // A run that fails for lack of room leaves no patch counted as installed.
        EXPECT_EQ(runs.controller.getCurrentHotUpdatePatchInfo(), "");
        freeBytes = roomLeft + 10;
        runs.controller.forceUpdate();
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(read("a") + read("b") + read("c"), "123451234512345");
    });
    // Builds on the files of the start before, so the order matters. Version 2 brings no files and
    // only takes away /a, which must work on a full disk; /b keeps its text.
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 2, {}, {"/a"})});
        Runs runs(server);
        freeBytes = 0;
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(read("a") + read("b"), "12345");
    });
}

TEST_F(UpdateParts, RequestsAreRepeated) {
    TestServer server([](const std::string&) { return answerOf("no", "500 Broken"); });
    const auto client = connectTo(server.address(""));
    QXUtils::HttpRequestConfig request("/path");
    request.body = "{}";
    // Without this the test would wait between attempts.
    request.retryDelaySeconds = 0;
    EXPECT_EQ(requestWithRetry(*client, request)->status, 500);
    // By default a 500 is tried three times in all, and the last answer is returned. A good answer
    // ends it at once, hence 4 below.
    EXPECT_EQ(server.requests().size(), 3);
    EXPECT_NE(server.requests()[0].find("User-Agent: KestroSDK/1.0\r\n"), std::string::npos);
    server.answerWith([](const std::string&) { return answerOf("yes"); });
    EXPECT_EQ(requestWithRetry(*client, request)->body, "yes");
    EXPECT_EQ(server.requests().size(), 4);
    // With no attempt allowed there is no answer to return, so the caller gets an error instead.
    request.maxAttempts = 0;
    EXPECT_EQ(requestWithRetry(*client, request).error(), httplib::Error::Unknown);
    // Callers have to check for null before using a client.
    EXPECT_EQ(connectTo(""), nullptr);
}

TEST_F(UpdateParts, ArchivesStayInTheirFolderAndLeaveRoom) {
    const auto unzip = [](const Texts& names) {
        const std::string path = data + "archive";
        zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const std::string& name : names) {
            // The last 0 of zip_source_buffer tells libzip not to free the text, which is a
            // literal. The bytes are read only in zip_close.
            zip_file_add(archive, name.c_str(), zip_source_buffer(archive, "text", 4, 0), 0);
        }
        zip_close(archive);
        files().removeFolder(data + "to");
        files().createFolder(data + "to");
        return unzipFile(path, data + "to");
    };
    EXPECT_TRUE(unzip({"a", "b"}));
    EXPECT_EQ(read(data + "to/b"), "text");
    // The entry unpacks to 4 bytes, so only the last value is enough. The first lies below the
    // reserve, where an unsigned subtraction would wrap round to a huge amount of room.
    for (const uint64_t bytes : {roomLeft - 1, roomLeft + 3, roomLeft + 4}) {
        freeBytes = bytes;
        EXPECT_EQ(unzip({"a"}), bytes == roomLeft + 4);
    }
    // The good entry comes first and is unpacked; the bad one then ends the work without leaving
    // anything. Names with folders are refused even if they'd stay inside.
    for (const char* const name : {"../out", "/out", "folder/", "folder/b"}) {
        EXPECT_FALSE(unzip({"a", name})) << name;
        EXPECT_EQ(files().listFiles(data + "to"), Texts({data + "to/a"}));
    }
    EXPECT_FALSE(files().fileExists(data + "out"));
    write(data + "text", "no archive");
    EXPECT_FALSE(unzipFile(data + "text", data));
}

TEST_F(UpdateParts, FoldersAreMerged) {
    // A missing source counts as success, since there is nothing to move.
    EXPECT_TRUE(moveTempFilesToPatch(data + "none", data + "patch"));
    write(data + "patch/a/old", "old");
    write(data + "patch/a/both", "old");
    write(data + "new/a/both", "new");
    write(data + "new/b/new", "new");
    EXPECT_TRUE(moveTempFilesToPatch(data + "new", data + "patch"));
    EXPECT_FALSE(files().folderExists(data + "new"));
    // A file that was only in the patch stays, one in both is replaced, and a new folder is added.
    EXPECT_EQ(read(data + "patch/a/old") + read(data + "patch/a/both") + read(data + "patch/b/new"),
              "oldnewnew");

    // A file can't replace a folder with content. The move fails and both sides keep what they
    // had, so nothing is lost.
    write(data + "new/a", "a file in place of a full folder");
    EXPECT_FALSE(moveTempFilesToPatch(data + "new", data + "patch"));
    EXPECT_TRUE(files().fileExists(data + "new/a") && files().fileExists(data + "patch/a/old"));
}

TEST_F(UpdateParts, LaterPatchesAreSearchedFirst) {
    start([] {
        writePackageFile("app.txt", "[a]");
        const HotUpdateController& controller = *HotUpdateController::getInstance();
        const Texts before = files().searchPaths();
        const auto paths = [&](const Texts& front) {
            Texts all = front;
            all.insert(all.end(), before.begin(), before.end());
            return all;
        };
        LocalState state;
        // Protobuf keeps each message at its address when more are added, so a stays valid after
        // b.
        LocalPatchInfo &a = *state.add_patches(), &b = *state.add_patches();
        a.set_version(2);
        a.set_mainpath("/x/a");
        b.set_version(5);
        b.set_mainpath("/x/b");
        b.add_temppaths("/x/b___5");
        // The second round shows that the patches' old paths are taken out before they are put in
        // again. Version 5 comes before 2, and a patch's temporary path before its main one.
        for (int i = 0; i < 2; ++i) {
            controller.updateSearchPaths(state);
            EXPECT_EQ(files().searchPaths(), paths({"/x/b___5/", "/x/b/", "/x/a/"}));
        }
        // Version 0 means not installed: both paths of b go, while the paths from before stay
        // behind a.
        b.set_version(0);
        controller.updateSearchPaths(state);
        EXPECT_EQ(files().searchPaths(), paths({"/x/a/"}));
    });
}

TEST_F(UpdateParts, SettingsHaveTypes) {
    start([] {
        writePackageFile("app.txt", "[a]");
        // "-" stands for not stored. Numbers are read up to the first character that doesn't fit,
        // so "12abc" gives 12 and "0x1F" gives 0. No digits, or a value out of range, store
        // nothing, but a float too small becomes 0. Unknown types are skipped.
        const struct {
            std::string type, value, stored;
        } cases[] = {
            {"int", "12abc", "12"},      {"int", " 7", "7"},      {"int", "3.9", "3"},
            {"int", "0x1F", "0"},        {"int", "", "-"},        {"int", "x", "-"},
            {"int", "99999999999", "-"}, {"bool", "true", "1"},   {"bool", "false", "0"},
            {"bool", "True", "-"},       {"string", "", ""},      {"string", "a b", "a b"},
            {"float", "1e3", "1000"},    {"float", "1e-50", "0"}, {"float", "1e99", "-"},
            {"double", "1", "-"},
        };
        LocalState state;
        KVInfo& set = *state.add_kvinfos();
        for (const auto& [type, value, stored] : cases) {
            LocalKeyValuePairs& pair = *set.add_kvpairs();
            // Type and value together make a key that no other case has.
            pair.set_key(type + value);
            pair.set_type(type);
            pair.set_value(value);
        }
        HotUpdateController::getInstance()->applyKVInfos(state);
        const engine::UserStore& store = *engine::UserStore::getInstance();
        for (const auto& [type, value, stored] : cases) {
            const std::string key = type + value;
            const std::string now = store.getText(key, "-");
            // Numbers are compared as numbers, since their text in the store may be written
            // differently.
            if (stored == "-" || type == "string")
                EXPECT_EQ(now, stored) << key;
            else
                EXPECT_EQ(store.getFloat(key, -1), std::stof(stored)) << key;
        }
    });
}

TEST_F(UpdateParts, TheRolloutNumberIsDrawnOnce) {
    start([] {
        engine::UserStore& store = *engine::UserStore::getInstance();
        // 100 is kept although a fresh draw stays below it.
        for (const int kept : {0, 57, 100}) {
            store.setInt(kRolloutIDKey, kept);
            EXPECT_EQ(getRolloutID(), kept);
        }
        store.setInt(kRolloutIDKey, 150);
        const int drawn = getRolloutID();
        EXPECT_TRUE(drawn >= 0 && drawn < 100) << drawn;
        // The draw is saved in place of the 150, so later calls find a valid number.
        EXPECT_EQ(store.getInt(kRolloutIDKey), drawn);
    });
}

TEST(AsyncWorker, DoesOneTaskAfterTheOther) {
    AsyncWorker worker;
    EXPECT_FALSE(worker.isBusy());
    std::string order;
    std::promise<void> begin, last;
    // The first task is held until begin is set, so the second is surely in the queue before the
    // third is submitted. A shared future is used because a plain one can't be copied with the
    // task.
    worker.submitTask([&, waiting = begin.get_future().share()] {
        waiting.wait();
        // Submitted from inside a running task, it has to line up behind the second rather than
        // run at once or block.
        worker.submitTask([&] {
            order += "3";
            last.set_value();
        });
        order += "1";
    });
    worker.submitTask([&] { order += "2"; });
    EXPECT_TRUE(worker.isBusy());
    begin.set_value();
    // Waiting here also makes it correct to read order, which has no lock.
    last.get_future().wait();
    EXPECT_EQ(order, "123");
}

TEST(AsyncWorker, LetsTheRunningTaskFinishAlone) {
    std::promise<void> running;
    std::string done;
    // Declared after the things its tasks use, so it is destroyed before them.
    AsyncWorker worker;
    worker.submitTask([&] {
        running.set_value();
        while (worker.isBusy()) std::this_thread::yield();  // until the others are cancelled
        done += "1";
    });
    worker.submitTask([&] { done += "2"; });
    // Makes sure the first task is running, not just queued, when the cancel comes.
    running.get_future().wait();
    // Has to clear the busy state before it waits, or the task's loop would never end. It returns
    // after the running task has finished, which is why done can be read right away.
    worker.cancelPendingTasks();
    EXPECT_EQ(done, "1");
    EXPECT_FALSE(worker.isBusy());
    // After a cancel the worker takes no new work, so this task never adds its 3.
    worker.submitTask([&] { done += "3"; });
    worker.cancelPendingTasks();
    EXPECT_EQ(done, "1");
}
