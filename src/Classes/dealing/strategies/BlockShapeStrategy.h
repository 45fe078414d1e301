#pragma once
// The base of the strategies that follow a game wave by wave: the figures by which they decide, the state
// that a resumed game goes on with, and the debug texts.

#include <array>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyBase.h"
#include "Classes/dealing/strategies/Request.h"

namespace SS {

// How fast death deals become more likely.
struct BiSiGrowth {
    int perMilestone = 2;  // percent added each time the score passes a milestone
    int perFifthWave = 3;  // percent added at every fifth wave
    int highest = 20;      // highest chance in percent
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

    // Turns a request into a search. Every decision of a strategy ends here.
    ShapeSearch ask(const Request& request);

    // Updates the chances of special deals by wave and score. Call it once for every deal.
    void updateWaveWeight(const BiSiGrowth& growth = {});

    // Begins a new loop: sets how hard its traps are and how many special deals it has. Returns its length in
    // waves.
    int updateNextLoopParam();

    // Draws whether a trap deal becomes due, or a death deal in its place.
    void drawTraps();

    // Returns the player's luck, from 0 up, or -1 when the screen knows of none. A game keeps the luck that
    // it began with.
    int takeLuck();

    int heldTemplate(int templateId) const;  // returns the id that a HeldTemplate stands for
    void setDebuglog(const std::string& text);

    // ---- The game and the player, as `refreshData` found them.

    int score = 0;
    int wave = 0;  // deals so far in this game
    int emptyCells = 0;
    int filledCells = 0;
    int gameSeconds = 0;
    int todaySessions = 0;              // games finished today
    int gamesPlayed = 0;                // games finished since the app started
    std::array<int, 5> recentScores{};  // scores of the last five games since the app started, newest first
    int bestScoreToday = 0;
    int bestScore = 0;
    int weekBestScore = 0;
    int hasHighHit = 0;     // 1 when some shape can complete three lines or more at once
    int chaos = 0;          // how badly the shapes fit the board
    int levelId = 0;        // number of the level; only in level mode
    int levelProgress = 0;  // how far the level's goals are reached, in percent; only in level mode
    int levelReplays = 0;   // how often the level was replayed; only in level mode

    // ---- The state of the strategy.

    BSStatus status = W;
    std::array<int, 4> statusDeals{};  // deals in each status since it was entered
    std::string statusNote;            // debug text that is shown once beside the status

    int biSiRate = 0;       // percent of special deals that are death deals, not traps
    int xianJingRate = 0;   // chance out of 10000 that a trap or death deal becomes due
    int gaoShuangRate = 0;  // chance in percent that a GaoShuang deal becomes due

    bool pendingBiSi = false;
    bool pendingXianJing = false;
    bool pendingGaoShuang = false;

    int biSiBudget = 0;       // death deals that are left in this loop
    int trapBudget = 0;       // trap and death deals that are left in this loop
    int gaoShuangBudget = 0;  // GaoShuang deals that are left in this loop

    int xianJingHardLevel = 0;
    int loopCount = 0;
    int stepCounter = 0;   // deals since the loop began
    int nextLoopWave = 6;  // the wave at which the next loop begins

    int easyWaveLimit = 10;  // first wave at which the easy deals may end
    int easySeconds = 60;    // seconds that the easy deals last at least
    int easyStreak = 0;      // too easy boards in a row
    int bStatusLength = 0;   // relief deals until status B ends
    int mArmed = 0;          // 1: the board is full enough, and trap and death deals are tried from now on
    // The next failed search in status A is followed by a deal that fills the board.
    bool rescueArmed = false;
    float statusSeconds = 0;  // seconds since the status was entered

    int lastTemplateId = 0;   // template of the latest request
    int lastRefreshType = 0;  // kind of the latest request
    int phaseTemplateId = 0;  // template that becomes current after successful deals
    int fillTemplateId = 14;
    int openingTemplateId = 16;
    int openBoardTemplateId = 16;
    int biHuoFallbackTemplateId = 5;

    // One entry for each share of the best score, from 50 to 120 percent: 1 once the score has passed that
    // share.
    std::vector<int> scoreMilestones;

    int extraParam1 = 0;  // for derived strategies
    int extraParam2 = 0;  // the player's luck, as `takeLuck` found it

private:
    template <class Visitor>
    void visitSavedNumbers(Visitor visit);
    std::string debugLabel() const;
    std::string statusName() const;
};

}  // namespace SS
