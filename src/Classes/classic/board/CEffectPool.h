#pragma once
// Keeps the bursts with which tiles leave the board, so that they can be played again.

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

class CEffectPool {
public:
    // If tiles leave with bursts, makes some ready: one in each frame, so that the launch does not wait.
    void init();

    // Returns a burst, which the caller must give back, or null when there is no scene file for it.
    engine::Node* getEffectLayer();
    void giveBack(engine::Node* effect);

private:
    struct Entry {
        engine::RefPtr<engine::Node> node;
        bool inUse = false;
    };
    static engine::Node* load();
    void makeOneReady();

    std::vector<Entry> entries;
};

inline CEffectPool* g_efxPool = nullptr;  // made at start-up
