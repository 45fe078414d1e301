#pragma once
// Lets a tree wait until an ad has closed.

#include <string>

#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

class InterstitialAdWaiter : public WaitableStateBase {
public:
    static InterstitialAdWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                        const std::string& placement) {
        return engine::createObject<InterstitialAdWaiter>(manager, fatherTree, placement);
    }
    InterstitialAdWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                         const std::string& placement)
        : WaitableStateBase(manager, fatherTree), placement_(placement) {}
    void run(ZintraErrorInfo& error) override;

private:
    std::string placement_;
};

// Shows a rewarded video while a tree waits. Succeeds when the video has closed or could not be shown; the
// `detail` of the state then tells whether there was a reward: `reward` or `noReward`.
class RewardedAdWaiter : public WaitableStateBase {
public:
    static constexpr int noReward = 1, reward = 2;

    static RewardedAdWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                    const std::string& placement) {
        return engine::createObject<RewardedAdWaiter>(manager, fatherTree, placement);
    }
    RewardedAdWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                     const std::string& placement)
        : WaitableStateBase(manager, fatherTree), placement_(placement) {}
    void run(ZintraErrorInfo& error) override;

private:
    std::string placement_;
};

}  // namespace lumora
