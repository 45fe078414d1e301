#pragma once
// The base of every screen, popup and nested scene that comes from a scene file.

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

// The reader binds the file's nodes, buttons and timelines to it. Whoever loaded it then calls `initData` and
// `onLayerDidLoad`, which builds the interface.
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

    // ---- The file's named nodes. Null when there is none of that name, or it is of another class.
    template <class T = engine::Node>
    T* getMember(const std::string& name) const {
        const auto found = members.find(name);
        return found == members.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }

    // They do nothing for a name without such a node.
    virtual void setQjSpriteFrame(const std::string& member, const std::string& frame);
    virtual void setQjNodeVisible(const std::string& member, bool visible);
    virtual void setQjLableStr(const std::string& member, const std::string& text);

    // ---- Timelines. A callback runs once, at the next end of the timeline of that name; playing it again
    // replaces the callback, which may be empty. Touches can be blocked for as long as the timeline runs.
    void playAnimation(const std::string& name, Callback callback = nullptr, bool blockTouches = false);

    // Plays a timeline of another layer. The touches are this layer's, and so is the callback: it is dropped
    // when this layer has gone.
    void playAnimationOther(QCoreLayer* other, const std::string& name, Callback callback = nullptr,
                            bool blockTouches = false);

    // One after another; the callback runs after the last. Gives the seconds of all together.
    float playAnimations(std::vector<std::string> names, Callback callback = nullptr);

    float getAnimationTime(const std::string& name) const;  // seconds; 0 for an unknown name
    float getAnimationsTime(const std::vector<std::string>& names) const;

    // The copy takes the place of a node: the file's timelines move it from now on.
    bool forkAni(engine::Node* source, engine::Node* copy);

    // What happens at the callback keyframes of this name, in whichever file they are reached.
    void setTimelineCallback(const std::string& name, Callback callback);

    // ---- Buttons of scene files.

    // Plays "down" and "up". The first click is reported to the layer around this one, a moment later.
    virtual void OnClickCCBButton(engine::Ref* sender, engine::Control::EventType event);
    virtual void clickBtnSechel(float seconds);

    // A nested layer was clicked: tells the layer around this one.
    virtual void OnClickCoreButton(QCoreLayer* source, int tag);

    // Calls the three hooks below.
    virtual void OnClickButton(engine::Ref* sender, engine::Control::EventType event);

    // ---- Popups. While one is shown, nothing below it is touched.
    void presentModalViewDirectO(engine::Node* node, bool centred, engine::Vec2 position = {},
                                 Callback shown = nullptr, Callback touchEnded = nullptr);
    void dismissModalViewDirectO(engine::Node* node, Callback dismissed = nullptr);

    // ---- Input, for the touch and key operations of the layer. Claimed touches are swallowed.
    void registerTouchListener();
    void registerKeyboardListener();

    // ---- What the reader and the timeline player call.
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
    engine::WeakPtr<lumora::ZUBAnimationManager> animationManager;  // the player of the file's timelines
    json11::Json layerData;
    bool interactive = true;  // false while touches are blocked; screens may clear it too

    engine::Handler<void(QCoreLayer* layer, engine::Ref* sender, engine::Control::EventType event)>
        clickWithLayer;
    engine::Handler<void(engine::Ref* sender, engine::Control::EventType event)> clickWithSender;
    engine::Handler<void(int tag)> clickWithTag;

    // Set by the layer that has this one as a member.
    engine::Handler<void(QCoreLayer* source, int tag)> coreButtonCallback;

protected:
    // Builds the interface, once.
    virtual void _initUI() {}

private:
    class TouchBlock;
    using TouchBlocks = std::vector<std::shared_ptr<TouchBlock>>;

    void play(const std::string& name, Callback callback, QCoreLayer* blocked);
    void onTimeLineCallback(engine::Node* /*root*/) {}

    std::map<std::string, Callback> endCallbacks;       // by timeline
    std::map<std::string, Callback> timelineCallbacks;  // by keyframe name
    std::set<std::string> callFuncListeners;            // events of callback keyframes that are heard
    std::map<std::string, TouchBlocks> touchBlocks;     // by the timeline of this layer that they last for
    int blockCount = 0;                                 // of blocks that lie on this layer

    bool clickLatch = true;  // the one click that is reported is still to come
    int lastButtonEvent = 0;
    bool buttonPressed = false;
};
