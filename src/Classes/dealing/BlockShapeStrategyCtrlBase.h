#pragma once
// Stands between the game's deal requests and the strategy that answers them.

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Classes/dealing/BlockShapeStrategyBase.h"
#include "Classes/dealing/DataForSolution2.h"

namespace SS {

class BlockShapeStrategyCtrlBase : public BSBlockShapeStrategyDelegate {
public:
    void initStartegy(int /*strategyGroupId*/) override {}

    // These two only keep the callback, in place of the one before.
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;

    // Answers the game when the search has found shapes.
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override;

    virtual void onLevelBegin(const sGameInfo& /*info*/) {}
    // The score of a placement, by the two tables below.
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
    std::string requestDebugText;    // of the strategy's latest request
    std::string levelDebugText;      // of the choice of the strategy

protected:
    // Both belong to every controller that deals by a strategy, and see to it that each request is answered.
    // The strategy stays alive meanwhile, even when the game ends the level in its callback. It may be null:
    // then the game is told that there are no shapes.
    //
    // In `calculateChukuai` and `reliveChukuai`: keeps the callback and lets the strategy start.
    void startDeal(std::shared_ptr<BlockShapeStrategyBase> strategy, GameCallback callback, bool relive);
    // In `chukuaiCallBack`: answers the game, or lets the strategy ask again. After a failed template pick,
    // the third failure of a request or a failure that the strategy leaves at that, the shapes of all
    // templates are tried, and when none fits either, three are dealt that need not fit.
    void followSearch(std::shared_ptr<BlockShapeStrategyBase> strategy, const SubThreadReturn& result,
                      RefreshShapeType kind, bool solvable);

    DataForSolution2* dataFs = nullptr;
    ShapeTemplateManager* shapeTemplate = nullptr;
    GameCallback gameCallback;  // of the request that waits for its answer
    bool useNewScore = false;   // score by `lineScoreTable` where it has an entry
    bool useTip = false;
    float scoreScale = 1;
    float jewelScale = 1;
    std::map<int, int> lineScoreTable;   // by lines cleared
    std::map<int, int> comboBonusTable;  // by combo count

private:
    void answer(const SubThreadReturn& result);
    // Where the strategy wants none, a template pick among the shapes of all templates.
    void search(BlockShapeStrategyBase& strategy, std::optional<ShapeSearch> wanted);
    void dealWithoutFitTest(BlockShapeStrategyBase& strategy);
    ShapesGroup allShapes() const;

    int failedSearches = 0;  // of the present request
    bool allTemplatesTried = false;
};

}  // namespace SS
