#include "lumora/zintra/AnimationWaiters.h"

#include "engine/actions/Calls.h"
#include "engine/actions/Sequence.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine_ext/LbNumberIncrease.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

// Runs an action that changes a number, and calls `end` after the action's duration. If somebody else changes
// the number meanwhile, the action stops, but `end` is still called in time.
static void runThenCall(Node* node, FiniteAction* way, std::function<void()> end) {
    if (!node) return;
    node->stopActionByTag(numberRunTag);
    way->setTag(numberRunTag);
    node->runAction(way);
    if (!end) return;
    node->runAction(
        Sequence::create(DelayTime::create(way->getDuration()), CallFunc::create(std::move(end))));
}

void AnimFileRun::run(ZintraZubManager* manager, std::function<void()> end, ZintraErrorInfo& error) const {
    if (manager && node) manager->runAnimFile(node, fileName, startPoint, endPoint, std::move(end), error);
}

void LBNumberIncreaseRun::run(ZintraZubManager* /*manager*/, std::function<void()> end,
                              ZintraErrorInfo& /*error*/) const {
    runThenCall(node, zubaction::LbNumberIncrease::create(duration, toInt(from), toInt(to)), std::move(end));
}

void ProgressFromToRun::run(ZintraZubManager* /*manager*/, std::function<void()> end,
                            ZintraErrorInfo& /*error*/) const {
    const auto fill = [bar = dynamic_cast<ProgressTimer*>(node.get())](float percentage) {
        if (bar) bar->setPercentage(percentage);
    };
    runThenCall(node, FloatTween::create(duration, from, to, fill), std::move(end));
}

}  // namespace lumora
