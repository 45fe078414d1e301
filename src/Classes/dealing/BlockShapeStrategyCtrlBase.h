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

    // Only keep the callback, in place of the one before. Controllers that deal override them.
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;

    // Hands the shapes to the game if the search has found any.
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
    std::string requestDebugText;    // describes the strategy's latest request
    std::string levelDebugText;      // tells how the strategy was chosen

protected:
    // Begins a deal: keeps the callback and runs the search that the strategy names. Without a strategy the
    // game is told that there are no shapes. Controllers call it in `calculateChukuai` and `reliveChukuai`.
    void startDeal(std::shared_ptr<BlockShapeStrategyBase> strategy, GameCallback callback, bool relive);
    // Goes on after a search: hands its shapes to the game, or lets the strategy name another search. After a
    // failed template pick or the third failure, or when the strategy names no search, it tries the shapes of
    // all templates. If none of them fits, it deals three that need not fit. Controllers call it in
    // `chukuaiCallBack`.
    //
    // The pointer keeps the strategy alive when the game ends the level in its callback.
    void followSearch(std::shared_ptr<BlockShapeStrategyBase> strategy, const SubThreadReturn& result,
                      RefreshShapeType kind, bool solvable);

    DataForSolution2* dataFs = nullptr;
    ShapeTemplateManager* shapeTemplate = nullptr;
    GameCallback gameCallback;  // receives the shapes; null when no request waits
    bool useNewScore = false;   // placements score by `lineScoreTable` where it has an entry
    bool useTip = false;
    float scoreScale = 1;
    float jewelScale = 1;
    std::map<int, int> lineScoreTable;   // points by the number of lines cleared
    std::map<int, int> comboBonusTable;  // extra points by the combo count

private:
    void answer(const SubThreadReturn& result);
    // Starts the search that the strategy wants. If it wants none, shapes are drawn from those of all
    // templates.
    void search(BlockShapeStrategyBase& strategy, std::optional<ShapeSearch> wanted);
    void dealWithoutFitTest(BlockShapeStrategyBase& strategy);
    ShapesGroup allShapes() const;

    int failedSearches = 0;  // failures of the present request so far
    bool allTemplatesTried = false;
};

}  // namespace SS
