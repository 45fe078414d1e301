// What happens in a turn: a shape lands, full lines are cleared, the score grows, and new shapes are dealt or
// the game ends.

#include <algorithm>
#include <cmath>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/RewardType.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/drawing/DrawNode.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/debug.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

constexpr Vec2 nowhere(-1, -1);

}  // namespace

// ---- The shape in the hand.

void CVexaBoard::_shapeBeginMove(int slot) {
    DealerBoard::_shapeBeginMove(slot);
    if (log) log->beginMove(shapeInHand()->getPosition());
}

void CVexaBoard::onTouchMoved(Touch* touch) {
    DealerBoard::onTouchMoved(touch);
    if (log && getCurPt() != nowhere) log->followMove(shapeInHand()->getPosition());
}

bool CVexaBoard::mayPickUp() const {
    return !g_bCfg.autoPlay && touchEnabled && !game.over;
}

bool CVexaBoard::mayLandAt(Vec2 cell) const {
    return !isNormalMode() || DealerBoard::mayLandAt(cell);
}

void CVexaBoard::onFingerDown(Touch* /*touch*/) {
    screen->playShouZhiAni("up-down");
    QjCoreAudio::instance()->playEFSound("put2.mp3", -1);
    if (!screen->isUseUniqueTip()) return;
    if (const auto place = getPutInfo(hand.slot)) {
        g_bCfg.tipShown = 1;
        showTipPoses(*place);
    }
}

void CVexaBoard::onFingerUp() {
    screen->playShouZhiAni("down-up");
    screen->moveToNextOpShape();
}

void CVexaBoard::showLanding(TrayShape* shape, const block3dSorbInfo& landing) {
    if (!landing.found) return hideLanding();
    showGhost(shape, landing, true);
    const FullLines full = getEraseStatic(landing.covered());
    showClearing(full);
    static_cast<CVexaShape*>(shape)->updateShapeColorCanPut(full, landing.cell);
}

void CVexaBoard::showClearing(const FullLines& full) {
    forEachVexaTile([&full](CVexaTile* tile) {
        tile->chgStatus(full.contains(tile->getCell()) ? eTileSelected : eTileNormal);
    });
}

void CVexaBoard::onLetGo(TrayShape* shape, bool lands, float seconds) {
    recordShapeMove(shape, lands);
    if (log) log->addAnimation(seconds);
    if (!lands) return clearTipInfo();
    stopFlashBig();
    if (g_rewardType == eRewardRefresh) screen->disappearVideoAdBtn(nullptr);
    QjCoreAudio::instance()->playEFSound(g_bCfg.sndPut, -1);
}

void CVexaBoard::recordShapeMove(const TrayShape* shape, int result) {
    if (!log || hand.point == nowhere) return;
    const Vec2 cell = findLanding(shape, hand.point)->cell;
    const int held = log->endMove(hand.slot, cell, shape->getPosition(), result != 0);
    if (result == 0) return;
    game.putIntervalTotal += held;
    ++game.putCnt;
}

void CVexaBoard::placeShape(TrayShape* shape, const block3dSorbInfo& landing) {
    const int color = static_cast<CVexaShape*>(shape)->getShapeColor();
    placed = {.cells = landing.covered(),
              .cell = landing.cell,
              .color = color,
              .slot = shape->getSlot(),
              .full = {}};
    float growSeconds = 0;
    for (const Vec2 target : placed.cells) growSeconds = createTile(target, color, true).second;
    placed.full = getEraseStatic(placed.cells);
    showClearing(placed.full);

    addScoreKernal(withDebugFactor(static_cast<int>(placed.cells.size())));
    updateScoreUI();
    checkErases(middleOfClear(), growSeconds);
    screen->tmpHideTeachLayer();
    if (!guide.running) saveWhenAppTerminate();
}

// Returns the middle of the placed cells that complete lines, as a point in the world.
Vec2 CVexaBoard::middleOfClear() const {
    Vec2 sum;
    float count = 0;
    for (const Vec2 cell : placed.cells) {
        if (!placed.full.contains(cell)) continue;
        sum += position(cell, eAnchorCenter);
        ++count;
    }
    return count > 0 ? getGameLayer()->convertToWorldSpace(sum * (1 / count)) : Vec2();
}

// ---- Clearing full lines.

FullLines CVexaBoard::getEraseStatic(const std::vector<Vec2>& filled) const {
    return findFullLines(*this, filled);
}

