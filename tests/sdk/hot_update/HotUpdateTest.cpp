// Whole updates, over several starts of the game.

#include <algorithm>
#include <atomic>
#include <future>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/services/Log.h"
#include "json11/parseOrNull.h"
#include "sdk/KestroSdk.h"
#include "sdk/analytics/SentEvents.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/KestroAppConfig.h"
#include "sdk/core/SetClock.h"
#include "sdk/hot_update/Requests.h"
#include "sdk/hot_update/StateFiles.h"
#include "sdk/hot_update/UpdateServer.h"
#include "storage/FolderArchive.h"
#include "support/Starts.h"

using namespace QXHotUpdate;
using json11::Json;
using Texts = std::vector<std::string>;

namespace {

engine::FileUtils& files() {
    return *engine::FileUtils::getInstance();
}

// A plain name goes through the search paths, so it gives what the game would get at this moment;
// a full path gives that very file. A missing file reads as empty text, on which the joined
// comparisons rest: "onetwo" from three files means that one of them is gone.
std::string read(const std::string& name) {
    return files().readText(name);
}

// In it, patch "p" has its main folder "p", and version 1 has a folder "p___1" until it is joined
// into the main one.
const std::string folder = engine::folders::writable() + "qx_hot_update";

// Reads the file rather than asking the controller, so it shows what the next start would find.
LocalState storedState() {
    LocalState state;
    deserializeHotUpdateState(state, folder + "/qx_hot_update_local_state.bin");
    return state;
}

// A request is kept as its path, a space and the JSON body, for example "/hot-update/OnStart
// {...}". Without a space, find() gives npos, npos + 1 is 0, and the whole text is parsed.
Json requestOf(const std::string& text) {
    return json11::parseOrNull(text.substr(text.find(' ') + 1));
}

// Each change of state overwrites the message, so the result is that of the last state told before
// next() returns. A run that succeeds hides it.
std::string errorOf(Runs& runs) {
    const auto message = std::make_shared<std::string>();  // the observer stays
    runs.controller.stateObservers.append(
        [message](const DownloadState& state) { *message = state.lasterrormsg(); });
    return runs.next().success ? "no error" : *message;
}

class HotUpdate : public StartsOnNewData {
protected:
    // Files of the app's own, which patches replace.
    HotUpdate() {
        writePackageFile("res/a.txt", "app");
        writePackageFile("res/b.txt", "app");
        writePackageFile("app.txt", "");  // a server names itself there as the host
    }

    // What is stored once a start has installed "res/a.txt" with the text "one".
    LocalState stateWithPatch() {
        // The body passed to start() runs in a process of its own: some bodies end with exit(),
        // and the test goes on. Nothing it changes in memory reaches the test or a later start,
        // only files do. ASSERT_TRUE leaves just the body, not the calling test.
        start([] {
            UpdateServer server;
            server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}})});
            Runs runs(server);
            ASSERT_TRUE(runs.next().success);
        });
        return storedState();
    }
};

std::string waitingAtSync;  // what has arrived, but is not at its place yet
int syncs = 0;

}  // namespace

// In place of the system's, which the hot update calls.
extern "C" void sync() noexcept {
    ++syncs;
    // "p1_0" is the name under which the first file of version 1 of "p" is downloaded. Its text at
    // this moment tells whether it was written before the disk was told to flush.
    waitingAtSync = read(folder + "/p___1/p1_0");
}

TEST_F(HotUpdate, FilesAreInEffectAtOnceAndAfterTheNextStart) {
    start([] {
        UpdateServer server;
        // A path may begin with a slash or not; changedFiles names both without it.
        server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}, {"new.txt", "one"}})});
        Runs runs(server);
        // A run has been set up, but the server keeps it waiting until next(), so the app's own
        // file is still in effect.
        EXPECT_EQ(read("res/a.txt"), "app");
        const DownloadSummary summary = runs.next();
        EXPECT_TRUE(summary.success);
        EXPECT_EQ(summary.processedAssetCount, 2);
        EXPECT_EQ(summary.changedFiles, Texts({"res/a.txt", "new.txt"}));
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt") + read("new.txt"), "oneappone");
        EXPECT_EQ(runs.controller.getCurrentHotUpdatePatchInfo(), "p:1");
    });
    start([] {
        UpdateServer server;
        // The last list holds the files that this version removes.
        server.answerPatches({server.patch("p", 2, {{"/res/b.txt", "two"}}, {"/new.txt"})});
        Runs runs(server);
        EXPECT_EQ(read("res/a.txt") + read("new.txt"), "oneone");
        EXPECT_EQ(runs.controller.getCurrentHotUpdatePatchInfo(), "p:1");  // while the server lets a run wait
        EXPECT_EQ(runs.controller.getCurrentHotUpdateKVInfo(), "");
        // Removed files count as changed too. "res/a.txt" is missing here, since version 2 doesn't
        // touch it and the text of version 1 stays.
        EXPECT_EQ(runs.next().changedFiles, Texts({"res/b.txt", "new.txt"}));
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt") + read("new.txt"), "onetwo");

        ASSERT_EQ(server.requests.size(), 1);
        EXPECT_TRUE(server.requests[0].starts_with("/hot-update/OnStart {\"applied_hotfix_patch_info\":[{"));
        const Json request = requestOf(server.requests[0]);
        // The request went out before version 2 arrived, so it names version 1.
        EXPECT_EQ(request["applied_hotfix_patch_info"].dump(), R"([{"id": "p", "ver": 1}])");

        // Files of both versions come together, and the patch is withdrawn.
        server.answerPatches({Json::object{{"patch_name", "p"}}});
        // Starts a run without waiting for the usual interval, and the server sees it as "Normal"
        // instead of "OnStart".
        runs.controller.forceUpdate();
        EXPECT_EQ(runs.next().changedFiles, Texts({"res/a.txt", "res/b.txt"}));
        EXPECT_EQ(server.requests.back().substr(0, 18), "/hot-update/Normal");
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "appapp");
        EXPECT_TRUE(files().folderExists(folder + "/p"));  // for the pages that are open
    });
    start([] {
        const UpdateServer server;
        // Creating the controller is enough to tidy up; no run is needed. Folders are listed with
        // a slash at their end, files without one.
        HotUpdateController::getInstance();
        const auto left = files().listFiles(folder);
        EXPECT_TRUE(std::ranges::none_of(left, [](const auto& entry) { return entry.ends_with('/'); }))
            << "the patch still has a folder";
    });
}

