#include "storage/SQLiteManager.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <numeric>
#include <utility>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "engine/services/WholeFile.h"

namespace {

class Database : public testing::Test {
protected:
    Database() {
        // Other tests, or a run that was killed, may have left anything.
        SQLiteManager::whileClosed([this] {
            for (const char* const end : {"", ".other"}) std::filesystem::remove(path + end);
        });
        db.createTable(
            "CREATE TABLE plays (id INTEGER, name TEXT); INSERT INTO plays VALUES (1, 'one'), (2, 'two');",
            "plays");
    }

    SQLiteManager& db = *SQLiteManager::getInstance();
    const std::string path = engine::FileUtils::getInstance()->writablePath() + "database.db";
};

}  // namespace

TEST_F(Database, KnowsItsTablesIndexesAndColumns) {
    EXPECT_TRUE(db.tableIsExist("plays"));
    EXPECT_FALSE(db.tableIsExist("none"));
    EXPECT_FALSE(db.tableIsExist("x' or '1'='1"));
    EXPECT_EQ(db.getErrorCode(), 0);
    EXPECT_TRUE(db.tableColumnIsExist("plays", "name"));
    EXPECT_FALSE(db.tableColumnIsExist("plays", "NAME") || db.tableColumnIsExist("none", "name"));

    EXPECT_EQ(db.createIndex("by_name", "plays", "name COLLATE NOCASE, id DESC"), 0);
    EXPECT_EQ(db.createIndex("IF NOT EXISTS by_name", "plays", "substr(name, 1, 2)"), 0);
    EXPECT_TRUE(db.indexIsExist("by_name"));
    EXPECT_FALSE(db.indexIsExist("plays"));
    EXPECT_NE(db.createIndex("wrong", "plays", "none"), 0);
}

TEST_F(Database, QuotedNamesMayHoldAnything) {
    EXPECT_EQ(db.alterTableName("plays", "[odd`name\"]"), 0);
    EXPECT_TRUE(db.tableColumnIsExist("odd`name\"", "name"));
    EXPECT_EQ(db.alterTableName("[odd`name\"]", "renamed"), 0);
    EXPECT_EQ(db.getDataCount("SELECT * FROM renamed"), 2);
}

TEST_F(Database, AnswersQueries) {
    EXPECT_EQ(db.getDataCount("SELECT * FROM plays WHERE id > 5"), 0);
    EXPECT_EQ(db.getOneLineOneInt("SELECT id FROM plays ORDER BY id"), 2);
    EXPECT_EQ(db.getOneLineOneInt("SELECT MAX(id) FROM plays WHERE id > 5"), 0);
    EXPECT_EQ(db.getOneLineOneFloat("SELECT AVG(id) FROM plays"), 1.5f);
    EXPECT_EQ(db.insertData(""), 0);

    EXPECT_EQ(db.getDataCount("SELEKT"), -1);
    EXPECT_NE(db.getErrorCode(), 0);
    EXPECT_EQ(db.getErrorMsg(), "near \"SELEKT\": syntax error");
    EXPECT_EQ(db.updateData("UPDATE plays SET id = 3 WHERE id = 2"), 0);
    EXPECT_EQ(db.getErrorCode(), 0);
    EXPECT_EQ(db.getErrorMsg(), "near \"SELEKT\": syntax error");
}

TEST_F(Database, BindsValuesOfEveryKind) {
    const std::string text = "'); DROP TABLE plays; --";
    EXPECT_EQ(db.runBound("INSERT INTO plays VALUES (?, ?)", {int64_t{1} << 40, text}), 0);
    EXPECT_EQ(db.runBound("INSERT INTO plays VALUES (?, ?)", {0.5, nullptr}), 0);

    std::string rows;
    const auto note = [](void* user, int columns, char** texts, char** names) {
        for (int i = 0; i < columns; ++i) {
            *static_cast<std::string*>(user) +=
                std::string(names[i]) + "=" + (texts[i] ? texts[i] : "null") + " ";
        }
        return 0;
    };
    EXPECT_EQ(db.runBound("SELECT * FROM plays WHERE name = ? OR name IS NULL", {text}, note, &rows), 0);
    EXPECT_EQ(rows, "id=1099511627776 name=" + text + " id=0.5 name=null ");

    EXPECT_NE(db.runBound("INSERT INTO plays VALUES (?)", {1.0}), 0);
    EXPECT_EQ(db.getErrorMsg(), "table plays has 2 columns but 1 values were supplied");
    EXPECT_NE(db.runBound("SELECT 1", {1.0}), 0);
}

