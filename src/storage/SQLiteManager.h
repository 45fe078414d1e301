#pragma once
// The one connection to the game's database, "database.db" in the writable folder.

#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

// Statements give SQLite's result code, 0 for success. Their texts are run as they stand: whatever comes from
// outside goes through `runBound`.
class SQLiteManager {
public:
    using Value = std::variant<std::nullptr_t, int64_t, double, std::string>;
    using RowCallback = int (*)(void* user, int columns, char** texts, char** names);  // 0 goes on

    static SQLiteManager* getInstance();

    // Closes the database if it is open and opens it where the writable folder now is. Of a damaged one the
    // rows that can be read are kept.
    int initDefaultDB();

    bool tableIsExist(const std::string& table);
    bool indexIsExist(const std::string& index);
    bool tableColumnIsExist(const std::string& table, const std::string& column);

    int createTable(const std::string& statement, const std::string& table);
    int createIndex(const std::string& index, const std::string& table, const std::string& columns);
    int deleteTable(const std::string& statement, const std::string& table);
    int alterTableName(const std::string& from, const std::string& to);

    int insertData(const std::string& statement);
    int updateData(const std::string& statement);
    int deleteData(const std::string& statement);

    // One statement with a value for each "?", in order.
    int runBound(const std::string& statement, const std::vector<Value>& values,
                 RowCallback callback = nullptr, void* user = nullptr);

    int getDataCount(const std::string& query);  // rows; -1 on failure
    int getDataInfo(const std::string& query, RowCallback callback, void* user);

    // The first column of the last row; 0 when there is none.
    int getOneLineOneInt(const std::string& query);
    float getOneLineOneFloat(const std::string& query);

    // Of the last failure, whatever has succeeded since.
    std::string getErrorMsg() const { return lastMessage_; }
    int getErrorCode() const { return lastCode_; }  // of the last statement

    // Does something to the database's folder while the file is closed.
    static void whileClosed(const std::function<void()>& work);

private:
    SQLiteManager();

    void _closeDB();

    int run(const std::string& statement, RowCallback callback = nullptr, void* user = nullptr);
    int note(int code, const char* message);
    bool counts(const std::string& query, const std::vector<Value>& values);

    sqlite3* connection_ = nullptr;
    std::string lastMessage_;
    int lastCode_ = 0;
};
