#pragma once
// The base of the shapes that are dealt for a board: one stands in its slot of the tray until the player
// drags it onto the board.

#include <vector>

#include "engine/actions/Action.h"
#include "engine/scene/Node.h"

class TrayShape : public engine::Node {
public:
    const std::vector<engine::Vec2>& getCells() const { return cells; }  // from the top left of its grid
    int getSlot() const { return slot; }
    engine::Vec2 getHome() const { return home; }  // its place in the slot
    bool isInSlot() const { return inSlot; }

    // Coming into the slot. A shape that is picked up meanwhile is at home at once.
    void runEntrance(engine::Action* entrance);
    void finishEntrance();

    // Lifts the shape above the finger, or stops that. It can be moved once it is up.
    void upAniCtrl(bool up, engine::Vec2 touch);
    bool isLifted() const { return lifted; }

    // The light in the slot, which only a shape that fits somewhere has, unless it is forced.
    void ctrlShapeCircleVisible(bool visible, bool force);
    void showCircleLater(float seconds);

    virtual void setPlaceable(bool fits) = 0;  // fits somewhere on the board, and looks like it

    engine::Vec2 previewedCell{-1, -1};  // the board's cell that it would land on; (-1, -1) for none

protected:
    std::vector<engine::Vec2> cells;
    int slot = 0;
    engine::Vec2 home;
    bool inSlot = true;
    bool lifted = false;
    bool placeable = true;
    bool circleVisible = false;
    engine::RefPtr<engine::Action> liftAction;
};
