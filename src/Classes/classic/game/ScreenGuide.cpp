// Shows the steps of guide levels: the screen is dark except where the player is to look, and a finger shows
// the move.

#include <algorithm>
#include <cmath>

#include "Classes/classic/effects/GuideFinger.h"
#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/base/Clock.h"
#include "engine/drawing/ClippingNode.h"
#include "ui/qj/ccb.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

constexpr ColorF lineColor{0.49f, 0.94f, 0.63f, 1};  // the green of the blocks, lighter

}  // namespace

// ---- Going from one step to the next.

void CVexaGameLayer::onGuideStart() {
    if (g_bCfg.guideOn != 1 || !guidedShape()) return;
    if (!_teachLayer) loadTeachLayer();
    if (!_teachLayer) return;
    _teachLayer->setVisible(true);
    playAnimationOther(_teachLayer, "come");
    cutGuideHoles();
    playGuideLoops();
    controlFingerHide(false);
}

void CVexaGameLayer::onNextGuide() {
    if (hasGuideStep()) return onGuideStart();
    if (_board->getPlayerLevel() != static_cast<int>(g_guideLvls.size())) return _onStart(false, "");
    onGuideFinish();
}

void CVexaGameLayer::onGuideFinish() {
    showBoardButtons(true);  // the player places the guide's last shape freely, and may pause
    if (!_teachLayer) return;
    _teachLayer->removeFromParent();
    _teachLayer = nullptr;
    g_stat->guideInterval = std::floor(Clock::seconds()) - g_stat->installTime;
    g_stat->saveData();
}

bool CVexaGameLayer::isTeaching() const {
    return _board && _board->isNormalMode() && g_bCfg.guideOn == 1 && _teachLayer;
}

void CVexaGameLayer::controlFingerHide(bool hide) {
    if (!isTeaching()) return;
    for (Node* const part : {_spFingerDi.get(), _spFinger.get()})
        if (part) part->setVisible(!hide);
    if (!hide) fadeGuideDark();
}

// Shows the dark layer, or hides it while a shape is in the hand, because it would lie over that shape.
void CVexaGameLayer::fadeGuideDark() {
    if (!isTeaching()) return;
    qj::node::runActionNew(_guideDark, FadeTo::create(0.1f, _board->isDragging() ? 0 : 255));
}

void CVexaGameLayer::tmpHideTeachLayer() {
    if (isTeaching()) _teachLayer->setVisible(false);
}

bool CVexaGameLayer::beGuideOver() const {
    return _playMode != eGameModeNormal || !hasGuideStep();
}

// ---- The picture that shows a step.

// Returns the shape that the guide wants to be placed next, or null.
const CVexaShape* CVexaGameLayer::guidedShape() const {
    const int slot = _board->getNextShapeOpIdx();
    return slot == -1 ? nullptr : _board->getShapes().at(slot);
}

void CVexaGameLayer::loadTeachLayer() {
    _teachLayer = qj::ccb::safeLoadFromCCB<QCoreLayer*>("teach.lumora", this);
    if (!_teachLayer) return;
    _spFinger = getMember("spFinger");
    _spFingerDi = getMember("spFingerDi");
    addChild(_teachLayer);

    _guideStencil = DrawNode::create();
    ClippingNode* const dark = ClippingNode::create(_guideStencil);
    dark->setInverted(true);
    dark->setCascadeOpacityEnabled(true);
    dark->setOpacity(0);  // the dark layer fades in later
    if (const RefPtr<Node> backdrop = getMember("lyTechBk")) {
        backdrop->removeFromParent();
        dark->addChild(backdrop);
    }
    _teachLayer->addChild(dark, -2);
    _guideDark = dark;
    _guideDraw = DrawNode::create();
    _teachLayer->addChild(_guideDraw, -1);
}

// Cuts holes into the dark layer: one for the shape's slot, and one for every cell that the shape goes to. A
// line runs around these cells.
void CVexaGameLayer::cutGuideHoles() {
    const auto cut = [this](const std::vector<Vec2>& corners, float border) {
        _guideStencil->drawPolygon(corners, ColorF::green, border, ColorF::green);
    };
    _guideStencil->clear();
    _guideDraw->clear();
    const CVexaShape* const shape = guidedShape();
    cut(qj::node::contentVerts(getMember("nShape" + std::to_string(shape->getSlot()))), 1);

    std::vector<Vec2> cells;
    for (const Vec2 offset : shape->getCells())
        cells.push_back(_board->getArmPutPos(_board->getNextShapeArmTpos(), offset));
    for (const Vec2 cell : cells) {
        const auto [directions, sides] = _board->getMap().getValidDirsAndBoard(cell);
        std::vector<Vec2> corners;
        for (size_t i = 0; i < sides.size(); ++i) {
            const Vec2 from = _board->getGameLayer()->convertToWorldSpace(sides[i][0]);
            const Vec2 to = _board->getGameLayer()->convertToWorldSpace(sides[i][1]);
            corners.push_back(to);
            const Vec2 beyond = _board->getMap().tposAtTpos(cell, directions.at(i));
            if (std::ranges::find(cells, beyond) == cells.end())
                _guideDraw->drawSegment(from, to, 3, lineColor);
        }
        cut(corners, 0);
    }
}

// Lets the finger show the move again and again, and the line around the target blink in time with it.
void CVexaGameLayer::playGuideLoops() {
    const CVexaShape* const shape = guidedShape();
    Vec2 sum;
    for (const Vec2 offset : shape->getCells())
        sum += _board->position(_board->getArmPutPos(_board->getNextShapeArmTpos(), offset), eAnchorCenter);
    const Vec2 middle = sum * (1 / static_cast<float>(shape->getCells().size()));
    const Vec2 target = _board->getGameLayer()->convertToWorldSpace(middle);
    const Vec2 start = shape->getParent()->convertToWorldSpace(shape->getHome());

    blinkWithGuideFinger(_guideDraw);
    playGuideFinger(_spFinger, _spFingerDi, start, target);
}

// ---- The picture of a finger that points at a shape, for screens that have one.

void CVexaGameLayer::playShouZhiAni(const std::string& timeline) {
    playAnimationOther(_fingerHint, timeline);
}

void CVexaGameLayer::updateShouZhiMoving(Vec2 delta) {
    if (_fingerHint) _fingerHint->setPosition(_fingerHint->getPosition() + delta);
}

void CVexaGameLayer::moveToNextOpShape() {
    if (!_fingerHint) return;
    const int slot = _board->getNextShapeOpIdx();
    if (slot == -1) return _fingerHint->removeFromParent();
    const Vec2 place = qj::node::posAtNode(getMember("nShape" + std::to_string(slot)), {0.5f, 0.5f}, false);
    constexpr float speed = 800;  // points a second
    _fingerHint->runAction(MoveTo::create(_fingerHint->getPosition().distance(place) / speed, place));
}
