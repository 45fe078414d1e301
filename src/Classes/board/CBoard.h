#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/board/CEntity.h"
#include "Classes/board/block3dSorb.h"
#include "Classes/map/CMapAssisant.h"
#include "engine/base/WeakPtr.h"
#include "engine/drawing/SpriteBatchNode.h"

namespace engine {
class Label;
class Touch;
}  // namespace engine

// The base of the tile boards: it knows which entity stands in which cell.
//
// `map` holds a number for each cell: the value of its entity, or the map's default value for an empty cell.
// `isBlankAt` and the functions that let entities slide read only these numbers. To these functions, a cell
// is also empty when its entity has the default value.
class CBoard : public engine::Node {
public:
    ~CBoard() override;

    // ---- Set-up.

    void initWithMapCfg(const MapCfgKernal& config);  // sets up an empty board

    // Sets the node into which the board puts its pictures, labels and tiles. The node belongs to the screen.
    // With `cleanOnDestroy` the board's destructor removes all children of the node.
    void setGameLayer(engine::Node* layer, bool debug, bool cleanOnDestroy);
    engine::Node* getGameLayer() const { return gameLayer; }
    const CMapAssisant& getMap() const { return map; }

    // Scales the game layer so that the map, with the margin around it, fills the width (mode 1) or the
    // height (mode 2) of its container. In any other mode the whole map fits. Returns the scale.
    float autoScaleGameLayer(int mode, float margin);

    // ---- Pictures behind the tiles, and labels above them.

    engine::Node* createBoardBk(const std::string& picture, int degrees, bool nineSlice, float margin);

    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;
    // Puts a sprite with the picture `frame` into each empty cell and calls the visitor for it. The visitor
    // may be null.
    engine::SpriteBatchNode* createBkSprites(const std::string& textureFile, const std::string& frame,
                                             const SpriteVisitor& visitor, int z);

