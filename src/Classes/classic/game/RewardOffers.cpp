/*
 * Keeps one fixed table from reward type to offer and looks offers up in it. The table and the
 * empty offer are static, so the returned references stay valid for later use.
 */
#include "Classes/classic/game/RewardOffers.h"

#include <climits>
#include <map>

#include "Classes/classic/settings/RewardType.h"

const RewardOffer& getRewardOffer(int rewardType) {
    static const std::map<int, RewardOffer> offers = {
        {eRewardRefresh, {"blockRefresh", 1, "videoplay_warning.lumora"}},
        {eRewardRefreshAlways, {"blockRefreshAlway", 1, "videoplay_btn_zuhe.lumora"}},
        {eRewardRelive, {"reliveSingle", 1, ""}},
        {eRewardReliveOver, {"reliveComplex", 1, ""}},
        {eRewardGiftCoin, {"giftCoin", INT_MAX, "video_gift.lumora"}},
        {eRewardWillDie, {"willDie", 1, "videoplay_warning.lumora"}},
        {eRewardWillDieAlways, {"willDieAlways", INT_MAX, "videoplay_btn_zuhe.lumora"}},
        {eRewardRefreshSmall, {"blockRefreshAlwaySmall", 1, "videoplay_btn_zuhe.lumora"}},
    };
    static const RewardOffer none;
    const auto found = offers.find(rewardType);
    // An unknown type gets limit 0, so a check such as "videos watched < limit" fails even at 0
    // watched.
    return found == offers.end() ? none : found->second;
}
