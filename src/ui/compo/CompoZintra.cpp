/*
 * Loads scene files and links the managers of their trees with components on the nodes. Loading
 * gives each node that has a manager a component, and decides which component becomes the
 * manager's delegate. Calls then go from a component to its manager, while notifications come back
 * through onNotifyDevelopment to the callbacks in the list. Callbacks must be registered on the
 * component that was chosen as delegate: the root's after loadWithOneNotify, each file's own after
 * loadWithSubNotify.
 */
#include "ui/compo/CompoZintra.h"

#include "lumora/reader/ZUBReader.h"

using namespace engine;

// Tells the managers of nested files, which may live longer, not to notify this component any more.
CompoZintra::~CompoZintra() {
    for (const auto& sender : senders) {
        // A manager may be gone by now, or may have been given another delegate since. Only a
        // delegate that is still this component is cleared, so a later listener keeps its
        // notifications.
        if (sender && sender->getNotifyDevelopmentDelegate() == this) {
            sender->setNotifyDevelopmentDelegate(nullptr);
        }
    }
}

// ---- Loading

lumora::NodeLoaderLibrary* CompoZintra::registerNodeLoaderLibrary(const Loaders& loaders) {
    // The library is made once, at the first call, and shared by all later ones. Loaders added in
    // one call therefore also serve each later load that names no library.
    static lumora::NodeLoaderLibrary* const shared = [] {
        auto* const library = lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
        library->retain();  // the library is kept until the program ends
        return library;
    }();
    for (const auto& [className, loader] : loaders) shared->registerNodeLoader(className, loader);
    return shared;
}

Node* CompoZintra::load(const std::string& file, lumora::NodeLoaderLibrary* library, bool oneNotify) {
    // An empty list adds no loaders and just fetches the shared library.
    lumora::ZUBReader reader(library ? library : registerNodeLoaderLibrary({}));
    Node* const root = reader.readNodeGraphFromFile(file);
    if (!root) return nullptr;

    CompoZintra* const rootComponent = GetOrCreateFrom(root);
    if (auto* const manager = reader.getZintraZubManager()) {
        rootComponent->setManager(manager);
        rootComponent->listenTo(manager);
    }
    const auto managers = reader.getZintraZubManagerMapPtr();
    for (const auto& [node, manager] : *managers) {
        CompoZintra* const component = GetOrCreateFrom(node);
        // Each component gets the manager of its own file in both modes, so runFunc on a nested
        // root runs that file's trees. The mode only decides who hears the notifications.
        component->setManager(manager);
        (oneNotify ? rootComponent : component)->listenTo(manager);
    }
    return root;
}

Node* CompoZintra::loadWithOneNotify(const std::string& file, lumora::NodeLoaderLibrary* library) {
    return load(file, library, true);
}

Node* CompoZintra::loadWithSubNotify(const std::string& file, lumora::NodeLoaderLibrary* library) {
    return load(file, library, false);
}

Node* CompoZintra::loadFromLumora(const std::string& file, lumora::NodeLoaderLibrary* library,
                                  Node* /*owner*/, lumora::NotifyDevelopmentDelegate* /*delegate*/) {
    return load(file, library, true);
}

// ---- Trees

std::string CompoZintra::runFunc(const std::string& name, const Flags& flags, const Texts& texts) {
    return manager ? manager->runBehaviacWhitFunName(name, flags, texts) : std::string();
}

// Runs a function of the node's scene file. Does nothing if `node` is null, as after a failed load.
std::string CompoZintra::runFunc(Node* node, const std::string& name, const Flags& flags,
                                 const Texts& texts) {
    // A node without a component gets one here. That new component has no manager, so the result
    // is an empty string.
    return node ? GetOrCreateFrom(node)->runFunc(name, flags, texts) : std::string();
}

void CompoZintra::pressButton(const std::string& key) {
    if (manager) manager->runBehaviacWhitButtonClick(key);
}

void CompoZintra::setCoderVar(const std::string& name, const std::string& value) {
    if (manager) manager->setCoderDataVar(name, value);
}

void CompoZintra::setGlobalVar(const std::string& name, const std::string& value) {
    if (manager) manager->setGlobalDataVar(name, value);
}

// ---- Notifications

void CompoZintra::listenTo(lumora::ZintraZubManager* sender) {
    // setManager alone does not subscribe; this call does. The manager is also remembered in
    // `senders`, because the destructor must detach from it. Otherwise the manager would keep a
    // pointer to a destroyed component.
    sender->setNotifyDevelopmentDelegate(this);
    senders.emplace_back(sender);
}

void CompoZintra::resetNotify(NotifyCallback callback) {
    notifyCallbacks.clear();
    notifyCallbacks.push_back(std::move(callback));
}

void CompoZintra::onNotifyDevelopment(lumora::ZintraZubManager* sender,
                                      lumora::NotifyDevelopmentWaiter* waiter, const std::string& key,
                                      const std::string& parameter, bool wait, Node* node) {
    const auto called = notifyCallbacks;  // a copy, because a callback may change the list
    // The callbacks run in the order in which they were added, and all get the same waiter. With
    // an empty list nothing is called, so nothing here ends the waiter.
    for (const NotifyCallback& callback : called) callback(sender, waiter, key, parameter, wait, node);
}
