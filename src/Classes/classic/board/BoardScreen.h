#pragma once
// What a classic board needs of the screen around it.

#include <memory>
#include <string>

#include "Classes/board/TrayScreen.h"
#include "engine/base/Handler.h"

namespace engine {
class Node;
}

class BlockShapeSystem;
class LibEffect;
struct sGameInfo;

// The board finds nodes and timelines of the screen's scene file by their names. Operations that a screen
// leaves as they are do nothing.
class BoardScreen : public TrayScreen {
public:
    // ---- The dealing layer. The board is asked for with `shouldRefreshShape` first; the answer goes to
    // CVexaBoard::onDealAnswer of the board that asked.
    virtual BlockShapeSystem* getShapeSystem() = 0;
    virtual void requestShapeRefreshFromStrategy(bool relive) = 0;
    virtual void shapeSystemMsgLevelBegin() = 0;
    virtual int shapeSystemMsgDealPutShape(sGameInfo& info) = 0;  // the placement's score
    virtual bool isUseUniqueTip() const {
        return false;
    }  // a shape with a single place shows it when picked up

    // ---- Score.
    virtual void updateScore() {}  // it has changed
    virtual void playScorePluseAni(bool /*scored*/) {}
    virtual void playEraseTip() {}

    // ---- The end of a game, and its offers.
    virtual void _onStart(bool /*restart*/, const std::string& /*replay*/) {}
    virtual void onRestartLvl() {}
    virtual void prepareOver() {}  // a second before `openOver`
    virtual void openOver() {}
    virtual void reportTodayScore() {}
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
    virtual std::shared_ptr<LibEffect> getFeedbackEffect(int /*number*/) {
        return nullptr;
    }  // HalvoEffect is 1

    // ---- For developers: what a replay's deal began with.
    virtual void showDealState(int /*chaosDegree*/, int /*blankCount*/) {}
};
