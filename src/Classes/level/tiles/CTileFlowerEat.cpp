#include "Classes/level/tiles/CTileFlowerEat.h"

#include <cassert>

#include "Classes/level/board/CVexaBoardLv.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

CTileFlowerEat::CTileFlowerEat(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CVexaTileLv(board, cells, type),
      _flowerSpine(spine::SkeletonAnimation::create("flowereating.json", "flowereating.atlas", 0.8f)) {
    // All flowers of a board sway at the same moments, so that the board is still in between: a board that
    // moves is drawn anew sixty times a second.
    _flowerSpine->setAnimation(1, "normal", true);
    _flowerSpine->update(static_cast<float>(board->getAge()));
    play("debut");
    addChild(_flowerSpine);
}

void CTileFlowerEat::play(const std::string& animation) {
    _flowerSpine->setAnimation(0, animation, false);
}

void CTileFlowerEat::showGrown() {
    _flowerSpine->clearTrack(0);
    _flowerSpine->update(0);  // the next picture may be drawn before the next update
}

void CTileFlowerEat::tileShake(Vec2 /*cell*/) {
    QjCoreAudio::instance()->playEffect("sound_die_candy_iceeat.mp3");
    play("tap");
}

void CTileFlowerEat::eatAnim(Vec2 cell) {
    constexpr const char* bites[] = {"up", "right", "down", "left"};
    const eDir dir = _board->getMap().dirBetweenTpos(getCell(), cell);
    if (dir >= eDirUp && dir <= eDirLeft) play(bites[dir]);
    QjCoreAudio::instance()->playEffect("sound_candy_iceeat_eat.mp3");

    // The timer runs on the eaten tile, because the flower may eat again, or be gone, before this meal is
    // over.
    CVexaTileLv* const food = _board->levelTileAt(cell);
    assert(food);
    food->setVisible(false);
    const auto grow = [board = _board, food, cell](float) {
        if (board->levelTileAt(cell) != food) return;  // a line has cleared the food meanwhile
        board->removeTile(food);
        food->removeSelf();
        board->createTile(cell, eEleFlowerEat, false);
        board->saveSoon();
    };
    food->scheduleOnce(grow, 0.3f, "eatANormalBlock");
}

void CTileFlowerEat::on2dTileErase() {
    _board->goalAchieved(eEleFlowerEat, 1, true);
    const auto wither = [this] {
        QjCoreAudio::instance()->playEFSound("sound_die_candy_iceeat.mp3", 100);
        _flowerSpine->setAnimation(0, "goal", false);
    };
    const auto end = [this] {
        _board->goalAchieved(eEleFlowerEat, 1, false);
        endErase();
    };
    runAction(Sequence::create({DelayTime::create(_eraseDelay), CallFunc::create(wither),
                                DelayTime::create(0.7f), CallFunc::create(end)}));
}
