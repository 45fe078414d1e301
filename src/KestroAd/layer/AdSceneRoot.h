#pragma once

#include <string>

#include "engine/scene/Node.h"

// The root node of a house ad's scene file, whatever the file's format. `Base` is the engine's class for this
// kind of node, such as Layer. The reader of the file calls the functions of the `Interfaces` to give the
// node its members and handlers.
template <class Base, class AnimationManager, class... Interfaces>
class AdSceneRoot : public Base, public Interfaces... {
public:
    ~AdSceneRoot() override { setAnimationManager(nullptr); }

    void setAnimationManager(AnimationManager* manager) {
        if (animationManager) animationManager->setDelegate(nullptr);
        animationManager = manager;
        if (manager) manager->setDelegate(this);
    }

    void onEnter() override {
        Base::onEnter();
        if (animationManager) animationManager->setDelegate(this);
    }
    void onExit() override {
        Base::onExit();
        if (animationManager) animationManager->setDelegate(nullptr);
    }

protected:
    // Stores a node of the scene file in the member `name`. Returns false when the class has no such member.
    virtual bool takeMember(const std::string& /*name*/, engine::Node* /*node*/) { return false; }

    engine::RefPtr<AnimationManager> animationManager;
};
