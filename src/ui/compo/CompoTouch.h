#pragma once

#include <functional>
#include <string>

#include "_Lib/Compo.h"
#include "engine/base/Geometry.h"
#include "engine/events/Listeners.h"
#include "engine/widgets/Control.h"
#include "ui/compo/TouchListeners.h"

namespace engine {
class TableView;
}

// Gives a node touch areas, reports what fingers do on it, and converts between the coordinates of touches
// and pixels.
class CompoTouch : public Compo<CompoTouch> {
public:
    static inline const std::string Name = "CompoTouch_";

    // ---- Touch areas: named children of the owner. `make` makes the area if the owner has none of this
    // name.

    void addTouchArea(const std::string& name, const std::function<engine::Node*()>& make);
    bool isTouchInArea(const std::string& name, const engine::Touch* touch) const;

    // ---- Listeners for touches. Where nodes overlap, the node in front gets a touch first. Each function
    // replaces the listener that was added before, except `addCCTouch`.

    // Reports touches as a button does: touch down, drag exit, touch up inside and cancel. A finger that
    // moves less than 10 points is not dragging.
    void addTouch(engine::Control::Function callback, bool swallow);
    void addTouchListener(compo::PointCallback began, compo::PointCallback moved, compo::PointCallback ended,
                          bool swallow);

    // Follows a finger that touches the owner. `slide` gets the distance from the start of the touch,
    // whatever its direction.
    void addSlideListener(engine::Handler<void()> tap, compo::SlideCallback slide,
                          engine::Handler<void()> end);
    // Follows a finger that touches the owner. Calls `left` while the finger is left of the place where the
    // touch began, and `right` while it is right of it. Both get the whole distance from that place.
    void addSlideListener(engine::Handler<void()> tap, compo::SlideCallback left, compo::SlideCallback right,
                          engine::Handler<void()> end);

    // Adds a listener for touches and keeps the earlier ones. The new listener swallows the touches for which
    // `began` returns true.
    void addCCTouch(engine::Handler<bool(engine::Touch*, engine::Event*)> began,
                    engine::Handler<void(engine::Touch*, engine::Event*)> moved,
                    engine::Handler<void(engine::Touch*, engine::Event*)> ended,
                    engine::Handler<void(engine::Touch*, engine::Event*)> cancelled);

    void setSwallowTouch(bool swallow);  // sets whether the listener that was added last swallows touches

    // ---- Places. UI points are in the coordinates of touches; pixels count from the frame's top left
    // corner.

    static engine::Vec2 toGLPos(engine::Vec2 uiPoint);
    static engine::Vec2 toUIPos(engine::Vec2 pixel);

    // Simulates a tap at this point, in the next frame.
    static void touchInUI(engine::Vec2 uiPoint);

    // Returns the upright box around a node in the world; for a scroll view, the box around its content.
    static engine::Rect nodeWorldBox(engine::Node* node);
    static engine::Vec2 nodeWorldBoxCenter(engine::Node* node);
    // Returns the middle of the table's visible area, in the world.
    static engine::Vec2 tableWorldBoxCenter(engine::TableView* table);

    static bool hasVisibleParents(const engine::Node* node);

private:
    void replaceListener(engine::TouchListener* next);
    void addListener(engine::TouchListener* next);

    engine::RefPtr<engine::TouchListener> listener;  // the listener that was added last
};