    // Called for each sprite that createBkSpritesCross makes. `index` tells which of the two frames the
    // sprite shows: 0 or 1.
    using CrossVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell, int index)>;
    // Puts a sprite into each empty cell. The two frames are arranged like the two colours of a chess board.
    // Where a frame's name is empty, the cell gets no sprite.
    engine::SpriteBatchNode* createBkSpritesCross(const std::string& textureFile,
                                                  const std::vector<std::string>& frames,
                                                  const CrossVisitor& visitor, int z);

    // Shows a text in the cell. The text moves by `offset` within `seconds` and then disappears.
    void addFlowFntLabel(const std::string& text, const std::string& fontFile, engine::Vec2 cell,
                         const std::function<void(engine::Label*)>& visitor, float seconds,
                         engine::Vec2 offset, int z);

    // ---- Cells and entities. For an empty cell, and for one outside the map, the entity is null.

    engine::Vec2 position(engine::Vec2 cell, eTileAnchor anchor) const;
    int tilesNum() const;  // the number of cells, empty ones included
    CEntity* tileAt(engine::Vec2 cell) const;
    CEntity* tileAtDir(engine::Vec2 cell, eDir dir) const;
    std::pair<engine::Vec2, CEntity*> touchAt(const engine::Touch* touch) const;

    // Writes the entity into the board's table of cells, at `cell`, which must lie on the map. If the x of
    // `cell` is -1, the entity's own cell is used. The entity itself does not move.
    virtual void insertTile(CEntity* entity, engine::Vec2 cell);
    // Removes the entity from the board's table of cells. The entity itself stays on the screen.
    virtual void removeTile(CEntity* entity);
    void moveTileInstant(CEntity* entity, engine::Vec2 cell);
    void moveTile(CEntity* entity, engine::Vec2 cell, int steps, const std::function<void()>& done);
    virtual void changeTileValue(CEntity* entity, int value);
    virtual void removeAllTiles();  // removes all entities from the board and from the screen

    // ---- Functions that visit the cells one by one. They stop when the visitor returns true.

    using TileVisitor = std::function<bool(engine::Vec2 cell, CEntity* entity, int line)>;
    // Visits the cells in the order of CMapAssisant::travelAtDir: by default row by row, from the top left.
    void eachTile(const TileVisitor& visitor, eDir dir = eDirLeft, bool reverse = false, bool zigzag = false,
                  int startIndex = 0, bool firstOnly = false) const;
    void randomEachTile(const std::function<bool(engine::Vec2 cell, CEntity* entity)>& visitor) const;

    // ---- Lists of cells and entities. Unless a list is shuffled, it goes row by row, from the top left.

    struct PosInfo {
        std::vector<engine::Vec2> cells;
        std::vector<engine::Vec2> blankCells;
        std::vector<CEntity*> entities;
        std::vector<engine::Vec2> entityCells;
    };
    PosInfo posInfo() const;
    std::vector<CEntity*> tilesArr(bool shuffle = false,
                                   const std::function<bool(CEntity*)>& leaveOut = nullptr) const;
    std::map<int, std::vector<engine::Vec2>> gidStatInfo(const std::vector<engine::Vec2>& excluded) const;

    // ---- Empty cells.

    bool isBlankAt(engine::Vec2 cell) const;
    std::vector<engine::Vec2> blankPosArr(bool shuffle = false,
                                          const std::vector<engine::Vec2>& excluded = {}) const;
    bool hasBlankPos() const;
    bool beAllBlankPos() const;
    engine::Vec2 randomBlankPos() const;  // a random empty cell; (-1, -1) on a full board

    // ---- Where a shape fits. `cells` are the shape's cells, relative to the top left of the shape's grid.
    // `cell` is the board's cell under this top left.

    bool isShapeCanPutAt(const std::vector<engine::Vec2>& cells, engine::Vec2 cell) const;

    // Calls the visitor for each place where the shape fits, row by row. When the visitor returns true, the
    // search stops and returns true. Empty parts of the shape's grid may lie off the board.
    bool forEachPlace(const std::vector<engine::Vec2>& cells,
                      const std::function<bool(engine::Vec2 cell)>& visitor) const;

    // Returns the board's cell that is nearest to the shape's top left when the shape's middle is at
    // `worldPosition`. If `worldPosition` is (-1, -1), the shape's present position is used.
    ShapePlace getPutTposOfShape(const engine::Node* shape, engine::Vec2 worldPosition) const;

    // ---- Gravity: entities slide over empty cells.

    struct Slide {
        engine::Vec2 farthest;
        // The cell that ended the slide: a taken one, one outside the map, or the cell that was given to
        // findFarthestPosition as `stop`.
        engine::Vec2 next;
        int count = 0;  // number of empty cells that the slide crosses, plus 1
    };
    Slide findFarthestPosition(engine::Vec2 start, eDir dir, engine::Vec2 stop) const;

    struct Fall {
        bool moved = false;
        int maxSteps = 0;
        std::vector<CEntity*> entities;  // the entities that moved; dealHeavy2 leaves this list empty
    };
    Fall dealHeavy(eDir dir);  // lets every entity slide in the direction `dir` as far as it can

    // Slides whole lines of entities towards `slideDir`, as far as the first entity of each line can go. A
    // line begins at the map's edge on the side `lineDir`. A line whose first cell is empty stays. The very
    // first line stays, too, and no other line passes it.
    Fall dealHeavy2(eDir lineDir, int startIndex, bool reverse, eDir slideDir);

    // Puts each entity into a random cell. With `onlyOccupied` the entities only exchange their cells.
    void randomBoard(bool onlyOccupied, bool instant);

protected:
    engine::RefPtr<CEntity>& slotAt(engine::Vec2 cell);  // the entity in this cell, which must lie on the map
    // Shakes the next three entities from `cell` in the direction `dir`, up to the first empty cell.
    void shakeBeyond(engine::Vec2 cell, eDir dir, float delay);

    CMapAssisant map;
    std::vector<eDir> mapDirs;

private:
    // The entities by row, then by column; null for an empty cell.
    std::vector<std::vector<engine::RefPtr<CEntity>>> entities;
    engine::WeakPtr<engine::Node> gameLayer;
    bool cleanLayerOnDestroy = false;
};
