// What the screen does at the end of a level: it opens and closes the result page, and leaves the level.

#include "Classes/level/LevelServices.h"
#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "ui/qj/ccb.h"

void CVexaGameLayerLv::openSuccessLayer() {
    _openOverLvlLayer(true);
    board->onLvlFinish();
}

void CVexaGameLayerLv::openFailLayer(bool /*noShapesLeft*/) {
    _openOverLvlLayer(false);
    board->onLvlFailed();
}

void CVexaGameLayerLv::_openOverLvlLayer(bool victory) {
    const char* const file = victory ? "overLayer_victory_dc.lumora" : "overLayer_defeat_dc.lumora";
    overLayer = qj::ccb::safeLoadFromCCB<QCoreLayer*>(file, this);
    isVictory = victory;
    if (!overLayer || (!isCatOrTecLevel && !fromDailyChallenge)) return;

    presentModalViewDirectO(overLayer, true);
    overLayer->setVisible(false);
    const auto comeIn = [this](float) {
        overLayer->setVisible(true);
        playAnimationOther(overLayer, "in", [this] { leaveAfterResult(); });
    };
    overLayer->scheduleOnce(comeIn, 0, "delay");
}

// Leaves the screen after a victory. After a defeat, shows an ad. The player then stays on the screen, unless
// the ad has turned the defeat into a victory.
void CVexaGameLayerLv::leaveAfterResult() {
    if (!isVictory) services->delegate->onAD_blockFail();
    if (!isVictory) return;
    _boardReleaseWhenQuit();
    services->onExitGameLayer();
}

void CVexaGameLayerLv::_closeOverLvlLayer(const Callback& closed) {
    if (!overLayer) return closed();
    playAnimationOther(overLayer, isVictory ? "out_B" : "out", [this, closed] {
        dismissModalViewDirectO(overLayer, closed);
        overLayer = nullptr;
    });
}

void CVexaGameLayerLv::dailyChallengeFinish() {
    _boardReleaseWhenQuit();
    services->onExitGameLayer();
}

void CVexaGameLayerLv::_boardReleaseWhenQuit() {
    if (!board) return;
    board->saveWhenAppTerminate();
    board->removeFromParent();
    board = nullptr;
}
