#pragma once

// Base of classes that declare the types of agents, before the first agent is made. The loader that was made
// last is used.
class TreeLoader {
public:
    TreeLoader();
    virtual ~TreeLoader();

    TreeLoader(const TreeLoader&) = delete;
    TreeLoader& operator=(const TreeLoader&) = delete;

    // Declares the types of agents. Called before an agent is made. Once `load` has returned true, it is not
    // called again until `unLoad` has been called.
    virtual bool load() = 0;

    // Withdraws what `load` has declared. Called by TreeWorkspace::cleanup.
    virtual bool unLoad() = 0;

private:
    friend class TreeAgent;
    friend class TreeWorkspace;

    static void loadOnce();
    static void unloadLoaded();

    bool loaded_ = false;
};
