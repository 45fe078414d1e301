#pragma once

#include <string>
#include <vector>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "players/Board.h"

// A level screen with nothing but the board, for programs that play.
class GameScreen : public CVexaGameLayerLv {
public:
    // Starts the engine without a phone and returns its only screen. May be called once in a process.
    static GameScreen* show();

    struct Game {
        int shapes = 0;  // how many shapes were placed
        bool won = false;
    };
    // Plays a level until it is won or lost, or until `mostShapes` shapes were placed.
    Game play(const std::string& journey, int level, Temper temper, int mostShapes);

    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override { system().onLevelBegin(board->getGameInfo()); }
    void shapeSystemMsgDealPutShape(sGameInfo& info) override { system().dealPutShape(info); }
    void shapeSystemMsgLevelEnd() override { system().onLevelEnd(); }
    void updateGoalByIdx(int /*goal*/) override {}
    engine::Vec2 getGoalPos2World(int /*goal*/) override { return {320, 1000}; }  // the screen's top
    void updateScore(int add) override { board->goalAchieved(eEleScore, add, false); }
    void playEraseTip(engine::Vec2 /*position*/, int /*lines*/) override {}
    void openSuccessLayer() override {}
    void openFailLayer(bool /*noShapesLeft*/) override {}

private:
    static BlockShapeSystem& system() { return *_block3dLevelDirector()->shapeSystem; }
    void begin(const std::string& journey, int level);
    void run(float seconds) const;
    // Places one shape where a player of this temper would. Returns false when no shape can be placed now.
    bool placeShape(Temper temper);
    void drag(int slot, engine::Vec2 cell);
    Board boardNow() const;
    std::vector<std::vector<engine::Vec2>> shapesNow() const;

    std::vector<engine::Node*> slots;
    bool isDealing = false;
};
