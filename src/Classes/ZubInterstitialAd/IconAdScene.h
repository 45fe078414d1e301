#pragma once
// Reads the scene files in which the game shows the icons of house ads, and makes their root nodes.

#include <string>

#include "KestroAd/layer/AdSceneRoot.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ZUBReader.h"

// The base of the classes that are root nodes of an icon's scene file. `Base` is the kind of node, such as a
// layer. The scene file can bind its nodes only to members of this root.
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

// Reads the scene file "<class name>.lumora" and returns its root; null when the file cannot be read.
template <class T, class Loader>
T* readIconAdScene(const std::string& className) {
    const engine::RefPtr<lumora::NodeLoaderLibrary> library(
        lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    library->registerNodeLoader(className, engine::createObject<Loader>());
    lumora::ZUBReader reader(library);
    T* const root = dynamic_cast<T*>(reader.readNodeGraphFromFile(className + ".lumora"));
    if (root) root->setAnimationManager(reader.getAnimationManager());
    return root;
}
