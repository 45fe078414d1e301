#pragma once
// What objects implement to hear of the scene file that they are the root of, or a part of.

#include <string>

#include "engine/widgets/Control.h"
#include "engine/widgets/MenuItemImage.h"

namespace engine {

class OldSceneLoader;

// The target is the object asked. A file names it for every member and handler: its root.
class OldSceneMemberAssigner {
public:
    virtual ~OldSceneMemberAssigner() = default;
    virtual bool onAssignMember(Ref* target, const std::string& name, Node* node) = 0;  // whether it took it
};

// An empty handler binds nothing.
class OldSceneHandlerResolver {
public:
    virtual ~OldSceneHandlerResolver() = default;
    virtual MenuItemImage::Callback onResolveMenuItemHandler(Ref* target, const std::string& name) = 0;
    virtual Control::Function onResolveControlHandler(Ref* target, const std::string& name) = 0;
};

// Told about itself, once everything below it is there.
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
