/*
 * Keeps one row of `level_action` for each play, identified by its start time, and answers
 * questions about plays with SQL. `levelActionHandle` writes a row when a play starts and writes
 * it again, complete, when the play ends; `current` carries the running play between these calls.
 * A play that could not be written, and a play running in a pause, go to the player's store
 * instead. The constructor moves those into the table in the next run, after it has created or
 * converted the table.
 */
#include "sdk/tracking/LevelActionStatistics.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "engine/services/Log.h"
#include "json11/parseOrNull.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "storage/SQLiteManager.h"

using engine::format;
using json11::Json;

namespace {

// Plays under this key were left by an earlier run, so under another key they would never reach
// the database.
constexpr char waitingKey[] = "LevelActionStatistics_Temp_LevelAction_Data";
constexpr int savedInPause = 0;

// The order of the columns is relied on twice: `_formatSqlString` names no columns, and `addPlay`
// reads them by number. The semicolon at the end is needed too, because
// `_changeTableToNewStucture` appends further statements.
constexpr char tableStatement[] =
    "CREATE TABLE level_action (start_time INTEGER PRIMARY KEY UNIQUE ON CONFLICT ROLLBACK "
    "NOT NULL ON CONFLICT ROLLBACK, end_time INTEGER NOT NULL, level_type INTEGER NOT NULL, "
    "level_id INTEGER NOT NULL, end_state INTEGER NOT NULL, play_time INTEGER NOT NULL);";

SQLiteManager& database() {
    return *SQLiteManager::getInstance();
}

// The end of a play replaces the row of its start, as both have the same `start_time`. A play of
// level 15, type 2, is written at 1000 as (1000, 0, 2, 15, 1, 0), and when finished at 1090 as
// (1000, 1090, 2, 15, 2, 90).
std::string _formatSqlString(const LevelAction& play) {
    return format("INSERT OR REPLACE INTO level_action VALUES (%d, %d, %d, %d, %d, %d);", play.start_time,
                  play.end_time, play.level_type, play.level_id, play.end_state, play.play_time);
}

// Reads the type and the number of a level from a text such as "2_15". Earlier versions of the game stored
// levels in this form.
void readOldLevel(const std::string& text, LevelAction& play) {
    const std::vector<std::string> parts = split1(text, "_");
    play.level_type = string2Int(parts[0]);
    // "2_15" gives type 2 and level 15. A text without a second part gives level 0, which
    // `getLastLevelAction` leaves out.
    play.level_id = parts.size() > 1 ? string2Int(parts[1]) : 0;
}

// Is called for each row of a `SELECT *`. `plays` must point to a vector of `LevelAction`, since
// the cast cannot check it. An SQL NULL arrives as a null pointer and is read as 0.
int addPlay(void* plays, int, char** values, char**) {
    const auto number = [&](int column) { return values[column] ? string2Int(values[column]) : 0; };
    static_cast<std::vector<LevelAction>*>(plays)->push_back({.level_id = number(3),
                                                              .level_type = number(2),
                                                              .start_time = number(0),
                                                              .end_time = number(1),
                                                              .end_state = number(4),
                                                              .play_time = number(5)});
    return 0;
}

// The old table has no column for the type: column 2 holds type and level as one text, so the
// state and the play time are one column further left than in `addPlay`.
int addOldPlay(void* plays, int, char** values, char**) {
    const auto number = [&](int column) { return values[column] ? string2Int(values[column]) : 0; };
    LevelAction play{
        .start_time = number(0), .end_time = number(1), .end_state = number(3), .play_time = number(4)};
    readOldLevel(values[2] ? values[2] : "", play);
    static_cast<std::vector<LevelAction>*>(plays)->push_back(play);
    return 0;
}

Json toJson(const LevelAction& play) {
    return Json::object{{"start_time", play.start_time}, {"end_time", play.end_time},
                        {"level_type", play.level_type}, {"level_id", play.level_id},
                        {"end_state", play.end_state},   {"play_time", play.play_time}};
}

LevelAction fromJson(const Json& json) {
    LevelAction play{.level_id = json["level_id"].int_value(),
                     .level_type = json["level_type"].int_value(),
                     .start_time = json["start_time"].int_value(),
                     .end_time = json["end_time"].int_value(),
                     .end_state = json["end_state"].int_value(),
                     .play_time = json["play_time"].int_value()};
    // In an entry of the old form `level_id` is a text, for which `int_value` gave 0 above. Here
    // both type and level are taken from that text.
    if (!json.object_items().contains("level_type")) readOldLevel(json["level_id"].string_value(), play);
    return play;
}

// Returns the plays of levels that wait in the player's store until a new run puts them into the database.
Json::array _parseDataToUserDefault() {
    // If the parsed value is not an array, json11 returns an empty list, so callers need no check
    // of their own.
    return json11::parseOrNull(store().getText(waitingKey)).array_items();
}

void saveWaitingPlays(const Json::array& plays) {
    store().setText(waitingKey, Json(plays).dump());
    store().flush();
}

// Keeps a play in the player's store, from where the next run of the game puts it into the database. Replaces
// an earlier state of the same play.
void _saveDataToUserDefault(const LevelAction& play) {
    Json::array plays = _parseDataToUserDefault();
    // Without this, a play started at 1000 and saved in two pauses would wait twice. A failed
    // write of its end also takes the place of the state saved in a pause.
    std::erase_if(plays, [&](const Json& other) { return other["start_time"] == Json(play.start_time); });
    plays.push_back(toJson(play));
    saveWaitingPlays(plays);
}

// Returns the play as if it ended now. If the clock was set back, its play time is 0.
LevelAction endedNow(LevelAction play, int state) {
    play.end_time = getTime();
    play.end_state = state;
    // Started at 1000, a play has 90 seconds at 1090. With the clock set back to 940 the
    // difference is -60, which becomes 0.
    play.play_time = std::max(0, play.end_time - play.start_time);
    return play;
}

// `what` and `condition` become part of the statement as they stand. `condition` follows directly
// after the time range, so it must be empty or begin with " AND".
int countIn(const char* what, int64_t from, int64_t to, const char* condition) {
    QXASSERT(to >= from, "【LevelActionStatistics】: 查询时间范围不正确");
    return database().getOneLineOneInt(
        format("SELECT COUNT(%s) FROM level_action WHERE start_time >= %lld AND start_time <= %lld%s;", what,
               static_cast<long long>(from), static_cast<long long>(to), condition));
}

}  // namespace

