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
    // `statsKey` is the key under which the player's record is stored.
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
    // Call it after each placement. Also notes the score if it is the best of the day or of the last seven
    // dates.
    void dealPutShape(const sGameInfo& info);
    void onLevelEnd();
    void setDealtShapeIds(std::vector<int> ids) { strategyInfo.dealtShapeIds = std::move(ids); }

    int get10ScoreAverage() const;
    int getFront5Score() const { return statInfo.front5LevelTotalScore; }
    void setFront5Score(int score);  // also stores the player's record

    void saveData();

    // Rates the board and finds out whether some shape can complete three lines at once, then calls `next`. A
    // later analysis takes the place of one that is under way; `next` of the earlier one is not called.
    void boardAnalysis(std::function<void()> next);

private:
    sGameInfo gameInfo;
    sGameStrategyInfo strategyInfo;
    sStatInfo statInfo;
    std::shared_ptr<BlockShapeDirector> director;
    ShapeTemplateManager* shapeTemplate = nullptr;
    SS::DataDefault store;
};
