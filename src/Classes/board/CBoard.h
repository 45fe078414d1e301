#pragma once
// The base of the tile boards: it knows which entity stands in which cell.
//
// `map` holds a number for each cell: the value of its entity, or the map's default value for an empty cell.
// Slides and isBlankAt read only these numbers. An entity whose value is the default one counts as blank
// there.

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

class CBoard : public engine::Node {
public:
    ~CBoard() override;

    // ---- Set-up.

    void initWithMapCfg(const MapCfgKernal& config);  // makes the board empty

    // Sets the node that pictures, labels and tiles are drawn into. It belongs to the screen. With
    // `cleanOnDestroy` the board removes all its children when it is destroyed itself.
    void setGameLayer(engine::Node* layer, bool debug, bool cleanOnDestroy);
    engine::Node* getGameLayer() const { return gameLayer; }
    const CMapAssisant& getMap() const { return map; }

    // Scales the game layer so that the map, with the margin around it, fills the width (mode 1) or the
    // height (mode 2) of its container. In any other mode the whole map fits. Returns the scale.
    float autoScaleGameLayer(int mode, float margin);

    // ---- Pictures behind the tiles, and labels above them.

    engine::Node* createBoardBk(const std::string& picture, int degrees, bool nineSlice, float margin);

    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;
    // Puts a sprite with this frame into each empty cell. The visitor may be null.
    engine::SpriteBatchNode* createBkSprites(const std::string& textureFile, const std::string& frame,
                                             const SpriteVisitor& visitor, int z);

    // The index tells which of the two frames the sprite shows: 0 or 1.
    using CrossVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell, int index)>;
    // Puts sprites into the empty cells, with two frames in turn as on a chess board. Where a frame's name is
    // empty, the cell gets no sprite.
    engine::SpriteBatchNode* createBkSpritesCross(const std::string& textureFile,
                                                  const std::vector<std::string>& frames,
                                                  const CrossVisitor& visitor, int z);

    // Shows a text in the cell, which moves by the offset for so many seconds and then disappears.
    void addFlowFntLabel(const std::string& text, const std::string& fontFile, engine::Vec2 cell,
                         const std::function<void(engine::Label*)>& visitor, float seconds,
                         engine::Vec2 offset, int z);

    // ---- Cells and entities. For an empty cell, and for one outside the map, the entity is null.

    engine::Vec2 position(engine::Vec2 cell, eTileAnchor anchor) const;
    int tilesNum() const;  // the number of cells, empty ones included
    CEntity* tileAt(engine::Vec2 cell) const;
    CEntity* tileAtDir(engine::Vec2 cell, eDir dir) const;
    std::pair<engine::Vec2, CEntity*> touchAt(const engine::Touch* touch) const;

    // Writes the entity into the table at this cell, which must lie on the map. x = -1 stands for the
    // entity's own cell. The entity itself does not move.
    virtual void insertTile(CEntity* entity, engine::Vec2 cell);
    // Takes the entity out of the table, but not off the scene.
    virtual void removeTile(CEntity* entity);
    void moveTileInstant(CEntity* entity, engine::Vec2 cell);
    void moveTile(CEntity* entity, engine::Vec2 cell, int steps, const std::function<void()>& done);
    virtual void changeTileValue(CEntity* entity, int value);
    virtual void removeAllTiles();  // takes all entities out of the table and off the scene

    // ---- Walks. A visitor that returns true ends the walk.

    using TileVisitor = std::function<bool(engine::Vec2 cell, CEntity* entity, int line)>;
    // Goes through the cells as CMapAssisant::travelAtDir does: by default row by row, from the top left.
    void eachTile(const TileVisitor& visitor, eDir dir = eDirLeft, bool reverse = false, bool zigzag = false,
                  int startIndex = 0, bool firstOnly = false) const;
    void randomEachTile(const std::function<bool(engine::Vec2 cell, CEntity* entity)>& visitor) const;

    // ---- Collections. They are in the order of reading, row by row, unless they are shuffled.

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
    engine::Vec2 randomBlankPos() const;  // (-1, -1) on a full board

    // ---- Where a shape fits. `cells` are those of the shape, counted from the top left of its grid. `cell`
    // is the board's cell under that top left.

    bool isShapeCanPutAt(const std::vector<engine::Vec2>& cells, engine::Vec2 cell) const;

    // Calls the visitor for each place where the shape fits, row by row. The shape's grid may reach over the
    // board's edges, its cells may not. Returns true as soon as the visitor does, else false at the end.
    bool forEachPlace(const std::vector<engine::Vec2>& cells,
                      const std::function<bool(engine::Vec2 cell)>& visitor) const;

    // Returns the cell nearest to the shape's top left if the middle of the shape were at this point of the
    // world. (-1, -1) stands for the shape's own position.
    ShapePlace getPutTposOfShape(const engine::Node* shape, engine::Vec2 worldPosition) const;

    // ---- Gravity.

    struct Slide {
        engine::Vec2 farthest;
        // The cell that ended the slide: it is taken, outside the map, or the `stop` cell itself.
        engine::Vec2 next;
        int count = 0;  // empty cells crossed, plus 1
    };
    Slide findFarthestPosition(engine::Vec2 start, eDir dir, engine::Vec2 stop) const;

    struct Fall {
        bool moved = false;
        int maxSteps = 0;
        std::vector<CEntity*> entities;  // those that moved; only dealHeavy lists them
    };
    Fall dealHeavy(eDir dir);  // lets every entity slide as far as it can

    // Slides whole lines, each as far as its entity at the edge can go. The lines begin at the edge that
    // faces `lineDir`; one without an entity there stays. The first line stays, too, and the others do not
    // slide past it.
    Fall dealHeavy2(eDir lineDir, int startIndex, bool reverse, eDir slideDir);

    // Puts each entity into a random cell: one of those that were occupied before, or any cell.
    void randomBoard(bool onlyOccupied, bool instant);

protected:
    engine::RefPtr<CEntity>& slotAt(engine::Vec2 cell);  // the cell must lie on the map

    CMapAssisant map;
    std::vector<eDir> mapDirs;

private:
    std::vector<std::vector<engine::RefPtr<CEntity>>> entities;  // by row, then by column
    engine::WeakPtr<engine::Node> gameLayer;
    bool cleanLayerOnDestroy = false;
};
