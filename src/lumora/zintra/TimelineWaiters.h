#pragma once

#include <string>

#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/AsyncWaiter.h"
#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

// Plays a timeline while the tree waits. Fails when the timeline is stopped, for instance because another
// timeline starts. Also fails when the scene file has no timeline player.
class PlayTimelineWaiter : public WaitableStateBase, public ZUBAnimationManagerDelegate {
public:
    static PlayTimelineWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                      int sequenceId, ZUBAnimationManager* player) {
        return engine::createObject<PlayTimelineWaiter>(manager, fatherTree, sequenceId, player);
    }
    PlayTimelineWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, int sequenceId,
                       ZUBAnimationManager* player)
        : WaitableStateBase(manager, fatherTree), sequenceId_(sequenceId), player_(player) {}

    void run(ZintraErrorInfo& error) override;
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

private:
    const int sequenceId_;
    engine::WeakPtr<ZUBAnimationManager> player_;
};

// Plays a timeline and then runs the tree `callbackName`. A timeline that is stopped before its end runs no
// tree.
class PlayTimeLineAsyncWaiter : public AsyncWaiter, public ZUBAnimationManagerDelegate {
public:
    static PlayTimeLineAsyncWaiter* create(ZintraZubManager* manager, const std::string& callbackName,
                                           int sequenceId, ZUBAnimationManager* player) {
        return engine::createObject<PlayTimeLineAsyncWaiter>(manager, callbackName, sequenceId, player);
    }
    PlayTimeLineAsyncWaiter(ZintraZubManager* manager, const std::string& callbackName, int sequenceId,
                            ZUBAnimationManager* player)
        : AsyncWaiter(manager, callbackName), sequenceId_(sequenceId), player_(player) {}

    void run(ZintraErrorInfo& error) override;
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

private:
    const int sequenceId_;
    engine::WeakPtr<ZUBAnimationManager> player_;
};

}  // namespace lumora