LevelActionStatistics* LevelActionStatistics::getInstance() {
    static auto* const only = new LevelActionStatistics;
    return only;
}

LevelActionStatistics::LevelActionStatistics() {
    if (database().tableIsExist("level_action")) {
        _changeTableToNewStucture();
    } else {
        database().createTable(tableStatement, "level_action");
    }
    // Must come after the conversion, because SQLite drops the indexes of a table together with
    // the table.
    if (!database().indexIsExist("level_action_end_state")) {
        database().createIndex("level_action_end_state", "level_action", "end_state");
    }
    // Comes last because it writes rows of six columns. If the conversion failed, these inserts
    // fail as well and the plays go on waiting.
    _saveLastGameNoSaveData();
}

// Replaces a table of the old form and takes over its latest plays. If that fails, the old table stays, and
// new plays are kept for the next run.
void LevelActionStatistics::_changeTableToNewStucture() {
    if (database().tableColumnIsExist("level_action", "level_type")) return;
    std::vector<LevelAction> plays;
    database().getDataInfo(
        "SELECT * FROM level_action WHERE end_state != 0 ORDER BY start_time DESC LIMIT 10;", addOldPlay,
        &plays);
    // Dropping, creating and filling form one transaction, so the old plays cannot be lost
    // halfway.
    std::string change = std::string("BEGIN; DROP TABLE level_action; ") + tableStatement;
    for (const LevelAction& play : plays) change += _formatSqlString(play);
    // An error before COMMIT leaves the transaction open; ROLLBACK ends it and brings the old
    // table back.
    if (database().updateData(change + "COMMIT;") != 0) database().updateData("ROLLBACK;");
}

// Moves the plays that wait in the player's store into the database. If the database already has a play, it
// is replaced only by a play that has ended, because the database may know only the start.
void LevelActionStatistics::_saveLastGameNoSaveData() {
    Json::array plays = _parseDataToUserDefault();
    if (plays.empty()) return;
    // The condition also does the writing: it returns true, which removes the entry, once the
    // database has the play. An entry whose insert failed stays for the next run.
    std::erase_if(plays, [](const Json& json) {
        const LevelAction play = fromJson(json);
        const int known = database().getDataCount(
            format("SELECT * FROM level_action WHERE start_time = %d;", play.start_time));
        QXASSERT(known == 0 || known == 1, "Database Record is wrong");
        // A waiting play with state 2 replaces a row that still has state 1. One with state 0 from
        // a pause does not, because the player may have gone on afterwards and the row may already
        // hold the real end.
        const bool isMissing = known == 0 || (known == 1 && play.end_state > LEVEL_STATE_START);
        return isMissing ? database().insertData(_formatSqlString(play)) == 0 : known == 1;
    });
    saveWaitingPlays(plays);
}

void LevelActionStatistics::levelActionHandle(int levelType, int level, int state) {
    if (level < 1) return;
    if (state == LEVEL_STATE_START) {
        _levelStartHandle(levelType, level);
    } else {
        _levelEndHandle(level, state);
    }
}

