#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

// Keeps the burst effects with which tiles leave the board, so that each of them can be used again.
class CEffectPool {
public:
    // Loads some burst effects in advance, if tiles leave with such effects. It loads one in each frame, so
    // that the launch is not held up.
    void init();

    // Returns a burst effect, which the caller must hand to `giveBack` after use. Returns null when the
    // effect's scene file cannot be read.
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

inline CEffectPool* g_efxPool = nullptr;  // the game's only pool of burst effects; made at start-up
