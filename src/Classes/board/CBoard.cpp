/*
 * Keeps two records of a tile board in step: a table that holds the entities, and the map's number
 * for each cell. insertTile, removeTile and changeTileValue write them, and the moving functions
 * are built from the first two. The lists of cells and entities are gathered through eachTile,
 * which looks in the table, while shape fitting and slides read the numbers. initWithMapCfg must
 * run before a cell is used, because it sizes the table, and setGameLayer before anything that
 * scales the layer or converts positions through it.
 */
#include "Classes/board/CBoard.h"

#include <algorithm>
#include <cassert>

#include "Classes/map/VecSample.h"
#include "engine/base/Random.h"
#include "engine/base/RefVector.h"
#include "engine/events/Touch.h"
#include "ui/qj/node.h"

using engine::RefPtr;
using engine::Vec2;

CBoard::~CBoard() {
    map.dumplayerInfo();
    if (cleanLayerOnDestroy && gameLayer) gameLayer->removeAllChildren();
}

// ---- Set-up.

void CBoard::initWithMapCfg(const MapCfgKernal& config) {
    map.setUpWithUserMap(config);
    mapDirs = map.getMapDirArr();
    entities.assign(static_cast<size_t>(config.mapSz.height),
                    std::vector<RefPtr<CEntity>>(static_cast<size_t>(config.mapSz.width)));
}

void CBoard::setGameLayer(engine::Node* layer, bool debug, bool cleanOnDestroy) {
    gameLayer = layer;
    cleanLayerOnDestroy = cleanOnDestroy;
    if (!debug) return;
    map.addDebugLayersTo(layer);
    qj::node::debugDrawLayer(layer, engine::ColorF::green, "");
}

float CBoard::autoScaleGameLayer(int mode, float margin) {
    const engine::Size container = map.getContainerSz();
    // The margin lies on both sides and is scaled with the layer. With a container of 600 x 900, a
    // map of 480 x 480 and a margin of 10, the width gives 600 / 500 = 1.2 and the height 900 /
    // 500 = 1.8. Mode 0 takes the smaller one, 1.2.
    const float byWidth = container.width / (map.getMapWidthPx() + 2 * margin);
    const float byHeight = container.height / (map.getMapHeightPx() + 2 * margin);
    const float scale = mode == 1 ? byWidth : mode == 2 ? byHeight : std::min(byWidth, byHeight);
    gameLayer->setScale(scale);
    return scale;
}

// ---- Cells and entities.

RefPtr<CEntity>& CBoard::slotAt(Vec2 cell) {
    assert(map.beValidLoc(cell));
    return entities[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)];
}

Vec2 CBoard::position(Vec2 cell, eTileAnchor anchor) const {
    return map.positionAtAnchor(cell, anchor);
}

int CBoard::tilesNum() const {
    return static_cast<int>(map.getMapSz().width * map.getMapSz().height);
}

CEntity* CBoard::tileAt(Vec2 cell) const {
    if (!map.beValidLoc(cell)) return nullptr;
    return entities[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)];
}

CEntity* CBoard::tileAtDir(Vec2 cell, eDir dir) const {
    return tileAt(map.tposAtTpos(cell, dir));
}

std::pair<Vec2, CEntity*> CBoard::touchAt(const engine::Touch* touch) const {
    const Vec2 cell = map.tposAt(gameLayer->convertTouchToNodeSpace(touch));
    return {cell, tileAt(cell)};
}

void CBoard::insertTile(CEntity* entity, Vec2 cell) {
    if (cell.x == -1) cell = entity->getCell();
    // An entity that stood here before loses its place in the table without a call of removeTile,
    // and it still holds this cell as its own.
    slotAt(cell) = entity;
    map.setTileGidAt(cell, entity->getValue());
}

void CBoard::removeTile(CEntity* entity) {
    const Vec2 cell = entity->getCell();
    // Another entity may have taken this cell already, as can happen in randomBoard. Clearing the
    // cell then would wipe out the newcomer.
    if (tileAt(cell) != entity) return;
    map.setTileGidAt(cell, map.getDefValue());
    slotAt(cell).reset();
}

void CBoard::moveTileInstant(CEntity* entity, Vec2 cell) {
    // removeTile drops the board's reference, which may be the last one. This one keeps the entity
    // alive until insertTile stores it again.
    const RefPtr<CEntity> kept = entity;
    removeTile(entity);
    entity->moveToInstant(cell);
    insertTile(entity, cell);
}

void CBoard::moveTile(CEntity* entity, Vec2 cell, int steps, const std::function<void()>& done) {
    const RefPtr<CEntity> kept = entity;
    // Must come before moveTo: removeTile finds the slot through the entity's old cell, which
    // overrides of moveTo replace.
    removeTile(entity);
    entity->moveTo(cell, steps, done);
    insertTile(entity, cell);
}

