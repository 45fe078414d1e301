#pragma once
// The base of the boards that are played by hand: shapes stand in a tray, follow the finger, and land on the
// board or fly back.
//
// One shape at most is in the hand. It stays there until it has landed or is back in its slot. Tray and board
// have scales and places of their own on the screen: "tray" points are those of the node that the shapes are
// drawn in.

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
    float landTime = 0;   // seconds from the finger onto the board
    float backSpeed = 1;  // points a second, on the way back to the slot
};

class TrayBoard : public CBoard {
public:
    // To be called once the board has its map and its game layer.
    void initTray(TrayScreen* screen, engine::Node* tray, int slots, HandPace pace);
    HandPace getPace() const { return pace; }

    // ---- Touches. onTouchBegan returns whether the touch picked up a shape. The other functions ignore a
    // touch that did not.

    virtual bool onTouchBegan(engine::Touch* touch);
    virtual void onTouchMoved(engine::Touch* touch);
    virtual void onTouchEnded(engine::Touch* touch);
    void onTouchCancelled(engine::Touch* touch);
    bool isHeldBy(const engine::Touch* touch) const;  // whether this touch holds a shape now

    // Lets a shape that a finger holds fly back to its slot, and ignores the rest of that touch. Whatever
    // covers the board calls this.
    void dropHand();

    // ---- The steps of a drag, which begins with a shape in its slot. Replays and the automatic play call
    // them, too.

    virtual void _shapeBeginMove(int slot);
    void _shapeMoving(engine::Vec2 trayPoint);
    void _shapeMoveBack(TrayShape* shape, std::function<void()> done);
    // Lands the held shape where it is now, or returns false when it does not fit there.
    bool dealPutShape(TrayShape* shape, std::function<void()> done);
    virtual void shapePickedUp();  // called when the touched shape has reached its place above the finger

    bool isDragging() const { return hand.slot != -1; }
    // Returns the held shape's place in the tray; (-1, -1) when there is none or it has not moved.
    engine::Vec2 getCurPt() const;
    // The cell under the held shape's top left when the board last showed its landing; (-1, -1): it shows
    // none. The shape may not fit there.
    engine::Vec2 getDragShapeTpos() const;
    void resetShapePos(engine::Vec2 trayPoint);  // moves the held shape back to what getCurPt gave before
    // Moves the held shape back to `before`, which getCurPt gave, if the finger slipped as it left the
    // screen. A long way since then is no slip: the shape stays.
    void undoSlip(engine::Vec2 before);
    engine::Vec2 getArmPutPos(engine::Vec2 a, engine::Vec2 b) const { return a + b; }

    // ---- Slots.

    bool shouldRefreshShape() const;  // true when every slot is empty
    void removeAllShapes();
    void removeShapeByIdx(int slot);
    void removeCurShape();  // removes the shape in the hand

    // Returns whether the list contains this record, which stands for a shape to deal.
    static bool containsIdxArr(const std::vector<std::vector<int>>& records, const std::vector<int>& record);

    // ---- Where dealt shapes fit.

    struct Placement {
        std::vector<engine::Vec2> cells;  // the shape's cells, counted from the top left of its grid
        engine::Vec2 cell;                // the board's cell under that top left
        bool operator==(const Placement&) const = default;
    };
    // Returns the places where shapes fit; without `all` two at most.
    std::vector<Placement> getPutInfoArr(bool all) const;
    bool isCanPutOfPosArr(const std::vector<engine::Vec2>& cells) const;
    std::map<int, int> getShapesCanPutInfo() const;  // {slot, 1} for each slot whose shape fits somewhere
    void checkShapesCanPut();                        // shows on each shape whether it fits somewhere

    // ---- Hints: cells light up.

    void showTipPoses(const Placement& place);
    void clearTipInfo();
    void ctrlTipLayerVisible(bool visible);

    // ---- Guide levels.

    int getNextShapeOpIdx() const;  // the slot whose shape is to be played next; -1: any
    // Returns the cell where the next shape is to land; (0, 0) when no step is left.
    engine::Vec2 getNextShapeArmTpos() const;
    void gotoNextShapeOp() { ++guideSteps.next; }

    virtual void resetBoardTiles2Normal() {}  // gives all tiles their normal look

protected:
    struct Hand {
        int slot = -1;   // -1: no shape is in the hand
        int touch = -1;  // the id of the touch that holds the shape; -1: no finger does
        // The finger's place on the screen when the shape last followed it, or when it only trembled.
        engine::Vec2 finger{0, 0};
        engine::Vec2 point{-1, -1};  // the shape's place in the tray; (-1, -1) until the finger moves it
        engine::Vec2 start{0, 0};    // the shape's place in the tray before the finger moved it
        bool ending = false;         // the shape was let go of, and lands or flies back
        bool previewing = false;     // the board shows where the shape would land
        // The touch whose finger moved on before the shape was above it. The shape catches up with it.
        engine::WeakPtr<engine::Touch> ahead{};
    };
    struct GuideSteps {
        std::vector<int> slots;
        std::vector<engine::Vec2> cells;
        size_t next = 0;
    };

    // ---- What differs from board to board. A board without a tray leaves all this as it is.

    // The node that takes the touches of the slot.
    virtual engine::Node* slotNode(int /*slot*/) const { return nullptr; }
    virtual bool mayPickUp() const { return true; }
    virtual bool mayLandAt(engine::Vec2 cell) const;  // false while a guide wants another cell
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
        return shapes[static_cast<size_t>(slot)];
    }
    template <class Shape>
    std::vector<Shape*> shapesAs() const {  // null for an empty slot
        std::vector<Shape*> all;
        for (const auto& shape : shapes) all.push_back(static_cast<Shape*>(shape.get()));
        return all;
    }

    std::shared_ptr<block3dSorbInfo> findLanding(const TrayShape* shape, engine::Vec2 trayPoint) const;
    void showGhost(TrayShape* shape, const block3dSorbInfo& landing, bool fits);
    void hideLanding();
    void showLandingAnew();  // to be called when the board has changed under a held shape

    // Shows the end of the game. Kind 1: the shapes turn black, one after the other. Kinds 2 to 4: the tiles
    // turn grey, line by line, all at once, or in a random order. The lines of kind 2 run in the direction
    // `dir` (-1: a random one). Kind 4 leaves out tiles with the hidden value.
    void playTilesEnd(int kind, int dir, int hiddenValue);

    std::vector<engine::RefPtr<TrayShape>> shapes;  // by slot; null: the slot is empty
    Hand hand;
    GuideSteps guideSteps;
    engine::Node* tray = nullptr;      // the node that shapes are drawn in; it belongs to the screen
    engine::Node* tipLayer = nullptr;  // shows the hints, on the board

private:
    int touchedSlot(const engine::Touch* touch) const;

    TrayScreen* trayScreen = nullptr;
    HandPace pace;
};
