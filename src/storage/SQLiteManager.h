#pragma once
// The only connection to the game's database, "database.db" in the writable folder.

#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

// Functions that take a statement return SQLite's result code, 0 for success. They run its text as it is:
// values from outside must go through `runBound`.
class SQLiteManager {
public:
    using Value = std::variant<std::nullptr_t, int64_t, double, std::string>;
    // Called for each row of a result. Returns 0 to go on.
    using RowCallback = int (*)(void* user, int columns, char** texts, char** names);

    static SQLiteManager* getInstance();

    // Opens the database in the present writable folder; closes it first if it is open. If the database is
    // damaged, the rows that can still be read are kept.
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

    // Runs one statement with a value for each "?" in it, in their order.
    int runBound(const std::string& statement, const std::vector<Value>& values,
                 RowCallback callback = nullptr, void* user = nullptr);

    int getDataCount(const std::string& query);  // the number of rows, or -1 on failure
    int getDataInfo(const std::string& query, RowCallback callback, void* user);

    // Both functions return the first column of the last row, or 0 if there is no row.
    int getOneLineOneInt(const std::string& query);
    float getOneLineOneFloat(const std::string& query);

    // Returns the message of the last failure, even if statements have succeeded since.
    std::string getErrorMsg() const { return lastMessage_; }
    int getErrorCode() const { return lastCode_; }  // result code of the last statement

    // Closes the database, calls `work`, which may then change the folder of the database, and opens it
    // again.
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