// But for the server that updates come from, and for a file that would end the game at each start.
TEST_F(HotUpdate, SettingsOfTheSdkAreInEffectAfterTheNextStart) {
    // The second text has a lower version and is not taken over, so the type is "iaa" there.
    for (const std::string settings :
         {"version = 3\n[app]\ntype = new", "version = 2\n[app]\ntype = wrong"}) {
        start([settings] {
            UpdateServer server;
            server.answerPatches({server.patch("p", 1, {{"/app.txt", settings}})});
            Runs runs(server);
            EXPECT_TRUE(runs.next().success);
        });
        // The flag is worked out before the new process begins and is copied into the body.
        start([isGood = settings.ends_with("new")] {
            UpdateServer server;
            KestroSdk::getInstance()->startHotUpdate(0);
            EXPECT_EQ(KestroAppConfig::getInstance()->getAppType(), isGood ? "new" : "iaa");
            Runs runs(server);
            // Even settings that can't be used must leave the update itself working, or no later
            // patch could replace them.
            EXPECT_TRUE(runs.next().success);
        });
    }
}

// A dialog about such settings would end the game at each start, for all players. When the server withdraws
// an update, its settings stay in use until the next start.
TEST_F(HotUpdate, SettingsOfAnUpdateThatCannotBeUsedLetTheGameGoOn) {
    // TestBody() is needed only so that an object can be made inside another test. The first
    // calls() drops what was recorded before, so the second tells just of the assertion.
    struct Phone : EventTest {
        void TestBody() override {}
        bool hasDialog() {
            calls();
            QXASSERT(false, "no settings", AssertLevel::Stop);
            return !calls().empty();
        }
    };
    stateWithPatch();
    start([] {
        UpdateServer server;
        server.answerPatches({Json::object{{"patch_name", "p"}}});
        Runs runs(server);
        Phone phone;
        EXPECT_FALSE(phone.hasDialog());
        EXPECT_TRUE(runs.next().success);
        // The patch is withdrawn by now, yet this start still counts as one with a patch; the
        // dialog returns with the next start.
        EXPECT_FALSE(phone.hasDialog());
    });
    start([] {
        UpdateServer server;
        Runs runs(server);
        EXPECT_TRUE(Phone().hasDialog());
        EXPECT_TRUE(runs.next().success);
    });
}

// A later version's folders meet those of the earlier ones.
TEST_F(HotUpdate, VersionsFollowOneAnother) {
    start([] {
        UpdateServer server;
        Runs runs(server);
        runs.next();
        std::string first;
        for (int version = 1; version <= 4; ++version) {
            const std::string text = std::to_string(version);
            server.answerPatches(
                {server.patch("p", version, {{"/res/a.txt", text}, {"/res/" + text + ".txt", text}})});
            runs.controller.forceUpdate();
            ASSERT_TRUE(runs.next().success) << version;
            // Versions add up: "res/1.txt" came with version 1 only and must still be there under
            // version 4, while "res/a.txt" has the newest text.
            EXPECT_EQ(read("res/a.txt") + read("res/1.txt"), text + "1");
            if (version == 1) first = files().fullPath("res/a.txt");
        }
        EXPECT_EQ(read(first), "1");  // for the pages that have been open since then
    });
    start([] {
        UpdateServer server;
        Runs runs(server);
        // By now the folders have been joined over one another in the order of versions: "4" for
        // "res/a.txt", then "1" and "4" for the files that came once.
        EXPECT_EQ(read("res/a.txt") + read("res/1.txt") + read("res/4.txt"), "414");
    });
}

