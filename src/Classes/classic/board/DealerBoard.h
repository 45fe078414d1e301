#pragma once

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

// The base of the classic board: it knows the patterns of its shapes, asks the solver about them, and deals
// by its own rules when the dealing layer does not deal.
//
// A pattern record {-1, id} or {-1, id, colour} names a shape. `id` is the shape's global id while the
// dealing layer deals, otherwise its index in the list of patterns.
class DealerBoard : public TrayBoard {
public:
    const BoardGame& getGame() const { return game; }
    const MapCfg& getLayout() const { return layout; }
    int getSpeciesCount() const { return speciesCount; }  // the number of patterns that the board may deal
    // Returns the shape of each slot; null for an empty slot.
    std::vector<CVexaShape*> getShapes() const { return shapesAs<CVexaShape>(); }

    struct PatternShape {
        std::vector<engine::Vec2> cells;
        int color = 1;
    };
    // Returns the cells and the colour of the shape that a pattern record names.
    PatternShape getPattern(const std::vector<int>& record) const;

    // ---- Deals.

    // Returns a random deal, with a pattern for each slot. Boards that replay a game return the recorded
    // deal.
    virtual Deal getRefreshPatterns();
    // Returns a deal of this level of difficulty, from 1 (easy) to 5: see getHardEasyPatterns, which also
    // sets `candidates`.
    Deal getPatternsByLvl(int level, int* candidates);
    // Makes `tries` random deals, sorts those that can be placed completely from easy to hard, and returns
    // the one at `rank`: see dealAtRank. `candidates` receives the number of sorted deals. If there are none,
    // returns any random deal. On a nearly empty board, returns a deal with many cells. In both cases
    // `candidates` does not change.
    Deal getHardEasyPatterns(int tries, int rank, int* candidates, bool easy, int unused);
    // Returns the deal with the most cells out of `draws` random ones.
    Deal getMaxTilePattern(int draws);
    // On a board with few tiles, returns the deal with the most cells out of `draws` random ones. On any
    // other board, returns a random deal.
    Deal getMaxTilesPatterns(int draws, int unused);

    // ---- The solver.

    std::vector<sSolveInfo> getSolves(const std::vector<CVexaShape2>& shapes, int unused,
                                      bool threaded) const;
    // Returns whether all shapes can be placed; an empty list stands for the shapes in the slots. The
    // pointers may be null. They receive the number of ways to place the shapes, how many of these ways clear
    // lines, and how many lines the best way clears.
    bool curBoardCanSolve(std::vector<CVexaShape2> shapes, int* solves, int* eraseCount, int* maxErase,
                          int unused) const;
    bool beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                 int unused) const;
    std::vector<Placement> getABestPutInfo() const;
    void analysisCurBoard();
    bool autoPutCurShapes();
    // Returns where on the board a player might let go of a shape that is to land at `cell`. The point is a
    // little different at each call.
    engine::Vec2 getShapePlayerPos(engine::Vec2 cell) const;

protected:
    DealerBoard(BoardScreen* screen, int boardType);

    QCoreLayer* layer() const { return screen->getScreenLayer(); }
    bool isPattern(const std::vector<int>& record) const;
    void createLvlSpecies();
    bool hasRoomFor(const Deal& deal) const;
    Deal drawTested(const Deal& forced);
    Deal drawFitting(const Deal& forced);

    BoardScreen* const screen;
    MapCfg layout;
    const std::vector<patternItem>& patterns;  // all patterns of the board type
    bool useShapeSystem;                       // whether the dealing layer deals, in place of the board
    BoardGame game;
    HighScore high;
    int easyDraws = 0;  // how many easy deals are still to come after a relive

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
    // The patterns to deal next, for rules that deal every pattern once before any comes again.
    std::queue<int> queue;

    // For developers: how many deals needed more than one try, and the largest number of failed tries before
    // a deal.
    int diedDeals = 0, mostTries = 0;
    // For developers: whether the last deal that needed more than one try still had shapes that cannot all be
    // placed.
    bool lastUnsolvable = false;
};
