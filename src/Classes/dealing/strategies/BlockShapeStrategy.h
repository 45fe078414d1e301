#pragma once
// What all strategies share that follow a game wave by wave: the figures they decide by, the state that a
// resumed game goes on with, and the debug texts.

#include <array>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyBase.h"
#include "Classes/dealing/strategies/Request.h"

namespace SS {

// How fast death deals grow likelier.
struct BiSiGrowth {
    int perMilestone = 2;  // percent, each time the score passes a share of the best score
    int perFifthWave = 3;
    int highest = 20;
};

class BlockShapeStrategy : public BlockShapeStrategyBase {
public:
    using enum RefreshShapeType;

    enum BSStatus : int {
        W,  // easy deals at the start of a game
        A,  // fills the board, then tries a trap or death deal
        M,  // trap and death deals
        B,  // relief
    };

    void onBeginGame() override;
    void refreshData() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;
    void updateBySaveData() override;
    void saveData() override;

protected:
    ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId) override;

    // Every decision ends here.
    ShapeSearch ask(const Request& request);

    // The chances of special deals, which change with wave and score. Once for every deal.
    void updateWaveWeight(const BiSiGrowth& growth = {});

    // A new loop: how hard its traps are, and how many special deals it has. Returns its length in waves.
    int updateNextLoopParam();

    // A trap deal may become due, or a death deal in its place.
    void drawTraps();

    // The player's luck, from 0 up; -1 where the screen knows of none. A game under way keeps the luck that
    // it began with.
    int takeLuck();

    int heldTemplate(int templateId) const;  // resolves a HeldTemplate
    void setDebuglog(const std::string& text);

    // The game and the player, as `refreshData` found them.
    int score = 0;
    int wave = 0;  // deals so far in this game
    int emptyCells = 0;
    int filledCells = 0;
    int gameSeconds = 0;
    int todaySessions = 0;              // games finished today
    int gamesPlayed = 0;                // games finished since the app started
    std::array<int, 5> recentScores{};  // newest first
    int bestScoreToday = 0;
    int bestScore = 0;
    int weekBestScore = 0;
    int hasHighHit = 0;     // 1 when some shape can complete three lines or more at once
    int chaos = 0;          // how badly the shapes fit the board
    int levelId = 0;        // level mode
    int levelProgress = 0;  // level mode, percent
    int levelReplays = 0;   // level mode

    BSStatus status = W;
    std::array<int, 4> statusDeals{};  // by status, since it was entered
    std::string statusNote;            // shown once beside the status

    int biSiRate = 0;       // percent of due special deals that are death deals
    int xianJingRate = 0;   // in 10000, that a trap or death deal becomes due
    int gaoShuangRate = 0;  // percent, that high hits are allowed

    bool pendingBiSi = false;
    bool pendingXianJing = false;
    bool pendingGaoShuang = false;

    // What is left of them in this loop.
    int biSiBudget = 0;
    int trapBudget = 0;  // trap and death deals together
    int gaoShuangBudget = 0;

    int xianJingHardLevel = 0;
    int loopCount = 0;
    int stepCounter = 0;  // deals of the loop
    int nextLoopWave = 6;

    int easyWaveLimit = 10;    // the first wave that may leave W
    int easySeconds = 60;      // W lasts as long at least
    int easyStreak = 0;        // too easy boards in a row
    int bStatusLength = 0;     // deals of B
    int mArmed = 0;            // 1: the board is filled, trap and death deals are tried from now on
    bool rescueArmed = false;  // the next failure in A is answered by a fill
    float statusSeconds = 0;   // since the status was entered

    int lastTemplateId = 0;  // of the latest request
    int lastRefreshType = 0;
    int phaseTemplateId = 0;  // made current after successful deals
    int fillTemplateId = 14;
    int openingTemplateId = 16;
    int openBoardTemplateId = 16;
    int biHuoFallbackTemplateId = 5;

    // By share of the best score, from half up: 1 once the score has passed it.
    std::vector<int> scoreMilestones;

    int extraParam1 = 0;  // for derived strategies
    int extraParam2 = 0;  // the luck

private:
    template <class Visitor>
    void visitSavedNumbers(Visitor visit);
    std::string debugLabel() const;
    std::string statusName() const;
};

}  // namespace SS
