#pragma once
// The game's way to the next three shapes. Each game screen sets one up, reports the game to it and asks it
// for shapes.

#include <memory>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

struct BlockShapeSystemSetupParams {
    BlockShapeDelegatePtr delegate;  // the game screen
    int allTemplateId = 9;           // the template that holds all shapes
    int timeLimit = 500;             // time for each search, in milliseconds
    int strategyGroupId = 0;         // chooses the controller
    std::string weightFile;
    std::string statsKey;         // key of the player's record
    std::string ctrlDataKey;      // key of the chosen strategy's sub id
    std::string strategyDataKey;  // key of the strategy's state
};

// Makes the controller for the strategy group in `params`. Defined in controllers/CreateController.cpp.
std::unique_ptr<SS::BlockShapeStrategyCtrlBase> createController(const BlockShapeSystemSetupParams& params);

// For the main thread only. A game is one `onLevelBegin`, then `refreshBy` for each deal and `dealPutShape`
// for each placement, and in the end `onLevelEnd`.
class BlockShapeSystem : public std::enable_shared_from_this<BlockShapeSystem> {
public:
    // The director runs the searches. Without one, the system makes its own.
    static std::shared_ptr<BlockShapeSystem> create(std::shared_ptr<BlockShapeDirector> director = nullptr);
    ~BlockShapeSystem();

    // The first call sets everything up. Later calls only replace the parameters.
    void setup(const BlockShapeSystemSetupParams& record);
    void setDelegate(BlockShapeDelegate* screen);

    void onLevelBegin(const sGameInfo& info);
    // Returns the points for a placement and adds them to `info.score`.
    int dealPutShape(sGameInfo& info);
    void onLevelEnd();

    // Asks for three shapes. The callback is called once, on the main thread, unless another request takes
    // this one's place first or the screen that asked is gone.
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