void CBoard::changeTileValue(CEntity* entity, int value) {
    entity->setValue(value);
    // Reads the value back instead of using `value`, because overrides of setValue and getValue
    // may arrive at another number.
    map.setTileGidAt(entity->getCell(), entity->getValue());
}

void CBoard::removeAllTiles() {
    eachTile([this](Vec2, CEntity* entity, int) {
        if (const RefPtr<CEntity> kept = entity) {
            removeTile(entity);
            entity->removeFromParent();
        }
        return false;
    });
}

// ---- Visits to all cells, and lists of cells and entities.

void CBoard::eachTile(const TileVisitor& visitor, eDir dir, bool reverse, bool zigzag, int startIndex,
                      bool firstOnly) const {
    map.travelAtDir(
        dir, [&](Vec2 cell, int line) { return visitor(cell, tileAt(cell), line); }, reverse, zigzag,
        startIndex, firstOnly);
}

void CBoard::randomEachTile(const std::function<bool(Vec2, CEntity*)>& visitor) const {
    map.travelRandom([&](Vec2 cell) { return visitor(cell, tileAt(cell)); });
}

CBoard::PosInfo CBoard::posInfo() const {
    PosInfo info;
    eachTile([&info](Vec2 cell, CEntity* entity, int) {
        info.cells.push_back(cell);
        if (entity) {
            info.entities.push_back(entity);
            info.entityCells.push_back(cell);
        } else {
            info.blankCells.push_back(cell);
        }
        return false;
    });
    return info;
}

std::vector<CEntity*> CBoard::tilesArr(bool shuffle, const std::function<bool(CEntity*)>& leaveOut) const {
    std::vector<CEntity*> found = posInfo().entities;
    if (leaveOut) std::erase_if(found, leaveOut);
    if (shuffle) shuffleByTime(found);
    return found;
}

std::map<int, std::vector<Vec2>> CBoard::gidStatInfo(const std::vector<Vec2>& excluded) const {
    std::map<int, std::vector<Vec2>> cellsByValue;
    // Goes by the map's numbers, so empty cells are listed too, under the default value.
    for (const Vec2 cell : posInfo().cells)
        if (std::ranges::find(excluded, cell) == excluded.end())
            cellsByValue[map.tileGidAt(cell)].push_back(cell);
    return cellsByValue;
}

// ---- Empty cells.

bool CBoard::isBlankAt(Vec2 cell) const {
    return map.tileGidAt(cell) == map.getDefValue();
}

std::vector<Vec2> CBoard::blankPosArr(bool shuffle, const std::vector<Vec2>& excluded) const {
    // Empty here means that the table has no entity. A cell whose entity has the map's default
    // value is left out, although isBlankAt returns true for it.
    std::vector<Vec2> cells = posInfo().blankCells;
    std::erase_if(cells, [&](Vec2 cell) { return std::ranges::find(excluded, cell) != excluded.end(); });
    if (shuffle) shuffleByTime(cells);
    return cells;
}

bool CBoard::hasBlankPos() const {
    return !blankPosArr().empty();
}

bool CBoard::beAllBlankPos() const {
    return static_cast<int>(blankPosArr().size()) == tilesNum();
}

Vec2 CBoard::randomBlankPos() const {
    const std::vector<Vec2> cells = blankPosArr();
    return cells.empty() ? Vec2(-1, -1) : engine::Random::oneOf(cells);
}

// ---- Where a shape fits.

bool CBoard::isShapeCanPutAt(const std::vector<Vec2>& cells, Vec2 cell) const {
    return std::ranges::all_of(
        cells, [&](Vec2 offset) { return map.beValidLoc(cell + offset) && isBlankAt(cell + offset); });
}

bool CBoard::forEachPlace(const std::vector<Vec2>& cells, const std::function<bool(Vec2)>& visitor) const {
    const engine::Size size = map.getMapSz();
    // The first place to try: the shape's last column lies on the board's first column, and its last row on
    // the board's first row.
    float left = 0, top = 0;
    for (const Vec2 cell : cells) {
        // For the cells (1, 0) and (2, 0) `left` becomes -2. At x = -2 the first cell is off the
        // board, but at x = -1 the two lie on columns 0 and 1, a place that a start at 0 would
        // miss.
        left = std::min(left, -cell.x);
        top = std::min(top, -cell.y);
    }
    for (float y = top; y < size.height; ++y)
        for (float x = left; x < size.width; ++x)
            if (isShapeCanPutAt(cells, {x, y}) && visitor({x, y})) return true;
    return false;
}

