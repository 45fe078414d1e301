#pragma once
// The roots of the game's own scene files for the icons of house ads.

#include <string>

#include "KestroAd/layer/AdSceneRoot.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ZUBReader.h"

// The base of a class that is the root of an icon's scene file. `Base` is the kind of node. The root takes
// only those nodes of the file that are bound to itself.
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

// Lets a scene file name the class `T` for its root. `Base` is a loader that knows the properties of this
// kind of node.
template <class T, class Base = lumora::NodeLoader>
class IconAdLoader : public Base {
public:
    static IconAdLoader* create() { return engine::createObject<IconAdLoader>(); }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return engine::createObject<T>();
    }
};

// Reads the scene file "<class name>.lumora" and returns its root; null when the file cannot be read.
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
