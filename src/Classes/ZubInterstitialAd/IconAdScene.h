#pragma once
// What the roots of the icons' scene files have in common.

#include <string>

#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ZUBReader.h"

// `Base` is the kind of node. Members and handlers are offered to a class only when the file means its root.
template <class Base>
class IconAdScene : public Base,
                    public lumora::NodeLoaderListener,
                    public lumora::ZUBMemberVariableAssigner,
                    public lumora::ZUBSelectorResolver,
                    public lumora::ZUBAnimationManagerDelegate {
public:
    ~IconAdScene() override { setAnimationManager(nullptr); }

    void setAnimationManager(lumora::ZUBAnimationManager* manager) {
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

    void onNodeLoaded(engine::Node* /*node*/, lumora::NodeLoader* /*loader*/) override {}
    bool onAssignZUBMemberVariable(engine::Ref* target, const std::string& name,
                                   engine::Node* node) override {
        return target == this && takeMember(name, node);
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

protected:
    virtual bool takeMember(const std::string& name, engine::Node* node) = 0;

    engine::RefPtr<lumora::ZUBAnimationManager> animationManager;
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