// The new version has files of its own. The old ones come back only when the server leaves them installed.
TEST_F(HotUpdate, PatchesOfAnotherVersionOfTheAppWaitForTheServer) {
    stateWithPatch();
    // One start of an app whose stored number differs from its present one, or is missing. The
    // patch is out of use before the run, and status and answer decide what becomes of it.
    const auto startNewVersion = [](int status, const Json::array& answer, const std::string& after,
                                    bool keptNumber = true) {
        start([&] {
            engine::UserStore::getInstance()->remove("hot_update_app_version");
            if (keptNumber) engine::UserStore::getInstance()->setInt("hot_update_app_version", 128);
            // A status of 404 leads to further attempts, which would otherwise make the test wait.
            QXUtils::HttpRequestConfig::firstRetryDelay = 0;
            UpdateServer server;
            server.status = status;
            server.answerPatches(answer);
            Runs runs(server);
            EXPECT_EQ(read("res/a.txt"), "app");
            // An answer with 200 settles the matter and reports the file, whether the patch comes
            // back or goes. After a 404 nothing has changed.
            EXPECT_EQ(runs.next().changedFiles, status == 200 ? Texts({"res/a.txt"}) : Texts());
            EXPECT_EQ(read("res/a.txt"), after);
            // The patch is still reported as installed while its files are out of use, or the
            // server could not decide about it.
            EXPECT_EQ(requestOf(server.requests[0])["applied_hotfix_patch_info"][0]["ver"].int_value(), 1);
        });
    };
    // The order matters: two starts without an answer must keep the patch, so that the third can
    // bring it back. An empty answer leaves it installed; only naming it without a version
    // withdraws it.
    startNewVersion(404, {}, "app", false);
    startNewVersion(404, {}, "app");
    startNewVersion(200, {}, "one");
    startNewVersion(200, {Json::object{{"patch_name", "p"}}}, "app");
}

// As when the player gets a new phone.
TEST_F(HotUpdate, PatchesMoveWithTheirFolder) {
    LocalState state = stateWithPatch();
    // The state holds full paths. Both the main folder and that of the version get the beginning
    // they had on another device, and loading must find them below the present folder.
    for (std::string* const path :
         {state.mutable_patches(0)->mutable_mainpath(), state.mutable_patches(0)->mutable_temppaths(0)}) {
        path->replace(0, folder.size(), "/old/phone/qx_hot_update");
    }
    serializeHotUpdateState(state, folder + "/qx_hot_update_local_state.bin");
    start([] {
        UpdateServer server;
        Runs runs(server);
        EXPECT_EQ(read("res/a.txt"), "one");
        runs.next();
    });
}

// Each path ends behind the folder that everything of the player's lies in, or in the middle of a name that
// was filled up with zeros.
TEST_F(HotUpdate, ADamagedStateDeletesNothingElse) {
    const std::string saved = engine::folders::writable() + "saved.txt";
    std::ofstream(saved) << "mine";
    // Version 1 is a patch in use, whose file must still be found. With version 0 nothing is
    // installed, and the app's own file is in effect.
    for (const int version : {1, 0}) {
        LocalState state = stateWithPatch();
        LocalPatchInfo& patch = *state.mutable_patches(0);
        // Without the slash at its end, this is the player's whole data folder, saved.txt
        // included.
        const std::string cutOff =
            engine::folders::writable().substr(0, engine::folders::writable().size() - 1);
        patch.set_version(version);
        patch.set_mainpath(cutOff);
        patch.add_temppaths(cutOff);
        patch.add_needdeletetemppaths(cutOff);
        // The text really contains the zero, while a function that takes a C string would see the
        // name end in front of it.
        patch.add_needdeletetemppaths(folder + "/p___1_del" + '\0');
        serializeHotUpdateState(state, folder + "/qx_hot_update_local_state.bin");
        start([version] {
            UpdateServer server;
            Runs runs(server);
            EXPECT_TRUE(runs.next().success);
            EXPECT_EQ(read("res/a.txt"), version ? "one" : "app");
        });
        EXPECT_EQ(read(saved), "mine");
    }
}

// As after a power failure: the files are there, and nobody knows of which version.
TEST_F(HotUpdate, ALostStateLeavesNoOldFiles) {
    stateWithPatch();
    start([] {
        UpdateServer server;
        Runs runs(server);
        runs.next();  // by now the file lies in the main folder
    });
    // Takes away the only record of which version the joined files belong to.
    files().removeFile(folder + "/qx_hot_update_local_state.bin");
    // A folder that was renamed to be deleted, with no state left that mentions it.
    files().createFolder(folder + "/p___1_delete");
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 2, {{"/res/b.txt", "two"}})});
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        // "one" from version 1 must not mix with version 2: without a state the main folder's
        // files are not trusted, and the app's own "res/a.txt" returns.
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "apptwo");
        EXPECT_FALSE(files().folderExists(folder + "/p___1_delete"));
    });
}

