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

// Of the shapes.
struct HandPace {
    float liftTime = 0;   // seconds until it is above the finger
    float landTime = 0;   // seconds from there onto the board
    float backSpeed = 1;  // points a second, back to the slot
};

class TrayBoard : public CBoard {
public:
    // Once the board has its map and its layer.
    void initTray(TrayScreen* screen, engine::Node* tray, int slots, HandPace pace);
    HandPace getPace() const { return pace; }

    // ---- Touches. Only a touch that picked up a shape goes on.
    virtual bool onTouchBegan(engine::Touch* touch);
    virtual void onTouchMoved(engine::Touch* touch);
    virtual void onTouchEnded(engine::Touch* touch);
    void onTouchCancelled(engine::Touch* touch);
    bool isHeldBy(const engine::Touch* touch) const;  // a shape is, and was not let go of

    // Whatever covers the board calls this: a shape under a finger flies back, and that touch is over.
    void dropHand();

    // ---- The steps of a drag, which begins with a shape in its slot. Replays and the automatic play take
    // them too.
    virtual void _shapeBeginMove(int slot);
    void _shapeMoving(engine::Vec2 trayPoint);
    void _shapeMoveBack(TrayShape* shape, std::function<void()> done);
    bool dealPutShape(TrayShape* shape, std::function<void()> done);  // false: it does not fit there
    virtual void shapePickedUp();                                     // it is above the finger

    bool isDragging() const { return hand.slot != -1; }
    engine::Vec2 getCurPt() const;               // in the tray; (-1, -1) without a shape that was moved
    engine::Vec2 getDragShapeTpos() const;       // the cell that it was last shown at, or (-1, -1)
    void resetShapePos(engine::Vec2 trayPoint);  // to what `getCurPt` gave before the finger slipped
    engine::Vec2 getArmPutPos(engine::Vec2 a, engine::Vec2 b) const { return a + b; }

    // ---- Slots.
    bool shouldRefreshShape() const;  // every one is empty
    void removeAllShapes();
    void removeShapeByIdx(int slot);
    void removeCurShape();  // the one in the hand

    // Records that name shapes.
    static bool containsIdxArr(const std::vector<std::vector<int>>& records, const std::vector<int>& record);

    // ---- Where dealt shapes fit.
    struct Placement {
        std::vector<engine::Vec2> cells;  // of the shape's grid
        engine::Vec2 cell;                // the board's, for the grid's top left
        bool operator==(const Placement&) const = default;
    };
    std::vector<Placement> getPutInfoArr(bool all) const;  // else two at most
    bool isCanPutOfPosArr(const std::vector<engine::Vec2>& cells) const;
    std::map<int, int> getShapesCanPutInfo() const;  // 1 for each slot whose shape fits
    void checkShapesCanPut();                        // and lets the shapes look like it

    // ---- Hints: cells light up.
    void showTipPoses(const Placement& place);
    void clearTipInfo();
    void ctrlTipLayerVisible(bool visible);

    // ---- Guide levels.
    int getNextShapeOpIdx() const;             // the slot to play from; -1: any, or no step is left
    engine::Vec2 getNextShapeArmTpos() const;  // and the cell to play to
    void gotoNextShapeOp() { ++guideSteps.next; }

    virtual void resetBoardTiles2Normal() {}  // none stands out any more

protected:
    struct Hand {
        int slot = -1;
        int touch = -1;              // without a finger
        engine::Vec2 finger{0, 0};   // on the screen, when the shape last followed it or it only trembled
        engine::Vec2 point{-1, -1};  // where the shape is drawn, in the tray; (-1, -1) until it moves
        engine::Vec2 start{0, 0};    // and was drawn before it moved
        bool ending = false;         // it was let go of, and lands or flies back
        bool previewing = false;     // its landing is shown on the board
        // The finger's, when it moved on before the shape was above it.
        engine::WeakPtr<engine::Touch> ahead{};
    };
    struct GuideSteps {
        std::vector<int> slots;
        std::vector<engine::Vec2> cells;
        size_t next = 0;
    };

    // ---- What differs from board to board. A board without a tray leaves all this as it is.
    virtual engine::Node* slotNode(int /*slot*/) const { return nullptr; }  // takes the touches
    virtual bool mayPickUp() const { return true; }
    virtual bool mayLandAt(engine::Vec2 cell) const;  // a guide wants a certain cell
    virtual void onFingerDown(engine::Touch* /*touch*/) {}
    virtual void onFingerUp() {}
    virtual void showLanding(TrayShape* /*shape*/, const block3dSorbInfo& /*landing*/) {}
    virtual void onLetGo(TrayShape* /*shape*/, bool /*lands*/, float /*seconds*/) {}
    virtual void placeShape(TrayShape* /*shape*/, const block3dSorbInfo& /*landing*/) {}  // becomes tiles
    virtual bool showsTips() const { return false; }
    virtual std::string getHintImage() const { return {}; }

    TrayShape* shapeInHand() const { return hand.slot < 0 ? nullptr : shapeIn(hand.slot); }
    TrayShape* shapeIn(int slot) const {
        assert(slot >= 0 && slot < std::ssize(shapes));
        return shapes[static_cast<size_t>(slot)];
    }
    template <class Shape>
    std::vector<Shape*> shapesAs() const {  // null: an empty slot
        std::vector<Shape*> all;
        for (const auto& shape : shapes) all.push_back(static_cast<Shape*>(shape.get()));
        return all;
    }

    std::shared_ptr<block3dSorbInfo> findLanding(const TrayShape* shape, engine::Vec2 trayPoint) const;
    void showGhost(TrayShape* shape, const block3dSorbInfo& landing, bool fits);
    void hideLanding();
    void showLandingAnew();  // the board has changed under the shape

    // The board dies. 1: the shapes turn black, one after the other; the tiles turn grey: 2: line by line
    // (-1: in any direction), 3: at once, 4: in a random order, but for those with the hidden value.
    void playTilesEnd(int kind, int dir, int hiddenValue);

    std::vector<engine::RefPtr<TrayShape>> shapes;  // null: an empty slot
    Hand hand;
    GuideSteps guideSteps;
    engine::Node* tray = nullptr;      // the screen's
    engine::Node* tipLayer = nullptr;  // on the board

private:
    int touchedSlot(const engine::Touch* touch) const;

    TrayScreen* trayScreen = nullptr;
    HandPace pace;
};
