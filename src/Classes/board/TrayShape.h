#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/map/CMapAssisant.h"
#include "engine/actions/Action.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Node.h"

class TrayBoard;

enum eShapeStatus : int {
    eShapeInSlot = 1,
    eShapeDragged = 2,
};

// The base of the shapes that are dealt for a board. Each shape stands in its slot of the tray until the
// player drags it onto the board.
class TrayShape : public engine::Node {
public:
    ~TrayShape() override;

    // The shape's cells, relative to the top left of its grid.
    const std::vector<engine::Vec2>& getCells() const { return cells; }
    int getSlot() const { return slot; }
    // Returns the position that the shape has in its slot, as a point in the tray's node.
    engine::Vec2 getHome() const { return home; }
    eShapeStatus getStatus() const { return status; }
    virtual void setShapeStatus(eShapeStatus newStatus, bool animated);

    // The picture on the board that shows where the dragged shape would land. May be null.
    engine::Node* getGhost() const { return ghost; }

    // Ends the animation with which a new shape comes in: the shape stands in its slot at once.
    virtual void finishEntrance() = 0;
    virtual void onBackInSlot() {}
    void removeShadow();  // removes the ghost from the screen
    void removeSelf();    // removes the shape and its ghost from the screen

    // With `up`, lifts the shape above the point `touch`; otherwise stops lifting it. The shape follows the
    // finger only once it is up.
    void upAniCtrl(bool up, engine::Vec2 touch);
    bool isLifted() const { return lifted; }

    // Switches the light in the shape's slot on or off. If the shape fits nowhere, the light changes only
    // with `force`.
    void ctrlShapeCircleVisible(bool visible, bool force);
    void showCircleLater(float seconds);

    // Tells the shape whether it fits somewhere on the board, which also changes its look.
    virtual void setCanPut(bool fits) = 0;
    bool getCanPut() const { return canPut; }  // the last value given to setCanPut: whether the shape fits
    virtual void updateShapeColorNormal() = 0;
    void updateTilesShadowScale(float seconds, float scale);  // scales the tiles' shadows within `seconds`

    // Returns the way from the middle of the shape's cells to the middle of its grid.
    engine::Vec2 getCenterPointOffset() const;

    // The board's cell under the shape's top left when the board last showed where the shape would land. (-1,
    // -1): the board does not show that.
    engine::Vec2 previewedCell{-1, -1};

protected:
    TrayShape(TrayBoard* board, MapCfgKernal boardMap, engine::Size grid, int slot);

    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;

    virtual void showCircle(bool visible) = 0;
    virtual std::string getShadowPicture() const = 0;  // the picture that lies below each tile

    // Returns a sprite with this picture. Without such a picture, the sprite shows nothing.
    static engine::Sprite* spriteOf(const std::string& picture);
    // Returns a node of the shape's size that holds the sprites, with its anchor in the middle.
    engine::Node* createNodeOf(const std::vector<engine::Sprite*>& sprites) const;
    // Returns a new node with a shadow for each tile. Calls the visitor for each shadow.
    engine::Node* createTilesShadowBatchNode(const SpriteVisitor& visitor);
    // Brings the shape, its tiles and their shadows to new scales within `seconds`.
    void scaleTo(float seconds, float shapeScale, float tileScale, float shadowScale);

    struct Margins {
        int left, right, top, bottom;
    };
    Margins getMargins() const;  // how many columns and rows are empty at each side of the grid

    std::vector<engine::Vec2> cells;
    CMapAssisant map;  // the geometry of the shape's own grid
    int slot;
    engine::Vec2 home;
    engine::RefPtr<engine::Node> ghost;
    // The sprites of the shape, of its ghost and of its shadow: one for each cell, in the order of `cells`.
    // The lists of the ghost and of the shadow are empty where there is none.
    std::vector<engine::Sprite*> tiles, ghostSprites, shadowSprites;
    bool canPut = true;

private:
    std::string circleKey() const;

    TrayBoard* const trayBoard;
    eShapeStatus status = eShapeInSlot;
    bool lifted = false;
    engine::RefPtr<engine::Action> liftAction;
    bool circleVisible = false;
};
