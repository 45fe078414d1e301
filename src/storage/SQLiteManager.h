#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

// The only connection to the game's database, "database.db" in the writable folder. Functions that take a
// statement return SQLite's result code, which is 0 after a success. They run the text of the statement as it
// is: pass values from outside to `runBound`.
class SQLiteManager {
public:
    using Value = std::variant<std::nullptr_t, int64_t, double, std::string>;
    // A function that is called for each row of a result. It must return 0; any other value ends the
    // statement.
    using RowCallback = int (*)(void* user, int columns, char** texts, char** names);

    static SQLiteManager* getInstance();

    // Opens the database in the present writable folder. If the database is open, closes it first. If it is
    // damaged, keeps the rows that can still be read.
    int initDefaultDB();

    bool tableIsExist(const std::string& table);
    bool indexIsExist(const std::string& index);
    bool tableColumnIsExist(const std::string& table, const std::string& column);

    int createTable(const std::string& statement, const std::string& table);
    int deleteTable(const std::string& statement, const std::string& table);

    // createIndex and alterTableName put their arguments into a statement as they are, so no text from
    // outside the program may get there. `columns` is a list such as "type, time DESC". A name with special
    // characters must be in quotes.
    int createIndex(const std::string& index, const std::string& table, const std::string& columns);
    int alterTableName(const std::string& from, const std::string& to);

    int insertData(const std::string& statement);
    int updateData(const std::string& statement);
    int deleteData(const std::string& statement);

    // Runs one statement. `values` are used for the "?" in the statement, in their order.
    int runBound(const std::string& statement, const std::vector<Value>& values,
                 RowCallback callback = nullptr, void* user = nullptr);

    int getDataCount(const std::string& query);  // returns how many rows the query gives; -1 on failure
    int getDataInfo(const std::string& query, RowCallback callback, void* user);

    // getOneLineOneInt and getOneLineOneFloat return the first column of the last row, or 0 if there is no
    // row.
    int getOneLineOneInt(const std::string& query);
    float getOneLineOneFloat(const std::string& query);

    // Returns the message of the last failure, even if statements have succeeded since.
    std::string getErrorMsg() const { return lastMessage_; }
    // Returns the result code of the last statement, or of opening the database if no statement has run
    // since.
    int getErrorCode() const { return lastCode_; }

    // Closes the database, calls `work`, which may move the folder of the database, and opens the database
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
