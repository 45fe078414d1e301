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

// Bytes at fixed places that are the same in all databases of the game. If they are damaged, the SQLite
// library reads nothing, reads wrong data or refuses to write.
constexpr std::pair<int, std::string_view> header[] = {
    {0, "SQLite format 3\0"sv},
    {16, "\x10\0\2\2\0\x40\x20\x20"sv},  // pages of 4096 bytes, format versions, how full pages may be
    {28, "\0\0\0\0"sv},                  // number of pages; 0 makes the library count them
    {44, "\0\0\0\4"sv},                  // format of the library's list of tables
    {56, "\0\0\0\1"sv},                  // texts are UTF-8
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

// Copies the rows of a table, first forwards from its start, then backwards from its end, each time as far as
// the damage allows. A damaged table may lead back to rows that were copied before; these are left out.
void copyRows(sqlite3* from, sqlite3* to, const std::string& table, const std::string& limit) {
    std::unordered_set<int64_t> known;
    for (const char* const order : {"", " ORDER BY rowid DESC"}) {
        const Query rows = prepare(from, "SELECT rowid, * FROM " + table + order + limit);
        const int columns = sqlite3_column_count(rows.get()) - 1;
        if (columns < 1) return;
        std::string places = "?";
        for (int i = 1; i < columns; ++i) places += ",?";
        // Without "OR ABORT", a rule of the table could end the whole transaction when a row is refused.
        const Query copy = prepare(to, "INSERT OR ABORT INTO " + table + " VALUES (" + places + ")");
        if (!copy) return;  // the table takes no rows, for instance because of computed columns
        while (sqlite3_step(rows.get()) == SQLITE_ROW) {
            const int64_t row = sqlite3_column_int64(rows.get(), 0);
            if (known.contains(row)) continue;
            for (int i = 1; i <= columns; ++i) {
                sqlite3_bind_value(copy.get(), i, sqlite3_column_value(rows.get(), i));
            }
            // Notes only the numbers of rows that were copied. A refused row may belong to another table, and
            // the right row with the same number may still follow.
            if (sqlite3_step(copy.get()) == SQLITE_DONE) known.insert(row);
            sqlite3_reset(copy.get());
        }
    }
}

// Allows only statements that create or fill tables. A database from elsewhere may contain others in place of
// the descriptions of its tables.
int allowTablesOnly(void*, int action, const char*, const char*, const char*, const char*) {
    constexpr int allowed[] = {SQLITE_CREATE_TABLE, SQLITE_CREATE_INDEX, SQLITE_INSERT, SQLITE_UPDATE,
                               SQLITE_READ};
    return std::ranges::find(allowed, action) != std::end(allowed) ? SQLITE_OK : SQLITE_DENY;
}

// Copies all tables with their rows. Returns false if there is no room for the copy.
bool copyDatabase(sqlite3* from, sqlite3* to) {
    run(from, "PRAGMA writable_schema = ON");  // lets the library read a file that was cut off
    // Switches views off, because a view could have endless rows.
    sqlite3_db_config(from, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
    // Limits the size of the copy and the number of rows, because a file from elsewhere may describe more
    // than any disk holds. Undamaged rows stay below both limits: they need little more room than before, and
    // a page holds fewer than 1000 rows.
    const Query count = prepare(from, "PRAGMA page_count");
    sqlite3_step(count.get());
    const int64_t pages = sqlite3_column_int64(count.get(), 0);
    const std::string limit = " LIMIT " + std::to_string(1000 * pages);
    run(to, "PRAGMA max_page_count = " + std::to_string(10 + 2 * pages));
    run(to, "BEGIN");
    sqlite3_set_authorizer(to, allowTablesOnly, nullptr);
    // Indexes are not copied: the game makes those that are missing.
    const Query tables = prepare(from,
                                 "SELECT printf('\"%w\"', name), sql FROM sqlite_master WHERE type = 'table' "
                                 "AND name NOT LIKE 'sqlite_%'" +
                                     limit);
    // Reads the whole list of tables before any rows. When the library meets damaged rows, it searches the
    // list again. If the list is damaged, too, copying rows while the list is being read could go on for
    // ever.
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
    // Replaces the file instead of writing into it, because its name may be a link to a file that does not
    // belong to the game.
    if (!engine::replaceWholeFile(path, *file)) return;

    const std::string mended = path + std::string(engine::unfinishedSuffix);
    std::error_code problem;
    fs::remove(mended, problem);
    if (!copyDatabase(open(path).get(), open(mended).get())) return;
    // These two logs belong to the damaged file and would spoil the new one.
    for (const char* const log : {"-wal", "-shm"}) fs::remove(path + log, problem);
    fs::rename(mended, path, problem);
}
