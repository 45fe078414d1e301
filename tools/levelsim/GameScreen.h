#pragma once
// A screen with nothing but a level's board, for players by program.

#include <string>
#include <vector>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "tools/players/Board.h"

class GameScreen : public CVexaGameLayerLv {
public:
    // The process has one, and no display.
    static GameScreen* show();

    struct Game {
        int shapes = 0;  // that were placed
        bool won = false;
    };
    // Ends after so many shapes.
    Game play(const std::string& journey, int level, Temper temper, int mostShapes);

    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override { system().onLevelBegin(board->getGameInfo()); }
    void shapeSystemMsgDealPutShape(sGameInfo& info) override { system().dealPutShape(info); }
    void shapeSystemMsgLevelEnd() override { system().onLevelEnd(); }
    void updateGoalByIdx(int /*goal*/) override {}
    engine::Vec2 getGoalPos2World(int /*goal*/) override { return {320, 1000}; }  // at the top
    void updateScore(int add) override { board->goalAchieved(eEleScore, add, false); }
    void playEraseTip(engine::Vec2 /*position*/, int /*lines*/) override {}
    void openSuccessLayer() override {}
    void openFailLayer(bool /*noShapesLeft*/) override {}

private:
    static BlockShapeSystem& system() { return *_block3dLevelDirector()->shapeSystem; }
    void begin(const std::string& journey, int level);
    void run(float seconds) const;
    bool placeShape(Temper temper);  // gives false when there is none to place
    void drag(int slot, engine::Vec2 cell);
    Board boardNow() const;
    std::vector<std::vector<engine::Vec2>> shapesNow() const;

    std::vector<engine::Node*> slots;
    bool isDealing = false;
};
