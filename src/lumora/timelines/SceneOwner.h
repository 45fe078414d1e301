#pragma once
// What the objects behind a scene file implement: the screen that loads it, its root, and single nodes.

#include <string>

#include "engine/base/Value.h"
#include "engine/base/WeakPtr.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/Slider.h"

namespace lumora {

class NodeLoader;

// Handlers are member functions of the target that was asked.
using MenuItemSelector = void (engine::Ref::*)(engine::Ref* sender);
using CallFuncSelector = void (engine::Ref::*)(engine::Node* node);
using ControlSelector = engine::Control::Method;
using SliderSelector = void (engine::Ref::*)(engine::Ref* sender, engine::Slider::EventType event);
using EditBoxSelector = void (engine::Ref::*)(engine::Ref* sender);
using CheckBoxSelector = void (engine::Ref::*)(engine::Ref* sender, engine::CheckBox::EventType event);

// Calls a handler as long as its target lives.
template <class... Arguments>
auto bindWeakly(engine::Ref* target, void (engine::Ref::*selector)(Arguments...)) {
    return [target = engine::WeakPtr<engine::Ref>(target), selector](Arguments... arguments) {
        const engine::RefPtr<engine::Ref> kept(target);
        if (kept) (kept.get()->*selector)(arguments...);
    };
}

// Finds handlers by the names in the file; null for an unknown name.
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

// Takes nodes and values under the names of the file. True: taken, nobody else is asked.
class ZUBMemberVariableAssigner {
public:
    virtual ~ZUBMemberVariableAssigner() = default;
    virtual bool onAssignZUBMemberVariable(engine::Ref* target, const std::string& member,
                                           engine::Node* node) = 0;

    // Follows the call above, whatever that answered.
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

    // The node and all below it are built and bound.
    virtual void onNodeLoaded(engine::Node* node, NodeLoader* loader) = 0;
};

}  // namespace lumora
