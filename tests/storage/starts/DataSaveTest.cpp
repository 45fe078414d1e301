#include "storage/DataSave.h"

#include <future>
#include <map>
#include <stdexcept>

#include "engine/files/UserStore.h"
#include "kvstore/KeyValueStore.h"
#include "storage/FolderArchive.h"
#include "storage/SQLiteManager.h"
#include "storage/starts/Starts.h"

using engine::FileUtils;

namespace {

FileUtils& files() {
    return *FileUtils::getInstance();
}

void write(const std::string& path, const std::string& content) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    files().writeText(content, path);
}

constexpr char convert[] = R"({"enableOldDataConvert": true,
    "insyncExactFiles": ["a/b/exact.json"], "insyncContainsFiles": ["device"],
    "insyncKVList": ["device id"]})";

}  // namespace

TEST_F(Starts, SpacesAreFoundByNameAndKind) {
    start([] {
        DataSave& all = *DataSave::getInstance();
        EXPECT_EQ(files().writablePath(), base);
        EXPECT_EQ(all.SyncSpace("", "key"), all.SyncSpace("pelmo_data_default"));
        const DataSave::Space one = all.SyncSpace("one");
        EXPECT_EQ(one, all.SyncSpace("one", "key"));
        EXPECT_NE(one, all.InsyncSpace("one"));
        one->setIntegerForKey("a", 1);
        all.InsyncSpace("one")->setIntegerForKey("a", 2);
        EXPECT_EQ(all.InsyncSpace("one")->getWritablePath(), data + "local/document/one/");
        EXPECT_EQ(files().searchPaths(), std::vector<std::string>({syncFiles, localFiles, "assets/"}));
    });
    start([] {
        DataSave& all = *DataSave::getInstance();
        EXPECT_EQ(all.SyncSpace("one")->getIntegerForKey("a", 0), 1);
        EXPECT_EQ(all.SyncSpace()->getVectorForKey("__pelmodata__all_space__", {}),
                  std::vector<std::string>({"pelmo_data_default", "one"}));
        EXPECT_EQ(all.InsyncSpace("one")->getIntegerForKey("a", 0), 2);
    });
}

// An update that looked for the data elsewhere would take every player for a new one.
TEST_F(Starts, EachVersionKeepsThePlayersDataInTheSameFiles) {
    start([] {
        engine::UserStore::getInstance()->setInt("a", 1);
        DataSave::getInstance()->SyncSpace("one")->setIntegerForKey("a", 1);
        DataSave::getInstance()->InsyncSpace()->setIntegerForKey("a", 1);
        KeyValueStore::initialize(base, 0);  // without effect, since only the first call counts
        KeyValueStore::open("events")->setBool("a", true);
        SQLiteManager::getInstance()->createTable("CREATE TABLE plays (id INTEGER)", "plays");
    });
    for (const std::string& file :
         {engine::folders::stores() + "user.kv", data + "sync/mmkv/one/_sync_one.kv",
          data + "local/mmkv/pelmo_data_default/_local_pelmo_data_default.kv", data + "events.kv",
          base + "database.db"}) {
        EXPECT_TRUE(files().fileExists(file)) << file;
    }
}

TEST_F(Starts, ASpaceTellsWhichBytesAreDamaged) {
    start([] {
        DataSaveSpace& space = *DataSave::getInstance()->SyncSpace();
        for (const auto& [text, problem] :
             std::map<std::string, std::string>{{"YQD", "Size not divisible by 4"},
                                                {"Y===", "Found more than 2 padding signs"},
                                                {"YQ!/", "Invalid character"},
                                                {"YQD/    ", "Invalid character"}}) {
            space.setStringForKey("bytes", text);
            std::string told;
            try {
                space.getDataForKey("bytes", "");
            } catch (const std::runtime_error& error) {
                told = error.what();
            }
            EXPECT_EQ(told, "Invalid base64 encoded data - " + problem);
        }
    });
}

