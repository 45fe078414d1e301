#pragma once
// The base of the tile boards: which entity stands in which cell.
//
// The map keeps the entity's value for each cell, and its default value for each empty one, so that slides
// and isBlankAt need not ask the entities. An entity whose value is the default one is blank to them.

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
    void initWithMapCfg(const MapCfgKernal& config);  // an empty board

    // The node that pictures, labels and tiles are drawn into. It belongs to the screen; with the last flag
    // the board empties it when it goes.
    void setGameLayer(engine::Node* layer, bool debug, bool cleanOnDestroy);
    engine::Node* getGameLayer() const { return gameLayer; }
    const CMapAssisant& getMap() const { return map; }

    // Scales the game layer so that the map and the margin around it fill the container: its width in mode 1,
    // its height in mode 2, else whichever leaves both inside. Gives the scale.
    float autoScaleGameLayer(int mode, float margin);

    // ---- Pictures behind the tiles, and labels above them.
    engine::Node* createBoardBk(const std::string& picture, int degrees, bool nineSlice, float margin);

    // One for each empty cell.
    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;
    engine::SpriteBatchNode* createBkSprites(const std::string& textureFile, const std::string& frame,
                                             const SpriteVisitor& visitor, int z);

    // Two frames take turns as on a chess board; an empty name leaves its cells free.
    using CrossVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell, int index)>;
    engine::SpriteBatchNode* createBkSpritesCross(const std::string& textureFile,
                                                  const std::vector<std::string>& frames,
                                                  const CrossVisitor& visitor, int z);

    // Floats off by the offset and is gone.
    void addFlowFntLabel(const std::string& text, const std::string& fontFile, engine::Vec2 cell,
                         const std::function<void(engine::Label*)>& visitor, float seconds,
                         engine::Vec2 offset, int z);

    // ---- Cells and entities. A null entity is an empty cell or one outside the map.
    engine::Vec2 position(engine::Vec2 cell, eTileAnchor anchor) const;
    int tilesNum() const;  // cells, with or without an entity
    CEntity* tileAt(engine::Vec2 cell) const;
    CEntity* tileAtDir(engine::Vec2 cell, eDir dir) const;
    std::pair<engine::Vec2, CEntity*> touchAt(const engine::Touch* touch) const;

    // A cell with x = -1 stands for the entity's own. Others must lie on the map. The entity's cell stays.
    virtual void insertTile(CEntity* entity, engine::Vec2 cell);
    virtual void removeTile(CEntity* entity);  // from the table only, and only if it stands there
    void moveTileInstant(CEntity* entity, engine::Vec2 cell);
    void moveTile(CEntity* entity, engine::Vec2 cell, int steps, const std::function<void()>& done);
    virtual void changeTileValue(CEntity* entity, int value);
    virtual void removeAllTiles();  // from the scene as well

    // ---- Walks, as CMapAssisant has them. By default every cell in the order of reading.
    using TileVisitor = std::function<bool(engine::Vec2 cell, CEntity* entity, int line)>;
    void eachTile(const TileVisitor& visitor, eDir dir = eDirLeft, bool reverse = false, bool zigzag = false,
                  int startIndex = 0, bool firstOnly = false) const;
    void randomEachTile(const std::function<bool(engine::Vec2 cell, CEntity* entity)>& visitor) const;

    // ---- Collections, in the order of reading unless they are shuffled.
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

    // ---- Where a shape fits. Its cells count from the top left of its grid.
    bool isShapeCanPutAt(const std::vector<engine::Vec2>& cells, engine::Vec2 cell) const;

    // Row by row. The grid may stand out over every edge of the board. A visitor that answers true ends the
    // search, and gives its answer.
    bool forEachPlace(const std::vector<engine::Vec2>& cells,
                      const std::function<bool(engine::Vec2 cell)>& visitor) const;

    // Of a shape that stands there in the world; (-1, -1) is where it stands now.
    ShapePlace getPutTposOfShape(const engine::Node* shape, engine::Vec2 worldPosition) const;

    // ---- Gravity.
    struct Slide {
        engine::Vec2 farthest;
        engine::Vec2 next;  // the cell that ended the slide
        int count = 0;      // empty cells crossed, and one
    };
    Slide findFarthestPosition(engine::Vec2 start, eDir dir, engine::Vec2 stop) const;

    struct Fall {
        bool moved = false;
        int maxSteps = 0;
        std::vector<CEntity*> entities;  // only dealHeavy fills it
    };
    Fall dealHeavy(eDir dir);  // every entity slides as far as it can

    // Slides whole lines. They run from the edge that faces `lineDir`; the cell at the start of the first one
    // is where the slide ends, and stays.
    Fall dealHeavy2(eDir lineDir, int startIndex, bool reverse, eDir slideDir);

    // Deals the entities out anew over the occupied cells, or over all.
    void randomBoard(bool onlyOccupied, bool instant);

protected:
    engine::RefPtr<CEntity>& slotAt(engine::Vec2 cell);  // on the map

    CMapAssisant map;
    std::vector<eDir> mapDirs;

private:
    std::vector<std::vector<engine::RefPtr<CEntity>>> entities;  // row by row
    engine::WeakPtr<engine::Node> gameLayer;
    bool cleanLayerOnDestroy = false;
};
