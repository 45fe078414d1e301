#pragma once
// What follows a timeline: the tree that waits for it goes on, or another tree runs.

#include <string>

#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/AsyncWaiter.h"
#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

// Fails when the timeline is stopped, when another one takes its place, and without a player.
class PlayTimelineWaiter : public WaitableStateBase, public ZUBAnimationManagerDelegate {
public:
    static PlayTimelineWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                      int sequenceId, ZUBAnimationManager* player) {
        return engine::createObject<PlayTimelineWaiter>(manager, fatherTree, sequenceId, player);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, int sequenceId,
              ZUBAnimationManager* player);

    void run(ZintraErrorInfo& error) override;
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

private:
    int sequenceId_ = 0;
    engine::WeakPtr<ZUBAnimationManager> player_;
};

// A timeline that does not reach its end runs no tree.
class PlayTimeLineAsyncWaiter : public AsyncWaiter, public ZUBAnimationManagerDelegate {
public:
    static PlayTimeLineAsyncWaiter* create(ZintraZubManager* manager, const std::string& callbackName,
                                           int sequenceId, ZUBAnimationManager* player) {
        return engine::createObject<PlayTimeLineAsyncWaiter>(manager, callbackName, sequenceId, player);
    }
    bool init(ZintraZubManager* manager, const std::string& callbackName, int sequenceId,
              ZUBAnimationManager* player);

    void run(ZintraErrorInfo& error) override;
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

private:
    int sequenceId_ = 0;
    engine::WeakPtr<ZUBAnimationManager> player_;
};

}  // namespace lumora
