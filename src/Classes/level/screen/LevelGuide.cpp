// How the screen of a level guides new players: everything is dark except where the player is to look, and a
// finger shows the move.

#include "Classes/classic/effects/GuideFinger.h"
#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "_Lib/pictures/LibPoly.h"
#include "ui/qj/ccb.h"
#include "ui/qj/node.h"

using namespace engine;

// ---- The steps of the guide.

void CVexaGameLayerLv::onGuideStart() {
    showGuideStep(this, 240);
}

void CVexaGameLayerLv::onNextGuide() {
    if (beGuideOver())
        onGuideFinish();
    else
        onGuideStart();
}

bool CVexaGameLayerLv::beGuideOver() const {
    return !board->isGuiding() || board->getNextShapeOpIdx() == -1;
}

void CVexaGameLayerLv::onGuideFinish() {
    if (!teachLayer) return;
    teachLayer->removeFromParent();
    teachLayer = nullptr;
    spBottom = nullptr;
    if (guideTipNode) guideTipNode->removeFromParent();
}

void CVexaGameLayerLv::controlFingerHide(bool hide) {
    if (!teachLayer) return;
    for (Node* const part : {spFingerDi.get(), spFinger.get()})
        if (part) part->setVisible(!hide);
}

void CVexaGameLayerLv::tmpHideTeachLayer() {
    if (teachLayer) teachLayer->setVisible(false);
}

// ---- What the screen shows in a step.

void CVexaGameLayerLv::showGuideStep(Node* parent, uint8_t darkness) {
    if (beGuideOver()) return;
    if (!teachLayer) {
        teachLayer = qj::ccb::loadFromCCB("teach.lumora", this);
        if (!teachLayer) return;
        spFinger = getMember<Sprite>("spFinger");
        spFingerDi = getMember<Sprite>("spFingerDi");
        if (Node* const plainDark = getMember("lyTechBk")) plainDark->removeFromParent();
        parent->addChild(teachLayer);
    }
    teachLayer->setVisible(true);

    const CVexaShapeLv* const shape = board->getShapes().at(board->getNextShapeOpIdx());
    if (!shape) return;
    const Node* const tiles = board->getGameLayer();
    LibPoly::Rects cells;
    Vec2 sum;
    for (const Vec2 offset : shape->getPosArr()) {
        const Vec2 cell = board->getArmPutPos(board->getNextShapeArmTpos(), offset);
        const Vec2 low = tiles->convertToWorldSpace(board->position(cell, eAnchorBottomLeft));
        const Vec2 high = tiles->convertToWorldSpace(board->position(cell, eAnchorTopRight));
        cells.emplace_back(low.x, low.y, high.x - low.x, high.y - low.y);
        sum += (low + high) * 0.5f;
    }

    // The width and height of the hole in the darkness through which the shape's slot is seen. There is also
    // a hole for each cell that the shape will cover. All holes are made a little larger, so that those of
    // neighbouring cells join.
    constexpr float slotSize = 156;
    const Vec2 slot = qj::node::posAtNode(shape, {0.5f, 0.5f}, true) - Vec2(slotSize / 2, slotSize / 2);
    const int columns = static_cast<int>(board->getMapCfg().mapSz.width);
    LibPoly holes;
    holes.push_back(cells);
    holes.push_back(LibPoly::Rects{{slot.x, slot.y, slotSize, slotSize}});
    holes.expand(columns == 8 ? 5 : columns == 9 ? 2 : columns == 10 ? 1 : 0, ClipperLib::jtRound);

    if (spBottom) spBottom->removeFromParent();
    spBottom = holes.createPolyBlur({0, 0, 0, darkness}, true);
    spBottom->setPosition(parent->getContentSize().width / 2, parent->getContentSize().height / 2);
    spBottom->setName("_spBottom");
    teachLayer->addChild(spBottom, -1, 10);

    const Vec2 target = sum * (1 / static_cast<float>(cells.size()));
    playGuideFinger(spFinger, spFingerDi, qj::node::nodePos2WorldPos(shape), target);
    controlFingerHide(false);
}

// ---- A picture of a finger that follows the player's touch.

void CVexaGameLayerLv::playShouZhiTouchBegin(Touch* touch) {
    if (!fingerLayer) return;
    fingerLayer->setPosition(touch->getLocation());
    fingerLayer->playAnimation("in");
}

void CVexaGameLayerLv::updateShouZhiMoving(Vec2 delta) {
    if (fingerLayer) fingerLayer->setPosition(fingerLayer->getPosition() + delta);
}

void CVexaGameLayerLv::playShouZhiTouchEnd() {
    if (fingerLayer) fingerLayer->playAnimation("out");
}