void CVexaBoard::checkErases(Vec2 worldPoint, float baseDelay) {
    const int lines = static_cast<int>(placed.full.lines.size());
    float endTime = removeLines(placed.full, baseDelay);
    if (lines > 0) endTime += g_bCfg.eraseAniTime;

    countClear(lines);
    // This score counts in guide levels and where the board deals by itself. The dealing layer has its own
    // scores, from `BlockShapeSystem::dealPutShape`.
    int score = withDebugFactor(lines * getPerLineAddScoreByCnt(lines));
    if (!guide.running) {
        useShapeSystem = screen->useShapeSystem();
        if (useShapeSystem) {
            sGameInfo info = getGameInfo();
            info.placedSlot = placed.slot;
            info.putPos = placed.cell;
            info.linesCleared = lines;
            score = withDebugFactor(screen->shapeSystemMsgDealPutShape(info));
            onCheckEraseEndByShapeSystem(endTime);
        } else {
            onCheckEraseEndByNormal(endTime, lines);
        }
    }

    if (_group19.isCurrent) {
        feedback.show(score, worldPoint, placed.full.lines);
    } else if (score > 0) {
        const float arrival = _addScoreFlowLabel(worldPoint, score);
        // Lets the player see the score grow before the next guide level comes.
        if (guide.running && shouldRefreshShape()) endTime = std::max(endTime, arrival + 0.7f);
    }
    onNextGuide(endTime);
}

// Removes the tiles of the full lines: first those of the placed shape, then their neighbours, and so on to
// the ends of the lines. Returns the seconds until the last tile begins to leave: 0 for players of group 19,
// whose tiles leave at once.
float CVexaBoard::removeLines(const FullLines& full, float baseDelay) {
    float last = 0;
    for (const EraseObj& line : full.lines) {
        for (const auto& [cell, step] : line.lineCells) {
            if (_group19.isCurrent) {
                disappearTileNoAniAt(cell);
            } else {
                last = std::max(last, disappearTileAt(cell, step, UNKNOWN_DIR, baseDelay));
            }
            for (const eDir side : {line.sideDirA, line.sideDirB})
                if (side != UNKNOWN_DIR) shakeAni(cell, side, step);
        }
    }
    return last;
}

void CVexaBoard::countClear(int lines) {
    if (lines == 0) {
        game.combo = 0;
        return;
    }
    ++game.combo;
    ++game.eraseCnt[std::min(static_cast<size_t>(lines), game.eraseCnt.size() - 1)];
    const int64_t now = qj::debug::getuSecond();
    if (lastClearTime != 0)
        game.eraseIntervalTotal += static_cast<double>(std::max<int64_t>(now - lastClearTime, 0));
    lastClearTime = now;
    if (!_group19.isCurrent) QjCoreAudio::instance()->playEFSound(g_bCfg.sndErase, -1);
}

// ---- Score.

// Adds points to the score. The game's level rises by one at most, even when the score is enough for more.
// The next points raise the level again.
void CVexaBoard::addScoreKernal(int add) {
    game.score += add;
    if (game.score > game.armScore) {
        game.lastScore = game.armScore;
        ++game.level;
        game.armScore = getLevelScore(game.level + 1);
        createLvlSpecies();
    }
    if (high.score < game.score) {
        high.score = game.score;
        high.level = game.level;
        game.newRecord = true;
    }
}

float CVexaBoard::getLvlUpProgress() const {
    const int64_t gained = game.score - game.lastScore;
    return static_cast<float>(gained * 100 / (game.armScore - game.lastScore));
}

void CVexaBoard::onScoreArrived() {
    if (hasLeft) return;
    updateScoreUI();
    const bool scored = !(isNormalMode() && guide.running);
    screen->playScorePluseAni(scored);
    if (scored && game.newRecord) game.recordPraised = true;
}

void CVexaBoard::pause() {
    DealerBoard::pause();
    for (Node* const points : flyLayer->getChildren()) points->pause();
}

void CVexaBoard::resume() {
    DealerBoard::resume();
    for (Node* const points : flyLayer->getChildren()) points->resume();
}

