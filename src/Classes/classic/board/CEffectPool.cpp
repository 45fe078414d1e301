/*
 * Hands out burst effects and takes them back for reuse: `init` fills the pool frame by frame,
 * `getEffectLayer` marks an idle entry as used or loads another when none is idle, and `giveBack`
 * makes the entry idle again.
 */
#include "Classes/classic/board/CEffectPool.h"

#include <algorithm>

#include "Classes/classic/settings/CbCfg.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "ui/qj/ccb.h"

using engine::Director;
using engine::Node;

void CEffectPool::init() {
    constexpr int burstStyle = 4, ready = 50;
    if (g_bCfg.effectStyle != burstStyle) return;
    // The interval of 0 gives one run in each frame, and 49 repeats after the first run make 50
    // loads.
    Director::getInstance()->getScheduler()->schedule([this](float) { makeOneReady(); }, this, 0, ready - 1,
                                                      0, false, "CEffectPool");
}

void CEffectPool::makeOneReady() {
    if (Node* const effect = load()) return entries.push_back({effect, false});
    // After a failed load the remaining runs are dropped, since they would read the same file
    // again.
    Director::getInstance()->getScheduler()->unscheduleAll(this);
}

Node* CEffectPool::load() {
    Node* const effect = qj::ccb::loadFromCCB("texiao.lumora");
    if (effect) effect->setIgnoreAnchorPointForPosition(false);
    return effect;
}

Node* CEffectPool::getEffectLayer() {
    const auto idle = std::ranges::find(entries, false, &Entry::inUse);
    if (idle != entries.end()) {
        idle->inUse = true;
        return idle->node;
    }
    Node* const effect = load();
    if (effect) entries.push_back({effect, true});
    return effect;
}

void CEffectPool::giveBack(Node* effect) {
    const auto entry =
        std::ranges::find_if(entries, [effect](const Entry& one) { return one.node.get() == effect; });
    if (entry != entries.end()) entry->inUse = false;
}
