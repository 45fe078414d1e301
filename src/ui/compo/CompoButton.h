#pragma once
// What a button does when it is touched: click, press or drag; its look; and buttons for debug panels.

#include <string>

#include "_Lib/Compo.h"
#include "_Lib/LibThen.h"
#include "engine/widgets/ControlButton.h"
#include "ui/compo/ButtonLooks.h"

// On a control button it hears every event and hands it to its click handler, which is one call of a rule.
class CompoButton : public Compo<CompoButton> {
public:
    static inline const std::string Name = "CompoButton_";

    using Callback = engine::Handler<void()>;
    using FlagCallback = engine::Handler<void(bool repeated)>;
    using Caption = engine::Handler<std::string(engine::ControlButton*)>;
    using Pixels = compo::Pixels;

    bool init(engine::Node* node) override;
    void onRemove() override;

    // ---- Handlers. Each call replaces the one before.
    void setClick(engine::Control::Function handler) { clickHandler = std::move(handler); }
    void addClick(engine::Control::Function handler) { clickHandler = std::move(handler); }

    void onClick(engine::Ref* sender, engine::Control::EventType event);
    void onEasyClick(engine::Ref* sender, engine::Control::EventType event);
    static void addTargetWithActionForControlEvents(engine::Control* control, CompoButton* target,
                                                    void (CompoButton::*action)(engine::Ref*,
                                                                                engine::Control::EventType));

    // ---- Rules, called with what a click handler receives. The sender is a control button.

    // When the finger is lifted on the button, at most once in 0.3 s.
    static void click(engine::Ref* sender, engine::Control::EventType event, const Callback& callback);

    // The same with timelines or skeleton animations of a node and a sound, each of which may be empty. The
    // click animation's length is then the time before the next click.
    static void click(engine::Ref* sender, engine::Control::EventType event, const Callback& callback,
                      engine::Node* aniNode, const std::string& pressAni, const std::string& clickAni,
                      const std::string& clickSound, const std::string& releaseAni);

    // Held longer than the threshold: true, again and again. Released before: false, once.
    static void press(engine::Ref* sender, engine::Control::EventType event, const FlagCallback& callback,
                      float interval, float threshold);

    // True, again and again, once the finger is above or below the button, until it is lifted or on the other
    // side. Then false for each callback that was not repeating.
    static void drag(engine::Ref* sender, engine::Control::EventType event, const FlagCallback& dragUp,
                     const FlagCallback& dragDown, float interval);

    // ---- Transparent buttons over the owner.

    // One for each z, which takes the touches.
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

    // ---- A skeleton's animation, or a timeline of the scene file whose root the node is.
    static constexpr auto& playAni = LibThen::playAni;
    static constexpr auto& getAniTime = LibThen::getAniTime;  // starts a skeleton's; 0: unknown

    // ---- Buttons for debug panels, placed in percent of the parent's size. The caption is asked for in
    // every frame.
    static engine::ControlButton* addClickButton(engine::Node* parent, engine::Vec2 percent,
                                                 engine::Vec2 anchor, Callback onClick, Caption caption);
    static engine::ControlButton* addPressButton(engine::Node* parent, engine::Vec2 percent,
                                                 engine::Vec2 anchor, Callback onPress, Caption caption);
    static engine::ControlButton* addDragButton(engine::Node* parent, engine::Vec2 percent,
                                                engine::Vec2 anchor, Callback dragUp, Callback dragDown,
                                                Caption caption);

    // The same on the owner.
    engine::ControlButton* addDebugClickButton(engine::Vec2 percent, engine::Vec2 anchor, Callback onClick,
                                               Caption caption);
    engine::ControlButton* addDebugPressButton(engine::Vec2 percent, engine::Vec2 anchor, Callback onPress,
                                               Caption caption);
    engine::ControlButton* addDebugDragButton(engine::Vec2 percent, engine::Vec2 anchor, Callback dragUp,
                                              Callback dragDown, Caption caption);

    static engine::ControlButton* createDebugButton(const std::string& title, float fontSize);

private:
    static void endHolds(const engine::Ref* sender);  // of its clicks
    engine::ControlButton* addCoveringButton(bool swallow, int z);

    void followFinger(engine::ControlButton* button, const FlagCallback& dragUp, const FlagCallback& dragDown,
                      float interval);
    void checkZone(engine::ControlButton* button, const engine::Touch* touch, const FlagCallback& dragUp,
                   const FlagCallback& dragDown, float interval) const;

    engine::Control::Function clickHandler;
    Callback easyClickHandler;

    // Of the drag rule.
    engine::RefPtr<engine::TouchListener> dragListener;
    bool pressed = false;
};
