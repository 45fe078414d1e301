#pragma once
// What objects implement to be told of the scene file that they are the root of, or a part of.

#include <string>

#include "engine/widgets/Control.h"
#include "engine/widgets/MenuItemImage.h"

namespace engine {

class OldSceneLoader;

// For the root of a scene file, which is told of the nodes that the file names for it. `target` is the root.
class OldSceneMemberAssigner {
public:
    virtual ~OldSceneMemberAssigner() = default;
    // Returns whether the node was taken.
    virtual bool onAssignMember(Ref* target, const std::string& name, Node* node) = 0;
};

// For the root of a scene file. Returns the function that the file names for taps on a menu item, or for
// events of a control; an empty one when there is none of that name. `target` is the root.
class OldSceneHandlerResolver {
public:
    virtual ~OldSceneHandlerResolver() = default;
    virtual MenuItemImage::Callback onResolveMenuItemHandler(Ref* target, const std::string& name) = 0;
    virtual Control::Function onResolveControlHandler(Ref* target, const std::string& name) = 0;
};

// For nodes that are told when they and everything below them have been read.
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
