#pragma once
// Interfaces of objects that work with a scene file: they get its nodes, give it functions to call, or are
// told when its nodes are read or its timelines end.

#include <string>

#include "engine/widgets/Control.h"
#include "engine/widgets/MenuItemImage.h"

namespace engine {

class OldSceneLoader;

// Implemented by the root of a scene file that wants to get some of the file's nodes.
class OldSceneMemberAssigner {
public:
    virtual ~OldSceneMemberAssigner() = default;
    // Gives `target`, the root, a node of the file. `name` is the name by which the root may know the node.
    // Returns whether the root knows this name.
    virtual bool onAssignMember(Ref* target, const std::string& name, Node* node) = 0;
};

// Implemented by the root of a scene file whose menu items or controls call functions. The file gives the
// name of a function, and the root returns the function. For an unknown name the root returns an empty
// function. `target` is the root.
class OldSceneHandlerResolver {
public:
    virtual ~OldSceneHandlerResolver() = default;
    virtual MenuItemImage::Callback onResolveMenuItemHandler(Ref* target, const std::string& name) = 0;
    virtual Control::Function onResolveControlHandler(Ref* target, const std::string& name) = 0;
};

// Implemented by nodes that want to know when they and everything below them have been read.
class OldSceneNodeListener {
public:
    virtual ~OldSceneNodeListener() = default;
    virtual void onNodeLoaded(Node* node, OldSceneLoader* loader) = 0;
};

class CCBAnimationManagerDelegate {
public:
    virtual ~CCBAnimationManagerDelegate() = default;
    virtual void completedAnimationSequenceNamed(const std::string& name) = 0;
};

}  // namespace engine