// Adds points and lets them fly to the screen's score, which shows them when they arrive. Returns the seconds
// until they arrive.
float CVexaBoard::_addScoreFlowLabel(Vec2 worldPoint, int add) {
    screen->playEraseTip();
    addScoreKernal(add);

    Label* const label = Label::createWithBitmapFont(std::to_string(add), "NEW.fnt");
    label->setAnchorPoint({0.5f, 0.5f});
    label->setScale(0);
    flyLayer->addChild(label);

    // The label first moves away from its target, by a tenth of the way. So it starts at some distance from
    // the screen's edges, and does not leave the screen.
    const Vec2 target = qj::node::posAtNode(layer()->getMember("lbCurScore"), {0.5f, 0.5f}, true);
    const float half = label->getContentSize().width / 2;
    const float width = Director::getInstance()->getWindowSize().width;
    const float left = std::lerp(half, target.x, 1 / 11.0f);
    const float right = std::lerp(width - half, target.x, 1 / 11.0f);
    label->setPosition(std::clamp(worldPoint.x, left, std::max(left, right)), worldPoint.y);

    constexpr float growSeconds = 0.6f, speed = 600;  // `speed` is in points a second
    const float seconds = target.distance(worldPoint) / speed;
    const auto arrive = [this, label] {
        label->removeFromParent();
        onScoreArrived();
    };
    label->runAction(Sequence::create(
        {EaseBackOut::create(ScaleTo::create(growSeconds, 0.9f)),
         Spawn::create(ScaleTo::create(seconds, 0.56f), EaseBackIn::create(MoveTo::create(seconds, target))),
         CallFunc::create(arrive)}));
    return growSeconds + seconds;
}

// ---- After a placement: new shapes, or the end of the game.

void CVexaBoard::updateOverFlag() {
    if (!shouldRefreshShape()) game.over = getPutInfoArr(false).empty();
}

void CVexaBoard::checkGameOverLater(float delay, bool countStep) {
    stepIsDue = countStep;
    scheduleOnce([this](float) { checkGameOver(); }, delay, "CVexaBoard::checkGameOver");
}

void CVexaBoard::endIfNoneFits() {
    updateOverFlag();
    checkGameOverLater(0, false);
}

void CVexaBoard::onCheckEraseEndByNormal(float& endTime, int lines) {
    const bool dealt = checkRefreshShapesByNormal(false, {});
    if (dealt && lines == 0) endTime += g_bCfg.eraseAniTime;
    updateOverFlag();
    if (!dealt && !game.over) {
        if (g_rewardType == eRewardWillDieAlways) screen->shouldShowBlockRefreshVAd();
        if (g_rewardType == eRewardWillDie) screen->shouldShowBlockRefreshDieVAd();
    }
    checkGameOverLater(endTime, true);
}

// If the tray is empty, asks for new shapes; when they have come, the board checks whether the game is over.
// If the tray still holds a shape, this check follows after `endTime` seconds.
void CVexaBoard::onCheckEraseEndByShapeSystem(float endTime) {
    clearEndTime = endTime;
    if (checkRefreshShapesByShapeSystem(false)) return;
    updateOverFlag();
    checkGameOverLater(endTime, true);
}

// ---- Effects.

void CVexaBoard::shakeAni(Vec2 cell, eDir dir, int order) {
    if (g_bCfg.shakeNeighbours) shakeBeyond(cell, dir, g_bCfg.tileDisappearStep * static_cast<float>(order));
}

void CVexaBoard::startTishi() {
    if (g_bCfg.hintOn) schedule(&CVexaBoard::autoTishi, static_cast<float>(g_bCfg.hintInterval));
}

void CVexaBoard::autoTishi(float /*seconds*/) {
    if (!game.over) showFlashBig();
}

void CVexaBoard::showFlashBig() {
    flashStencil->clear();
    forEachVexaTile([this](CVexaTile* tile) {
        flashStencil->drawSolidRect(position(tile->getCell(), eAnchorBottomLeft),
                                    position(tile->getCell(), eAnchorTopRight), ColorF::green);
    });
    const Size size = getGameLayer()->getContentSize();
    flashLight->stopAllActions();
    flashLight->setPosition(-100, size.height + 100);
    flashLight->setOpacity(255);
    flashLight->setVisible(true);
    flashLight->runAction(Sequence::create(MoveTo::create(1, {size.width + 100, -100}), Hide::create()));
}

void CVexaBoard::stopFlashBig() {
    if (flashLight->isVisible())
        flashLight->runAction(Sequence::create(FadeOut::create(0.3f), Hide::create()));
}
