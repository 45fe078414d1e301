#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Classes/map/MapTypes.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Sprite.h"
#include "ui/qj/other.h"
#include "ui/qj/sprite.h"

// How an element looks: as a scene with visual logic, or as a picture.
struct blockBaseSkinParams {
    int type = 0;
    std::string sceneFile;
    std::string kindName;  // the element's name in the scene's visual logic
    std::string image;
};

struct blockBaseSkinColor {
    int effectColor = 0;  // number of the colour that the tile's effects have
    std::string yinfuImage;
    float shadowScaleNormal = 0;
    float shadowScaleSelect = 0;
};

// Whether the player holds a shape, and whether this shape is over the board. The picture of the shape's
// shadow depends on that.
enum blockBaseSkinTouchStatus : int {
    eTouchOverBoard = 0,
    eTouchPicked = 1,
    eTouchNone = 2,
};

// The picture book of a level: which picture, scale, shadow or effect belongs to an element.
//
// Names are those of sprite frames or image files. A status is one of the names Normal, CanErase, Select and
// Grey. For an unknown element, the picture's name is empty and numbers are 0.
class blockBaseSkin {
public:
    // How elements look, by element type and colour.
    using ColorTable = std::map<int, std::map<int, blockBaseSkinColor>>;
    using NeighbourTest = std::function<bool(engine::Vec2 cell, eDir dir)>;

    static const std::string Normal, CanErase, Select, Grey;

    virtual ~blockBaseSkin() = default;

    // ---- Functions that themes override.

    virtual float getYinfuScaleOnShape(int /*type*/) { return 0; }
    virtual engine::Node* getGoalNode(const std::string& /*goalName*/) { return nullptr; }
    virtual engine::Node* getTeXiaoNode(int /*color*/) { return nullptr; }
    virtual engine::Node* getTileZintra(engine::Vec2 /*cell*/, const std::string& /*status*/, int /*type*/) {
        return nullptr;
    }
    virtual bool hasBlackShadow() { return true; }
    // Returns the seconds between the disappearance of one tile of a cleared line and that of the next tile.
    virtual float getPerTileDisapperDeltaTime() { return 0; }
    virtual float getShapeNormalScale() { return 0; }
    virtual float getTileScaleForBoard(int /*type*/) { return 0; }
    virtual float getTileScaleForShape(int /*type*/) { return 0; }
    virtual float getTileScaleForShapeSelect(int /*type*/) { return 0; }
    virtual float getYinfuScale(int /*type*/) { return 0; }
    virtual std::string getBkImage() { return {}; }
    virtual std::string getHintImage() { return {}; }
    virtual std::string getShadowImage() { return {}; }
    virtual std::string getTileBkImage() { return {}; }
    virtual std::string getTileShadowImage(blockBaseSkinTouchStatus /*status*/, engine::Vec2 /*cell*/) {
        return {};
    }
    virtual float getTileShadowScale(engine::Vec2 /*cell*/, const std::string& /*status*/, int /*type*/,
                                     int /*color*/) {
        return 0;
    }
    virtual void init() {}
    virtual void setSkin(const std::string& /*name*/) {}
    virtual void setTileStatus(engine::Node* /*node*/, engine::Vec2 /*cell*/, const std::string& /*status*/,
                               int /*type*/) {}
    virtual std::string getImage(engine::Vec2 /*cell*/, const std::string& /*status*/, int /*type*/,
                                 int /*color*/, ColorTable& /*colors*/) {
        return {};
    }

    // ---- Pictures.

    bool is3D() const { return _is3D; }  // whether levels are drawn in perspective
    std::string getBoardTileImageWithColor(engine::Vec2 cell, const std::string& status, int type, int color);
    std::string getYinfuImage(engine::Vec2 cell, const std::string& status, int type, int color);
    std::string getShapeImageWithColor(engine::Vec2 cell, int type, int color);
    std::string getHintImageWithColor(engine::Vec2 cell, int type, int color);
    int getEffectColorWithColor(int type, int color);
    void setYinfuImage(const std::string& image, int type, int color);

    float getHintScale() const { return _is3D ? 1.0f : 0.5f; }
    float getTileShadowImageScale() const { return _is3D ? 2.0f : 0.5f; }
    bool hasShapeProjectionOnBoard() const { return true; }
    float getTileScaleForShapeProjectionOnBoard() const { return _is3D ? 1.0f : 0.5f; }

    // ---- Geometry. The window is the part of a board that can be drawn in perspective: 8 columns and 12
    // rows. Its first row has the number -2.

    // Sets the board's columns and rows. Call this before all other functions.
    void setBoardSize(engine::Size size) { _boardSize = size; }
    static engine::Vec2 getPosInBoardRge(engine::Vec2 cell, engine::Size size);
    engine::Vec2 bigMpTpos2Mp88(engine::Vec2 cell) const;  // where the perspective window shows the cell
    static constexpr auto& indexFromLoc = qj::other::indexFromLoc;
    // Returns the number of the cell's picture: 1 to 64, on boards of more than 8 rows also lower and higher
    // numbers.
    int getBoardTileValue(engine::Vec2 cell) const;
    engine::Vec2 getSplitShdaowOffset(engine::Vec2 windowCell, float scale) const;
    engine::Vec2 getSplitShdaowOffsetByAnyMap(engine::Vec2 cell, float scale) const;
    engine::Vec2 getPosByOffset(engine::Vec2 position, engine::Vec2 cell) const;

    // ---- Sprites and their shadows.

    static constexpr auto& hex2c3b = qj::other::hex2c3b;
    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    static constexpr auto& setSpriteU = qj::sprite::setSpriteU;
    engine::GLProgramState* getSplitShadowProgram(int index) const;
    void dealTileSplitShadow(engine::Sprite* sprite, const std::string& tileFrame, engine::Vec2 windowCell,
                             const std::string& maskFrame, bool flipX, bool flipY, int shade) const;
    void updateSplitShadow(engine::Sprite* sprite, const std::string& tileFrame, engine::Vec2 cell,
                           const NeighbourTest& hasNeighbour, const std::string& status) const;
    void updateSplitShadow(engine::Sprite* sprite, const std::string& tileFrame, engine::Vec2 windowCell,
                           const NeighbourTest& hasNeighbour, int shade) const;
    void updateTileShadow(engine::Sprite* sprite, engine::Vec2 cell,
                          const std::function<bool(eDir dir)>& hasNeighbour);

protected:
    std::string getTileShadowName(engine::Vec2 cell, const std::function<bool(eDir dir)>& hasNeighbour) const;

    // The results of getYinfuScale and getYinfuScaleOnShape; below 0: not chosen yet.
    float _yinfuScale = -1, _yinfuScaleOnShape = -1;
    std::string _skinName;
    bool _is3D = false;
    engine::Size _boardSize;  // columns and rows
    std::map<int, std::string> _eleImages;
    std::map<int, blockBaseSkinParams> _eleParams;
    ColorTable _colorTable;
};
