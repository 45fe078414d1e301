#pragma once

#include <array>
#include <functional>
#include <string>

#include "Classes/level/board/CEntityNN.h"
#include "Classes/level/data/eEleTypeLv.h"

class CTileCover;
class CVexaBoardLv;

enum eTileStatusLv : int {
    eTileLvNormal = 0,
    eTileLvCanErase = 1,  // the shape in the hand would clear the tile
    eTileLvGrey = 2,      // the level is lost
};

// The base of all tiles of a level. Its value is an element type.
class CVexaTileLv : public CEntityNN {
public:
    // Makes a tile of this element type. `cells` lists the cells that it covers, at least one.
    CVexaTileLv(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    // ---- Functions that kinds of tiles override.

    // Called when a line is cleared through a tile whose `canDisappearWhenErase` is false. If the function
    // returns true, the board takes the tile out of its table, and the tile removes its node itself.
    virtual bool beatWhenErase(float /*delay*/) { return false; }
    virtual bool canDisappearWhenErase() { return false; }
    // Changes the tile's look. Returns false when the tile had this status already.
    virtual bool chgStatus(eTileStatusLv newStatus);
    virtual float getTileScale();
    // Called when the player touches the tile in this cell. For a bird's nest also called when a line through
    // the cell is cleared.
    virtual void tileShake(engine::Vec2 cell);
    virtual void on2dTileErase() {}  // called by `disappearAni`: shows the tile's end
    virtual void on3dTileErase() {}

    // The state of a tile that changes from turn to turn, such as the count of a bomb. Stored games keep this
    // number, unless it is 0.
    virtual int getPhase() const { return 0; }
    virtual void setPhase(int /*phase*/) {}
    json11::Json serialize() const override;

    // True while the tile flies to its cell. Until it lands, no line through this cell counts as full.
    virtual bool getLock() const { return _lock; }
    virtual void setLock(bool lock) { _lock = lock; }

    // ---- Coming onto the board, and leaving it.

    float addSelf(bool animated);  // shows the tile; returns the seconds until it has its full size
    void removeSelf();

    // Shows the tile's end after `delay` seconds, then calls `done` and removes the node. Some special tiles
    // disappear without a call of `done`. The caller must take the tile out of the board's table.
    void disappearAni(float delay, const std::function<void()>& done, eDir dir);

    // ---- The tile's cover.

    void addCoverTile(int coverType);
    CTileCover* getCoverTile() const { return _coverTile; }
    bool hasCoverTile() const { return _coverTile != nullptr; }
    bool hasNoHPCoverTile() const;
    // Hits the tile's cover and returns whether the cover is gone. The tile must have a cover.
    bool dealCoverBeatWhenErase(int hits);

    // ---- Looks.

    void updateTileSplitShadow(eTileStatusLv shown);
    engine::Vec2 getSplitShdaowOffset(float scale) const;

    // Sets the colour that the tile takes while the shape in the hand would clear it.
    void setInitType(int type) { _initType = type; }
    bool isNormalTile() const;
    bool hasGoalUnfinished(int type) const;
    CVexaBoardLv* getBoard() const { return _board; }
    CVexaBoardLv* getOBoard() const { return _board; }

protected:
    float getShakeTime() const override;
    // Called when the tile's end has been shown: calls the function given to disappearAni and removes the
    // node.
    void endErase();
    // Removes the node at once, and lets its picture shrink to nothing in its place, below any tile that
    // comes there meanwhile. For tiles that leave without a flight or an effect.
    void shrinkAway();

    // A z-order above those of all tiles that stand on the board. Tiles take it for effects that reach over
    // their neighbours.
    static constexpr int overTiles = 10000;

    std::string _gemName;  // the name that scenes give to the gem on this tile; empty: no gem
    float _eraseDelay = 0;
    std::function<void()> _eraseCallback;
    // The element type whose colour the tile takes while the shape in the hand would clear it. See
    // setInitType.
    int _initType;
    CVexaBoardLv* _board;
    bool _lock = false;
    CTileCover* _coverTile = nullptr;      // the cover over this tile; null: none
    engine::Node* _effectLayer = nullptr;  // the board's node for effects
    eTileStatusLv _status = eTileLvNormal;
};
