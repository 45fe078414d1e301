#pragma once
// Declares the types of agents before the first agent is made.

// Base of classes that declare the types of agents. The loader that was made last is used.
class TreeLoader {
public:
    TreeLoader();
    virtual ~TreeLoader();

    TreeLoader(const TreeLoader&) = delete;
    TreeLoader& operator=(const TreeLoader&) = delete;

    // Declares the types of agents. Called before the first agent is made, and again after `unLoad`. If it
    // returns false, it is called again before the next agent is made.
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