TEST_F(Database, OpensAgainWhereTheWritableFolderIs) {
    EXPECT_EQ(db.initDefaultDB(), 0);
    EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 2);
    EXPECT_TRUE(engine::FileUtils::getInstance()->fileExists(
        engine::FileUtils::getInstance()->writablePath() + "database.db"));
}

TEST_F(Database, KeepsTheRowsThatADamageLeaves) {
    db.insertData(
        "CREATE TABLE levels (start INTEGER UNIQUE); DELETE FROM plays; CREATE INDEX late ON plays (id);"
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 3000) "
        "INSERT INTO plays SELECT i, 'a name of some length' FROM n");
    const struct {
        const char* what;
        std::function<void(std::string&)> damage;
        int fewest;
    } cases[] = {
        {"a wrong bit in the first bytes", [](std::string& file) { file[3] ^= 4; }, 3000},
        {"one that forbids to write", [](std::string& file) { file[18] ^= 4; }, 3000},
        {"one in the number of pages", [](std::string& file) { file[31] ^= 4; }, 3000},
        {"one that names an unknown form", [](std::string& file) { file[47] ^= 1; }, 3000},
        {"an entry of the index",
         [](std::string& file) {
             for (size_t page = 0; page < file.size(); page += 4096) file[page + 4095] ^= file[page] == 10;
         },
         3000},
        {"a page in the middle", [](std::string& file) { file.replace(file.size() / 2, 4096, 4096, 'x'); },
         2800},
        {"a page that leads back to the first of its table",
         [](std::string& file) {
             size_t first = 4096;
             while (file.at(first) != 5) first += 4096;
             file.replace(file.size() / 2 / 4096 * 4096, 4096, file.substr(first, 4096));
         },
         2600},
        {"the end is cut off", [](std::string& file) { file.resize(file.size() * 3 / 4); }, 1},
        {"no database", [](std::string& file) { file.assign(5000, 'x'); }, -1},
    };
    int lines = 0;
    engine::setLogSink([&lines](int, const std::string&, const std::string&) { ++lines; });
    for (const auto& [what, damage, fewest] : cases) {
        std::string file;
        SQLiteManager::whileClosed([&, &damage = damage] {
            file = engine::readWholeFile(path).value();
            damage(file);
            engine::replaceWholeFile(path, file);
        });
        const int rows = db.getDataCount("SELECT * FROM plays");
        EXPECT_GE(rows, fewest) << what;
        EXPECT_LE(rows, 3000) << what;
        EXPECT_EQ(db.createIndex("late", "plays", "id") == 0, rows > 0) << what;
        EXPECT_EQ(db.tableIsExist("levels"), rows > 0) << what << ", with a UNIQUE column";
        EXPECT_TRUE(engine::readWholeFile(path + ".damaged") == file) << what;
        EXPECT_EQ(lines, 1) << what;
        lines = 0;
    }
    engine::setLogSink({});
    EXPECT_EQ(db.createTable("CREATE TABLE plays (id INTEGER)", "plays"), 0);
}

// Where the list of tables is damaged, the rescue of the others still ends, and need not be repeated.
TEST_F(Database, ADamagedListOfTablesIsMendedOnce) {
    const std::function<void(std::string&)> damages[] = {
        // The table c then refuses its own row, and by its rule all that came with it.
        [](std::string& file) { file[file.find("INTEGER PRIMARY")] ^= 1; },
        // Its number in the list is that of the next table, which has lost a page.
        [](std::string& file) {
            file[file.find("tablecc") - 8] ^= 3 ^ 4;
            file.replace(file.size() / 2, 4096, 4096, 'x');
        },
    };
    int lines = 0;
    engine::setLogSink([&lines](int, const std::string&, const std::string&) { ++lines; });
    for (const auto& damage : damages) {
        SQLiteManager::whileClosed([&] { std::filesystem::remove(path); });
        db.insertData(
            "CREATE TABLE a (i); CREATE TABLE b (i);"
            "CREATE TABLE c (i INTEGER PRIMARY KEY NOT NULL ON CONFLICT ROLLBACK); INSERT INTO c VALUES (1);"
            "CREATE TABLE plays (id INTEGER, name TEXT);"
            "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1000) "
            "INSERT INTO plays SELECT i, 'a name of some length' FROM n");
        SQLiteManager::whileClosed([&] {
            std::string file = engine::readWholeFile(path).value();
            damage(file);
            engine::replaceWholeFile(path, file);
        });
        EXPECT_GE(db.getDataCount("SELECT * FROM plays"), 700);
        db.initDefaultDB();
        EXPECT_EQ(std::exchange(lines, 0), 1);
    }
    engine::setLogSink({});
}

