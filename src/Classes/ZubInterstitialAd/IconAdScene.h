#pragma once
// The roots of the game's own scene files for icons.

#include <string>

#include "KestroAd/layer/AdSceneRoot.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ZUBReader.h"

// Members and handlers are offered to a class only when the file means its root.
template <class Base>
class IconAdScene : public AdSceneRoot<Base, lumora::ZUBAnimationManager, lumora::NodeLoaderListener,
                                       lumora::ZUBMemberVariableAssigner, lumora::ZUBSelectorResolver,
                                       lumora::ZUBAnimationManagerDelegate> {
public:
    void onNodeLoaded(engine::Node* /*node*/, lumora::NodeLoader* /*loader*/) override {}
    bool onAssignZUBMemberVariable(engine::Ref* target, const std::string& name,
                                   engine::Node* node) override {
        return target == this && this->takeMember(name, node);
    }
    lumora::MenuItemSelector onResolveZUBCCMenuItemSelector(engine::Ref* /*target*/,
                                                            const std::string& /*name*/) override {
        return nullptr;
    }
    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* /*target*/,
                                                          const std::string& /*name*/) override {
        return nullptr;
    }
    void completedAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                         int /*tag*/) override {}
};

// Lets scene files name such a root. `Base` knows the properties of its kind.
template <class T, class Base = lumora::NodeLoader>
class IconAdLoader : public Base {
public:
    static IconAdLoader* create() { return engine::createObject<IconAdLoader>(); }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return engine::createObject<T>();
    }
};

// The root of "<class name>.lumora"; null when it cannot be read.
template <class T, class Loader>
T* readIconAdScene(const std::string& className) {
    const engine::RefPtr<lumora::NodeLoaderLibrary> library(
        lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    library->registerNodeLoader(className, Loader::create());
    lumora::ZUBReader reader(library);
    T* const root = dynamic_cast<T*>(reader.readNodeGraphFromFile(className + ".lumora"));
    if (root) root->setAnimationManager(reader.getAnimationManager());
    return root;
}
