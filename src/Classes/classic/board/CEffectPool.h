#pragma once
// Bursts for tiles that leave the board, kept for the next ones.

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

class CEffectPool {
public:
    // Makes some ready, when tiles leave with bursts: one a frame, so that the launch does not wait for them.
    void init();

    engine::Node* getEffectLayer();  // the caller's until it gives it back; null without the scene file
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

inline CEffectPool* g_efxPool = nullptr;  // start-up makes it