// The texts that describe the tables are those of whoever made the file.
TEST_F(Database, ADamageReachesNoOtherFile) {
    const std::string other = path + ".other";
    const auto damage = [this] {
        std::string file = engine::readWholeFile(path).value();
        file[3] ^= 4;
        engine::replaceWholeFile(path, file);
    };
    engine::setLogSink([](int, const std::string&, const std::string&) {});
    const std::string attach = "ATTACH ''" + other + "'' AS other", create = "CREATE TABLE other.a (b)";
    for (const std::string& change :
         {"UPDATE sqlite_master SET sql = sql || '; COMMIT; " + attach + "; " + create + "'",
          "INSERT INTO sqlite_master VALUES ('table', 'a', 'a', 0, 'COMMIT'), ('table', 'b', 'b', 0, '" +
              attach + "'), ('table', 'c', 'c', 0, '" + create + "')",
          // Either could have rows without end.
          std::string("INSERT INTO sqlite_master VALUES ('table', 'made', 'made', 0, 'CREATE TABLE made AS "
                      "SELECT 1'), ('view', 'seen', 'seen', 0, 'CREATE VIEW seen AS SELECT 1 AS rowid'), "
                      "('table', 'seen', 'seen', 0, 'CREATE TABLE seen (a)')")}) {
        EXPECT_EQ(db.insertData("PRAGMA writable_schema = ON; " + change), 0) << db.getErrorMsg();
        SQLiteManager::whileClosed(damage);
        EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 2) << change;
        EXPECT_FALSE(std::filesystem::exists(other)) << change;
    }
    EXPECT_FALSE(db.tableIsExist("made"));
    EXPECT_EQ(db.getDataCount("SELECT * FROM seen"), 0);

    SQLiteManager::whileClosed([&] {
        engine::replaceWholeFile(other, "a letter");
        for (const std::string& link : {path, path + ".damaged"}) {
            std::filesystem::remove(link);
            std::filesystem::create_symlink(other, link);
        }
    });
    engine::setLogSink({});
    EXPECT_EQ(engine::readWholeFile(other), "a letter");
    EXPECT_EQ(db.createTable("CREATE TABLE plays (id INTEGER)", "plays"), 0);
    std::filesystem::remove(other);
}

TEST_F(Database, ADamageFillsNoDisk) {
    std::string doubled = "CREATE TABLE large (a); INSERT INTO large VALUES (''a''); ";
    for (int i = 0; i < 20; ++i) doubled += "UPDATE large SET a = a || a; ";
    engine::setLogSink([](int, const std::string&, const std::string&) {});
    for (const std::string& part : {std::string("'index', 'large', 'plays', 0, "
                                                "'CREATE INDEX large ON plays (zeroblob(100000000))'"),
                                    "'table', 'large', 'large', 0, '" + doubled + "'"}) {
        db.insertData("PRAGMA writable_schema = ON; INSERT INTO sqlite_master VALUES (" + part + ")");
        SQLiteManager::whileClosed([&] {
            std::string file = engine::readWholeFile(path).value();
            file[3] ^= 4;
            engine::replaceWholeFile(path, file);
        });
        EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 2) << part;
        EXPECT_LT(std::filesystem::file_size(path), 100'000u) << part;
    }
    engine::setLogSink({});
}

// One that tells of a change to several databases names a file that goes with it. Where the database is a
// link, it lies beside what that leads to.
TEST_F(Database, AJournalFromElsewhereDeletesNoOtherFile) {
    const std::string target = path + ".target", other = path + ".other";
    const std::string mark = "\xd9\xd5\x05\xf9\x20\xa1\x63\xd7";
    const auto number = [](size_t value) {
        return std::string{0, static_cast<char>(value >> 16), static_cast<char>(value >> 8),
                           static_cast<char>(value)};
    };
    std::string journal = mark + number(0) + number(0) + number(2) + number(512) + number(4096);
    journal.resize(512);
    journal += number((1 << 18) + 1) + other + number(other.size()) +
               number(std::accumulate(other.begin(), other.end(), 0)) + mark;
    for (const std::string& database : {path, target}) {
        SQLiteManager::whileClosed([&] {
            if (database == target) {
                std::filesystem::rename(path, target);
                std::filesystem::create_symlink(target, path);
            }
            engine::replaceWholeFile(other, "a letter");
            engine::replaceWholeFile(database + "-journal", journal);
        });
        EXPECT_EQ(db.getDataCount("SELECT * FROM plays"), 2);
        EXPECT_TRUE(std::filesystem::remove(other)) << database;
    }
    SQLiteManager::whileClosed([&] { std::filesystem::rename(target, path); });
}
