#pragma once
// The roots of the older kind of scene files, in which house ads come.

#include <string>

#include "KestroAd/layer/AdSceneRoot.h"
#include "engine/files/FileUtils.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneReader.h"
#include "engine_ext/OldSceneAdditions.h"

// Members and handlers are offered to a class only when the file means its root.
template <class Base>
class HouseAdScene : public AdSceneRoot<Base, engine::CCBAnimationManager, engine::OldSceneNodeListener,
                                        engine::OldSceneMemberAssigner, engine::OldSceneHandlerResolver,
                                        engine::CCBAnimationManagerDelegate> {
public:
    void onNodeLoaded(engine::Node* /*node*/, engine::OldSceneLoader* /*loader*/) override {}
    bool onAssignMember(engine::Ref* target, const std::string& name, engine::Node* node) override {
        return target == this && this->takeMember(name, node);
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
    void playFirstTimeline() {
        engine::CCBAnimationManager* const manager = this->animationManager;
        if (manager && !manager->isRunningSequence())
            manager->runAnimations(manager->getAutoPlaySequenceId());
    }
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
