#pragma once
// The dealing layer's memory of the player and of the running game, and the analysis before each deal.

#include <functional>
#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeDirector.h"
#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

class DataForSolution2 {
public:
    // The key names the player's stored record.
    static std::unique_ptr<DataForSolution2> create(const std::string& statsKey);
    virtual ~DataForSolution2() = default;
    void init(const std::string& statsKey);

    virtual const sGameInfo& getGameInfo() const { return gameInfo; }
    virtual const sGameStrategyInfo& getGameStrategyInfo() const { return strategyInfo; }
    virtual const sStatInfo& getStatInfo() const { return statInfo; }
    virtual ShapeTemplateManager* getShapeTemplate() const { return shapeTemplate; }
    virtual void setShapeTemplate(ShapeTemplateManager* templates) { shapeTemplate = templates; }
    void setDirector(std::shared_ptr<BlockShapeDirector> runner) { director = std::move(runner); }

    void onLevelBegin(const sGameInfo& info);
    void dealPutShape(const sGameInfo& info);  // after a placement; today's best scores follow
    void onLevelEnd();
    void setDealtShapeIds(std::vector<int> ids) { strategyInfo.dealtShapeIds = std::move(ids); }

    int get10ScoreAverage() const;
    int getFront5Score() const { return statInfo.front5LevelTotalScore; }
    void setFront5Score(int score);  // stored at once

    void saveData();

    // Rates the board and looks for high hits, then calls `next`. A later analysis takes the place of one
    // that is under way; `next` of the earlier one is not called.
    void boardAnalysis(std::function<void()> next);

private:
    sGameInfo gameInfo;
    sGameStrategyInfo strategyInfo;
    sStatInfo statInfo;
    std::shared_ptr<BlockShapeDirector> director;
    ShapeTemplateManager* shapeTemplate = nullptr;
    SS::DataDefault store;
};
