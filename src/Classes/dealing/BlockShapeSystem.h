#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

struct BlockShapeSystemSetupParams {
    BlockShapeDelegatePtr delegate;  // the game screen
    int allTemplateId = 9;           // the template that holds all shapes
    int timeLimit = 500;             // time limit for each search, in milliseconds
    int strategyGroupId = 0;         // the strategy group, by which the controller is chosen
    std::string weightFile;
    std::string statsKey;         // key under which the player's record is stored
    std::string ctrlDataKey;      // key under which the sub id of the chosen strategy is stored
    std::string strategyDataKey;  // key under which the strategy's state is stored
};

// Makes the controller for the strategy group in `params`. Defined in controllers/CreateController.cpp.
std::unique_ptr<SS::BlockShapeStrategyCtrlBase> createController(const BlockShapeSystemSetupParams& params);

// Deals the shapes of a game. Each game screen sets up a BlockShapeSystem of its own. Call `onLevelBegin`
// when a game begins, `refreshBy` for each deal, `dealPutShape` for each placement, and `onLevelEnd` when the
// game ends. For the main thread only.
class BlockShapeSystem : public std::enable_shared_from_this<BlockShapeSystem> {
public:
    // Makes a system whose searches are run by `director`. Without a director, the system makes one for
    // itself.
    static std::shared_ptr<BlockShapeSystem> create(std::shared_ptr<BlockShapeDirector> director = nullptr);
    ~BlockShapeSystem();

    // Makes everything that the system needs, as the parameters say. Further calls have no effect.
    void setup(const BlockShapeSystemSetupParams& record);
    void setDelegate(BlockShapeDelegate* screen);

    void onLevelBegin(const sGameInfo& info);
    // Returns the points for a placement and adds them to `info.score`.
    int dealPutShape(sGameInfo& info);
    void onLevelEnd();

    // Asks for three shapes, which the callback receives on the main thread. The callback is not called if
    // another request comes before the answer, or if the screen that asked is gone.
    void refreshBy(bool relive, GameCallback callback);

    // Returns the chaos degree of a board: how badly the shapes fit it, from about 0 to 100.
    int getHunLuanDuForEditor(const BoardGrid& board);

    int getShapeCountGlobal() const { return shapeTemplate.getShapesCountGlobal(); }
    std::vector<engine::Vec2> getShapeTposesGlobal(int globalId) const {
        return shapeTemplate.getShapeTposesGlobal(globalId);
    }
    int getShapeColorGlobal(int globalId) const { return shapeTemplate.getShapeColorGlobal(globalId); }

    int getFront5Score() const;
    void setFront5Score(int score);

    bool isUseUniqueTipByStrategy() const;
    float getGlobalScoreScale() const;
    float getGlobalJewelScale() const;
    std::string getStrategyDebugInfo() const;
    const std::map<RefreshShapeType, BlockShapeDirector::Tally>& getTallies() const {
        return director->getTallies();
    }

private:
    explicit BlockShapeSystem(std::shared_ptr<BlockShapeDirector> director) : director(std::move(director)) {}

    BlockShapeSystemSetupParams params;
    std::shared_ptr<BlockShapeDirector> director;
    std::unique_ptr<DataForSolution2> dataFs;
    ShapeTemplateManager shapeTemplate;
    std::unique_ptr<SS::BlockShapeStrategyCtrlBase> controller;
};
