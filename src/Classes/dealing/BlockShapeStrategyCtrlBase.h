#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Classes/dealing/BlockShapeStrategyBase.h"
#include "Classes/dealing/DataForSolution2.h"

namespace SS {

// The base of all strategy controllers: takes the game's requests for shapes and lets a strategy answer them.
class BlockShapeStrategyCtrlBase : public BSBlockShapeStrategyDelegate {
public:
    void initStartegy(int /*strategyGroupId*/) override {}

    // Only stores the callback. Controllers that deal shapes override this function.
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;

    // Hands the shapes to the game if the search has found any. Otherwise does nothing.
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override;

    virtual void onLevelBegin(const sGameInfo& /*info*/) {}
    // Returns the points for a placement: those for its lines and the bonus for its combo.
    virtual int dealPutShape(const sGameInfo& info);
    virtual void onLevelEnd() {}

    DataForSolution2* getDataFs() const { return dataFs; }
    void setDataFs(DataForSolution2* data) { dataFs = data; }
    ShapeTemplateManager* getShapeTemplate() const { return shapeTemplate; }
    void setShapeTemplate(ShapeTemplateManager* templates) { shapeTemplate = templates; }

    bool getUseNewScore() const { return useNewScore; }
    void setUseNewScore(bool use) { useNewScore = use; }
    bool getUseTip() const { return useTip; }
    void setUseTip(bool use) { useTip = use; }
    float getScoreScale() const { return scoreScale; }
    void setScoreScale(float scale) { scoreScale = scale; }
    float getJewelScale() const { return jewelScale; }
    void setJewelScale(float scale) { jewelScale = scale; }

    std::shared_ptr<BlockShapeDirector> director;
    BlockShapeDelegatePtr delegate;  // the game screen
    std::string requestDebugText;    // describes the strategy's latest request for shapes, or how it ended
    std::string levelDebugText;      // tells how the strategy was chosen

protected:
    // Begins a deal: stores the callback and runs the search that the strategy names. If `strategy` is null,
    // the game is told that there are no shapes. Controllers call this in `calculateChukuai` and
    // `reliveChukuai`.
    void startDeal(std::shared_ptr<BlockShapeStrategyBase> strategy, GameCallback callback, bool relive);
    // Controllers call this in `chukuaiCallBack`. Hands the shapes that a search has found to the game. After
    // a failed search, asks the strategy for another one and starts it. The strategy is asked at most four
    // times for each deal, and not after a failed search of the kind Template or Template2. If it is not
    // asked or names no search, shapes are picked from all that exist. If this fails, too, the game gets
    // three shapes that need not fit. `strategy` is a shared pointer, so that it stays alive when the game
    // ends the level in its callback.
    void followSearch(std::shared_ptr<BlockShapeStrategyBase> strategy, const SubThreadReturn& result,
                      RefreshShapeType kind, bool solvable);

    DataForSolution2* dataFs = nullptr;
    ShapeTemplateManager* shapeTemplate = nullptr;
    GameCallback gameCallback;  // receives the shapes; null when no request waits
    // Whether placements that clear lines get their points from `lineScoreTable`. For numbers of lines that
    // the table lacks, the usual points stay.
    bool useNewScore = false;
    bool useTip = false;
    float scoreScale = 1;
    float jewelScale = 1;
    std::map<int, int> lineScoreTable;   // points for a placement, by the number of lines that it clears
    std::map<int, int> comboBonusTable;  // extra points for a placement, by its combo count

private:
    void answer(const SubThreadReturn& result);
    // Starts the search `wanted`. If `wanted` is empty, starts one that picks three of all shapes at random.
    void search(BlockShapeStrategyBase& strategy, std::optional<ShapeSearch> wanted);
    void dealWithoutFitTest(BlockShapeStrategyBase& strategy);
    ShapesGroup allShapes() const;

    int failedSearches = 0;  // number of searches that have failed for the present request
    bool allTemplatesTried = false;
};

}  // namespace SS
