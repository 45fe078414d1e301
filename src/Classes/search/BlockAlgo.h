#pragma once

#include "Classes/search/GetComboIndex.h"
#include "Classes/search/GetDeathIndex.h"
#include "Classes/search/GetDyingIndex.h"
#include "Classes/search/GetFillingIndex.h"
#include "Classes/search/GetLivingIndex.h"
#include "Classes/search/GetMultHitIndex.h"
#include "Classes/search/GetNewMultHitIndex.h"
#include "Classes/search/GetNoHitIndex.h"
#include "Classes/search/GetSuddenDeathIndex.h"
#include "Classes/search/GetTemplateIndex.h"
#include "Classes/search/GetTestIndex.h"
#include "Classes/search/GetTrapIndex.h"

// Joins all searches for shapes in one class.
class GetSolution : public GetTemplateIndex,
                    public GetComboIndex,
                    public GetMultHitIndex,
                    public GetNewMultHitIndex,
                    public GetNoHitIndex,
                    public GetDyingIndex,
                    public GetDeathIndex,
                    public GetTrapIndex,
                    public GetSuddenDeathIndex,
                    public GetFillingIndex,
                    public GetLivingIndex,
                    public GetTestIndex {};

struct MultHitCheck {
    bool hasDominant = false;  // whether some shape can complete three lines or more at once
    // Whether some shape can complete three or more lines at once, and these lines lie close together.
    bool hasHighHit = false;
};

// Answers questions about a board for the code that deals shapes, and runs all searches for shapes.
//
// Make a new BlockAlgo for each question: set `candidateCells` (for createTemplateIndex also
// `candidateWeights`), call `init`, copy the board into `board`, call `refreshBoard`, and then ask.
class BlockAlgo : public GetSolution, public BaseSolution {
public:
    void init();          // prepares the candidates; call it after setting `candidateCells`
    void refreshBoard();  // prepares the board; call it whenever `board` has changed

    // Returns the chaos degree, which tells how badly the candidates fit: about 0 on a tidy board, 100 when
    // none fits. Returns 0 when some candidate has more cells than the board has empty ones.
    int checkBoardInfo();
    MultHitCheck checkDominantMultHit();
    bool checkMultHitMatch();
    // Returns true if no order lets the player place all three shapes.
    bool checkDeathMatch(const std::vector<int>& triple) const;

    // Runs the search for a combo. Like all functions `create…Index`, returns three candidates and their
    // placements, or the empty solution when the search fails. The candidates are in random order if
    // `randomOrder` is set. A placement is what must be added to the candidate's cells to get cells of the
    // board. The template, living, trap, death, sudden-death and low-skill filling searches return no
    // placements.
    AlgoSolution createComboIndex();
    AlgoSolution createComboIndex(ComboCondition_type condition);
    AlgoSolution createMultHitIndex();
    AlgoSolution createMultHitIndex(MultHitCondition_type condition);
    AlgoSolution createNoHitIndex();
    AlgoSolution createNoHitIndex(NoHitCondition_type condition);
    AlgoSolution createFillingIndex();
    AlgoSolution createFillingIndex(FillingCondition_type condition);
    AlgoSolution createLivingIndex();
    AlgoSolution createDeathIndex();
    AlgoSolution createTrapIndex(int hardLevel);
    AlgoSolution createSuddenDeathIndex(int hardLevel);
    AlgoSolution createDyingIndex();
    AlgoSolution createMultHitIndex_Test();
    AlgoSolution createMultHitIndex_Test(NewMultHitCondition_type condition);
    AlgoSolution createTestIndex_Blast();
    AlgoSolution createTestIndex_Couping();
    AlgoSolution createTestIndex_CoupingNoHit();

    // Returns three candidates chosen at random by their weights, without placements. Can be called without
    // `init` and `refreshBoard`.
    AlgoSolution createTemplateIndex(bool firstMustFit, int distinctCount, bool equalWeights);
    // Returns a random quarter of the empty cells, as the placements of a solution without shapes.
    AlgoSolution createBlockTile();

    void convSolutionToRandom(AlgoSolution& solution) const;
    // If the three shapes cannot all be placed, replaces them by three shapes that createDyingIndex finds.
    // The solution becomes empty if createDyingIndex finds none.
    void convSolutionToSurvive(AlgoSolution& solution);

    // Returns a solution whose `time` is the blast score of the board, which tells how ragged the board is.
    AlgoSolution blastFuncTest() const;
    AlgoSolution blastFuncTest_Bit() const;

    bool randomOrder = true;
    std::vector<Reshape> reshapes;
    std::vector<MatchInfo> matchInfos;
    BoardInfo boardInfo;
    BoardGrid workBoard;  // the board with -1 for empty and 1 for filled cells

private:
    template <class Search>
    AlgoSolution answer(Search search);
};
