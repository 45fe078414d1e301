#pragma once
// One dealt shape: it stands in its slot until the player drags it onto the board.

#include <functional>
#include <vector>

#include "Classes/classic/board/FullLines.h"
#include "Classes/classic/map/CMapAssisant.h"
#include "engine/actions/Action.h"
#include "engine/base/WeakPtr.h"
#include "engine/drawing/Sprite.h"
#include "ui/core/QCoreLayer.h"

class CVexaBoard;

enum eShapeStatus : int {
    eShapeInSlot = 1,
    eShapeDragged = 2,
};

class CVexaShape : public engine::Node {
public:
    // The pattern record names the shape; see CVexaBoard::getPattern. The glow layer lights up its slot.
    CVexaShape(CVexaBoard* board, const std::vector<int>& pattern, engine::Vec2 slotPosition, float dragScale,
               QCoreLayer* glowLayer, int slot);

    const std::vector<int>& getPattern() const { return pattern; }
    const std::vector<engine::Vec2>& getCells() const { return cells; }  // from the top left of its grid
    int getShapeColor() const { return color; }
    int getSlot() const { return slot; }
    eShapeStatus getStatus() const { return status; }
    engine::Node* getGhost() const { return ghost; }  // shows on the board where it would land; may be null

    void setShapeStatus(eShapeStatus newStatus, bool animated);

    engine::Vec2 getHome() const { return home; }  // its place in the slot
    void takeSlot(int newSlot, engine::Vec2 slotPosition);

    // Coming into the slot. A shape that is picked up meanwhile is at home at once.
    void runEntrance(engine::Action* entrance);
    void finishEntrance();

    // Lifts the shape above the finger, or stops that. It can be moved once it is up.
    void upAniCtrl(bool up, engine::Vec2 touch);
    bool isLifted() const { return lifted; }

    // The light in the slot, which only a shape that fits somewhere has, unless it is forced.
    void ctrlShapeCircleVisible(bool visible, bool force);
    void showCircleLater(float seconds);

    bool isPlaceable() const { return placeable; }  // fits somewhere on the board
    void setPlaceable(bool fits);                   // and looks like it

    // In the hand: cells that would clear a line stand out.
    void updateShapeColorCanPut(const FullLines& lines, engine::Vec2 cell);
    void updateShapeColorNormal();
    void updateTilesCanPut(bool fits);
    void updateColorCustom();  // after a change of colours

    engine::Vec2 getCenterPointOffset() const;  // puts the middle of its cells on the middle of its grid

    engine::Vec2 previewedCell{-1, -1};  // the board's cell that the ghost shows; (-1, -1) for none

private:
    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;

    void createPattern(const std::vector<int>& record);
    void createTiles();
    void createATile(engine::Vec2 cell, int tileColor);
    engine::Sprite* createSmallBlock(engine::Vec2 cell, int tileColor) const;
    engine::Node* createShapeBatchNode(const SpriteVisitor& visitor);
    engine::Node* createTilesShadowBatchNode(const SpriteVisitor& visitor);
    void paint(engine::Sprite* sprite, const std::string& colorName) const;
    std::string circleKey() const;

    CVexaBoard* board;
    std::vector<int> pattern;
    std::vector<engine::Vec2> cells;
    int color = 1;
    int slot = 0;
    engine::Vec2 home;
    eShapeStatus status = eShapeInSlot;

    // Children, one for each cell and in its order.
    std::vector<engine::Sprite*> tiles, ghostSprites, shadowSprites;
    engine::RefPtr<engine::Node> ghost;  // on the board while the shape is dragged
    CMapAssisant map;                    // of the shape's own grid
    float dragScale = 1;

    bool lifted = false;
    engine::RefPtr<engine::Action> liftAction;
    engine::WeakPtr<QCoreLayer> glowLayer;
    bool circleVisible = false;
    bool placeable = true;
};