TEST_F(Starts, ASpaceKeepsValuesAndFiles) {
    start([] {
        DataSaveSpace& space = *DataSave::getInstance()->SyncSpace("files");
        const std::string bytes("a\0\xff", 3);
        bool found = true;
        EXPECT_TRUE(space.setDataForKey("bytes", bytes));
        EXPECT_EQ(space.getDataForKey("bytes", ""), bytes);
        EXPECT_EQ(space.getStringForKey("bytes", ""), "YQD/");
        EXPECT_EQ(space.getDataForKey("none", ""), "");
        EXPECT_EQ(space.getDataForKey("none", "eA==", &found), "x");
        EXPECT_FALSE(found);
        EXPECT_TRUE(space.backupMMKV() && space.setDataForKey("bytes", "") && space.restoreMMKV());
        EXPECT_EQ(space.getDataForKey("bytes", ""), bytes);

        std::string content = "before";
        EXPECT_TRUE(space.persistFile("a", bytes));
        EXPECT_FALSE(space.persistFile("none/a", bytes) || space.readFile("b", content));
        EXPECT_EQ(content, "before");
        EXPECT_TRUE(space.readFile("a", content));
        EXPECT_EQ(content, bytes);
        EXPECT_TRUE(space.readPartialFile("a", content, 1, 2));
        EXPECT_EQ(content, bytes.substr(1));
        EXPECT_FALSE(space.readPartialFile("a", content, 2, 3));
        EXPECT_EQ(content, std::string("\xff\0\0", 3));
        EXPECT_TRUE(space.removeFile("a"));
        EXPECT_FALSE(space.removeFile("a"));
        EXPECT_EQ(space.listAllFiles(), std::set<std::string>({"a"}));
    });
}

TEST_F(Starts, BackgroundWritesKeepTheirOrder) {
    start([] {
        DataSaveSpace& space = *DataSave::getInstance()->SyncSpace("files");
        std::string seen;
        for (int i = 0; i < 100; ++i) {
            space.persistFile("a", std::string(1000 * (100 - i), 'a') + std::to_string(i),
                              [&](bool success) { seen += success ? '+' : '-'; });
        }
        std::promise<std::string> last;
        space.persistFile("none/a", "", [&](bool success) { seen += success ? '+' : '-'; });
        space.readFile("a", [&](const std::string& content) { last.set_value(content); });
        EXPECT_EQ(last.get_future().get(), std::string(1000, 'a') + "99");
        EXPECT_EQ(seen, std::string(100, '+') + "-");
    });
}

TEST_F(Starts, OldDataMoveOnceIntoTheSpaces) {
    const std::string paths[] = {"a/b/exact.json",
                                 "exact.json",
                                 "x/device.dat",
                                 "save.json",
                                 "TTCache/a",
                                 "database.db",
                                 "x/firebase_activate.json.bak"};
    for (const std::string& path : paths) write(base + path, path);
    start([] {
        EXPECT_EQ(files().writablePath(), base);
        EXPECT_EQ(read("save.json"), "");
    });

    writePackageFile("data_sync_config.json", convert);
    start([] {
        EXPECT_EQ(files().writablePath(), syncFiles);
        EXPECT_EQ(files().insyncPath(), localFiles);
        DataSave& all = *DataSave::getInstance();
        EXPECT_TRUE(all.convertKVInt("best score", 7) && all.convertKVString("device id", "x"));
        EXPECT_EQ(all.SyncSpace()->getIntegerForKey("best score", 0), 7);
        EXPECT_EQ(all.InsyncSpace()->getStringForKey("device id", ""), "x");
        EXPECT_EQ(read("save.json"), "save.json");
    });
    for (const char* path : {"exact.json", "save.json", "database.db"})
        EXPECT_EQ(read(syncFiles + path), path);
    for (const char* path : {"a/b/exact.json", "x/device.dat"}) EXPECT_EQ(read(localFiles + path), path);
    for (const char* path : {"TTCache/a", "x/firebase_activate.json.bak"}) EXPECT_EQ(read(base + path), path);

    write(base + "save.json", "late");
    start([] { EXPECT_EQ(read(files().writablePath() + "save.json"), "save.json"); });
}

