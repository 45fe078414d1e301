/*
 * Gives a board's entity its picture, its place and its shake. setCell writes the cell together
 * with its whole-number copies, so that the three agree. position asks the board, so
 * setPosAndBoard or setCBoard must have run before moveToInstant.
 */
#include "Classes/board/CEntity.h"

#include "Classes/board/CBoard.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/sprite.h"

using namespace engine;

void CEntity::setSpriteImg(const std::string& name) {
    if (sprite) {
        qj::sprite::setSpriteU(sprite, name);
        return;
    }
    // If no sprite can be made, the pointer stays null and the next call tries again.
    sprite = qj::sprite::getSpriteU(name);
    if (sprite) addChild(sprite);
}

void CEntity::moveToInstant(Vec2 newCell) {
    setCell(newCell);
    setPosition(position(newCell, eAnchorCenter));
}

void CEntity::moveTo(Vec2, int, const std::function<void()>&) {}

void CEntity::shakeAni(float delay, eDir dir, int distance, float scaleAdd) {
    // For each eDir, the way on the screen; y points up.
    static constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {0, 1}, {0, 1}, {0, -1}, {0, -1}};
    const auto way = [distance](eDir to) { return ways[to] * static_cast<float>(distance); };
    const float step = getShakeTime() / 3;
    // The push takes one third of the time and the way back two: with a shake time of 0.3 seconds,
    // 0.1 and 0.2. The scale changes alongside and ends at 1, whatever it was before.
    runAction(Sequence::create(
        DelayTime::create(delay),
        Spawn::create(
            Sequence::create(MoveBy::create(step, way(dir)), MoveBy::create(2 * step, way(gDirOp[dir]))),
            Sequence::create(ScaleTo::create(step, 1 + scaleAdd), ScaleTo::create(2 * step, 1)))));
}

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
