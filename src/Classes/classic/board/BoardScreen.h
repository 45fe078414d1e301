#pragma once

#include <memory>
#include <string>

#include "Classes/board/TrayScreen.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/base/Handler.h"

namespace engine {
class Node;
}

class BlockShapeSystem;
class LibEffect;
struct sGameInfo;

// The functions that a classic board calls on the screen around it. Those that a screen does not override do
// nothing. The board finds nodes and timelines of the screen's scene file by their names.
class BoardScreen : public TrayScreen {
public:
    // ---- The dealing layer.

    virtual BlockShapeSystem* getShapeSystem() = 0;
    // Returns whether the dealing layer deals, in place of the board.
    virtual bool useShapeSystem() const { return g_bCfg.useShapeSystem(); }
    // Asks the dealing layer for new shapes, unless the tray still holds a shape. The answer goes to
    // CVexaBoard::onDealAnswer of the board that asked.
    virtual void requestShapeRefreshFromStrategy(bool relive) = 0;
    virtual void shapeSystemMsgLevelBegin() = 0;
    // Tells the dealing layer of a placement and returns the score for it.
    virtual int shapeSystemMsgDealPutShape(sGameInfo& info) = 0;
    // Returns whether a shape that fits in only one place shows that place when it is picked up.
    virtual bool isUseUniqueTip() const { return false; }

    // ---- Score.

    virtual void updateScore() {}  // called when the score has changed
    virtual void playScorePluseAni(bool /*scored*/) {}
    virtual void playEraseTip() {}

    // ---- The end of a game, and its offers.

    virtual void _onStart(bool /*restart*/, const std::string& /*replay*/) {}
    virtual void onRestartLvl() {}
    virtual void prepareOver() {}  // prepares the game-over page; called a second or more before `openOver`
    virtual void openOver() {}
    virtual void reportTodayScore() {}
    // Returns whether the game has already gone on after its end, and cannot do so again. Videos for new
    // shapes do not count.
    virtual bool isReachReliveADLimit() { return false; }
    virtual void shouldShowBlockRefreshVAd() {}
    virtual void shouldShowBlockRefreshDieVAd() {}
    virtual void disappearVideoAdBtn(engine::Handler<void()> /*callback*/) {}

    // ---- Guide levels, and the finger that shows a move.

    virtual void onGuideFinish() {}
    virtual void playShouZhiAni(const std::string& /*timeline*/) {}
    virtual void moveToNextOpShape() {}

    // ---- Effects.

    virtual void palyShapeAppearEfx(int /*slot*/) {}
    virtual engine::Node* getEffectAnchor(const std::string& /*name*/) { return nullptr; }
    // Returns a feedback effect: 1 stands for HalvoEffect, 2 for HalvoEffect2, and so on. Null when the
    // screen has none.
    virtual std::shared_ptr<LibEffect> getFeedbackEffect(int /*number*/) { return nullptr; }

    // ---- For developers.

    // Called in a replay each time the board checks whether new shapes are due. Tells how badly the shapes
    // fit, and the number of empty cells.
    virtual void showDealState(int /*chaosDegree*/, int /*blankCount*/) {}
};
