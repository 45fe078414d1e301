// What touches of a button mean: a click, a press that repeats, or a drag.
//
// Each of these rules is a function that is called for every event of the button. Named timers keep the state
// between the calls: which of them are scheduled tells what has happened so far.

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/sound/AudioEngine.h"
#include "ui/compo/CompoButton.h"

using namespace engine;

// ---- Click

static constexpr float clickHold = 0.3f;

static std::string holdOfClick(const Ref* sender) {
    return format("CompoButton_Click%p", static_cast<const void*>(sender));
}

static std::string holdOfLongClick(const Ref* sender) {
    return format("Qmt_Click%p", static_cast<const void*>(sender));
}

static bool isHeld(const std::string& name) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    return scheduler->isScheduled(name, scheduler);
}

static void hold(const std::string& name, float seconds) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    scheduler->scheduleOnce([](float) {}, scheduler, seconds, name);
}

void CompoButton::endHolds(const Ref* sender) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    scheduler->unschedule(holdOfClick(sender), scheduler);
    scheduler->unschedule(holdOfLongClick(sender), scheduler);
}

void CompoButton::click(Ref* sender, Control::EventType event, const Callback& callback) {
    const std::string name = holdOfClick(sender);
    if (event != Control::TouchUpInside || isHeld(name)) return;
    hold(name, clickHold);
    callback();
}

void CompoButton::click(Ref* sender, Control::EventType event, const Callback& callback, Node* aniNode,
                        const std::string& pressAni, const std::string& clickAni,
                        const std::string& clickSound, const std::string& releaseAni) {
    const auto play = [aniNode](const std::string& name) {
        if (!name.empty()) playAni(aniNode, name, 0, false);
    };
    switch (event) {
        case Control::TouchDown:
        case Control::DragEnter:
            return play(pressAni);
        case Control::DragExit:
        case Control::TouchCancel:
            return play(releaseAni.empty() ? clickAni : releaseAni);
        case Control::TouchUpInside:
            break;
        default:
            return;
    }

    const std::string name = holdOfLongClick(sender);
    if (isHeld(name)) return;
    hold(name, clickAni.empty() ? clickHold : getAniTime(aniNode, clickAni));
    if (clickAni.empty() && !callback) return;
    play(clickAni);
    if (!clickSound.empty()) AudioEngine::play(clickSound);
    if (clickAni.empty()) play(releaseAni);
    callback();
}

// ---- Press

void CompoButton::press(Ref* sender, Control::EventType event, const FlagCallback& callback, float interval,
                        float threshold) {
    static const std::string waiting = "2021_07_23_Qmt_Press_Threshold";
    static const std::string repeating = "2021_07_23_Qmt_Press";
    auto* const button = static_cast<ControlButton*>(sender);

    if (event == Control::TouchDown) {
        const auto repeat = [=](float) {
            button->schedule([callback](float) { callback(true); }, interval, repeating);
        };
        button->scheduleOnce(repeat, threshold, waiting);
    } else if (event & (Control::TouchUpInside | Control::TouchUpOutside | Control::TouchCancel)) {
        button->unschedule(waiting);
        if (button->isScheduled(repeating)) {
            button->unschedule(repeating);
        } else {
            callback(false);
        }
    }
}

// ---- Drag

static const std::string repeatingUp = "2022_06_11_Qmt_DragIn";
static const std::string repeatingDown = "2022_06_11_Qmt_DragOut";

// The events of the button do not tell where the finger is, so a second listener follows the finger. This
// listener hears a touch after the button, which therefore must not swallow touches.
void CompoButton::drag(Ref* sender, Control::EventType event, const FlagCallback& dragUp,
                       const FlagCallback& dragDown, float interval) {
    if (event != Control::TouchDown) return;
    auto* const button = static_cast<ControlButton*>(sender);
    button->setSwallowTouches(false);
    GetOrCreateFrom(button)->followFinger(button, dragUp, dragDown, interval);
}

void CompoButton::followFinger(ControlButton* button, const FlagCallback& dragUp,
                               const FlagCallback& dragDown, float interval) {
    pressed = true;
    if (!dragListener) {
        dragListener = TouchListener::create();
        dragListener->setSwallowTouches(true);
        Director::getInstance()->getEventDispatcher()->addListener(dragListener, button);
    }
    dragListener->onTouchBegan = [=, this](Touch* touch, Event*) {
        const Rect area({}, button->getPreferredSize());
        if (!area.containsPoint(button->convertTouchToNodeSpace(touch))) return false;
        checkZone(button, touch, dragUp, dragDown, interval);
        return true;
    };
    dragListener->onTouchMoved = [=, this](Touch* touch, Event*) {
        checkZone(button, touch, dragUp, dragDown, interval);
    };
    dragListener->onTouchEnded = [=, this](Touch*, Event*) {
        const RefPtr<CompoButton> kept(this);  // the callbacks may remove the button
        const RefPtr<ControlButton> keptButton(button);
        button->sendEvent(Control::TouchUpInside);
        pressed = false;
        for (const auto& [name, callback] : {std::pair(repeatingUp, dragUp), {repeatingDown, dragDown}}) {
            const bool repeated = button->isScheduled(name);
            button->unschedule(name);
            if (!repeated) callback(false);
        }
    };
    dragListener->onTouchCancelled = dragListener->onTouchEnded;
}

// Begins to call `dragUp` every `interval` seconds once the finger is above the button, and `dragDown` once
// it is below. While the finger is level with the button, nothing changes.
void CompoButton::checkZone(ControlButton* button, const Touch* touch, const FlagCallback& dragUp,
                            const FlagCallback& dragDown, float interval) const {
    const float y = button->convertTouchToNodeSpace(touch).y;
    const bool above = y > button->getPreferredSize().height;
    if (!pressed || (y >= 0 && !above)) return;

    const std::string& name = above ? repeatingUp : repeatingDown;
    if (button->isScheduled(name)) return;
    button->unschedule(above ? repeatingDown : repeatingUp);
    button->schedule([callback = above ? dragUp : dragDown](float) { callback(true); }, interval, name);
}
