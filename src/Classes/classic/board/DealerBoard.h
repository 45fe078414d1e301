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
    int getSpeciesCount() const { return speciesCount; }  // the number of patterns that the board may deal
    std::vector<CVexaShape*> getShapes() const { return shapesAs<CVexaShape>(); }  // null for an empty slot

    struct PatternShape {
        std::vector<engine::Vec2> cells;
        int color = 1;
    };
    // Returns the cells and the colour of the shape that a pattern record names.
    PatternShape getPattern(const std::vector<int>& record) const;

    // ---- Deals.

    // Draws a pattern for each slot. A board that replays a game returns what was dealt there.
    virtual Deal getRefreshPatterns();
    // Returns a deal of a level of difficulty, from 1 (easy) to 5. `candidates` receives the number of deals
    // that could be placed and that this one was chosen from.
    Deal getPatternsByLvl(int level, int* candidates);
    // Tries random deals and chooses one by how hard it is: see dealAtRank.
    Deal getHardEasyPatterns(int tries, int rank, int* candidates, bool easy, int unused);
    // Returns the deal with the most cells out of `draws` random ones.
    Deal getMaxTilePattern(int draws);
    // Returns the deal with the most cells out of `draws` random ones, but only while few tiles are on the
    // board. Later it returns any random deal.
    Deal getMaxTilesPatterns(int draws, int unused);

    // ---- The solver.

    std::vector<sSolveInfo> getSolves(const std::vector<CVexaShape2>& shapes, int unused,
                                      bool threaded) const;
    // Returns whether all shapes can be placed; an empty list stands for those in the slots. The pointers may
    // be null. They receive the number of ways to place the shapes, how many of these clear lines, and how
    // many lines the best one clears.
    bool curBoardCanSolve(std::vector<CVexaShape2> shapes, int* solves, int* eraseCount, int* maxErase,
                          int unused) const;
    bool beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                 int unused) const;
    std::vector<Placement> getABestPutInfo() const;
    void analysisCurBoard();
    bool autoPutCurShapes();
    // Returns where on the board a player might let go of a shape that is to land at `cell`. It differs a
    // little from call to call.
    engine::Vec2 getShapePlayerPos(engine::Vec2 cell) const;

protected:
    DealerBoard(BoardScreen* screen, int boardType);

    QCoreLayer* layer() const { return screen->getScreenLayer(); }
    bool isPattern(const std::vector<int>& record) const;
    void createLvlSpecies();
    Deal drawTested(const Deal& forced);
    Deal drawFitting(const Deal& forced);

    BoardScreen* const screen;
    MapCfg layout;
    const std::vector<patternItem>& patterns;  // all patterns of the board type
    bool useShapeSystem;                       // whether the dealing layer deals, in place of the board
    BoardGame game;
    HighScore high;
    int easyDraws = 0;  // how many of the next deals are easy, after a relive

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
    std::queue<int> queue;  // the next patterns, for rules that deal each one once before any comes again

    // For developers: how many deals had to be drawn again, and how often at most one of them was.
    int diedDeals = 0, mostTries = 0;
    // For developers: whether the last deal that had to be drawn again stayed unsolvable.
    bool lastUnsolvable = false;
};
