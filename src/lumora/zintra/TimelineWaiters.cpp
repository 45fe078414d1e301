/*
 * Starts a timeline through the player and turns the player's delegate calls into the end of the
 * wait. PlayTimelineWaiter ends with a success or failure that its father tree sees, while
 * PlayTimeLineAsyncWaiter tells only a completed timeline from a stopped one by running its
 * callback.
 */
#include "lumora/zintra/TimelineWaiters.h"

#include "lumora/zintra/ZintraZubManager.h"

namespace lumora {

void PlayTimelineWaiter::run(ZintraErrorInfo& /*error*/) {
    // Set before the player starts, so that an end reported during that call is not overwritten
    // with Running.
    state_.status = TreeStatus::Running;
    if (!player_) return onFailureEnd();
    player_->runAnimationsWithListen(sequenceId_, this);
}

void PlayTimelineWaiter::completedAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                         int /*tag*/) {
    onSuccessEnd();
}

void PlayTimelineWaiter::stopAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                    int /*tag*/) {
    onFailureEnd();
}

void PlayTimeLineAsyncWaiter::run(ZintraErrorInfo& /*error*/) {
    if (!player_) return onEnd();
    player_->runAnimationsWithListen(sequenceId_, this);
}

void PlayTimeLineAsyncWaiter::completedAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                              int /*tag*/) {
    endWithCallback();
}

void PlayTimeLineAsyncWaiter::stopAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                         int /*tag*/) {
    onEnd();
}

}  // namespace lumora
