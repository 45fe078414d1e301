#pragma once

#include <map>
#include <memory>
#include <string>

#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

enum class ZintraVarType : int {
    Score = 0,
    Wave = 1,
    EmptyCells = 2,
    FilledCells = 3,
    GameSeconds = 4,
    GamesToday = 5,
    // Number of games since the app started; `update` adds to this number and does not replace it.
    GamesOfRun = 6,
    // Scores of the last five games since the app started; `LastScore` is that of the latest game.
    LastScore = 7,
    SecondLastScore = 8,
    ThirdLastScore = 9,
    FourthLastScore = 10,
    FifthLastScore = 11,
    BestToday = 12,
    Best = 13,
    BestOfSevenDates = 14,
    HasHighHit = 15,
    HasDominantHighHit = 16,
    Today = 17,  // today's date; trees cannot read it, because the variable has no name
    Chaos = 18,
    LevelId = 19,
    LevelProgress = 20,
    LevelCount = 21,
};

enum class ZintraOtherVarType : int {
    Algorithm = 0,
    TimeTaken = 1,
    TemplateId = 2,
    Front5Total = 4,
};

// Keeps the player's record and offers it as named texts, which behaviour trees could read. None does so
// today: the game keeps its record in a DataForSolution2, in the same form, so both can use the same key.
class DataForSolution {
public:
    using Texts = std::map<std::string, std::string>;

    static std::shared_ptr<DataForSolution> create(const std::string& key);
    void init(const std::string& key);

    // Tells that something has happened in the game. Updates the player's record and all variables that
    // depend on it.
    void trigger(ZintraVarType type, int value);

    // Sets one variable, but does not change the player's record. Only `Front5Total` is also written to the
    // record.
    void update(ZintraVarType type, int value);
    void update(ZintraOtherVarType type, const std::string& text);

    void rollbackLastScore();  // removes the latest game from the list of recent scores

    // Returns all numeric variables. Their keys are "P-" and the name; a variable without a value is "0".
    std::shared_ptr<Texts> getZintraVar() const;
    bool hasType(const std::string& name) const;
    std::string dumpStr() const;

    int get10ScoreAverage() const;

private:
    void showRecentScores(int count);
    void noteBestOfToday(int score);

    sStatInfo statInfo;
    std::shared_ptr<Texts> varValues;  // the numeric variables, by name
    std::shared_ptr<Texts> otherValues;
    SS::DataDefault store;
};
