/*
 * Starts child processes, kills them at scattered moments in the middle of saving, and lets a
 * later process check that what was stored is whole. Each store holds one number repeated many
 * times, so a half-finished write reads as -1 and an empty store as 0. In the first test a counter
 * in shared memory outlives the killed process and tells the next one which number to expect. The
 * other two tests kill during the loading of a sync archive and during the move of old files.
 */
#include <sys/mman.h>

#include <algorithm>
#include <future>
#include <random>

#include "storage/DataDefault.h"
#include "storage/DataSave.h"
#include "storage/SQLiteManager.h"
#include "storage/Vz_UserDefault.h"
#include "storage/starts/Starts.h"

namespace {

constexpr int copies = 300;

// One number many times over, so that a mixture of two states shows.
std::vector<int> manyOf(int number) {
    return std::vector<int>(copies, number);
}

// Gives 0 for an empty list and -1 for a mixture or a wrong length: 300 times 7 gives 7, but 299
// times 7 gives -1.
int numberIn(const std::vector<int>& numbers) {
    return numbers.empty() ? 0 : numbers == manyOf(numbers[0]) ? numbers[0] : -1;
}

std::string asText(int number) {
    std::string text;
    for (const int each : manyOf(number)) text += std::to_string(each) + " ";
    return text;
}

// Takes the first number and builds the whole text from it again, so a text cut off anywhere or
// changed halfway differs and gives -1.
int numberInText(const std::string& text) {
    const int number = std::atoi(text.c_str());
    return text.empty() ? 0 : text == asText(number) ? number : -1;
}

// Everything that keeps the player's data, each with a number that goes up.
class Keepers {
public:
    Keepers() {
        inUserStore.setMainDataKey("killed", false);
        inFile.inFile = true;
        inFile.setMainDataKey("killed", false);
        database.createTable("CREATE TABLE IF NOT EXISTS killed (number INTEGER)", "killed");
    }

    // Must agree with the cases in read() and write(), where the database takes the last index, 5,
    // as the default.
    static constexpr int count = 6;

    int read(int keeper) {
        switch (keeper) {
            case 0:
                return numberIn(inUserStore.getIntArrayForKey("numbers"));
            case 1:
                return numberIn(inFile.getIntArrayForKey("numbers"));
            case 2:
                return numberInText(space.getStringForKey("numbers", ""));
            case 3:
                return numberInText(fileContent("now"));
            case 4:
                return numberInText(fileContent("later"));
            default:
                // More than one distinct number means that an update reached only some of the
                // rows.
                if (database.getOneLineOneInt("SELECT COUNT(DISTINCT number) FROM killed") > 1) return -1;
                return database.getOneLineOneInt("SELECT number FROM killed LIMIT 1");
        }
    }

    void write(int keeper, int number) {
        switch (keeper) {
            case 0:
                inUserStore.setIntArrayForKey("numbers", manyOf(number));
                // The caller counts the number as finished once write() returns, so the flush
                // belongs to the write.
                return inUserStore.flush();
            case 1:
                inFile.setIntArrayForKey("numbers", manyOf(number));
                return inFile.flush();
            case 2:
                EXPECT_TRUE(space.setStringForKey("numbers", asText(number)));
                return;
            case 3:
                EXPECT_TRUE(space.persistFile("now", asText(number)));
                return;
            case 4: {
                std::promise<void> written;
                // The callback holds a reference to the local promise, so this must wait for it
                // before returning.
                space.persistFile("later", asText(number), [&](bool) { written.set_value(); });
                return written.get_future().wait();
            }
            default:
                // The rows are made once, with the number 1, in one transaction: a kill leaves
                // none of them or all. Later numbers change all rows in a single statement.
                if (number == 1) {
                    database.insertData("BEGIN");
                    for (const int each : manyOf(number)) {
                        database.runBound("INSERT INTO killed VALUES (?)", {int64_t{each}});
                    }
                    database.insertData("COMMIT");
                }
                EXPECT_EQ(database.runBound("UPDATE killed SET number = ?", {int64_t{number}}), 0);
        }
    }

private:
    std::string fileContent(const std::string& name) const {
        std::string content;
        space.readFile(name, content);
        return content;
    }

    Vz_UserDefault inUserStore;
    SS::DataDefault inFile;
    SQLiteManager& database = *SQLiteManager::getInstance();
    DataSaveSpace& space = *DataSave::getInstance()->SyncSpace("killed");
};

// What the processes have finished writing, seen by all of them.
std::atomic<int>* sharedNumbers() {
    // Shared and anonymous, so that children forked afterwards count in the same memory and their
    // counts survive the kill.
    void* const memory = mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return new (memory) std::atomic<int>[Keepers::count] {};
}

// Up to so many microseconds, the same in each run.
int moment(int latest) {
    static std::mt19937 numbers(7);
    return static_cast<int>(numbers() % latest);
}

}  // namespace