TEST_F(HotUpdate, WhatTheSameVersionRemovesStaysAway) {
    // Both answers carry version 1, but the second has another text and removes "/old.txt". The
    // removal has to hold after the next start too, when the folders have been joined.
    for (const std::string text : {"1", "2"}) {
        start([text] {
            UpdateServer server;
            server.answerPatches({text == "1" ? server.patch("p", 1, {{"/res/a.txt", "1"}, {"/old.txt", "1"}})
                                              : server.patch("p", 1, {{"/res/a.txt", "2"}}, {"/old.txt"})});
            Runs runs(server);
            ASSERT_TRUE(runs.next().success);
        });
    }
    start([] {
        UpdateServer server;
        Runs runs(server);
        EXPECT_EQ(read("res/a.txt") + read("old.txt"), "2");
    });
}

// The trees of a page, for example: those that the app came with do not fit it, nor do those of a later
// version.
TEST_F(HotUpdate, OpenPagesKeepTheirFilesUntilTheNextStart) {
    // The file disappears in two ways: the patch is withdrawn, or version 2 removes it.
    for (const bool isWithdrawn : {false, true}) {
        stateWithPatch();
        static const auto last = [](UpdateServer& server) {
            return server.patch("p", 3, {{"/res/a.txt", "three"}}, {"/old.txt"});
        };
        start([isWithdrawn] {
            UpdateServer server;
            Runs runs(server);
            runs.next();
            // Marks the present state of the search, so that fullPath() can later find files as a
            // page opened now would.
            const auto opened = files().getMoment();
            const Json::object first =
                isWithdrawn ? Json::object{{"patch_name", "p"}} : server.patch("p", 2, {}, {"/res/a.txt"});
            for (const Json::object& update : {first, last(server)}) {
                server.answerPatches({update});
                runs.controller.forceUpdate();
                EXPECT_TRUE(runs.next().success);
                // Holds for both updates. Version 3 brings the file again, but this start goes on
                // with the app's own; "three" comes with the next one.
                EXPECT_EQ(read("res/a.txt"), "app");
                // The page's own view still leads to the file of version 1, which therefore has to
                // stay on the disk.
                EXPECT_EQ(read(files().fullPath("res/a.txt", opened)), "one");
            }
        });
        start([] {
            UpdateServer server;
            server.answerPatches({last(server)});
            Runs runs(server);
            EXPECT_TRUE(runs.next().success);
            EXPECT_EQ(read("res/a.txt"), "three");
        });
    }
}

// The update takes effect between two frames, on the main thread.
TEST_F(HotUpdate, WhatAnUpdateRemovesIsThereUntilItTakesEffect) {
    stateWithPatch();
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 2, {{"/res/b.txt", "two"}}, {"/res/a.txt"})});
        Runs runs(server);
        std::promise<void> end;
        // The observer is called on the thread of the run. The main thread waits below without
        // running a frame, so the wait would never end if the observer needed one.
        runs.controller.endObservers.append([&end](const DownloadSummary&) { end.set_value(); });
        server.open();
        end.get_future().wait();
        // The run is over, but no frame has passed: the removed file is still there and the new
        // one is not in effect.
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "oneapp");
        // Runs the frames in which the update takes effect.
        runs.next();
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "apptwo");
    });
}

// What a later update removes would stay in use, so that update waits. Others do not.
TEST_F(HotUpdate, FoldersThatCannotBeJoinedAreToldAndLetNoUpdateRemoveFiles) {
    struct Phone : EventTest {
        void TestBody() override {}
        using EventTest::sent;
    };
    const std::string obstacle = folder + "/p/res/a.txt";
    stateWithPatch();
    // A folder with a file in it stands where "res/a.txt" has to go, so the version's folder can't
    // be joined into the main one.
    files().createFolder(obstacle);
    files().writeText("in the way", obstacle + "/x");
    static const auto answerThird = [](UpdateServer& server) {
        server.answerPatches({server.patch("p", 3, {{"/res/b.txt", "three"}}, {"/res/a.txt"})});
    };
    start([] {
        UpdateServer server;
        writePackageFile("sdk_event.json", R"({"activated": {"HotUpdateFail": true}})");
        const Phone phone;
        server.answerPatches({server.patch("p", 2, {{"/res/b.txt", "two"}})});
        Runs runs(server);
        runs.next();
        answerThird(server);
        runs.controller.forceUpdate();
        runs.next();
        // Version 2 only replaces a file and is in effect. Version 3 would remove "res/a.txt",
        // which still comes from the folder that couldn't be joined, so it waits.
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "onetwo");
        const std::vector<SentEvent> events = Phone::sent();
        ASSERT_FALSE(events.empty());
        // The folder in the message is the main one, into which the files could not go.
        EXPECT_EQ(events.back().properties["zubctm_error_msg"], "整理本地补丁失败: " + folder + "/p");
    });
    const auto startWithThird = [](const std::string& after) {
        start([after] {
            UpdateServer server;
            const Phone phone;  // of the same version of the app
            answerThird(server);
            Runs runs(server);
            EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "onetwo");
            runs.next();
            EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), after);
        });
    };
    // The obstacle is still there, so the next start must go on waiting. Once it is gone, the
    // joining succeeds and version 3 may remove the file.
    startWithThird("onetwo");
    files().removeFolder(obstacle);
    startWithThird("appthree");
}

