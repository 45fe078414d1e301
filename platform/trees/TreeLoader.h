#pragma once
// Declares the types of agents when the trees first need them.

// The one constructed last is asked.
class TreeLoader {
public:
    TreeLoader();
    virtual ~TreeLoader();

    TreeLoader(const TreeLoader&) = delete;
    TreeLoader& operator=(const TreeLoader&) = delete;

    // Called once, before the first agent is made, and again after `unLoad`.
    // False: asked again before the next one.
    virtual bool load() = 0;

    // Called by TreeWorkspace::cleanup.
    virtual bool unLoad() = 0;

private:
    friend class TreeAgent;
    friend class TreeWorkspace;

    static void loadOnce();
    static void unloadLoaded();

    bool loaded_ = false;
};
