#include "Classes/level/skins/BlockBaseAni_Tec.h"

#include "_Lib/LibThen.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

static void play(Node* node, const std::string& animation) {
    if (node) LibThen::playAni(node, animation, 0, false);
}

// Plays an animation on the slot's node. Does nothing for a slot without a node: some levels have more slots
// than the screen has lights.
static void playAt(const std::vector<Node*>& nodes, int slot, const std::string& animation) {
    if (slot >= 0 && slot < static_cast<int>(nodes.size())) play(nodes[slot], animation);
}

// Shows new shapes: they rise from below into their slots. They stay hidden until they rise, because their
// upper parts would already be seen above the tray's edge.
void BlockBaseAni_Tec::onAppearByMove(const std::vector<Node*>& shapes) {
    constexpr Vec2 way(0, 111);
    for (Node* const shape : shapes) {
        if (!shape) continue;
        shape->setPosition(shape->getPosition() - way);
        shape->setVisible(false);
        shape->runAction(Sequence::create({DelayTime::create(1.0f / 3), Show::create(),
                                           EaseBackOut::create(MoveBy::create(0.4f, way)),
                                           CallFunc::create([shape] { shape->setLocalZOrder(1); })}));
    }
}

void BlockBaseAni_Tec::resetShapeGuang() {
    for (Node* const glow : params.glowNodes) play(glow, "xiaoguo_changtai");
}

void BlockBaseAni_Tec::controlGuangShow(int slot, bool show) {
    playAt(params.glowNodes, slot, show ? "xiaoguo_in" : "xiaoguo_out");
}

void BlockBaseAni_Tec::playShapeAppearEfx(int slot) {
    playAt(params.appearNodes, slot, "donghua");
    play(params.appearAllNode, "dongtai");
}

void BlockBaseAni_Tec::onPlayEraseSound() {
    QjCoreAudio::instance()->playEffect("科技BLOCK_消除.mp3");
}

void BlockBaseAni_Tec::onPlayShapeRefreshSound() {
    QjCoreAudio::instance()->playEffect("block3dLevel刷新块音效.mp3");
}

void BlockBaseAni_Tec::onPlayPutUpSound() {
    QjCoreAudio::instance()->playEffect("block3dLevel抬起块音效.mp3");
}

void BlockBaseAni_Tec::onPlayPutDownSound() {
    QjCoreAudio::instance()->playEffect("block3dLevel放置块音效.mp3");
}
