#pragma once

#include <string>

#include "_Lib/Compo.h"
#include "_Lib/LibThen.h"
#include "engine/widgets/ControlButton.h"
#include "ui/compo/ButtonLooks.h"

// Lets a control button react to touches, changes its look, and adds buttons for debug panels. All events of
// the button go to the click handler, and most handlers only call one of the rules `click`, `press` and
// `drag`.
class CompoButton : public Compo<CompoButton> {
public:
    static inline const std::string Name = "CompoButton_";

    using Callback = engine::Handler<void()>;
    using FlagCallback = engine::Handler<void(bool repeated)>;
    using Caption = engine::Handler<std::string(engine::ControlButton*)>;
    using Pixels = compo::Pixels;

    bool init(engine::Node* node) override;
    void onRemove() override;

    // ---- Handlers. `setClick` and `addClick` both replace the handler that was set before.

    void setClick(engine::Control::Function handler) { clickHandler = std::move(handler); }
    void addClick(engine::Control::Function handler) { clickHandler = std::move(handler); }

    void onClick(engine::Ref* sender, engine::Control::EventType event);
    void onEasyClick(engine::Ref* sender, engine::Control::EventType event);
    static void addTargetWithActionForControlEvents(engine::Control* control, CompoButton* target,
                                                    void (CompoButton::*action)(engine::Ref*,
                                                                                engine::Control::EventType));

    // ---- Rules, which a click handler calls with its own arguments. The sender must be a control button.

    // Calls back when the finger is lifted on the button, at most once in 0.3 s.
    static void click(engine::Ref* sender, engine::Control::EventType event, const Callback& callback);

    // Calls back when the finger is lifted on the button, and plays a sound and animations. `aniNode` plays
    // the animations. It is a skeleton or the root of a scene file with timelines. The names of animations
    // and sound may be empty. The next click counts only after the length of the click animation, or after
    // 0.3 s without one.
    static void click(engine::Ref* sender, engine::Control::EventType event, const Callback& callback,
                      engine::Node* aniNode, const std::string& pressAni, const std::string& clickAni,
                      const std::string& clickSound, const std::string& releaseAni);

    // Once the button is held longer than `threshold` seconds, calls back with true every `interval`
    // seconds. If the button is released earlier, calls back once with false.
    static void press(engine::Ref* sender, engine::Control::EventType event, const FlagCallback& callback,
                      float interval, float threshold);

    // While the finger is above the button, calls `dragUp` with true every `interval` seconds; while it is
    // below, calls `dragDown` in the same way. The calls go on when the finger returns to the button, and end
    // when the finger is lifted. Each callback that was not being repeated is then called once with false.
    static void drag(engine::Ref* sender, engine::Control::EventType event, const FlagCallback& dragUp,
                     const FlagCallback& dragDown, float interval);

    // ---- Transparent buttons over the owner.

    // Covers the owner with a transparent button, which takes all touches. The owner can have one such button
    // for each z.
    void addShield(int z);
    void removeShield(int z);

    engine::ControlButton* addShieldButton(bool swallow, int z, Callback callback);
    engine::ControlButton* addCustomShieldButton(bool swallow, int z, engine::Control::Function handler);

    // ---- Looks.

    static constexpr auto& setTitle = compo::setTitle;
    static constexpr auto& setFontSize = compo::setFontSize;
    static constexpr auto& setBackground = compo::setBackground;
    static constexpr auto& getSpriteFrameU = compo::getSpriteFrameU;
    static constexpr auto& cacheImage = compo::cacheImage;
    static engine::ControlButton* createEmptyButton();

    // ---- Animations of a node, which is a skeleton or the root of a scene file with timelines.

    static constexpr auto& playAni = LibThen::playAni;
    // Returns how many seconds an animation takes, 0 for an unknown one. If the node is a skeleton, it also
    // begins to play the animation.
    static constexpr auto& getAniTime = LibThen::getAniTime;

    // ---- Buttons for debug panels. Their place is given in percent of the parent's size; `caption` is
    // called in every frame and returns the button's text.

    static engine::ControlButton* addClickButton(engine::Node* parent, engine::Vec2 percent,
                                                 engine::Vec2 anchor, Callback onClick, Caption caption);
    static engine::ControlButton* addPressButton(engine::Node* parent, engine::Vec2 percent,
                                                 engine::Vec2 anchor, Callback onPress, Caption caption);
    static engine::ControlButton* addDragButton(engine::Node* parent, engine::Vec2 percent,
                                                engine::Vec2 anchor, Callback dragUp, Callback dragDown,
                                                Caption caption);

    // Adds a button for debug panels to the owner, like `addClickButton`.
    engine::ControlButton* addDebugClickButton(engine::Vec2 percent, engine::Vec2 anchor, Callback onClick,
                                               Caption caption);
    // Adds a button for debug panels to the owner, like `addPressButton`.
    engine::ControlButton* addDebugPressButton(engine::Vec2 percent, engine::Vec2 anchor, Callback onPress,
                                               Caption caption);
    // Adds a button for debug panels to the owner, like `addDragButton`.
    engine::ControlButton* addDebugDragButton(engine::Vec2 percent, engine::Vec2 anchor, Callback dragUp,
                                              Callback dragDown, Caption caption);

    static engine::ControlButton* createDebugButton(const std::string& title, float fontSize);

private:
    // Ends the pauses after the button's clicks, so that the next click counts at once.
    static void endHolds(const engine::Ref* sender);
    engine::ControlButton* addCoveringButton(bool swallow, int z);

    void followFinger(engine::ControlButton* button, const FlagCallback& dragUp, const FlagCallback& dragDown,
                      float interval);
    void checkZone(engine::ControlButton* button, const engine::Touch* touch, const FlagCallback& dragUp,
                   const FlagCallback& dragDown, float interval) const;

    engine::Control::Function clickHandler;
    Callback easyClickHandler;

    // For the rule `drag`: the listener that follows the finger. `pressed` tells whether the finger is down.
    engine::RefPtr<engine::TouchListener> dragListener;
    bool pressed = false;
};
