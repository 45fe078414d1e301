#pragma once
// The root nodes of house ads, whose scene files are in the older format (.ccbi).

#include <string>

#include "KestroAd/layer/AdSceneRoot.h"
#include "engine/drawing/LogOnce.h"
#include "engine/files/FileUtils.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneReader.h"
#include "engine_ext/OldSceneAdditions.h"

// The root node of a house ad. Its scene file can assign nodes to members of the root, but not to members of
// other nodes.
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

// Makes a root node of class `T` when a scene file is read. `Base` is the loader for this kind of node.
template <class T, class Base = engine::OldSceneLoader>
class HouseAdLoader : public Base {
public:
    engine::Node* createNode() override { return engine::createObject<T>(); }
};

// Reads a scene file and returns its root node. Returns null when the file is missing, or when the file names
// another class than `className` for its root.
template <class T, class Loader>
T* readHouseAdScene(const std::string& file, const std::string& className) {
    if (!engine::FileUtils::getInstance()->fileExists(file)) return nullptr;
    engine::OldSceneLoaderLibrary* const library = createOldSceneLibrary();
    library->registerLoader(className, engine::createObject<Loader>());
    engine::OldSceneReader reader(library);
    engine::Node* const node = reader.read(file);
    T* const root = dynamic_cast<T*>(node);
    if (node && !root) engine::logOnce("The root of " + file + " is not of the class " + className);
    if (root) root->setAnimationManager(reader.getAnimationManager());
    return root;
}