// Whichever is joined first, seven others are in the way.
TEST_F(HotUpdate, OldFilesThatCannotBeJoinedDoNotHideNewOnes) {
    static const Texts obstructed = {"/1", "/2", "/3", "/4", "/5", "/6", "/7"};
    start([] {
        UpdateServer server;
        UpdateServer::Files first = {{"/res/a.txt", "one"}};
        // With "res/a.txt" that makes eight files in version 1, seven of which will meet a folder
        // at their place.
        for (const std::string& path : obstructed) first[path] = "one";
        server.answerPatches({server.patch("p", 1, first)});
        Runs runs(server);
        runs.next();
        server.answerPatches({server.patch("p", 2, {{"/res/a.txt", "two"}})});
        runs.controller.forceUpdate();
        EXPECT_TRUE(runs.next().success);
    });
    for (const std::string& path : obstructed) files().createFolder(folder + "/p" + path + "/x");
    start([] {
        UpdateServer server;
        Runs runs(server);
        // Joining version 1 fails on the way. What is left of it must rank behind version 2, or
        // "one" would come back.
        EXPECT_EQ(read("res/a.txt"), "two");
        runs.next();
    });
}

// Also when the server answers so each time.
TEST_F(HotUpdate, APatchThatIsWithdrawnAndComesAnewHasNoneOfItsOldFiles) {
    stateWithPatch();
    for (int i = 0; i < 3; ++i) {
        start([] {
            UpdateServer server;
            server.answerPatches(
                {Json::object{{"patch_name", "p"}}, server.patch("p", 2, {{"/res/b.txt", "two"}})});
            Runs runs(server);
            // The second run gets the same answer while version 2 is already installed, and the
            // result may not change.
            for (int run = 0; run < 2; ++run) {
                EXPECT_TRUE(runs.next().success);
                EXPECT_EQ(read("res/a.txt") + read("res/b.txt"), "apptwo");
                runs.controller.forceUpdate();
            }
        });
    }
}

TEST_F(HotUpdate, ArchivesAreUnpackedAndSharedFilesCopied) {
    start([] {
        UpdateServer server;
        const std::string source = engine::folders::writable() + "source";
        files().createFolder(source);
        files().writeText("packed", source + "/id");
        // Starts without files. The download is an archive, and the name of a file inside it,
        // "id", serves as the asset for three paths.
        Json::object patch = server.patch("p", 1, {});
        patch["zip_download_list"] =
            Json::array{server.upload("archive", Utils::compress_folder_to_string(source))};
        patch["add"] = Json::array{Json::object{{"file_assetId", "id"}, {"config_path", "/id"}},
                                   Json::object{{"file_assetId", "id"}, {"config_path", "/res/a.txt"}},
                                   Json::object{{"file_assetId", "id"}, {"config_path", "/res/b.txt"}}};
        server.answerPatches({patch});
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(read("id") + read("res/a.txt") + read("res/b.txt"), "packedpackedpacked");
        EXPECT_EQ(syncs, 1);  // of the whole disk, however many copies there are
        // Neither the archive nor any temporary file is left behind, just the file in the folder's
        // root and the folder with the two copies.
        EXPECT_EQ(files().listFiles(folder + "/p___1"),
                  Texts({folder + "/p___1/id", folder + "/p___1/res/"}));
    });
}

TEST_F(HotUpdate, DamagedFilesAreNeverUsed) {
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}})});
        Runs runs(server);
        ASSERT_TRUE(runs.next().success);

        const Json::object second = server.patch("p", 2, {{"/res/a.txt", "two"}, {"/res/b.txt", "two"}});
        // The answer has two patches, and only the first file of "p" arrives with another content
        // than the one listed.
        server.answerPatches({second, server.patch("q", 1, {{"/new.txt", "new"}})});
        server.files["p2_0"] = "damaged";
        runs.controller.forceUpdate();
        EXPECT_EQ(errorOf(runs), "下载资源失败: p");
        // An answer takes effect as a whole: "q" arrived undamaged, but waits because "p" failed.
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt") + read("new.txt"), "oneapp");

        server.files["p2_0"] = "two";
        runs.controller.forceUpdate();
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt") + read("new.txt"), "twotwonew");
    });
}

// An earlier answer has listed it, and the download was cut off.
TEST_F(HotUpdate, AFileThatTheAnswerDoesNotListNeverGetsIn) {
    files().createFolder(folder + "/p___1");
    // Stands where the download of version 1 would put an asset called "new.txt".
    files().writeText("half", folder + "/p___1/new.txt");
    start([] {
        UpdateServer server;
        Json::object patch = server.patch("p", 1, {{"/res/b.txt", "one"}});
        Json::array added = patch["add"].array_items();
        // Asks for that asset, though the answer offers no download for it.
        added.push_back(Json::object{{"file_assetId", "new.txt"}, {"config_path", "/res/a.txt"}});
        patch["add"] = added;
        server.answerPatches({patch});
        Runs runs(server);
        runs.next();
        // The half file is used neither under the path asked for nor under its own name, while the
        // listed file gets in.
        EXPECT_EQ(read("res/a.txt") + read("res/b.txt") + read("new.txt"), "appone");
    });
}

