#pragma once

#include <cassert>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Classes/board/CBoard.h"
#include "Classes/board/TrayScreen.h"
#include "Classes/board/TrayShape.h"
#include "Classes/board/block3dSorb.h"

// How fast shapes move between their slot, the finger and the board.
struct HandPace {
    float liftTime = 0;   // seconds until a touched shape is above the finger
    float landTime = 0;   // seconds that a shape takes from the finger to the board
    float backSpeed = 1;  // speed of a shape on its way back to the slot, in points a second
};

// The base of the boards that are played by hand: shapes stand in a tray, follow the finger, and land on the
// board or fly back.
//
// At most one shape is in the hand. It stays there until it has landed or is back in its slot. A `trayPoint`
// is a point in the node that holds the shapes. The board has coordinates of its own.
class TrayBoard : public CBoard {
public:
    // Sets up a tray with empty slots. Call this after the board has got its map and its game layer.
    void initTray(TrayScreen* screen, engine::Node* tray, int slots, HandPace pace);
    HandPace getPace() const { return pace; }

    // ---- Touches. onTouchBegan returns whether the touch picked up a shape. The other functions ignore
    // touches that have not picked up a shape.

    virtual bool onTouchBegan(engine::Touch* touch);
    virtual void onTouchMoved(engine::Touch* touch);
    virtual void onTouchEnded(engine::Touch* touch);
    void onTouchCancelled(engine::Touch* touch);
    bool isHeldBy(const engine::Touch* touch) const;  // whether this touch holds a shape now

    // Lets the shape that a finger holds fly back to its slot, and ignores the rest of that touch. Call this
    // when something covers the board.
    void dropHand();

    // ---- The steps in which a shape is dragged out of its slot. Replays and the automatic play call these
    // functions, too.

    virtual void _shapeBeginMove(int slot);
    void _shapeMoving(engine::Vec2 trayPoint);
    void _shapeMoveBack(TrayShape* shape, std::function<void()> done);
    // Lets the held shape land where it is now, or close by. Returns false if the shape does not fit there.
    bool dealPutShape(TrayShape* shape, std::function<void()> done);
    virtual void shapePickedUp();  // called when the touched shape has reached its place above the finger

    bool isDragging() const { return hand.slot != -1; }
    // Returns the position of the shape in the hand, as a point in the tray's node. (-1, -1) if the hand is
    // empty or the finger has not moved the shape.
    engine::Vec2 getCurPt() const;
    // Returns the board's cell under the top left of the held shape. The shape need not fit there. (-1, -1)
    // while the board does not show where the shape would land.
    engine::Vec2 getDragShapeTpos() const;
    // Moves the held shape to a point that getCurPt returned earlier. If the point is (-1, -1), the shape
    // does not move now, but returns to its slot when the finger is lifted.
    void resetShapePos(engine::Vec2 trayPoint);
    // Moves the held shape back to `before`, a point that getCurPt returned earlier, if the finger only
    // slipped as it left the screen. If `before` is (-1, -1), the shape returns to its slot instead. If the
    // finger has moved the shape far, that was no slip, and the shape stays.
    void undoSlip(engine::Vec2 before);
    engine::Vec2 getArmPutPos(engine::Vec2 a, engine::Vec2 b) const { return a + b; }

    // ---- Slots.

    bool shouldRefreshShape() const;  // true when every slot is empty
    void removeAllShapes();
    void removeShapeByIdx(int slot);
    void removeCurShape();  // removes the shape in the hand

    // Returns whether `records` contains `record`. Each record names a shape to deal.
    static bool containsIdxArr(const std::vector<std::vector<int>>& records, const std::vector<int>& record);

    // ---- Where dealt shapes fit.

    struct Placement {
        std::vector<engine::Vec2> cells;  // the shape's cells, relative to the top left of its grid
        engine::Vec2 cell;                // the board's cell under the top left of the shape's grid
        bool operator==(const Placement&) const = default;
    };
    // Returns the places where the tray's shapes fit: all of them, or without `all` only the first two.
    std::vector<Placement> getPutInfoArr(bool all) const;
    bool isCanPutOfPosArr(const std::vector<engine::Vec2>& cells) const;
    // Returns an entry {slot, 1} for each slot whose shape fits somewhere.
    std::map<int, int> getShapesCanPutInfo() const;
    void checkShapesCanPut();  // shows on each shape whether it fits somewhere

    // ---- Hints: the cells where a shape fits light up.

    void showTipPoses(const Placement& place);
    void clearTipInfo();
    void ctrlTipLayerVisible(bool visible);

    // ---- Guide levels.

