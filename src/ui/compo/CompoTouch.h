#pragma once
// Touch areas of a node, its touches told in simple terms, and places between world, screen and pixels.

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

class CompoTouch : public Compo<CompoTouch> {
public:
    static inline const std::string Name = "CompoTouch_";

    // ---- Areas: children of the owner by name, made on first use.
    void addTouchArea(const std::string& name, const std::function<engine::Node*()>& make);
    bool isTouchInArea(const std::string& name, const engine::Touch* touch) const;

    // ---- Listeners at the owner's place in the scene. Each takes the place of the one before.

    // Tells touch down, drag exit, touch up inside and cancel, with a tolerance of 10 points.
    void addTouch(engine::Control::Function callback, bool swallow);
    void addTouchListener(compo::PointCallback began, compo::PointCallback moved, compo::PointCallback ended,
                          bool swallow);

    // The distance is that from the start of the touch, whatever its direction; left and right say which
    // side.
    void addSlideListener(engine::Handler<void()> tap, compo::SlideCallback slide,
                          engine::Handler<void()> end);
    void addSlideListener(engine::Handler<void()> tap, compo::SlideCallback left, compo::SlideCallback right,
                          engine::Handler<void()> end);

    // This one joins those before.
    void addCCTouch(engine::Handler<bool(engine::Touch*, engine::Event*)> began,
                    engine::Handler<void(engine::Touch*, engine::Event*)> moved,
                    engine::Handler<void(engine::Touch*, engine::Event*)> ended,
                    engine::Handler<void(engine::Touch*, engine::Event*)> cancelled);

    void setSwallowTouch(bool swallow);  // of the last listener

    // ---- Places. A UI point is one as touches tell it; pixels count from the frame's top left corner.
    static engine::Vec2 toGLPos(engine::Vec2 uiPoint);
    static engine::Vec2 toUIPos(engine::Vec2 pixel);

    // Taps there, in the next frame.
    static void touchInUI(engine::Vec2 uiPoint);

    // The upright box around a node in the world; of a scroll view, around its content.
    static engine::Rect nodeWorldBox(engine::Node* node);
    static engine::Vec2 nodeWorldBoxCenter(engine::Node* node);
    static engine::Vec2 tableWorldBoxCenter(engine::TableView* table);  // of the visible area

    static bool hasVisibleParents(const engine::Node* node);

private:
    void replaceListener(engine::TouchListener* next);
    void addListener(engine::TouchListener* next);

    engine::RefPtr<engine::TouchListener> listener;  // the last one
};