TEST_F(Starts, OneFileThatCannotMoveHoldsUpNoOther) {
    write(base + "a.json", "a");
    write(base + "b.json", "b");
    write(base + "c.json", "c");
    write(syncFiles + "b.json/in the way", "");
    writePackageFile("data_sync_config.json", convert);
    for (int i = 0; i < 2; ++i) {
        start([] {
            EXPECT_EQ(files().writablePath(), syncFiles);
            EXPECT_EQ(read("a.json") + read("c.json"), "ac");
        });
        EXPECT_EQ(read(base + "b.json"), "b");
    }
}

// A full disk may have no room for a folder that the move needs. Here a file is in its place.
TEST_F(Starts, OldDataWaitUntilThereIsRoomForAll) {
    writePackageFile("data_sync_config.json", convert);
    for (const std::string& folder : {data + "local/mmkv", data + "sync/document", syncFiles + "folder"}) {
        std::filesystem::remove_all(data);
        write(base + "a.json", "a");
        write(base + "folder/b.json", "b");
        write(folder, "");
        start([] {
            EXPECT_EQ(files().writablePath(), base);
            EXPECT_FALSE(files().fileExists("a.json")) << "it could hide a file of the package";
        });
        EXPECT_EQ(read(base + "a.json") + read(base + "folder/b.json"), "ab");
        std::filesystem::remove(folder);
        start([] {
            EXPECT_EQ(files().writablePath(), syncFiles);
            EXPECT_EQ(read("a.json") + read("folder/b.json"), "ab");
        });
    }
}

TEST_F(Starts, WhatANewPlayerWritesOnAFullDiskMovesLater) {
    writePackageFile("data_sync_config.json", convert);
    write(data + "sync/document", "");  // in the place of a folder, as if the disk had no room for it
    start([] { write(files().writablePath() + "a.json", "a"); });
    std::filesystem::remove(data + "sync/document");
    start([] { EXPECT_EQ(read(files().writablePath() + "a.json"), "a"); });
}

TEST_F(Starts, OldDataFollowThoseThatMovedBeforeAKill) {
    write(syncFiles + "a.json", "a");
    write(base + "b.json", "b");
    write(base + "folder/c.json", "c");
    write(syncFiles + "folder", "");  // in the place of a folder, as if the disk had no room for it
    writePackageFile("data_sync_config.json", convert);
    start([] {
        EXPECT_EQ(files().writablePath(), syncFiles);
        EXPECT_EQ(read("a.json") + read("b.json"), "ab");
    });
}

TEST_F(Starts, SyncDataTravelAsOneArchive) {
    writePackageFile("data_sync_config.json", convert);
    start([] {
        DataSave& all = *DataSave::getInstance();
        const DataSave::Space named = all.SyncSpace("named", "secret");
        named->setIntegerForKey("a", 1);
        all.InsyncSpace()->setIntegerForKey("a", 1);
        all.SyncSpace()->persistFile("save", "old");
        SQLiteManager& db = *SQLiteManager::getInstance();
        db.createTable("CREATE TABLE plays (id INTEGER)", "plays");
        const auto [packed, archive] = all.getSyncData();
        EXPECT_TRUE(packed);

        named->setIntegerForKey("a", 2);
        all.InsyncSpace()->setIntegerForKey("a", 2);
        all.SyncSpace()->persistFile("save", "new");
        all.SyncSpace()->persistFile("further", "new");
        EXPECT_EQ(db.insertData("INSERT INTO plays VALUES (1)"), 0);

        // Nothing waits yet, then something damaged: all stays, and stays usable.
        EXPECT_FALSE(all.commitSyncData());
        std::filesystem::create_directories(base + "empty/folder");
        for (const std::string& nothing : {std::string(), Utils::compress_folder_to_string(base + "empty")})
            EXPECT_FALSE(all.loadSyncData(nothing) || all.commitSyncData());
        EXPECT_FALSE(all.loadSyncData(archive.substr(0, archive.size() / 2)) || all.commitSyncData());
        std::string damaged = archive;
        const std::string file = "document/pelmo_data_default/save";  // its content follows its name
        damaged.at(damaged.find(file) + file.size()) ^= 1;
        EXPECT_FALSE(all.loadSyncData(damaged) || all.commitSyncData());
        EXPECT_EQ(named->getIntegerForKey("a", 0), 2);
        EXPECT_TRUE(named->setIntegerForKey("a", 3));
        EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 1);

        write(data + "tempSync~new/document/pelmo_data_default/further", "left by a start that was killed");
        for (int i = 0; i < 3; ++i) {
            EXPECT_TRUE(all.loadSyncData(archive) && all.commitSyncData());
            EXPECT_EQ(named->getIntegerForKey("a", 0), 1);
            EXPECT_EQ(all.InsyncSpace()->getIntegerForKey("a", 0), 2);
            EXPECT_EQ(read("save") + read("further"), "old");
            EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 0);
            EXPECT_EQ(db.insertData("INSERT INTO plays VALUES (1)"), 0);
        }
        named->setIntegerForKey("b", 4);
    });
    start([] {
        const DataSave::Space named = DataSave::getInstance()->SyncSpace("named", "secret");
        EXPECT_EQ(named->getIntegerForKey("a", 0) + named->getIntegerForKey("b", 0), 5);
        EXPECT_EQ(SQLiteManager::getInstance()->getDataCount("SELECT * FROM plays"), 1);
    });
    start([] {
        EXPECT_EQ(DataSave::getInstance()->SyncSpace("named")->getIntegerForKey("a", 0), 0)
            << "without its key nothing can be read";
    });
}

