#include "storage/DamagedDatabase.h"

#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <optional>
#include <set>
#include <string_view>
#include <unordered_set>
#include <utility>

#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;
using namespace std::string_view_literals;

namespace {

constexpr size_t headerSize = 100;

// What the game's databases have in common, by its place in the file. Where it differs, the library reads
// nothing, reads the rest wrongly or refuses to write.
constexpr std::pair<int, std::string_view> header[] = {
    {0, "SQLite format 3\0"sv},
    {16, "\x10\0\2\2\0\x40\x20\x20"sv},  // pages of 4096 bytes, the version, how full they may be
    {28, "\0\0\0\0"sv},                  // as many pages as the file has
    {44, "\0\0\0\4"sv},                  // the form of the table of tables
    {56, "\0\0\0\1"sv},                  // UTF-8
};

struct Finisher {
    void operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Connection = std::unique_ptr<sqlite3, Finisher>;
using Query = std::unique_ptr<sqlite3_stmt, Finisher>;

Query prepare(sqlite3* connection, const std::string& text) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(connection, text.c_str(), -1, &statement, nullptr);
    return Query(statement);
}

bool run(sqlite3* connection, const std::string& text) {
    return sqlite3_exec(connection, text.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::string textOf(const Query& query, int column) {
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(query.get(), column));
    return text ? text : "";
}

Connection open(const std::string& path) {
    sqlite3* connection = nullptr;
    sqlite3_open(path.c_str(), &connection);
    return Connection(connection);
}

// From both ends, each as far as the damage. A damaged table may lead back to rows that it gave before.
void copyRows(sqlite3* from, sqlite3* to, const std::string& table, const std::string& limit) {
    std::unordered_set<int64_t> known;
    for (const char* const order : {"", " ORDER BY rowid DESC"}) {
        const Query rows = prepare(from, "SELECT rowid, * FROM " + table + order + limit);
        const int columns = sqlite3_column_count(rows.get()) - 1;
        if (columns < 1) return;
        std::string places = "?";
        for (int i = 1; i < columns; ++i) places += ",?";
        // Else the table's description could let a row that is refused end the transaction.
        const Query copy = prepare(to, "INSERT OR ABORT INTO " + table + " VALUES (" + places + ")");
        if (!copy) return;  // as for a table of computed columns, which may be of any size
        while (sqlite3_step(rows.get()) == SQLITE_ROW) {
            const int64_t row = sqlite3_column_int64(rows.get(), 0);
            if (known.contains(row)) continue;
            for (int i = 1; i <= columns; ++i) {
                sqlite3_bind_value(copy.get(), i, sqlite3_column_value(rows.get(), i));
            }
            // One that is refused may be another table's, and the right one is still to come.
            if (sqlite3_step(copy.get()) == SQLITE_DONE) known.insert(row);
            sqlite3_reset(copy.get());
        }
    }
}

// A file from elsewhere may hold any text in place of those that describe its tables.
int allowTablesOnly(void*, int action, const char*, const char*, const char*, const char*) {
    constexpr int allowed[] = {SQLITE_CREATE_TABLE, SQLITE_CREATE_INDEX, SQLITE_INSERT, SQLITE_UPDATE,
                               SQLITE_READ};
    return std::ranges::find(allowed, action) != std::end(allowed) ? SQLITE_OK : SQLITE_DENY;
}

// False when there is no room for it.
bool copyDatabase(sqlite3* from, sqlite3* to) {
    run(from, "PRAGMA writable_schema = ON");  // else the library refuses a file that was cut off
    sqlite3_db_config(from, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);  // one may have rows without end
    // A file from elsewhere may describe more than any disk holds. Sound rows need little more room than they
    // had, and no page has a thousand.
    const Query count = prepare(from, "PRAGMA page_count");
    sqlite3_step(count.get());
    const int64_t pages = sqlite3_column_int64(count.get(), 0);
    const std::string limit = " LIMIT " + std::to_string(1000 * pages);
    run(to, "PRAGMA max_page_count = " + std::to_string(10 + 2 * pages));
    run(to, "BEGIN");
    sqlite3_set_authorizer(to, allowTablesOnly, nullptr);
    // Without indexes: the game makes those that it misses.
    const Query tables = prepare(from,
                                 "SELECT printf('\"%w\"', name), sql FROM sqlite_master WHERE type = 'table' "
                                 "AND name NOT LIKE 'sqlite_%'" +
                                     limit);
    // All are read before any rows: where these are damaged, the library looks anew for its place in the list
    // of tables, and could go round for ever in one that is damaged as well.
    std::set<std::string> names;
    while (sqlite3_step(tables.get()) == SQLITE_ROW) {
        run(to, textOf(tables, 1));
        names.insert(textOf(tables, 0));
    }
    for (const std::string& table : names) copyRows(from, to, table, limit);
    sqlite3_set_authorizer(to, nullptr, nullptr);
    return run(to, "COMMIT");
}

}  // namespace

bool isDatabaseDamaged(sqlite3* connection) {
    const Query check = prepare(connection, "PRAGMA integrity_check(1)");
    if (sqlite3_step(check.get()) == SQLITE_ROW) {
        return textOf(check, 0) != "ok" || sqlite3_db_readonly(connection, "main") == 1;
    }
    const int code = sqlite3_errcode(connection);
    return code == SQLITE_NOTADB || code == SQLITE_CORRUPT || code == SQLITE_ERROR;
}

void mendDatabase(const std::string& path) {
    engine::keepDamagedFile(path);
    std::optional<std::string> file = engine::readWholeFile(path);
    if (!file) return;
    file->resize(std::max(file->size(), headerSize));
    for (const auto& [place, bytes] : header) file->replace(place, bytes.size(), bytes);
    // Never in place: the name may be a link to a file that is not the game's.
    if (!engine::replaceWholeFile(path, *file)) return;

    const std::string mended = path + std::string(engine::unfinishedSuffix);
    std::error_code problem;
    fs::remove(mended, problem);
    if (!copyDatabase(open(path).get(), open(mended).get())) return;
    // They belong to the damaged file and would spoil the new one.
    for (const char* const log : {"-wal", "-shm"}) fs::remove(path + log, problem);
    fs::rename(mended, path, problem);
}
