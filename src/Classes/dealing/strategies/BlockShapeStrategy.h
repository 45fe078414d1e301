#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyBase.h"
#include "Classes/dealing/strategies/Request.h"

namespace SS {

// How fast death deals (BiSi) become more likely.
struct BiSiGrowth {
    int perMilestone = 2;  // percent added to the chance of a death deal when the score passes a milestone
    int perFifthWave = 3;  // percent added to the chance of a death deal at every fifth deal
    int highest = 20;      // the highest chance of a death deal, in percent
};

// The base of the strategies that follow a game deal by deal. It holds the numbers by which they decide,
// stores these numbers with the game, and writes the debug texts.
class BlockShapeStrategy : public BlockShapeStrategyBase {
public:
    using enum RefreshShapeType;

    enum BSStatus : int {
        W,  // easy deals at the start of a game
        A,  // deals that fill the board, then a trap or death deal
        M,  // traps (XianJing) and death deals (BiSi)
        B,  // relief: deals that help the player
    };

    void onBeginGame() override;
    void refreshData() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;
    void updateBySaveData() override;
    void saveData() override;

protected:
    ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId) override;

    // Turns a request into the search that the strategy asks for.
    ShapeSearch ask(const Request& request);

    // Adapts the chances of special deals to the number of deals so far and to the score. Call it once for
    // every deal.
    void updateWaveWeight(const BiSiGrowth& growth = {});

    // Begins a new loop, which lasts five to eight deals: sets how hard its traps are and how many special
    // deals it may have. Returns the length of the loop in deals.
    int updateNextLoopParam();

    // By chance, makes a trap or a death deal due. The strategy deals it as soon as possible.
    void drawTraps();

    // Returns how lucky the player shall be in this game: 0 or more, or -1 when that is unknown. Asks the
    // game's screen at the first deal; after that the number stays the same.
    int takeLuck();

    // Returns the template id that a HeldTemplate stands for at the moment. Returns any other id unchanged.
    int heldTemplate(int templateId) const;
    void setDebuglog(const std::string& text);

    // ---- The game and the player, as `refreshData` found them.

    int score = 0;
    int wave = 0;  // number of deals in this game so far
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
    int chaos = 0;          // chaos degree of the board: how badly the shapes fit
    int levelId = 0;        // number of the level; only in level mode
    int levelProgress = 0;  // how far the level's goals are reached, in percent; only in level mode
    int levelReplays = 0;   // how often the level was lost before; only in level mode

    // ---- The state of the strategy.

    BSStatus status = W;
    std::array<int, 4> statusDeals{};  // number of deals in the present status; one entry for each status
    std::string statusNote;            // debug text that is shown once, beside the name of the status

    int biSiRate = 0;       // chance in percent that a death deal takes the place of a trap
    int xianJingRate = 0;   // chance, out of 10000, that a trap or death deal becomes due
    int gaoShuangRate = 0;  // chance in percent that a GaoShuang deal becomes due

    bool pendingBiSi = false;
    bool pendingXianJing = false;
    bool pendingGaoShuang = false;

    int biSiBudget = 0;  // death deals left in this loop; only BlockShapeStrategyB counts them
    // Trap and death deals that are left in this loop. BlockShapeStrategyB counts only trap deals here.
    int trapBudget = 0;
    int gaoShuangBudget = 0;  // GaoShuang deals that are left in this loop

    int xianJingHardLevel = 0;
    int loopCount = 0;
    // Number of deals in the present loop after its first one. Before the first loop, BlockShapeStrategyB
    // uses this number to take its easy deals for crowded boards in turn.
    int stepCounter = 0;
    int nextLoopWave = 6;  // the next loop begins when `wave` reaches this

    int easyWaveLimit = 10;  // a game begins with at least this many easy deals
    int easySeconds = 60;    // the easy deals last at least this many seconds
    int easyStreak = 0;      // number of deals in a row for which the board was too easy
    int bStatusLength = 0;   // number of relief deals after which status B ends
    // 1 once status A asks only for trap and death deals; 0 before that.
    int mArmed = 0;
    // True: if a search fails in status A, the strategy next asks for a deal that fills the board.
    bool rescueArmed = false;
    float statusSeconds = 0;  // seconds since the present status began; only BlockShapeStrategyC1 counts them

    int lastTemplateId = 0;   // template of the latest request
    int lastRefreshType = 0;  // kind of the latest request
    // The template id that `phaseTemplate` stands for in requests. In BlockShapeStrategyB: how hard the traps
    // are.
    int phaseTemplateId = 0;
    int fillTemplateId = 14;
    int openingTemplateId = 16;
    int openBoardTemplateId = 16;
    int biHuoFallbackTemplateId = 5;

    // Entry i is 1 once the score has passed 50 + 10 * i percent of the best score. Each deal sets one entry
    // at most.
    std::vector<int> scoreMilestones;

    int extraParam1 = 0;  // a stored number that derived strategies may use
    int extraParam2 = 0;  // how lucky the player shall be in this game: see `takeLuck`

private:
    template <class Visitor>
    void visitSavedNumbers(Visitor visit);
    std::string debugLabel() const;
    std::string statusName() const;
};

}  // namespace SS
