#include "Classes/board/CEntity.h"

#include "Classes/board/CBoard.h"
#include "ui/qj/sprite.h"

using engine::Vec2;

void CEntity::setSpriteImg(const std::string& name) {
    if (sprite) {
        qj::sprite::setSpriteU(sprite, name);
        return;
    }
    sprite = qj::sprite::getSpriteU(name);
    if (sprite) addChild(sprite);
}

void CEntity::moveToInstant(Vec2 newCell) {
    setCell(newCell);
    setPosition(position(newCell, eAnchorCenter));
}

void CEntity::moveTo(Vec2, int, const std::function<void()>&) {}

json11::Json CEntity::serialize() const {
    return json11::Json::object{{"pos", json11::Json::object{{"x", cellX}, {"y", cellY}}},
                                {"value", getValue()}};
}

void CEntity::setPosAndBoard(Vec2 newCell, CBoard* newBoard) {
    setCell(newCell);
    board = newBoard;
}

void CEntity::setCell(Vec2 newCell) {
    cell = newCell;
    cellX = static_cast<int>(newCell.x);
    cellY = static_cast<int>(newCell.y);
}

Vec2 CEntity::position(Vec2 at, eTileAnchor anchor) const {
    return board->position(at, anchor);
}
