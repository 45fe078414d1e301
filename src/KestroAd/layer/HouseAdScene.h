#pragma once
// What the roots of house ads' scene files, which are of the older kind, have in common.

#include <string>

#include "engine/files/FileUtils.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneReader.h"
#include "engine_ext/OldSceneAdditions.h"

// `Base` is the kind of node. Members and handlers are offered to a class only when the file means its root.
template <class Base>
class HouseAdScene : public Base,
                     public engine::OldSceneNodeListener,
                     public engine::OldSceneMemberAssigner,
                     public engine::OldSceneHandlerResolver,
                     public engine::CCBAnimationManagerDelegate {
public:
    ~HouseAdScene() override { setAnimationManager(nullptr); }

    void setAnimationManager(engine::CCBAnimationManager* manager) {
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

    void onNodeLoaded(engine::Node* /*node*/, engine::OldSceneLoader* /*loader*/) override {}
    bool onAssignMember(engine::Ref* target, const std::string& name, engine::Node* node) override {
        return target == this && takeMember(name, node);
    }
    engine::MenuItemImage::Callback onResolveMenuItemHandler(engine::Ref* /*target*/,
                                                             const std::string& /*name*/) override {
        return {};
    }
    engine::Control::Function onResolveControlHandler(engine::Ref* /*target*/,
                                                      const std::string& /*name*/) override {
        return {};
    }
    void completedAnimationSequenceNamed(const std::string& /*name*/) override {}

protected:
    virtual bool takeMember(const std::string& /*name*/, engine::Node* /*node*/) { return false; }

    void playFirstTimeline() {
        if (animationManager && !animationManager->isRunningSequence())
            animationManager->runAnimations(animationManager->getAutoPlaySequenceId());
    }

    engine::RefPtr<engine::CCBAnimationManager> animationManager;
};

// The loader for such a root. `Base` knows the properties of its kind.
template <class T, class Base = engine::OldSceneLoader>
class HouseAdLoader : public Base {
public:
    engine::Node* createNode() override { return engine::createObject<T>(); }
};

// Null when there is no such file, or its root is of another class than `className`.
template <class T, class Loader>
T* readHouseAdScene(const std::string& file, const std::string& className) {
    if (!engine::FileUtils::getInstance()->fileExists(file)) return nullptr;
    engine::OldSceneLoaderLibrary* const library = createOldSceneLibrary();
    library->registerLoader(className, engine::createObject<Loader>());
    engine::OldSceneReader reader(library);
    T* const root = dynamic_cast<T*>(reader.read(file));
    if (root) root->setAnimationManager(reader.getAnimationManager());
    return root;
}
