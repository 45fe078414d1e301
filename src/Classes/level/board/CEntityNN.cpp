/*
 * Keeps the cells that an entity covers and moves them as one rigid group. The base class has a
 * single cell, which must equal the first of `cells`, so setPosAndBoard and moveToTposes renew
 * both together.
 */
#include "Classes/level/board/CEntityNN.h"

#include <algorithm>

#include "Classes/level/board/CBoardNN.h"

using engine::Vec2;
using json11::Json;

void CEntityNN::setPosAndBoard(const std::vector<Vec2>& newCells, CBoardNN* newBoard) {
    cells = newCells;
    CEntity::setPosAndBoard(cells.empty() ? Vec2(-1, -1) : cells.front(), newBoard);
}

CBoardNN* CEntityNN::getCBoardNN() const {
    return static_cast<CBoardNN*>(board);
}

void CEntityNN::setCBoardNN(CBoardNN* newBoard) {
    board = newBoard;
}

Vec2 CEntityNN::getDLTpos(const std::vector<Vec2>& cells) {
    constexpr Vec2 none(2147483648.0f, -1);
    // Rows are numbered downwards, so the larger y is the lower one: of (2, 3), (2, 4) and (3, 5),
    // the result is (2, 4).
    const auto isLower = [](Vec2 a, Vec2 b) { return a.x < b.x || (a.x == b.x && a.y > b.y); };
    return cells.empty() ? none : *std::ranges::min_element(cells, isLower);
}

Vec2 CEntityNN::position(const std::vector<Vec2>& at, eTileAnchor anchor) const {
    Vec2 sum;
    for (const Vec2 one : at) sum += position(one, anchor);
    return at.empty() ? sum : sum * (1 / static_cast<float>(at.size()));
}

void CEntityNN::moveToTposes(Vec2 target) {
    if (cells.empty()) return;
    // With the lower left cell (2, 4) and the target (5, 5), each cell moves by (3, 1), so the
    // shape is kept.
    const Vec2 offset = target - getDLTpos(cells);
    for (Vec2& one : cells) one += offset;
    setCell(cells.front());
}

void CEntityNN::moveToInstant(Vec2 target) {
    moveToTposes(target);
    setPosition(position(cells, eAnchorCenter));
}

void CEntityNN::moveTo(Vec2 target, int /*steps*/, const std::function<void()>& /*done*/) {
    moveToTposes(target);
}

Json CEntityNN::serialize() const {
    return Json::object{{"poses", cellsToJson(cells)}, {"value", getValue()}};
}

Json cellsToJson(const std::vector<Vec2>& cells) {
    Json::array list;
    for (const Vec2 cell : cells) list.push_back(Json::object{{"x", cell.x}, {"y", cell.y}});
    return list;
}
