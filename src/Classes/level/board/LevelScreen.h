#pragma once

#include <memory>
#include <vector>

#include "Classes/board/TrayScreen.h"

namespace engine {
class Touch;
}

class BlockBaseAni;
class CVexaShapeLv;
class blockBaseSkin;
struct LevelServices;
struct sGameInfo;

// The functions by which a board of the level mode informs and asks its screen. A function that a screen does
// not override does nothing.
class LevelScreen : public TrayScreen {
public:
    // ---- The level that is played, and its looks. All this is set before a board is made, and does not
    // change while the board exists.

    bool fromDailyChallenge = false;
    bool isCatOrTecLevel = false;  // the level comes from a category or from a theme
    bool isTecLevel = false;       // the level comes from a theme
    LevelServices* services = nullptr;
    std::shared_ptr<blockBaseSkin> skin;
    std::shared_ptr<BlockBaseAni> themeAni;

    // ---- The dealing layer.

    // Asks the dealing layer for new shapes. Dealt shapes are handed to CVexaBoardLv::refreshShapes. Then the
    // board's onShapeRefreshEndByStrategy is called, even if no shapes were dealt.
    virtual void requestShapeRefreshFromStrategy(bool /*relive*/) {}
    virtual void shapeSystemMsgLevelBegin() {}
    virtual void shapeSystemMsgDealPutShape(sGameInfo& /*info*/) {}
    virtual void shapeSystemMsgLevelEnd() {}

    // ---- Goals and score.

    virtual void updateGoalByIdx(int /*goal*/) {}
    virtual engine::Vec2 getGoalPos2World(int /*goal*/) { return {}; }
    virtual void updateScore(int /*add*/) {}
    virtual void playScorePluseAni(bool /*scored*/) {}
    virtual void playEraseTip(engine::Vec2 /*worldPoint*/, int /*lines*/) {}

    // ---- The end.

    virtual void onGoalsReached() {}  // called when the level is won, though the last item may still fly
    virtual void openSuccessLayer() {}
    virtual void openFailLayer(bool /*noShapesLeft*/) {}

    // ---- Guide levels.

    virtual void onStartByGuide() {}  // called when the guide is over: the level itself begins
    virtual void playShouZhiTouchBegin(engine::Touch* /*touch*/) {}
    virtual void playShouZhiTouchEnd() {}

    // ---- Shapes in their slots.

    virtual void onShapeAppear(const std::vector<CVexaShapeLv*>& /*shapes*/) {}  // null: an empty slot
    virtual void playShapeAppearEfx(int /*slot*/) {}
    virtual void controlGuangShow(int /*slot*/, bool /*show*/) {}
};