void LevelActionStatistics::_levelStartHandle(int levelType, int level) {
    QXASSERT(current.end_state != LEVEL_STATE_START, "Cant' t start level with not end last level");
    // `end_time` and `play_time` stay 0 until the play ends. Writing the row already now lets
    // `getTotalLevelOpenNum` count plays that never get an end.
    current = {
        .level_id = level, .level_type = levelType, .start_time = getTime(), .end_state = LEVEL_STATE_START};
    _insertRecord(current);
}

void LevelActionStatistics::_levelEndHandle(int level, int state) {
    const bool isRunning = current.end_state == LEVEL_STATE_START;
    QXASSERT(isRunning, "Cant' t end level with not start level");
    // Ignores an end before the first start, when the state is -1, and a second end of the same
    // play.
    if (!isRunning) return;
    QXASSERT(level == current.level_id, "levelID is not same!");
    current = endedNow(current, state);
    _insertRecord(current);
}

// Each record holds all six values, so the end of a play can be stored even if its start was not.
void LevelActionStatistics::_insertRecord(const LevelAction& play) {
    if (database().insertData(_formatSqlString(play)) != 0) _saveDataToUserDefault(play);
}

void LevelActionStatistics::onPause() {
    // `endedNow` changes a copy. `current` keeps running, and its real end is written later if the
    // player returns.
    if (current.end_state == LEVEL_STATE_START) _saveDataToUserDefault(endedNow(current, savedInPause));
}

std::vector<LevelAction> LevelActionStatistics::getLastLevelAction(int count) const {
    QXASSERT(count >= 1, "【LevelActionStatistics】: 记录条数不可以小于1");
    std::vector<LevelAction> plays;
    // The limit on `play_time` also leaves out running plays, whose time is still 0.
    database().getDataInfo(format("SELECT * FROM level_action WHERE end_state != 0 AND level_id > 0 AND "
                                  "level_id < 10000 AND play_time > 20 ORDER BY start_time DESC LIMIT %d;",
                                  count),
                           addPlay, &plays);
    return plays;
}

int LevelActionStatistics::getTotalLevelPlayTime(int from, int to) const {
    QXASSERT(to >= from, "【LevelActionStatistics】: 查询关卡数据的起始关卡数不正确");
    return database().getOneLineOneInt(
        format("SELECT SUM(play_time) FROM level_action WHERE level_id >= %d AND level_id <= %d;", from, to));
}

int LevelActionStatistics::getTotalLevelPlayTime() const {
    return database().getOneLineOneInt("SELECT SUM(play_time) FROM level_action;");
}

int LevelActionStatistics::getLevelCountInDay() const {
    // The division rounds down to midnight UTC: with 86400 seconds a day, 200000 becomes 172800.
    // The end of the range is excluded, so a play at the next midnight counts for the next day.
    const int today = getTime() / secondsADay * secondsADay;
    return database().getOneLineOneInt(
        format("SELECT COUNT(1) FROM level_action WHERE (end_state = 2 or end_state = 3) AND "
               "start_time >= %d AND start_time < %d;",
               today, today + secondsADay));
}

// A play counts for the UTC day on which it started, even if it ended after midnight.
int LevelActionStatistics::getLevelFinishedDays() const {
    return database().getOneLineOneInt(
        "SELECT COUNT(DISTINCT DATE(start_time, 'unixepoch')) FROM level_action WHERE end_state IN (2, 3);");
}

// Returns how many plays of this session were finished or failed. Leaves out plays that started in the
// future: they belong to an earlier session, when the clock was ahead.
int LevelActionStatistics::getSessionLevelCount() const {
    return database().getOneLineOneInt(
        format("SELECT COUNT(1) FROM level_action WHERE (end_state = 2 or end_state = 3) AND "
               "start_time >= %d AND start_time <= %d;",
               days().getCurrentSessionStartTime(), getTime()));
}

int LevelActionStatistics::getTotalLevelOpenNum(int64_t from, int64_t to) const {
    return countIn("1", from, to, "");
}

int LevelActionStatistics::getTotalLevelFinishNum(int64_t from, int64_t to) const {
    return countIn("1", from, to, " AND end_state = 2");
}

// If level 7 was finished twice and failed once in the range, this returns 1,
// `getTotalLevelFinishNum` 2 and `getTotalLevelOpenNum` 3.
int LevelActionStatistics::getTotalLevelFinishDistinctNum(int64_t from, int64_t to) const {
    return countIn("DISTINCT level_id", from, to, " AND end_state = 2");
}

// Deletes all plays in the database; those waiting in the player's store remain.
void LevelActionStatistics::testRecreateTable() {
    database().deleteTable("DROP TABLE level_action", "level_action");
    database().createTable(tableStatement, "level_action");
}
