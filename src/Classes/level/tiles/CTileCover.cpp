#include "Classes/level/tiles/CTileCover.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <cmath>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/tiles/flights.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using namespace engine;
using json11::Json;

CTileCover::CTileCover(CVexaTileLv* tile, int coverType, int hitPoints)
    : _tile(tile), _hp(hitPoints), _coverType(coverType) {}

Json CTileCover::serialize() const {
    return Json::object{{"poses", cellsToJson(_tile->getCells())}, {"value", _coverType}};
}

// ---- The lid.

CTileCoverSolid::CTileCoverSolid(CVexaTileLv* tile) : CTileCover(tile, eEleSolid, 0) {
    _coverNode = qj::sprite::getSpriteU("solid.png");
    if (!_coverNode) return;
    _coverNode->setScale(CTileCoverSolid::getTileScale());
    _coverNode->setPosition(tile->getSplitShdaowOffset(1));
    addChild(_coverNode);
}

// ---- The dome.

namespace {

// The scene's names for the states and animations of the dome. The index is the number of hits that the dome
// still takes.
constexpr std::array states = {"无状态", "一级状态", "二级状态", "三级状态"};
constexpr std::array cracks = {"", "一级消除动画", "二级消除动画", "三级消除动画"};

std::string nameFor(const std::array<const char*, 4>& names, int hitPoints) {
    return hitPoints >= 0 && hitPoints < 4 ? names[hitPoints] : "";
}

constexpr const char* broken = "消除动画播放完成";

// Returns the kind of cover that has the same name as `coverType`, but breaks after this many hits.
int thinnerKind(int coverType, int hitPoints) {
    const std::string_view name = findTileKind(coverType)->name;
    const auto kind = std::ranges::find_if(
        tileKinds(), [&](const TileKind& one) { return one.name == name && one.brings == hitPoints; });
    return kind == tileKinds().end() ? coverType : kind->type;
}

}  // namespace

CTileCoverIce::CTileCoverIce(CVexaTileLv* tile, int coverType, int hitPoints)
    : CTileCover(tile, coverType, hitPoints) {
    assert(findTileKind(coverType));
    _coverNode = flights::addScene("科技关卡版_收集物_玻璃罩.lumora", this);
    if (!_coverNode) return;
    const auto cells = static_cast<float>(tile->getCells().size());
    _coverNode->setScale(_coverNode->getScale() * std::sqrt(cells));  // a large tile needs a larger dome
    CompoZintra::runFunc(_coverNode, "初始化_玻璃罩状态", {}, {{"状态", nameFor(states, hitPoints)}});
    flights::whenNotified(_coverNode, broken, [board = tile->getBoard(), coverType] {
        board->goalAchieved(coverType, 1, false);
    });
}

bool CTileCoverIce::beatWhenErase(int hits) {
    const int before = _hp;
    _hp -= hits;
    const bool isBroken = _hp < 1;
    if (!isBroken) _coverType = thinnerKind(_coverType, _hp);
    if (isBroken && _tile->hasGoalUnfinished(_coverType))
        _tile->getBoard()->goalAchieved(_coverType, 1, true);
    if (isBroken && _coverNode) leaveTile();
    if (_coverNode)
        CompoZintra::runFunc(_coverNode, "玻璃罩消除动画", {}, {{"几级消除", nameFor(cracks, before)}});
    return isBroken;
}

// Hands a broken dome to the effect layer, so that its pieces still fall when another line clears the tile.
void CTileCoverIce::leaveTile() {
    Node* const layer = _tile->getBoard()->getEffectLayer();
    const Vec2 place = flights::placeIn(layer, _coverNode);
    qj::node::changeParentNode(_coverNode, layer);
    _coverNode->setPosition(place);
    flights::whenNotified(_coverNode, broken, [dome = _coverNode] { flights::dismiss(dome); });
}
