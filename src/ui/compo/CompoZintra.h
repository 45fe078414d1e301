#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "_Lib/Compo.h"
#include "engine/base/WeakPtr.h"
#include "lumora/reader/NodeLoaderLibrary.h"
#include "lumora/zintra/NotifyDevelopment.h"
#include "lumora/zintra/ZintraZubManager.h"

// Connects the game with scene files that have visual logic: loads them, runs their functions, receives
// their notifications.
class CompoZintra : public Compo<CompoZintra>, public lumora::NotifyDevelopmentDelegate {
public:
    static inline const std::string Name = "CompoZintra_";

    // Called when a tree notifies the game. If `wait` is true, the tree stops until the game ends `waiter`,
    // which can be done in the callback or later.
    using NotifyCallback =
        engine::Handler<void(lumora::ZintraZubManager* manager, lumora::NotifyDevelopmentWaiter* waiter,
                             std::string key, std::string parameter, bool wait, engine::Node* node)>;
    using Flags = std::map<std::string, bool>;
    using Texts = std::map<std::string, std::string>;
    using Loaders = std::vector<std::pair<std::string, lumora::NodeLoader*>>;

    ~CompoZintra() override;

    // ---- Loading. The functions return null if the file cannot be loaded. The root of the file always gets
    // a CompoZintra, the root of a nested file only if that file has trees.

    // Adds loaders to the default library and returns this library. The functions below use it if they are
    // given no other. A class name that already has a loader keeps it.
    static lumora::NodeLoaderLibrary* registerNodeLoaderLibrary(const Loaders& loaders);

    // Loads a scene file. All trees of the file and of the files nested in it notify the component of the
    // root node.
    static engine::Node* loadWithOneNotify(const std::string& file,
                                           lumora::NodeLoaderLibrary* library = nullptr);

    // Loads a scene file. The trees of each file, nested or not, notify the component of that file's root.
    static engine::Node* loadWithSubNotify(const std::string& file,
                                           lumora::NodeLoaderLibrary* library = nullptr);

    // The same as `loadWithOneNotify`. `owner` and `delegate` are not used.
    static engine::Node* loadFromLumora(const std::string& file, lumora::NodeLoaderLibrary* library,
                                        engine::Node* owner, lumora::NotifyDevelopmentDelegate* delegate);

    // Loads a scene file whose root has a known class: `safeLoadFromZintra<QCoreLayer*>(file)`. Returns null
    // when the root is of another class.
    template <class Pointer>
    static Pointer safeLoadFromZintra(const std::string& file, lumora::NodeLoaderLibrary* library = nullptr) {
        return dynamic_cast<Pointer>(loadWithOneNotify(file, library));
    }

    // ---- Trees. Without a manager, nothing runs and no variable is set. A scene file without trees has no
    // manager.

    // Runs a function of the scene file. Returns a name for this run: the name of the tree, "::" and a
    // number. The name is empty when there is no such function.
    std::string runFunc(const std::string& name, const Flags& flags, const Texts& texts);
    static std::string runFunc(engine::Node* node, const std::string& name, const Flags& flags,
                               const Texts& texts);

    // Runs the tree that a click on this button starts.
    void pressButton(const std::string& key);

    // Sets a variable of the scene file.
    void setCoderVar(const std::string& name, const std::string& value);
    // Sets a variable that all scene files share.
    void setGlobalVar(const std::string& name, const std::string& value);

    void setManager(lumora::ZintraZubManager* next) { manager = next; }

    // ---- Notifications.

    void registerOnNotify(NotifyCallback callback) { notifyCallbacks.push_back(std::move(callback)); }
    void addOnNotify(NotifyCallback callback) { notifyCallbacks.push_back(std::move(callback)); }
    void resetNotify(NotifyCallback callback);  // removes all callbacks and sets this one

    void onNotifyDevelopment(lumora::ZintraZubManager* sender, lumora::NotifyDevelopmentWaiter* waiter,
                             const std::string& key, const std::string& parameter, bool wait,
                             engine::Node* node) override;

private:
    static engine::Node* load(const std::string& file, lumora::NodeLoaderLibrary* library, bool oneNotify);
    void listenTo(lumora::ZintraZubManager* sender);

    std::vector<NotifyCallback> notifyCallbacks;
    engine::RefPtr<lumora::ZintraZubManager> manager;
    std::vector<engine::WeakPtr<lumora::ZintraZubManager>> senders;  // managers that notify this component
};