TEST_F(HotUpdate, FilesAreOnTheDiskBeforeTheyTakeTheirPlaces) {
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}})});
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        // sync() found the whole text under its download name, so writing came before flushing,
        // and moving after it.
        EXPECT_EQ(waitingAtSync, "one");
    });
}

TEST_F(HotUpdate, ANewVersionTakesTheRoomOfAnUnfinishedDownload) {
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}, {"/res/b.txt", "one"}})});
        server.files["p1_0"] = "damaged";
        Runs runs(server);
        EXPECT_FALSE(runs.next().success);
        // The run failed, and its folder is kept until a newer version succeeds.
        EXPECT_TRUE(files().folderExists(folder + "/p___1"));
        server.answerPatches({server.patch("p", 2, {{"/res/a.txt", "two"}})});
        runs.controller.forceUpdate();
        EXPECT_TRUE(runs.next().success);
        EXPECT_FALSE(files().folderExists(folder + "/p___1"));
    });
}

TEST_F(HotUpdate, NothingLeadsOutOfThePatchFolder) {
    const std::string saved = engine::folders::writable() + "saved.txt";
    start([saved] {
        files().writeText("mine", saved);
        UpdateServer server;
        // The name of the download itself leads upwards, out of the folder of the version.
        Json::object download = server.upload("../../saved.txt", "changed");
        Json::object intoFolder = server.patch("download", 1, {{"/x", "x"}});
        intoFolder["file_download_list"] = Json::array{download};
        Json::object inOther = server.patch("other", 1, {{"/taken.txt", "changed"}});
        // A slash in the name of the patch would place it in a folder below another one.
        inOther["patch_name"] = "other/patch";
        Json::object fromFolder = server.patch("add", 1, {});
        fromFolder["add"] =
            Json::array{Json::object{{"file_assetId", "../../saved.txt"}, {"config_path", "/taken.txt"}}};
        // Each answer tries another way out: by the patch's name, by the path of a file, by the
        // name of a download or by the asset to copy from. The names "." and "" would mean the
        // folder that holds all patches, which version 0 could then remove.
        const std::vector<Json::array> answers = {
            {server.patch("..", 1, {{"/saved.txt", "changed"}})},
            {server.patch("..", 0, {}, {"/saved.txt"})},
            {server.patch(".", 0, {})},
            {server.patch("", 0, {})},
            {inOther},
            {server.patch("written", 1, {{"/../../new.txt", "changed"}})},
            {intoFolder},
            {fromFolder},
        };
        Runs runs(server);
        runs.next();
        for (const Json::array& patches : answers) {
            server.answerPatches(patches);
            for (int i = 0; i < 2; ++i) {  // the second run tidies up behind the first
                runs.controller.forceUpdate();
                runs.next();
            }
            EXPECT_EQ(read(saved), "mine") << Json(patches).dump();
            EXPECT_EQ(read("taken.txt") + read(engine::folders::writable() + "new.txt"), "")
                << Json(patches).dump();
            // The state file lies in the folder that "." and "" would stand for, and it must still
            // be readable.
            EXPECT_EQ(storedState().stateversion(), 1) << Json(patches).dump();
        }
    });
}

TEST_F(HotUpdate, SettingsAreWrittenOnce) {
    const auto setting = [] { return engine::UserStore::getInstance()->getInt("speed"); };
    static constexpr char answer[] = R"({"key_value": [{"id": "set", "key_value":
        [{"key": "speed", "value": "5", "type": "int"}]}]})";
    start([setting] {
        UpdateServer server;
        server.answer = answer;
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(setting(), 5);
        // The mark that the settings were written is saved a little later, over the next frames.
        // If the process ended before that, the next start would write 5 again.
        EXPECT_TRUE(runFramesUntil([] { return storedState().kvinfos(0).applied(); }));
        // Stands for a change by the game itself, which the same answer must not overwrite in the
        // next start.
        engine::UserStore::getInstance()->setInt("speed", 6);
    });
    start([setting] {
        UpdateServer server;
        server.answer = answer;
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        EXPECT_EQ(setting(), 6);
        EXPECT_EQ(runs.controller.getCurrentHotUpdateKVInfo(), "set");
    });
}

// In the background the main thread stands still, and the process may end there.
TEST_F(HotUpdate, SettingsThatWereNotWrittenComeWithTheNextStart) {
    start([] {
        UpdateServer server;
        server.answer = R"({"key_value": [{"id": "set", "key_value":
            [{"key": "speed", "value": "5", "type": "int"}]}]})";
        Runs runs(server);
        std::promise<void> end;
        runs.controller.endObservers.append([&end](const DownloadSummary&) { end.set_value(); });
        server.open();
        // The main thread stands still here, so the run can finish but its settings can't be
        // written.
        end.get_future().wait();
        EXPECT_EQ(engine::UserStore::getInstance()->getInt("speed"), 0);
        // Ends the process without the handlers that exit() would call, so nothing is written on
        // the way out. A failed expectation becomes the exit status.
        _exit(HasFailure());
    });
    start([] {
        UpdateServer server;
        Runs runs(server);
        // Checked before next(), so the value comes from the stored state and not from a new
        // answer.
        EXPECT_EQ(engine::UserStore::getInstance()->getInt("speed"), 5);
    });
}

