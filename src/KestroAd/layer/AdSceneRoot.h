#pragma once
// What the roots of house ads' scene files have in common, of whichever kind the file is.

#include <string>

#include "engine/scene/Node.h"

// `Base` is the kind of node, `Interfaces` are those through which the reader offers members and handlers.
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
    // True for a name that the class knows.
    virtual bool takeMember(const std::string& /*name*/, engine::Node* /*node*/) { return false; }

    engine::RefPtr<AnimationManager> animationManager;
};
