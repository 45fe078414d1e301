#include "Classes/level/tiles/CTileBasic.h"

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "Classes/level/tiles/block3dGemDropEffect.h"
#include "Classes/level/tiles/flights.h"
#include "_Lib/LibThen.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/sprite.h"

using namespace engine;

CTileBasic::CTileBasic(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CVexaTileLv(board, cells, type) {
    setSpriteImg(board->getTileImg(getCell(), type, eTileLvNormal));
    if (sprite) sprite->setScale(CTileBasic::getTileScale());
}

bool CTileBasic::canDisappearWhenErase() {
    return getValue() != eEleSolid;
}

void CTileBasic::playDieAni(float seconds) {
    Sprite* const grey = qj::sprite::getSpriteU(_board->getTileImg(getCell(), getValue(), eTileLvGrey));
    if (!grey) return;
    grey->setOpacity(0);
    grey->setScale(getTileScale());
    addChild(grey);
    grey->runAction(FadeTo::create(seconds, 255));
}

void CTileBasic::on2dTileErase() {
    const int color = shownColor(getValue());
    if (hasTecSkin()) {
        blowUp({sprite}, color);
    } else {
        burst({sprite}, color, nullptr);
    }
}

int CTileBasic::shownColor(int own) const {
    return _status == eTileLvCanErase && isNormalTile() ? _initType : own;
}

bool CTileBasic::hasTecSkin() const {
    return dynamic_cast<const blockBaseSkin_Tec*>(&_board->getSkin());
}

// Shows the end of a tile with one effect scene. The scene has animations for the six colours only, so a tile
// without a colour disappears at once.
void CTileBasic::blowUp(const Parts& parts, int color) {
    const auto begin = [this, parts, color] {
        for (Node* const part : parts)
            if (part) part->setVisible(false);
        Node* const effect = isColor(color) ? _board->getSkin().getTeXiaoNode(color) : nullptr;
        if (!effect) return endErase();
        addChild(effect);
        // The pieces fly over the tiles around this one, but not over a new tile in its cell.
        const auto order = [this, below = getLocalZOrder()](float) {
            setLocalZOrder(_board->levelTileAt(getCell()) ? below : below + overTiles);
        };
        order(0);
        schedule(order, "order");
        LibThen(effect, "")
            .then("bomb" + std::to_string(color - eEleColor1 + 1), 0, false)
            .then([this] {
                endErase();
                return 0.0f;
            })
            .exe();
    };
    runAction(Sequence::create({DelayTime::create(_eraseDelay), CallFunc::create(begin)}));
}

// Shows the end of a tile with two effects, whose nodes the level keeps for reuse. Calls `begins` just before
// they start.
void CTileBasic::burst(const Parts& parts, int color, const std::function<void()>& begins) {
    const Vec2 place = flights::placeIn(_effectLayer, this);
    const auto begin = [this, parts, place, color, begins] {
        if (begins) begins();
        for (Node* const part : parts)
            if (part) part->runAction(FadeOut::create(0.26f));
        playBurst(place, color);
    };
    runAction(Sequence::create(DelayTime::create(_eraseDelay), CallFunc::create(begin)));
}

void CTileBasic::playBurst(Vec2 place, int color) {
    // The number of effects that still run. The tile is removed when both have ended.
    const auto running = std::make_shared<int>(2);
    const auto endOne = [tile = RefPtr<CTileBasic>(this), running] {
        if (--*running == 0) tile->endErase();
    };
    const auto run = [&](block3dEffect* effect, const std::shared_ptr<block3dEffectRunParams>& params) {
        if (!effect) return endOne();
        const RefPtr<Node> node = effect->allocOneCoinFromPool();
        params->node = node;
        params->parent = _effectLayer;
        params->position = place;
        params->color = _board->getSkin().getEffectColorWithColor(1, color);
        params->onEnd = [effect, node, endOne] {
            effect->collectOneCoinToPool(node);
            node->removeFromParent();
            endOne();
            return 0.0f;
        };
        effect->onRun(params);
    };
    const auto drop = std::make_shared<block3dGemDropEffectRunParams>();
    drop->delay = 0.1f;
    run(_board->getServices().tileEffect.get(), std::make_shared<block3dEffectRunParams>());
    run(_board->getServices().gemDropEffect.get(), drop);
}