TEST_F(Starts, AfterAKillEverythingHasItsLastStateWhole) {
    std::atomic<int>* const finished = sharedNumbers();
    const auto check = [&](Keepers& keepers) {
        for (int i = 0; i < Keepers::count; ++i) {
            const int number = keepers.read(i), last = finished[i];
            // A kill can fall after a write but before its count. With 7 counted, both 7 and 8 are
            // right; 8 is then taken over as the count, and the next write is 9.
            EXPECT_TRUE(number == last || number == last + 1) << i << " has " << number << " after " << last;
            finished[i] = number;
        }
    };
    // Where the writers hardly get on, because the machine has other work, more starts follow and live
    // longer.
    const auto gotOn = [&] { return *std::min_element(finished, finished + Keepers::count) > 20; };
    // Runs at least 400 starts, and up to 4000 while some keeper has not passed 20. The longest
    // life grows by 30000 microseconds every 400 starts: from start 400 on it is 60000.
    for (int i = 0; (i < 400 || !gotOn()) && i < 4000 && !HasFailure(); ++i) {
        startAndKill(moment(30000 * (1 + i / 400)), [&] {
            Keepers keepers;
            check(keepers);
            // Each start begins with another one, so that all are at work when some are killed.
            for (int turn = i; !HasFailure(); ++turn) {
                const int each = turn % Keepers::count;
                keepers.write(each, finished[each] + 1);
                // Counted only after the write. The other way round, a kill in between would leave
                // the store one behind its count, which check() takes for a loss.
                ++finished[each];
            }
        });
    }
    // The last killed process has had no successor yet, so one more start checks what it left.
    start([&] {
        Keepers keepers;
        check(keepers);
    });
    EXPECT_TRUE(gotOn());
}

TEST_F(Starts, AKillLeavesOneSyncFolderOrTheOther) {
    writePackageFile("data_sync_config.json", R"({"enableOldDataConvert": true})");
    const std::string archives = engine::folders::data() + "archives/";
    std::filesystem::create_directories(archives);
    // Everything in one archive has the same number.
    const auto number = [](Keepers& keepers) {
        std::set<int> numbers;
        for (int i = 0; i < Keepers::count; ++i) {
            if (i != 0) numbers.insert(keepers.read(i));  // the user store does not travel
        }
        // Gives -1 when the keepers disagree. Both that and 0, for keepers that are all empty,
        // fail the callers' test for more than 0.
        return numbers.size() == 1 ? *numbers.begin() : -1;
    };
    start([&] {
        Keepers keepers;
        // Makes two archives, one with 1 in every keeper and one with 2. The order matters, as the
        // database gets its rows with the number 1.
        for (const int each : {1, 2}) {
            for (int i = 0; i < Keepers::count; ++i) keepers.write(i, each);
            const auto [packed, archive] = DataSave::getInstance()->getSyncData();
            EXPECT_TRUE(packed);
            engine::FileUtils::getInstance()->writeText(archive, archives + std::to_string(each));
        }
    });
    for (int i = 0; i < 200 && !HasFailure(); ++i) {
        startAndKill(moment(40000), [&] {
            DataSave& data = *DataSave::getInstance();
            {
                Keepers keepers;
                EXPECT_GT(number(keepers), 0);
            }
            // Goes back and forth between archives 1 and 2, so that each load replaces the other
            // state and a kill may leave either, but no mixture.
            for (int each = 1; !HasFailure(); each = 3 - each) {
                EXPECT_TRUE(data.loadSyncData(read(archives + std::to_string(each))) &&
                            data.commitSyncData());
            }
        });
    }
    start([&] {
        Keepers keepers;
        EXPECT_GT(number(keepers), 0);
    });
}

TEST_F(Starts, AKillWhileOldDataMoveLosesNone) {
    writePackageFile("data_sync_config.json", R"({"enableOldDataConvert": true})");
    for (int i = 0; i < 100 && !HasFailure(); ++i) {
        // Each round begins with files that have not been moved yet.
        std::filesystem::remove_all(base);
        std::filesystem::create_directories(base + "folder");
        for (int file = 0; file < 100; ++file) {
            // Each file contains its own name, odd ones in the subfolder: 3 goes to folder/3, 4
            // stays at the top.
            std::ofstream(base + (file % 2 ? "folder/" : "") + std::to_string(file)) << file;
        }
        startAndKill(moment(8000), [] {
            engine::FileUtils::getInstance()->writablePath();
            // Keeps the process alive until the kill, even if the call above is done sooner.
            pause();
        });
        // This start is not killed. Wherever the one before was stopped, all 100 files must now be
        // in the new folder with their contents.
        start([] {
            const std::string folder = engine::FileUtils::getInstance()->writablePath();
            EXPECT_EQ(folder, syncFiles);
            for (int file = 0; file < 100; ++file) {
                const std::string name = std::to_string(file);
                EXPECT_EQ(read(folder + (file % 2 ? "folder/" : "") + name), name);
            }
        });
    }
}
