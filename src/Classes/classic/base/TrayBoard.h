#pragma once
// The base of the boards that are played by hand: shapes stand in a tray, follow the finger, and land on the
// board or fly back.
//
// One shape at most is in the hand. It stays there until it has landed or is back in its slot.

#include <memory>
#include <vector>

#include "Classes/classic/base/CBoard.h"
#include "Classes/classic/base/TrayShape.h"
#include "Classes/classic/board/block3dSorb.h"
#include "engine/events/Touch.h"

class TrayBoard : public CBoard {
public:
    // ---- Touches. Only a touch that picked up a shape goes on.
    virtual bool onTouchBegan(engine::Touch* touch);
    virtual void onTouchMoved(engine::Touch* touch);
    virtual void onTouchEnded(engine::Touch* touch);
    virtual void onTouchCancelled(engine::Touch* touch);

    // Whatever covers the board calls this: the shape in the hand flies back, and its touch is over.
    void dropHand();

    bool isDragging() const { return hand.slot != -1; }
    engine::Vec2 getCurPt() const;          // in the tray; (-1, -1) without a shape in the hand
    engine::Vec2 getDragShapeTpos() const;  // the cell that it would land on, or (-1, -1)
    void resetShapePos(engine::Vec2 trayPoint);

    // ---- Where dealt shapes fit.
    struct Placement {
        std::vector<engine::Vec2> cells;  // of the shape's grid
        engine::Vec2 cell;                // where its top left lies
    };
    std::vector<Placement> getPutInfoArr(bool all) const;  // else two at most
    bool isCanPutOfPosArr(const std::vector<engine::Vec2>& cells) const;
    void checkShapesCanPut();         // and lets the shapes look like it
    bool shouldRefreshShape() const;  // every slot is empty

    // ---- Hints.
    void showTipPoses(const Placement& place);
    void clearTipInfo();
    void ctrlTipLayerVisible(bool visible);

    void playTilesOver();  // the board dies

protected:
    struct Hand {
        int slot = -1;
        engine::Vec2 point{-1, -1};  // where the shape is drawn, in the tray; (-1, -1) until it moves
        bool ending = false;         // it was let go of, and lands or flies back
        bool previewing = false;     // its landing is shown on the board
    };

    // ---- What differs from board to board.
    virtual TrayShape* shapeIn(int slot) const = 0;  // null: an empty slot
    virtual int slotCount() const = 0;
    virtual bool mayPickUp(int slot) const = 0;  // a guide wants a certain one; a game may be over
    virtual void onPickedUp(TrayShape* shape, engine::Touch* touch) = 0;
    virtual void showLanding(TrayShape* shape, const block3dSorbInfo& landing) = 0;
    virtual void hideLanding(TrayShape* shape) = 0;
    virtual bool mayLandAt(engine::Vec2 cell) const = 0;
    virtual void placeShape(TrayShape* shape, engine::Vec2 cell) = 0;  // its cells become tiles

    TrayShape* shapeInHand() const { return hand.slot < 0 ? nullptr : shapeIn(hand.slot); }
    std::shared_ptr<block3dSorbInfo> findLanding(const TrayShape* shape, engine::Vec2 trayPoint) const;

    Hand hand;
    engine::Node* tray = nullptr;      // the screen's; the shapes are drawn in it
    engine::Node* tipLayer = nullptr;  // on the board
};
