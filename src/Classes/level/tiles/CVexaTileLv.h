#pragma once
// The base of all tiles of a level. Its value is an element type.

#include <array>
#include <functional>
#include <string>

#include "Classes/level/board/CEntityNN.h"
#include "Classes/level/data/eEleTypeLv.h"

class CTileCover;
class CVexaBoardLv;

enum eTileStatusLv : int {
    eTileLvNormal = 0,
    eTileLvCanErase = 1,  // the shape in the hand would clear it
    eTileLvGrey = 2,      // the level is lost
};

class CVexaTileLv : public CEntityNN {
public:
    // On one cell or more.
    CVexaTileLv(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    // ---- What each kind of tile does in its own way.

    // A line through a tile that does not disappear was cleared. True: the board takes the tile off, whose
    // node goes when the tile says so.
    virtual bool beatWhenErase(float /*delay*/) { return false; }
    virtual bool canDisappearWhenErase() { return false; }
    virtual bool chgStatus(eTileStatusLv newStatus);  // false when it had that status
    virtual float getTileScale();
    virtual void tileShake(engine::Vec2 cell);  // the player touched it there
    virtual void on2dTileErase() {}             // what is seen of the tile's end
    virtual void on3dTileErase() {}

    // Where the tile is in what it does turn by turn, as a stored level keeps it; 0: it does nothing.
    virtual int getPhase() const { return 0; }
    virtual void setPhase(int /*phase*/) {}
    json11::Json serialize() const override;

    // The tile is on its way: no line through it is full.
    virtual bool getLock() const { return _lock; }
    virtual void setLock(bool lock) { _lock = lock; }

    // ---- On the board and off it.
    float addSelf(bool animated);  // seconds until it is there
    void removeSelf();

    // The board has let go of the tile: it shows its end, calls the function and leaves its parent.
    void disappearAni(float delay, const std::function<void()>& done, eDir dir);
    void shakeAni(float delay, eDir dir, int distance, float scaleAdd);

    // ---- Its cover.
    void addCoverTile(int coverType);
    CTileCover* getCoverTile() const { return _coverTile; }
    bool hasCoverTile() const { return _coverTile != nullptr; }
    bool hasNoHPCoverTile() const;
    bool dealCoverBeatWhenErase(int hits);  // needs a cover; true: it is gone

    // ---- Looks.
    void updateTileSplitShadow(eTileStatusLv shown);
    engine::Vec2 getSplitShdaowOffset(float scale) const;

    // Its colour while a line through it would clear: that of the shape in the hand.
    void setInitType(int type) { _initType = type; }
    bool isNormalTile() const;
    bool hasGoalUnfinished(int type) const;
    CVexaBoardLv* getBoard() const { return _board; }
    CVexaBoardLv* getOBoard() const { return _board; }

protected:
    void endErase();  // the tile's end has been seen: calls the function of `disappearAni`, and goes

    std::string _gemName;  // of the collectible that flies off, if it is one
    float _eraseDelay = 0;
    std::function<void()> _eraseCallback;
    int _initType;  // of its effects; stays when the value changes
    CVexaBoardLv* _board;
    bool _lock = false;
    CTileCover* _coverTile = nullptr;      // a child
    engine::Node* _effectLayer = nullptr;  // the board's
    eTileStatusLv _status = eTileLvNormal;
};
