#pragma once
// The one object through which the dealing layer asks about a board. It stands beside the searches, above the
// board analysis, because it calls both.
//
// Made fresh for each request: set candidateCells (and candidateWeights for a template pick), call init, copy
// the board into `board`, call refreshBoard, ask one question.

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

// Every search in one object.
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
    bool hasDominant = false;  // some shape can complete three lines or more at once
    bool hasHighHit = false;   // and some such shape has lines close together
};

class BlockAlgo : public GetSolution, public BaseSolution {
public:
    void init();          // takes the candidates over
    void refreshBoard();  // takes the board over

    // How badly the candidates fit: about 0 on a tidy board, 100 when none fits.
    int checkBoardInfo();
    MultHitCheck checkDominantMultHit();
    bool checkMultHitMatch();
    bool checkDeathMatch(const std::vector<int>& triple) const;  // whether it cannot all be placed

    // The searches. Each answers with three candidates in random order and where they go, or with the empty
    // solution. A placement is the translation that moves the candidate's cells onto the board; the living,
    // trap, death, sudden-death and low-skill filling searches name none.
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

    // Three candidates drawn by weight, without placements. Takes board and candidates over by itself.
    AlgoSolution createTemplateIndex(bool firstMustFit, int distinctCount, bool equalWeights);
    // A random quarter of the empty cells instead of shapes.
    AlgoSolution createBlockTile();

    void convSolutionToRandom(AlgoSolution& solution) const;
    // Replaces a triple that cannot all be placed by one of the dying search.
    void convSolutionToSurvive(AlgoSolution& solution);

    // The blast score of the board, in the solution's time.
    AlgoSolution blastFuncTest() const;
    AlgoSolution blastFuncTest_Bit() const;

    bool randomOrder = true;
    std::vector<Reshape> reshapes;
    std::vector<MatchInfo> matchInfos;
    BoardInfo boardInfo;
    BoardGrid workBoard;  // `board` with -1 and 1 only

private:
    template <class Search>
    AlgoSolution answer(Search search);
};
