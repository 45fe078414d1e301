#pragma once
// Bursts for tiles that leave the board, kept for the next ones.

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

class CEffectPool {
public:
    void init();  // makes some ready, when tiles leave with bursts

    engine::Node* getEffectLayer();  // the caller's until it gives it back; null without the scene file
    void giveBack(engine::Node* effect);

private:
    struct Entry {
        engine::RefPtr<engine::Node> node;
        bool inUse = false;
    };
    static engine::Node* load();

    std::vector<Entry> entries;
};

inline CEffectPool* g_efxPool = nullptr;  // start-up makes it
