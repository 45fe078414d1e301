#pragma once
// Interfaces for the objects that a scene file is bound to: the screen that loads it, its root, and single
// nodes.

#include <string>

#include "engine/base/Value.h"
#include "engine/base/WeakPtr.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/Slider.h"

namespace lumora {

class NodeLoader;

// Types of handlers. A handler is a member function of an object. A ZUBSelectorResolver finds it by its name.
using MenuItemSelector = void (engine::Ref::*)(engine::Ref* sender);
using CallFuncSelector = void (engine::Ref::*)(engine::Node* node);
using ControlSelector = engine::Control::Method;
using SliderSelector = void (engine::Ref::*)(engine::Ref* sender, engine::Slider::EventType event);
using EditBoxSelector = void (engine::Ref::*)(engine::Ref* sender);
using CheckBoxSelector = void (engine::Ref::*)(engine::Ref* sender, engine::CheckBox::EventType event);

// Returns a function that calls a handler, and does nothing once the target is destroyed.
template <class... Arguments>
auto bindWeakly(engine::Ref* target, void (engine::Ref::*selector)(Arguments...)) {
    return [target = engine::WeakPtr<engine::Ref>(target), selector](Arguments... arguments) {
        const engine::RefPtr<engine::Ref> kept(target);
        if (kept) (kept.get()->*selector)(arguments...);
    };
}

// Finds the handlers that a scene file asks for. Each function returns null for an unknown name.
class ZUBSelectorResolver {
public:
    virtual ~ZUBSelectorResolver() = default;
    virtual MenuItemSelector onResolveZUBCCMenuItemSelector(engine::Ref* target, const std::string& name) = 0;
    virtual CallFuncSelector onResolveZUBCCCallFuncSelector(engine::Ref* /*target*/,
                                                            const std::string& /*name*/) {
        return nullptr;
    }
    virtual ControlSelector onResolveZUBCCControlSelector(engine::Ref* target, const std::string& name) = 0;
    virtual SliderSelector onResolveZUBUISliderSelector(engine::Ref* /*target*/,
                                                        const std::string& /*name*/) {
        return nullptr;
    }
    virtual EditBoxSelector onResolveZUBUIEditBoxSelector(engine::Ref* /*target*/,
                                                          const std::string& /*name*/) {
        return nullptr;
    }
    virtual CheckBoxSelector onResolveZUBUICheckBoxSelector(engine::Ref* /*target*/,
                                                            const std::string& /*name*/) {
        return nullptr;
    }
};

// Receives the nodes that a scene file assigns to member variables, and the values that it has for the game's
// own code. If a function returns true, the node or value is offered to nobody else.
class ZUBMemberVariableAssigner {
public:
    virtual ~ZUBMemberVariableAssigner() = default;
    virtual bool onAssignZUBMemberVariable(engine::Ref* target, const std::string& member,
                                           engine::Node* node) = 0;

    // Receives the node together with its class name. Called after `onAssignZUBMemberVariable`, even if that
    // has returned true.
    virtual void onAssignZUBMemberVariableWithClass(engine::Ref* /*target*/, const std::string& /*member*/,
                                                    engine::Node* /*node*/,
                                                    const std::string& /*className*/) {}
    virtual bool onAssignZUBCustomProperty(engine::Ref* /*target*/, const std::string& /*name*/,
                                           const engine::Value& /*value*/) {
        return false;
    }
};

class NodeLoaderListener {
public:
    virtual ~NodeLoaderListener() = default;

    // Called when the node and all nodes below it are complete.
    virtual void onNodeLoaded(engine::Node* node, NodeLoader* loader) = 0;
};

}  // namespace lumora