TEST_F(HotUpdate, AsksAgainWhenThePlayerComesBack) {
    start([] {
        UpdateServer server;
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        // 1300 seconds are just beyond the twenty minutes, or 1200 seconds, within which a return
        // asks nobody.
        const SetClock later(engine::Clock::seconds() + 1300);
        KestroSdk::getInstance()->applicationWillEnterForeground();
        EXPECT_TRUE(runs.next().success);
    });
}

TEST_F(HotUpdate, TheActiveRunFinishesBeforeTheProcessEnds) {
    start([] {
        static UpdateServer server;  // made first, so that it outlives the controller
        server.answerPatches({server.patch("p", 1, {{"/res/a.txt", "one"}})});
        static std::atomic<bool> answered = false;
        HotUpdateController::getInstance()->stateObservers.append([](const DownloadState& state) {
            // At this stage the list has arrived and the file has yet to be installed, so the
            // process is left in the middle of a run.
            if (state.stage() == FetchListComplete) answered = true;
        });
        server.open();
        EXPECT_TRUE(runFramesUntil([] { return answered.load(); }));
        // Unlike _exit(), this destroys static objects, and there the controller gets the time to
        // finish its run.
        exit(HasFailure());
    });
    start([] {
        UpdateServer server;
        Runs runs(server);
        EXPECT_EQ(read("res/a.txt"), "one");
    });
}

TEST_F(HotUpdate, AReturnWithinTwentyMinutesAsksNobody) {
    start([] {
        UpdateServer server;
        Runs runs(server);
        runs.next();
        const auto comeBack = [&runs] {
            // Returns to the game in 50 frames in a row; the lambda keeps the count in itself and
            // ends the loop at 50.
            runFramesUntil([&runs, returns = 0]() mutable {
                runs.controller.onResume();
                return ++returns == 50;
            });
        };
        comeBack();
        // Starting a run directly is not bound to the interval. It may be refused for a few
        // frames, so it is tried until accepted.
        EXPECT_TRUE(runFramesUntil([&runs] { return runs.controller.startHotUpdate(); }));
        runs.next();
        // One request from the start and one from the direct call, none from the 50 returns.
        EXPECT_EQ(server.requests.size(), 2);

        // Sets the time back, so the last request now lies in the future. That must not hold off
        // updates until the clock has caught up.
        const SetClock clock(1.7e9);  // it was ahead
        comeBack();
        runs.next();
        // Only one of the 50 returns asks, as the first of them begins a new interval.
        EXPECT_EQ(server.requests.size(), 3);
    });
}

TEST_F(HotUpdate, NothingRunsWithoutAHost) {
    start([] {
        // No UpdateServer is made here, so the package names no host, and neither a return nor a
        // direct call may begin a run.
        HotUpdateController& controller = *HotUpdateController::getInstance();
        controller.startObservers.append([] { ADD_FAILURE() << "a run began"; });
        controller.onResume();
        EXPECT_FALSE(controller.startHotUpdate());
    });
}

// Neither for a server that does not answer nor for further attempts.
TEST_F(HotUpdate, LeavingTheGameDoesNotWaitForServers) {
    const auto begin = std::chrono::steady_clock::now();
    start([] {
        static UpdateServer server;  // still closed
        HotUpdateController::getInstance();
        exit(HasFailure());
    });
    // Covers the whole life of the process, its launch and its end included, hence the wide limit.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10));
}

