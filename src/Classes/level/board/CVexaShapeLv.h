#pragma once
// One dealt shape of a level: it stands in its slot until the player drags it onto the board.
//
// In its slot it is drawn as if the board went on below its last row, so that pictures and shadows in
// perspective fit where it stands: each cell has a virtual cell of the board.

#include <string>
#include <vector>

#include "Classes/classic/map/CMapAssisant.h"
#include "Classes/level/board/ErasePreview.h"
#include "engine/actions/Action.h"
#include "engine/drawing/Sprite.h"
#include "json11/json11.hpp"

class CVexaBoardLv;
class blockBaseSkin;

enum eShapeStatusLv : int {
    eShapeLvInSlot = 1,
    eShapeLvPicked = 2,
};

struct CVexaShapeLvParams {
    CVexaBoardLv* board = nullptr;
    std::vector<int> patternIdxArr;  // {-1, shape id}
    std::vector<int> tileTypeArr;    // an element type for each cell
    engine::Vec2 slotPosition = {};  // among the shapes
    float pickedScale = 1;
    int slot = 0;
    int mainTileType = 0;
    bool appearEffect = false;  // its slot shows that it comes
};

class CVexaShapeLv : public engine::Node {
public:
    explicit CVexaShapeLv(const CVexaShapeLvParams& params);
    ~CVexaShapeLv() override;

    // ---- What it is.
    const std::vector<engine::Vec2>& getPosArr() const { return _cells; }  // from the top left of its grid
    const std::vector<int>& getTypeArr() const { return _tileTypeArr; }    // in the same order
    const std::vector<int>& getPatternIdxArr() const { return _patternIdxArr; }
    int getMainTileType() const { return _mainTileType; }
    virtual int getShapeIdx() const { return _slot; }
    json11::Json serialize() const;

    // One of its cells, by chance, becomes such an element.
    void createARandomElement(int type);
    void change2OtherPattern(const std::vector<int>& patternIdxArr);

    // ---- Its place.
    engine::Vec2 getSlotPosition() const { return _slotPosition; }
    engine::Vec2 getCenterPointOffset();  // puts the middle of its cells on the middle of its grid
    bool hasTileAtDir(engine::Vec2 cell, eDir dir) const;
    engine::Vec2 virtualCell(engine::Vec2 cell) const;

    // ---- In the slot and in the hand.
    eShapeStatusLv getStatus() const { return _status; }
    void finishEntrance();  // that its theme let it come in with
    void setShapeStatus(eShapeStatusLv status, bool animated);
    void upAniCtrl(bool up, engine::Vec2 touch);  // lifts it above the finger, or stops that
    bool isLiftEnded() const { return _liftEnded; }
    void removeSelf();

    // The shadow on the board shows where it would land.
    engine::Node* getShadow() const { return _shadow; }
    void ctrlShadowVisible(bool visible);
    void removeShadow();

    // ---- Looks.
    void setCanPut(bool canPut);                            // it fits somewhere on the board
    void ctrlShapeCircleVisible(bool visible, bool force);  // the light in its slot
    void showCircleLater(float seconds);
    void updateShapeColorNormal();
    void updateShapeColorCanPut(const ErasePreview& preview, engine::Vec2 putCell);
    void updateColorCustom();
    void updateTilesShadowImg(const std::string& name);
    void updateTilesShadowScale(float seconds, float scale);
    bool updateShapeNormalOn_zOrder_tileShdow_splitShadow();

    void playTilesDropAni();
    void dropAndRemoveAni(engine::Sprite* sprite, size_t index);

    engine::Vec2 previewedCell{-1, -1};  // that the board last showed it at; (-1, -1) for none

private:
    void createPattern(const std::vector<int>& patternIdxArr);
    void dealShapePosAdjust();
    void createTiles();
    void createATile(engine::Vec2 cell, int type);
    engine::Sprite* createSmallBlock(engine::Vec2 cell, int type) const;
    engine::Node* createShapeBatchNode();
    engine::Node* createTilesShadowBatchNode();
    void placeElement(size_t i, engine::Vec2 pictureCell, engine::Vec2 offsetCell);
    void showTileShadow(size_t i, const std::string& picture, int z);
    void showShadowBox(size_t i, int z);
    void fall(engine::Sprite* sprite, size_t index);
    std::string circleKey() const;
    float shadowScale() const;
    blockBaseSkin& skin() const;

    CVexaBoardLv* _board;
    std::vector<int> _patternIdxArr, _tileTypeArr;
    int _mainTileType;
    int _slot;
    engine::Vec2 _slotPosition;
    float _pickedScale;

    CMapAssisant _map;  // of the shape's own grid
    std::vector<engine::Vec2> _cells;
    int _left = 0, _right = 0, _bottom = 0;  // empty columns and rows of the grid

    // One for each cell, and in its order. The shadows lie below the tiles, where the skin has them.
    std::vector<engine::Sprite*> _tiles;
    std::vector<engine::Node*> _elements;  // on the tiles; null for none
    engine::Node* _shadowLayer = nullptr;
    std::vector<engine::Sprite*> _tileShadows;
    engine::RefPtr<engine::Node> _shadow;  // on the board while the shape is dragged
    std::vector<engine::Node*> _shadowBoxes;
    std::vector<CVector> _drops;  // speeds of falling tiles, in points a frame

    eShapeStatusLv _status = eShapeLvInSlot;
    float _tileScale = 1;
    bool _canPut = true;
    bool _circleVisible = false;
    bool _liftEnded = false;
    engine::RefPtr<engine::Action> _liftAction;
};
