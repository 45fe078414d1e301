#pragma once
// A classic board as dealer: the patterns that it knows, what its solver says of them, and how it deals when
// the dealing layer does not.
//
// A pattern record {-1, id} or {-1, id, colour} names a shape: by its global id while the dealing layer
// deals, else by its place in the list of patterns.

#include <queue>
#include <string>
#include <vector>

#include "Classes/board/TrayBoard.h"
#include "Classes/classic/board/BoardGame.h"
#include "Classes/classic/board/BoardScreen.h"
#include "Classes/classic/board/CVexaShape.h"
#include "Classes/classic/settings/MapCfg.h"
#include "Classes/classic/solver/DealRanking.h"
#include "Classes/classic/solver/ShapeOrders.h"

class DealerBoard : public TrayBoard {
public:
    const BoardGame& getGame() const { return game; }
    const MapCfg& getLayout() const { return layout; }
    int getSpeciesCount() const { return speciesCount; }  // patterns that it may deal
    std::vector<CVexaShape*> getShapes() const { return shapesAs<CVexaShape>(); }  // null: an empty slot

    struct PatternShape {
        std::vector<engine::Vec2> cells;
        int color = 1;
    };
    PatternShape getPattern(const std::vector<int>& record) const;

    // ---- Deals. Boards that replay a game deal what that one dealt.
    virtual Deal getRefreshPatterns();
    Deal getPatternsByLvl(int level, int* candidates);
    Deal getHardEasyPatterns(int tries, int rank, int* candidates, bool easy, int unused);
    Deal getMaxTilePattern(int draws);
    Deal getMaxTilesPatterns(int draws, int unused);

    // ---- The solver. An empty list of shapes stands for those dealt now.
    std::vector<sSolveInfo> getSolves(const std::vector<CVexaShape2>& shapes, int unused,
                                      bool threaded) const;
    bool curBoardCanSolve(std::vector<CVexaShape2> shapes, int* solves, int* eraseCount, int* maxErase,
                          int unused) const;
    bool beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                 int unused) const;
    std::vector<Placement> getABestPutInfo() const;
    void analysisCurBoard();
    bool autoPutCurShapes();
    engine::Vec2 getShapePlayerPos(engine::Vec2 cell) const;  // on the board; about where a player lets go

protected:
    DealerBoard(BoardScreen* screen, int boardType);

    QCoreLayer* layer() const { return screen->getScreenLayer(); }
    bool isPattern(const std::vector<int>& record) const;
    void createLvlSpecies();
    Deal drawTested(const Deal& forced);
    Deal drawFitting(const Deal& forced);

    BoardScreen* const screen;
    MapCfg layout;
    const std::vector<patternItem>& patterns;  // of the board type
    bool useShapeSystem;                       // the dealing layer deals
    BoardGame game;
    HighScore high;
    int easyDraws = 0;  // that still follow a relive

private:
    struct Draw {
        Deal deal;
        int level = 0;
        int candidates = 0;
    };
    Draw getRefreshPatternsNew(const Deal& forced);
    Draw drawByLevel(int level);
    std::vector<int> getPatternIdx();
    std::vector<int> getPatternIdxQueue();

    int speciesCount = 0;
    std::queue<int> queue;  // patterns in a shuffled order, for rules that deal each once

    // For developers: deals that could not be placed at first.
    int diedDeals = 0, mostTries = 0;
    bool lastUnsolvable = false;
};
