/*
 * Runs the pearl box, whose state decides both the resting animation and whether a cleared line
 * has an effect. A hit on an open box starts two separate sequences: the pearl flies in the effect
 * layer and reports to the goal, while the box bursts and ends its own erasing.
 */
#include "Classes/level/tiles/CTileBallBox.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/flights.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

CTileBallBox::CTileBallBox(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type, int state)
    : CVexaTileLv(board, cells, type),
      _boxSpine(spine::SkeletonAnimation::create("pearlbox.json", "pearlbox.atlas", 0.8f)) {
    addChild(_boxSpine);
    // Names the class because a virtual call in a constructor would not reach an override of a
    // derived class anyway.
    CTileBallBox::setPhase(state);
}

void CTileBallBox::setPhase(int state) {
    // Any state other than 2 counts as open, so a stored 0 becomes 1.
    _boxState = state == 2 ? 2 : 1;
    _boxSpine->setAnimation(0, "normal_" + std::to_string(_boxState), false);
}

void CTileBallBox::play(const std::string& animation) {
    _boxSpine->setAnimation(0, animation, false);
    _boxSpine->addAnimation(0, "normal_" + std::to_string(_boxState), false);
}

void CTileBallBox::switchStatus() {
    const bool closes = _boxState == 1;
    // Has to change before `play`, which queues the resting animation of the current state. An
    // open box thus plays normal_1to2 and then rests in normal_2.
    _boxState = closes ? 2 : 1;
    play(closes ? "normal_1to2" : "normal_2to1");
    QjCoreAudio::instance()->playEFSound(
        closes ? "sound_candy_pearlbox_close.mp3" : "sound_candy_pearlbox_open.mp3", 100);
}

void CTileBallBox::tileShake(Vec2 /*cell*/) {
    QjCoreAudio::instance()->playEffect("sound_candy_pearlbox_open.mp3");
    play("tap_" + std::to_string(_boxState));
}

bool CTileBallBox::beatWhenErase(float delay) {
    // A closed box reports that it was not cleared, and keeps its pearl.
    if (_boxState != 1) return false;
    givePearl(delay);
    const auto burst = [this] {
        _board->playEfxAtTpos("efx_die_Candy_24_0_1.lumora", "impact", getCell(), false, nullptr);
        endErase();
    };
    runAction(Sequence::create(DelayTime::create(delay), CallFunc::create(burst)));
    return true;
}

void CTileBallBox::givePearl(float delay) {
    auto* const spine = spine::SkeletonAnimation::create("pearl.json", "pearl.atlas", 0.8f);
    spine->setAnimation(0, "pearlbox_goal", false);
    Node* const pearl = Node::create();
    pearl->setPosition(getPosition());
    pearl->setScale(0.9f);
    pearl->addChild(spine);
    _effectLayer->addChild(pearl);

    // The later callback holds the board and not the box, which may have ended its erasing before
    // the pearl arrives.
    CVexaBoardLv* const board = _board;
    const Vec2 goal = board->getGoalPosition(eEleBallBox, {0, 0});
    QjCoreAudio::instance()->playEFSound("sound_die_candy_doughnut.mp3", 100);
    board->goalAchieved(eEleBallBox, 1, true);
    constexpr float rise = 4.0f / 15;
    // Runs on the pearl, not on the box, so the flight does not depend on the box. The pearl waits
    // for the erase delay plus about 0.27 seconds, and removes itself only after the goal has been
    // told of its arrival.
    pearl->runAction(Sequence::create(
        {DelayTime::create(delay + rise), flights::flyTo(getPosition(), goal),
         CallFunc::create([board] { board->goalAchieved(eEleBallBox, 1, false); }), RemoveSelf::create()}));
}
