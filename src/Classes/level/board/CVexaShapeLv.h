#pragma once

#include <string>
#include <vector>

#include "Classes/board/TrayShape.h"
#include "Classes/level/board/ErasePreview.h"
#include "json11/json11.hpp"

class CVexaBoardLv;
class blockBaseSkin;

using eShapeStatusLv = eShapeStatus;
inline constexpr eShapeStatusLv eShapeLvInSlot = eShapeInSlot, eShapeLvPicked = eShapeDragged;

struct CVexaShapeLvParams {
    CVexaBoardLv* board = nullptr;
    std::vector<int> patternIdxArr;  // which shape it is: {-1, shape id}
    std::vector<int> tileTypeArr;    // an element type for each cell
    engine::Vec2 slotPosition = {};  // the middle of the slot, in the shape layer
    float pickedScale = 1;           // the scale while the player drags the shape
    int slot = 0;
    int mainTileType = 0;
    bool appearEffect = false;  // whether the slot plays an effect when the shape comes
};

// One dealt shape of a level: it stands in its slot until the player drags it onto the board.
//
// In its slot the shape looks like a part of the board: each cell of the shape has the picture and shadow of
// a certain board cell, so that the perspective is right.
class CVexaShapeLv : public TrayShape {
public:
    explicit CVexaShapeLv(const CVexaShapeLvParams& params);

    // ---- What the shape consists of.

    const std::vector<engine::Vec2>& getPosArr() const { return cells; }
    const std::vector<int>& getTypeArr() const { return _tileTypeArr; }  // the element type of each cell
    const std::vector<int>& getPatternIdxArr() const { return _patternIdxArr; }
    int getMainTileType() const { return _mainTileType; }
    virtual int getShapeIdx() const { return slot; }
    virtual void setShapeIdx(int index) { slot = index; }
    json11::Json serialize() const;

    // Turns one cell of the shape, chosen at random, into an element of this type.
    void createARandomElement(int type);
    void change2OtherPattern(const std::vector<int>& patternIdxArr);

    // ---- The shape's place.

    bool hasTileAtDir(engine::Vec2 cell, eDir dir) const;
    engine::Vec2 virtualCell(engine::Vec2 cell) const;
    float getMapWidth(int columns) const { return static_cast<float>(columns) * map.getTileSz().width; }
    float getMapHeight(int rows) const { return static_cast<float>(rows) * map.getTileSz().height; }

    // ---- In the slot and in the hand.

    // Ends the animation with which the shape enters: the shape stands in its slot at once.
    void finishEntrance() override;
    void onBackInSlot() override { updateShapeColorNormal(); }
    void setShapeStatus(eShapeStatusLv status, bool animated) override;
    void ctrlShadowVisible(bool visible);  // shows or hides the preview of the shape on the board

    // ---- Looks.

    float getTileNormalScale(int type) const;  // the scale of a tile while the shape is in its slot
    float getTileSelectScale(int type) const;  // the scale of a tile while the shape is dragged
    void setCanPut(bool fits) override;
    void updateShapeColorNormal() override;
    void updateShapeColorCanPut(const ErasePreview& preview, engine::Vec2 putCell);
    void updateColorCustom();
    void updateTilesShadowImg(const std::string& name);
    bool updateShapeNormalOn_zOrder_tileShdow_splitShadow();

    void playTilesDropAni();
    void dropAndRemoveAni(engine::Sprite* sprite, size_t index);

private:
    void createPattern(const std::vector<int>& patternIdxArr);
    void dealShapePosAdjust();
    void createTiles();
    void createATile(engine::Vec2 cell, int type);
    engine::Sprite* createSmallBlock(engine::Vec2 cell, int type) const;
    engine::Node* createShapeBatchNode();
    void placeElement(size_t i, engine::Vec2 pictureCell, engine::Vec2 offsetCell);
    void showTileShadow(size_t i, const std::string& picture, int z);
    void showShadowBox(size_t i, int z);
    void fall(engine::Sprite* sprite, size_t index);
    void showCircle(bool visible) override;
    std::string getShadowPicture() const override;
    float shadowScale() const;
    blockBaseSkin& skin() const;

    CVexaBoardLv* _board;
    std::vector<int> _patternIdxArr, _tileTypeArr;
    int _mainTileType;
    float _pickedScale;
    Margins _margins{};

    std::vector<engine::Node*> _elements;  // for each tile, the element that lies on it; null: none
    std::vector<CVector> _drops;           // for each tile, its speed when it falls, in points a frame
    engine::Node* _shadowLayer = nullptr;  // holds the shadows, which only some skins have

    float _tileScale = 1;
};