TEST_F(Starts, NothingIsPackedBeforeOldDataHaveMoved) {
    start([] { EXPECT_EQ(DataSave::getInstance()->getSyncData(), std::pair(false, std::string())); });
}

TEST_F(Starts, ADroppedFolderComesBackWhenItIsTheOnlyOne) {
    start([] { DataSave::getInstance()->SyncSpace()->setIntegerForKey("a", 1); });
    write(data + "droped/7/a", "older");
    std::filesystem::rename(data + "sync", data + "droped/12");
    start([] { EXPECT_EQ(DataSave::getInstance()->SyncSpace()->getIntegerForKey("a", 0), 1); });
}

TEST_F(Starts, ArchivesHoldWholeFoldersOrFilesOfSomeNames) {
    write(base + "from/a/x", "1");
    write(base + "from/x", "2");
    write(base + "from/b/y", "3");
    write(base + "from/x.damaged", "kept for this device's owner");
    std::filesystem::create_symlink(base + "from", base + "from/link");
    EXPECT_TRUE(
        Utils::extract_zip_from_string(Utils::compress_folder_to_string(base + "from"), base + "all"));
    EXPECT_EQ(read(base + "all/a/x") + read(base + "all/x") + read(base + "all/b/y"), "123");
    EXPECT_EQ(files().listFiles(base + "all").size(), 3u);
    EXPECT_TRUE(Utils::extract_zip_from_string(Utils::compress_folder_to_string(base + "from", {"x"}),
                                               base + "some"));
    EXPECT_EQ(read(base + "some/a/x") + read(base + "some/x") + read(base + "some/b/y"), "12");
    EXPECT_TRUE(files().folderExists(base + "some/b"));

    std::filesystem::create_directories(base + "empty");
    for (const char* folder : {"empty", "none"})
        EXPECT_EQ(Utils::compress_folder_to_string(base + folder), "");
}

TEST_F(Starts, ArchivesCannotReachOutOfTheirFolder) {
    write(base + "from/abcd", "x");
    const std::string archive = Utils::compress_folder_to_string(base + "from");
    for (const char* name : {"../a", "/tmp"}) {
        std::string changed = archive;
        for (size_t at; (at = changed.find("abcd")) != changed.npos;) changed.replace(at, 4, name);
        EXPECT_FALSE(Utils::extract_zip_from_string(changed, base + "into"));
        EXPECT_EQ(read(base + "a"), "");
    }
    EXPECT_FALSE(Utils::extract_zip_from_string("no archive", base + "into"));
}
