#pragma once
// The player's record as named texts, for visual-logic trees. None asks for it: the game keeps its
// record in a DataForSolution2.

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
    GamesOfRun = 6,  // since the app started; adds up
    LastScore = 7,   // the last five games since the app started: 7 to 11
    SecondLastScore = 8,
    ThirdLastScore = 9,
    FourthLastScore = 10,
    FifthLastScore = 11,
    BestToday = 12,
    Best = 13,
    BestOfSevenDates = 14,
    HasHighHit = 15,
    HasDominantHighHit = 16,
    Today = 17,  // has no name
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

// Can share its key with a DataForSolution2, whose record has the same form.
class DataForSolution {
public:
    using Texts = std::map<std::string, std::string>;

    static std::shared_ptr<DataForSolution> create(const std::string& key);
    void init(const std::string& key);

    // Something has happened in the game. The record follows, and with it every variable that depends on it.
    void trigger(ZintraVarType type, int value);

    // These set one variable alone; the total of the first five games is also stored.
    void update(ZintraVarType type, int value);
    void update(ZintraOtherVarType type, const std::string& text);

    void rollbackLastScore();  // the newest game does not count among the last five

    // Every numeric variable under "P-" and its name; "0" while it has no value.
    std::shared_ptr<Texts> getZintraVar() const;
    bool hasType(const std::string& name) const;
    std::string dumpStr() const;

    int get10ScoreAverage() const;

private:
    void showRecentScores(int count);
    void noteBestOfToday(int score);

    sStatInfo statInfo;
    std::shared_ptr<Texts> varValues;  // by name
    std::shared_ptr<Texts> otherValues;
    SS::DataDefault store;
};