ShapePlace CBoard::getPutTposOfShape(const engine::Node* shape, Vec2 worldPosition) const {
    const engine::Size size = shape->getContentSize(), tile = map.getTileSz();
    // Leads from the shape's middle to the middle of its top left tile, with y pointing up. For
    // tiles of 60 x 60 and a shape of 120 x 180 it is (30 - 60, 90 - 30) = (-30, 60).
    const Vec2 toCorner(tile.width / 2 - size.width / 2, size.height / 2 - tile.height / 2);
    const Vec2 asked = worldPosition == Vec2(-1, -1) ? shape->getPosition() : worldPosition;
    const Vec2 corner = gameLayer->convertToNodeSpace(asked) + toCorner;
    const Vec2 cell = map.tposAt(corner);
    const Vec2 centre = position(cell, eAnchorCenter);
    // The last two values are the shift that snaps the shape to the cell, and the point where its
    // middle then lies, both in the game layer's coordinates.
    return {worldPosition, corner, cell, centre - corner, centre - toCorner};
}

// ---- Gravity: entities slide over empty cells.

CBoard::Slide CBoard::findFarthestPosition(Vec2 start, eDir dir, Vec2 stop) const {
    Vec2 current = start;
    // Counts from 1, so a slide over two empty cells returns 3, and callers take count - 1 as the
    // number of steps. `start` is not tested for being empty, since the sliding entity stands
    // there.
    for (int count = 1;; ++count) {
        if (current == stop) return {current, current, count};
        const Vec2 next = map.tposAtTpos(current, dir);
        if (!map.beValidLoc(next) || !isBlankAt(next)) return {current, next, count};
        current = next;
    }
}

CBoard::Fall CBoard::dealHeavy(eDir dir) {
    Fall fall;
    // In each line the entity that is furthest ahead slides first, so that the others stop behind it.
    eachTile(
        [&](Vec2 cell, CEntity* entity, int) {
            if (!entity) return false;
            const Slide slide = findFarthestPosition(cell, dir, {-1, -1});
            if (slide.farthest == cell) return false;
            moveTile(entity, slide.farthest, slide.count - 1, nullptr);
            fall.moved = true;
            fall.maxSteps = std::max(fall.maxSteps, slide.count - 1);
            fall.entities.push_back(entity);
            return false;
        },
        dir);
    return fall;
}

CBoard::Fall CBoard::dealHeavy2(eDir lineDir, int startIndex, bool reverse, eDir slideDir) {
    Fall fall;
    Vec2 origin(-1, -1);
    const auto slideLine = [&](Vec2 start, CEntity* entity, int) {
        // The first cell visited, with or without an entity, becomes the barrier for the other
        // lines: it is passed as `stop` to their slides.
        if (origin.x == -1) origin = start;
        if (!entity || start == origin) return false;
        const Slide slide = findFarthestPosition(start, slideDir, origin);
        if (slide.farthest == start) return false;
        const int steps = slide.count - 1;
        moveTile(entity, slide.farthest, steps, nullptr);
        // Walks along the line, away from the map's edge. The followers take as many steps as the
        // first entity, with no slide search of their own.
        for (Vec2 cell = map.tposAtTpos(start, gDirOp[lineDir]); map.beValidLoc(cell);
             cell = map.tposAtTpos(cell, gDirOp[lineDir])) {
            Vec2 target = cell;
            for (int i = 0; i < steps; ++i) target = map.tposAtTpos(target, slideDir);
            // On a slanted line the target can lie outside the map. The entity then stays where it is.
            CEntity* const follower = tileAt(cell);
            if (follower && map.beValidLoc(target)) moveTile(follower, target, steps, nullptr);
        }
        fall.moved = true;
        fall.maxSteps = std::max(fall.maxSteps, steps);
        return false;
    };
    eachTile(slideLine, lineDir, reverse, false, startIndex, true);
    return fall;
}

void CBoard::randomBoard(bool onlyOccupied, bool instant) {
    const PosInfo info = posInfo();
    // Keeps all entities alive. The board lets go of an entity when another one takes its cell, even if the
    // entity itself has not moved yet.
    const engine::RefVector<CEntity*> all(info.entities);
    const std::vector<Vec2> targets =
        VecSample(onlyOccupied ? info.entityCells : info.cells, static_cast<int>(all.size()));
    // Example of a swap: A goes from (0, 0) to (1, 0) and replaces B in the table. On B's turn
    // removeTile finds A in B's old cell and leaves it there, and B goes into (0, 0).
    for (size_t i = 0; i < all.size(); ++i) {
        if (instant)
            moveTileInstant(all[i], targets[i]);
        else
            moveTile(all[i], targets[i], 1, nullptr);
    }
    map.dumplayerInfo();
}

void CBoard::shakeBeyond(Vec2 cell, eDir dir, float delay) {
    struct Push {
        int distance;
        float scaleAdd;
    };
    // The push fades with the distance, and only the nearest entity also grows, by a tenth.
    for (const Push push : {Push{8, 0.1f}, Push{4, 0}, Push{2, 0}}) {
        cell = map.tposAtTpos(cell, dir);
        CEntity* const entity = tileAt(cell);
        if (!entity) return;
        entity->shakeAni(delay, dir, push.distance, push.scaleAdd);
    }
}
