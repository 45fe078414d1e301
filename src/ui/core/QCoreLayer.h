#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/WeakPtr.h"
#include "engine/scene/Layer.h"
#include "json11/json11.hpp"
#include "lumora/timelines/SceneOwner.h"
#include "lumora/timelines/ZUBAnimationManager.h"

// The base of every screen, popup and nested scene that is loaded from a scene file. The scene reader binds
// the file's nodes, buttons and timelines to this layer. The code that loaded the file then calls `initData`
// and `onLayerDidLoad`, which builds the interface.
class QCoreLayer : public engine::Layer,
                   public lumora::ZUBSelectorResolver,
                   public lumora::ZUBMemberVariableAssigner,
                   public lumora::NodeLoaderListener,
                   public lumora::ZUBAnimationManagerDelegate {
public:
    using Callback = engine::Handler<void()>;

    static QCoreLayer* create() { return engine::createObject<QCoreLayer>(); }

    // ---- Loading.

    void initData(const json11::Json& data) { layerData = data; }
    virtual void onLayerDidLoad() { _initUI(); }

    // ---- The file's named nodes.

    // Returns the node of this name. Null when there is no such node, or it is of another class.
    template <class T = engine::Node>
    T* getMember(const std::string& name) const {
        const auto found = members.find(name);
        return found == members.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }

    // Changes the picture of a sprite. Does nothing when no sprite has this name.
    virtual void setQjSpriteFrame(const std::string& member, const std::string& frame);
    // Shows or hides a node. Does nothing when no node has this name.
    virtual void setQjNodeVisible(const std::string& member, bool visible);
    // Changes the text of a label. Does nothing when no label has this name.
    virtual void setQjLableStr(const std::string& member, const std::string& text);

    // ---- Timelines.

    // Plays a timeline. The callback, which may be empty, is called once, when the timeline ends. If the
    // timeline is played again before its end, the new callback replaces the old one. With `blockTouches`,
    // the layer gets no touches while the timeline runs.
    void playAnimation(const std::string& name, Callback callback = nullptr, bool blockTouches = false);

    // Plays a timeline of another layer. `blockTouches` blocks the touches of this layer. If this layer is
    // gone when the timeline ends, the callback is not called.
    void playAnimationOther(QCoreLayer* other, const std::string& name, Callback callback = nullptr,
                            bool blockTouches = false);

    // Plays timelines one after another and returns how many seconds they take together. The callback runs
    // after the last one.
    float playAnimations(std::vector<std::string> names, Callback callback = nullptr);

    float getAnimationTime(const std::string& name) const;  // how many seconds a timeline takes; 0 if unknown
    float getAnimationsTime(const std::vector<std::string>& names) const;

    // Adds `copy` to the source's parent, at the source's position. From now on the file's timelines animate
    // the copy instead of the source.
    bool forkAni(engine::Node* source, engine::Node* copy);

    // Sets the function that runs at callback keyframes of this name. Keyframes of the same name in other
    // scene files run it, too.
    void setTimelineCallback(const std::string& name, Callback callback);

    // ---- Buttons of scene files.

    // Plays the timeline "down" when the button is pressed, and "up" when it is let go. Calls
    // `coreButtonCallback` a moment after the first click, and not for later clicks.
    virtual void OnClickCCBButton(engine::Ref* sender, engine::Control::EventType event);
    virtual void clickBtnSechel(float seconds);

    // Called when a layer inside this one was clicked. Reports the click by `coreButtonCallback`.
    virtual void OnClickCoreButton(QCoreLayer* source, int tag);

    // Passes a button's event on to `clickWithLayer`, `clickWithSender` and `clickWithTag`.
    virtual void OnClickButton(engine::Ref* sender, engine::Control::EventType event);

    // ---- Popups. While a popup is shown, nodes behind it get no touches.

    void presentModalViewDirectO(engine::Node* node, bool centred, engine::Vec2 position = {},
                                 Callback shown = nullptr, Callback touchEnded = nullptr);
    void dismissModalViewDirectO(engine::Node* node, Callback dismissed = nullptr);

    // ---- Input. Touches and keys go to the layer's own functions, such as `onTouchBegan`. A touch for which
    // `onTouchBegan` returns true does not reach nodes behind the layer.

    void registerTouchListener();
    void registerKeyboardListener();

    // ---- Functions that the scene reader and the timeline player call.

    lumora::MenuItemSelector onResolveZUBCCMenuItemSelector(engine::Ref* target,
                                                            const std::string& name) override;
    lumora::CallFuncSelector onResolveZUBCCCallFuncSelector(engine::Ref* target,
                                                            const std::string& name) override;
    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;
    bool onAssignZUBMemberVariable(engine::Ref* target, const std::string& member,
                                   engine::Node* node) override;
    void onNodeLoaded(engine::Node* /*node*/, lumora::NodeLoader* /*loader*/) override {}
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

    void setUserObject(engine::Ref* object) override;
    void onEnter() override;
    void onExit() override;

    // ---- Data.

    std::map<std::string, engine::WeakPtr<engine::Node>> members;
    engine::WeakPtr<lumora::ZUBAnimationManager> animationManager;  // plays the file's timelines
    json11::Json layerData;
    bool interactive = true;  // false while touches are blocked; screens may also change it

    engine::Handler<void(QCoreLayer* layer, engine::Ref* sender, engine::Control::EventType event)>
        clickWithLayer;
    engine::Handler<void(engine::Ref* sender, engine::Control::EventType event)> clickWithSender;
    engine::Handler<void(int tag)> clickWithTag;

    // Called when this layer, or a layer inside it, was clicked. The layer around this one sets the function.
    engine::Handler<void(QCoreLayer* source, int tag)> coreButtonCallback;

protected:
    // Builds the interface. Called once, when the layer is loaded.
    virtual void _initUI() {}

private:
    class TouchBlock;
    using TouchBlocks = std::vector<std::shared_ptr<TouchBlock>>;

    void play(const std::string& name, Callback callback, QCoreLayer* blocked);
    void onTimeLineCallback(engine::Node* /*root*/) {}

    // For each timeline, by its name: the function to call when the timeline ends.
    std::map<std::string, Callback> endCallbacks;
    // For each callback keyframe, by its name: the function to call.
    std::map<std::string, Callback> timelineCallbacks;
    // The names of the events that callback keyframes send and this layer listens to.
    std::set<std::string> callFuncListeners;
    // For each timeline, by its name: the touch blocks that last until the timeline ends.
    std::map<std::string, TouchBlocks> touchBlocks;
    int blockCount = 0;  // how many objects of `TouchBlock` block the layer's touches now

    bool clickLatch = true;  // true until the first click; later clicks are not reported
    int lastButtonEvent = 0;
    bool buttonPressed = false;
};
