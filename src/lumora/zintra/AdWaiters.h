#pragma once
// A tree waits for an ad to close.

#include <string>

#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

class InterstitialAdWaiter : public WaitableStateBase {
public:
    static InterstitialAdWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                        const std::string& placement) {
        return engine::createObject<InterstitialAdWaiter>(manager, fatherTree, placement);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const std::string& placement);
    void run(ZintraErrorInfo& error) override;

private:
    std::string placement_;
};

// Succeeds with and without a reward; the detail of its state tells which. Fails without a video to see.
class RewardedAdWaiter : public WaitableStateBase {
public:
    static constexpr int noReward = 1, reward = 2;

    static RewardedAdWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                    const std::string& placement) {
        return engine::createObject<RewardedAdWaiter>(manager, fatherTree, placement);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const std::string& placement);
    void run(ZintraErrorInfo& error) override;

private:
    std::string placement_;
};

}  // namespace lumora