// One start for each change that the update saves, ended right behind it.
TEST_F(HotUpdate, AProcessThatEndsInTheMiddleLeavesOneVersion) {
    const std::string data = engine::folders::writable();
    // The path ends with a slash, so parent_path() only takes that off: "/x/data/" gives
    // "/x/data_kept". The copy lies beside the data and survives when the data is removed.
    const std::filesystem::path kept = std::filesystem::path(data).parent_path().string() + "_kept";
    start([] {
        UpdateServer server;
        server.answerPatches({server.patch("p", 1,
                                           {{"/res/a.txt", "1"},
                                            {"/res/b.txt", "1"},
                                            {"/old.txt", "1"},
                                            {"/older.txt", "1"},
                                            {"/oldest.txt", "1"}})});
        Runs runs(server);
        ASSERT_TRUE(runs.next().success);
        // An answer without patches changes nothing, and the run leaves version 1 settled before
        // the copy is made.
        server.answer = "{}";
        runs.controller.forceUpdate();
        runs.next();
    });
    std::filesystem::remove_all(kept);
    std::filesystem::copy(data, kept, std::filesystem::copy_options::recursive);

    // Both versions come in one answer. Version 3 removes "/new.txt", which only version 2 brings,
    // so their order matters.
    static const auto answerTwoVersions = [](UpdateServer& server) {
        server.answerPatches(
            {server.patch("p", 2, {{"/res/a.txt", "2"}, {"/res/b.txt", "2"}, {"/new.txt", "2"}},
                          {"/old.txt", "/older.txt"}),
             server.patch("p", 3, {{"/res/a.txt", "3"}, {"/res/b.txt", "3"}}, {"/oldest.txt", "/new.txt"})});
    };
    // Version 1 gives "11111" and version 3 gives "33". Version 2 alone would give "2212", and any
    // mixture gives something else again.
    static const auto version = [] {
        return read("res/a.txt") + read("res/b.txt") + read("old.txt") + read("older.txt") +
               read("oldest.txt") + read("new.txt");
    };
    const std::string newFile = data + "isNew";
    bool isNew = false;
    int changes = 0;
    for (; !isNew && changes < 100; ++changes) {
        std::filesystem::remove_all(data);
        std::filesystem::copy(kept, data, std::filesystem::copy_options::recursive);
        // Begins from the same copied data each time, so the starts differ only in the change at
        // which they end.
        start([changes] {
            UpdateServer server;
            answerTwoVersions(server);
            HotUpdateController& controller = *HotUpdateController::getInstance();
            // Counts the changes of state down: 0 ends the process at the first one. Once the
            // number exceeds the changes there are, the run goes through to its end.
            controller.stateObservers.append([left = changes](const DownloadState&) mutable {
                if (left-- == 0) _exit(0);
            });
            Runs runs(server);
            runs.next();
        });
        start([newFile] {
            UpdateServer server;
            answerTwoVersions(server);
            Runs runs(server);
            EXPECT_TRUE(version() == "11111" || version() == "33") << version();
            // The body can't set a variable of the test, so a file tells it that the new version
            // was already in effect before this run.
            if (version() == "33") files().writeText("", newFile);
            EXPECT_TRUE(runs.next().success);
            // Wherever the former process ended, the next run must complete the update.
            EXPECT_EQ(version(), "33");
            EXPECT_EQ(read("p2_0") + read("p3_0"), "") << "downloads that nobody needs any more";
        });
        isNew = std::filesystem::exists(newFile);
    }
    EXPECT_TRUE(isNew);
    // With fewer starts, the new version would have appeared too early for the steps in between to
    // have been tried.
    EXPECT_GT(changes, 10);
    std::filesystem::remove_all(kept);
}

TEST_F(HotUpdate, AnalyticsAndThePlayerHearOfIt) {
    // The using declaration opens sent() to the body, which belongs to another class.
    struct Phone : EventTest {
        void TestBody() override {}
        using EventTest::sent;
    };
    start([] {
        UpdateServer server;
        writePackageFile("sdk_event.json",
                         R"({"activated": {"HotUpdateComplete": true, "HotUpdateFail": true}})");
        Phone phone;
        server.answer =
            R"({"key_value": [{"id": "set"}], "ask_upgrade_config": {"is_force": true, "url": "u"}})";
        HotUpdateController& controller = *HotUpdateController::getInstance();
        std::string question;
        controller.askUpgradeObservers.append([&question](const AskForUpdateConfig& asked) {
            question = asked.url + asked.title + (asked.isForce ? " now" : "");
        });
        Runs runs(server);
        EXPECT_TRUE(runs.next().success);
        // The answer has no title, so the text is the address followed by the mark for a forced
        // upgrade.
        EXPECT_EQ(question, "u now");
        QXUtils::HttpRequestConfig::firstRetryDelay = 0;
        server.status = 404;
        server.answer = "x";
        std::string told;
        engine::setLogSink([&told](int, const std::string&, const std::string& line) {
            if (line.starts_with("Hot update: ")) told += line;
        });
        // Is refused until the former run has fully ended, hence the frames. The fields given here
        // go into the request.
        EXPECT_TRUE(runFramesUntil([&] { return controller.startHotUpdate({{"current_level", 7}}); }));
        // The run accepted just before is still active, and there is only one at a time.
        EXPECT_FALSE(controller.startHotUpdate());
        EXPECT_FALSE(runs.next().success);
        // The sink refers to a local variable and must be gone before that is.
        engine::setLogSink({});
        EXPECT_EQ(told, "Hot update: 请求失败: 404");
        EXPECT_EQ(requestOf(server.requests.back())["current_level"].int_value(), 7);
        // One request from the first run and three attempts from the failed one. The log has the
        // failure only once.
        EXPECT_EQ(server.requests.size(), 4);

        std::map<std::string, Json> events;
        // Later events of the same name replace earlier ones, so the last of each kind is looked
        // at.
        for (const SentEvent& event : Phone::sent()) events[event.name] = event.properties;
        EXPECT_EQ(events["HotUpdateComplete"]["zubctm_hotupdate_kv_info"], "set");
        EXPECT_EQ(events["HotUpdateComplete"]["zubctm_crash_count"], "0");
        EXPECT_EQ(events["HotUpdateFail"]["zubctm_hotupdate_kv_info"], "set");
        // Analytics also get the body of the answer, which the log line leaves out.
        EXPECT_EQ(events["HotUpdateFail"]["zubctm_error_msg"], "请求失败: 404 body: x");
    });
}
