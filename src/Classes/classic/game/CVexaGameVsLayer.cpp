/*
 * Runs a screen on which two boards play at once, each built from its own reading of the same
 * stored text. Starting anew swaps both boards and brings the two score labels up to date. The
 * labels are looked up once in _initUI, which has to run before _onStart because that writes to
 * _lbCurScore unchecked.
 */
#include "Classes/classic/game/CVexaGameVsLayer.h"

#include "Classes/classic/replay/CVexaBoardVSMan.h"
#include "Classes/classic/replay/CVexaBoardVSPlayer.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/files/UserStore.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/label.h"

using namespace engine;

void CVexaGameVsLayer::_initUI() {
    _lbCurScore = getMember<Label>("lbCurScore");
    _lbVsCurScore = getMember<Label>("lbVsCurScore");
    buttonSound = g_bCfg.sndButton;
    currentMusic = "bk.mp3";
}

void CVexaGameVsLayer::_onStart(bool restart, const std::string& /*replay*/) {
    playAnimation("openAni");
    // The members are emptied first, while these locals keep the old boards alive until the
    // function returns.
    const RefPtr<CVexaBoard> previous = std::exchange(_board, nullptr);
    const RefPtr<CVexaBoard> previousVs = std::exchange(_vsBoard, nullptr);
    if (previous) previous->removeFromParent();
    if (previousVs) previousVs->removeFromParent();
    if (restart) QjCoreAudio::instance()->playEFSound(g_bCfg.sndPlay, -1);
    _ctrlMusic(true, "", 0.3f);

    const std::string log = UserStore::getInstance()->getText("recordTest");
    showBoard(_board, new CVexaBoardVSMan(this, readLog(log)));
    showBoard(_vsBoard, new CVexaBoardVSPlayer(this, readLog(log)));

    _lbCurScore->setString(restart ? "0" : std::to_string(_board->getGame().score));
    updateScore();
    _scorePulsePlayed = false;
}

void CVexaGameVsLayer::updateScore() {
    // A missing label or board is skipped, so one side can be updated without the other.
    const auto countTo = [](Label* label, const CVexaBoard* board) {
        if (!label || !board) return;
        qj::label::labelNumPulseAction(label, board->getGame().score, 0.3f, "", "", "", false, 0, nullptr);
    };
    countTo(_lbCurScore, _board.get());
    countTo(_lbVsCurScore, _vsBoard.get());
}
