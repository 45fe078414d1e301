#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeDirector.h"
#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

// Keeps the player's record and the state of the running game for the dealing layer, and analyses the board
// before each deal.
class DataForSolution2 {
public:
    // Makes an object that holds the player's record stored under `statsKey`.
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
    // Notes a placement; call this after every placement. Also stores the player's record if the placement
    // has changed the record, for example by a new best score of the day.
    void dealPutShape(const sGameInfo& info);
    void onLevelEnd();
    void setDealtShapeIds(std::vector<int> ids) { strategyInfo.dealtShapeIds = std::move(ids); }

    int get10ScoreAverage() const;
    int getFront5Score() const { return statInfo.front5LevelTotalScore; }
    // Sets the total score of the player's first five games after the guide levels, and stores the record.
    void setFront5Score(int score);

    void saveData();

    // Computes the chaos degree of the board, finds out whether some shape of the current template can
    // complete three lines at once, and then calls `next`. If the director gets another request before that,
    // `next` is never called.
    void boardAnalysis(std::function<void()> next);

private:
    sGameInfo gameInfo;
    sGameStrategyInfo strategyInfo;
    sStatInfo statInfo;
    std::shared_ptr<BlockShapeDirector> director;
    ShapeTemplateManager* shapeTemplate = nullptr;
    SS::DataDefault store;
};
