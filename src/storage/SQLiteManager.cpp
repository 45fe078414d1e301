#include "storage/SQLiteManager.h"

#include <sqlite3.h>

#include <cstdlib>
#include <memory>
#include <optional>

#include "engine/files/FileUtils.h"
#include "engine/services/WholeFile.h"
#include "storage/DamagedDatabase.h"

namespace {

// The only SQLiteManager. Null until its constructor has ended, because `whileClosed` may be called during
// the constructor and must not use the object then.
SQLiteManager* opened = nullptr;

struct Finisher {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, Finisher>;

struct Binder {
    sqlite3_stmt* statement;
    int place;

    int operator()(std::nullptr_t) const { return sqlite3_bind_null(statement, place); }
    int operator()(int64_t value) const { return sqlite3_bind_int64(statement, place, value); }
    int operator()(double value) const { return sqlite3_bind_double(statement, place, value); }
    int operator()(const std::string& value) const {
        return sqlite3_bind_text64(statement, place, value.data(), value.size(), SQLITE_TRANSIENT,
                                   SQLITE_UTF8);
    }
};

int handRow(sqlite3_stmt* statement, SQLiteManager::RowCallback callback, void* user) {
    std::vector<char*> texts, names;
    for (int i = 0; i < sqlite3_column_count(statement); ++i) {
        texts.push_back(
            reinterpret_cast<char*>(const_cast<unsigned char*>(sqlite3_column_text(statement, i))));
        names.push_back(const_cast<char*>(sqlite3_column_name(statement, i)));
    }
    return callback(user, static_cast<int>(texts.size()), texts.data(), names.data());
}

// Runs a prepared statement to its end and hands each row to `callback`. Returns the same result codes as
// `sqlite3_exec`.
int step(sqlite3_stmt* statement, SQLiteManager::RowCallback callback, void* user) {
    int code = SQLITE_ROW;
    while (code == SQLITE_ROW) {
        code = sqlite3_step(statement);
        if (code == SQLITE_ROW && callback && handRow(statement, callback, user) != 0) return SQLITE_ABORT;
    }
    return code == SQLITE_DONE ? SQLITE_OK : code;
}

// Removes a journal that names another file, because the library would delete that file. Such a journal ends
// with the bytes below. The game never makes such journals, but a journal that comes with a database from
// elsewhere may name any file.
void dropForeignJournal(const std::string& path) {
    const std::optional<std::string> journal = engine::readWholeFile(path);
    if (journal && journal->ends_with("\xd9\xd5\x05\xf9\x20\xa1\x63\xd7")) {
        engine::FileUtils::getInstance()->removeFile(path);
    }
}

}  // namespace

SQLiteManager* SQLiteManager::getInstance() {
    // Never destroyed, because static objects may still call this function while the program ends. Their
    // statements then fail.
    static SQLiteManager* const only = [] {
        std::atexit([] { getInstance()->_closeDB(); });
        return new SQLiteManager;
    }();
    return only;
}

SQLiteManager::SQLiteManager() {
    initDefaultDB();
    opened = this;
}

void SQLiteManager::whileClosed(const std::function<void()>& work) {
    if (opened) opened->_closeDB();
    work();
    if (opened) opened->initDefaultDB();
}

int SQLiteManager::initDefaultDB() {
    _closeDB();
    const std::string path = engine::FileUtils::getInstance()->writablePath() + "database.db";
    dropForeignJournal(path + "-journal");
    lastCode_ = sqlite3_open(path.c_str(), &connection_);
    // Also checks the journal that the library will read at the first statement. If the database is a link,
    // this journal lies beside the file that the link leads to.
    if (lastCode_ == SQLITE_OK) {
        dropForeignJournal(sqlite3_filename_journal(sqlite3_db_filename(connection_, "main")));
    }
    if (lastCode_ == SQLITE_OK && isDatabaseDamaged(connection_)) {
        _closeDB();
        mendDatabase(path);
        lastCode_ = sqlite3_open(path.c_str(), &connection_);
    }
    if (lastCode_ != SQLITE_OK) return lastCode_;
    sqlite3_exec(connection_, "PRAGMA synchronous = NORMAL;", nullptr, nullptr, nullptr);
    return sqlite3_exec(connection_, "PRAGMA journal_mode=WAL;", nullptr, nullptr, nullptr);
}

void SQLiteManager::_closeDB() {
    sqlite3_close_v2(connection_);
    connection_ = nullptr;
}

bool SQLiteManager::tableIsExist(const std::string& table) {
    return counts("select count(type) from sqlite_master where type='table' and name = ?", {table});
}

bool SQLiteManager::indexIsExist(const std::string& index) {
    return counts("select count(type) from sqlite_master where type='index' and name = ?", {index});
}

bool SQLiteManager::tableColumnIsExist(const std::string& table, const std::string& column) {
    return tableIsExist(table) &&
           counts("select count(*) from pragma_table_info(?) where name = ?", {table, column});
}

int SQLiteManager::createTable(const std::string& statement, const std::string&) {
    return run(statement);
}

int SQLiteManager::createIndex(const std::string& index, const std::string& table,
                               const std::string& columns) {
    return run("CREATE INDEX " + index + " ON " + table + "(" + columns + ");");
}

int SQLiteManager::deleteTable(const std::string& statement, const std::string&) {
    return run(statement);
}

int SQLiteManager::alterTableName(const std::string& from, const std::string& to) {
    return run("ALTER TABLE " + from + " RENAME TO " + to);
}

int SQLiteManager::insertData(const std::string& statement) {
    return run(statement);
}

int SQLiteManager::updateData(const std::string& statement) {
    return run(statement);
}

int SQLiteManager::deleteData(const std::string& statement) {
    return run(statement);
}

int SQLiteManager::runBound(const std::string& statement, const std::vector<Value>& values,
                            RowCallback callback, void* user) {
    sqlite3_stmt* prepared = nullptr;
    int code = sqlite3_prepare_v2(connection_, statement.c_str(), -1, &prepared, nullptr);
    const Statement owner(prepared);
    for (size_t i = 0; code == SQLITE_OK && i < values.size(); ++i) {
        code = std::visit(Binder{prepared, static_cast<int>(i) + 1}, values[i]);
    }
    if (code == SQLITE_OK && prepared) code = step(prepared, callback, user);
    return note(code, sqlite3_errcode(connection_) == code ? sqlite3_errmsg(connection_) : nullptr);
}

int SQLiteManager::getDataCount(const std::string& query) {
    int rows = 0;
    const auto count = [](void* user, int, char**, char**) {
        ++*static_cast<int*>(user);
        return 0;
    };
    return run(query, count, &rows) == SQLITE_OK ? rows : -1;
}

int SQLiteManager::getDataInfo(const std::string& query, RowCallback callback, void* user) {
    return run(query, callback, user);
}

int SQLiteManager::getOneLineOneInt(const std::string& query) {
    int number = 0;
    const auto read = [](void* user, int, char** texts, char**) {
        *static_cast<int*>(user) = texts[0] ? static_cast<int>(std::strtol(texts[0], nullptr, 10)) : 0;
        return 0;
    };
    getDataInfo(query, read, &number);
    return number;
}

float SQLiteManager::getOneLineOneFloat(const std::string& query) {
    float number = 0;
    const auto read = [](void* user, int, char** texts, char**) {
        *static_cast<float*>(user) = texts[0] ? std::strtof(texts[0], nullptr) : 0;
        return 0;
    };
    getDataInfo(query, read, &number);
    return number;
}

int SQLiteManager::run(const std::string& statement, RowCallback callback, void* user) {
    char* message = nullptr;
    const int code = sqlite3_exec(connection_, statement.c_str(), callback, user, &message);
    note(code, message);
    sqlite3_free(message);
    return code;
}

bool SQLiteManager::counts(const std::string& query, const std::vector<Value>& values) {
    bool any = false;
    const auto read = [](void* user, int, char** texts, char**) {
        *static_cast<bool*>(user) = texts[0][0] != '0';
        return 0;
    };
    runBound(query, values, read, &any);
    return any;
}

int SQLiteManager::note(int code, const char* message) {
    lastCode_ = code;
    if (code != SQLITE_OK) lastMessage_ = message ? message : sqlite3_errstr(code);
    return code;
}
