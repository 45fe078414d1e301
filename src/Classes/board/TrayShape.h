#pragma once
// The base of the shapes that are dealt for a board: one stands in its slot of the tray until the player
// drags it onto the board.

#include <string>
#include <vector>

#include "Classes/map/CMapAssisant.h"
#include "engine/actions/Action.h"
#include "engine/scene/Node.h"

class TrayBoard;

enum eShapeStatus : int {
    eShapeInSlot = 1,
    eShapeDragged = 2,
};

class TrayShape : public engine::Node {
public:
    ~TrayShape() override;

    const std::vector<engine::Vec2>& getCells() const { return cells; }  // from the top left of its grid
    int getSlot() const { return slot; }
    engine::Vec2 getHome() const { return home; }  // its place in the slot
    eShapeStatus getStatus() const { return status; }
    virtual void setShapeStatus(eShapeStatus newStatus, bool animated);

    // On the board while the shape is dragged: shows where it would land. May be null.
    engine::Node* getGhost() const { return ghost; }

    // A shape that is picked up while it comes in is at home at once.
    virtual void finishEntrance() = 0;
    virtual void onBackInSlot() {}
    void removeSelf();  // from the tray, with its ghost

    // Lifts the shape above the finger, or stops that. It can be moved once it is up.
    void upAniCtrl(bool up, engine::Vec2 touch);
    bool isLifted() const { return lifted; }

    // The light in the slot, which only a shape that fits somewhere has, unless it is forced.
    void ctrlShapeCircleVisible(bool visible, bool force);
    void showCircleLater(float seconds);

    virtual void setCanPut(bool fits) = 0;  // somewhere on the board; and looks like it
    virtual void updateShapeColorNormal() = 0;

    engine::Vec2 getCenterPointOffset() const;  // puts the middle of its cells on the middle of its grid

    engine::Vec2 previewedCell{-1, -1};  // the board's cell that it was last shown at; (-1, -1) for none

protected:
    TrayShape(TrayBoard* board, MapCfgKernal boardMap, engine::Size grid, int slot);

    virtual void showCircle(bool visible) = 0;
    virtual void removeShadow();  // the ghost

    struct Margins {
        int left, right, top, bottom;
    };
    Margins getMargins() const;  // columns and rows of the grid without a cell

    std::vector<engine::Vec2> cells;
    CMapAssisant map;  // of the shape's own grid
    int slot;
    engine::Vec2 home;
    engine::RefPtr<engine::Node> ghost;
    bool canPut = true;

private:
    std::string circleKey() const;

    TrayBoard* const trayBoard;
    eShapeStatus status = eShapeInSlot;
    bool lifted = false;
    engine::RefPtr<engine::Action> liftAction;
    bool circleVisible = false;
};