    int getNextShapeOpIdx() const;  // the slot whose shape the guide wants next; -1: any slot
    // Returns the cell where the guide wants the next shape to land; (0, 0) when the guide names no cell.
    engine::Vec2 getNextShapeArmTpos() const;
    void gotoNextShapeOp() { ++guideSteps.next; }

    virtual void resetBoardTiles2Normal() {}  // gives all tiles their normal look

protected:
    struct Hand {
        int slot = -1;   // the slot of the shape in the hand; -1: the hand is empty
        int touch = -1;  // the id of the touch that holds the shape; -1: no finger holds the shape
        // The finger's last known place on the screen. A drag updates this place only once the shape has been
        // lifted.
        engine::Vec2 finger{0, 0};
        // The shape's position in the tray's node; (-1, -1) until the finger moves it.
        engine::Vec2 point{-1, -1};
        engine::Vec2 start{0, 0};  // the shape's position in the tray's node before the finger moved it
        double time = 0;           // when the finger moved last, as the director's total time in seconds
        // The value of `point` before the frame in which the finger moved last: where the player has last
        // seen the shape.
        engine::Vec2 seen{-1, -1};
        // How quickly the finger had brought the shape there, in points a second.
        float seenSpeed = 0;
        // Whether the shape was let go, and is on its way to the board or its slot.
        bool ending = false;
        bool previewing = false;  // whether the board shows where the shape would land
        // The finger that has moved on while the shape was still being lifted, or null. The lifted shape
        // catches up with this finger.
        engine::WeakPtr<engine::Touch> ahead{};
    };
    struct GuideSteps {
        std::vector<int> slots;
        std::vector<engine::Vec2> cells;
        size_t next = 0;
    };

    // ---- Functions that boards with a tray override.

    // Returns the slot's node. The player picks up the slot's shape by touching this node.
    virtual engine::Node* slotNode(int /*slot*/) const { return nullptr; }
    virtual bool mayPickUp() const { return true; }
    // Returns whether the shape in the hand may land at `cell`. A guide allows only the cell that it shows.
    virtual bool mayLandAt(engine::Vec2 cell) const;
    virtual void onFingerDown(engine::Touch* /*touch*/) {}
    virtual void onFingerUp() {}
    virtual void showLanding(TrayShape* /*shape*/, const block3dSorbInfo& /*landing*/) {}
    virtual void onLetGo(TrayShape* /*shape*/, bool /*lands*/, float /*seconds*/) {}
    // Turns the landed shape into tiles.
    virtual void placeShape(TrayShape* /*shape*/, const block3dSorbInfo& /*landing*/) {}
    virtual bool showsTips() const { return false; }
    virtual std::string getHintImage() const { return {}; }

    TrayShape* shapeInHand() const { return hand.slot < 0 ? nullptr : shapeIn(hand.slot); }
    TrayShape* shapeIn(int slot) const {
        assert(slot >= 0 && slot < std::ssize(shapes));
        return shapes[slot];
    }
    template <class Shape>
    std::vector<Shape*> shapesAs() const {  // the shape of each slot; null for an empty slot
        std::vector<Shape*> all;
        for (const auto& shape : shapes) all.push_back(static_cast<Shape*>(shape.get()));
        return all;
    }

    std::shared_ptr<block3dSorbInfo> findLanding(const TrayShape* shape, engine::Vec2 trayPoint) const;
    void showGhost(TrayShape* shape, const block3dSorbInfo& landing, bool fits);
    void hideLanding();
    // Shows anew where the shape in the hand would land. Call this when tiles have changed.
    void showLandingAnew();

    // Plays an animation at the end of a game. Kind 1: the shapes turn black, one after the other. Kind 2:
    // the tiles turn grey line by line, in the order in which eachTile visits them for `dir` (-1: a random
    // direction). Kind 3: all tiles turn grey at once. Kind 4: the tiles turn grey one by one in a random
    // order, except those with the value `hiddenValue`.
    void playTilesEnd(int kind, int dir, int hiddenValue);

    std::vector<engine::RefPtr<TrayShape>> shapes;  // the shape of each slot; null for an empty slot
    Hand hand;
    GuideSteps guideSteps;
    engine::Node* tray = nullptr;      // the node that holds the shapes; it belongs to the screen
    engine::Node* tipLayer = nullptr;  // the layer on the board that shows the hints

private:
    int touchedSlot(const engine::Touch* touch) const;
    void noteSeenPoint();
    void undoUnseenMove();
    // Whether the finger points at the cells where a guide wants this shape, and the shape fits there.
    bool isFingerOnGuidedCells(const TrayShape* shape) const;

    TrayScreen* trayScreen = nullptr;
    HandPace pace;
};
