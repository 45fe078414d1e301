#pragma once
// Ranks the units of a show type by price and lets the best bidder load its ad.

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "sdk/ads/units/AdBiddable.h"
#include "sdk/ads/units/AdBidders.h"
#include "sdk/ads/units/AdPool.h"

namespace ad {

struct AdMaxPriceRecord {
    float price = 0;
    std::string platform;
};

// On the main thread.
class AdAuction : public engine::Ref, public AdPreloadListener {
public:
    // The prices that some networks' bids are rounded to in statistics.
    static constexpr std::array<float, 31> priceFloorVector = {
        0.03f,  0.05f,  0.09f,  0.11f,  0.14f,  0.19f,  0.24f,  0.32f,  0.41f, 0.54f, 0.7f,
        0.91f,  1.18f,  1.54f,  2,      2.6f,   3.37f,  4.39f,  5.7f,   7.41f, 9.64f, 12.53f,
        16.28f, 21.17f, 27.52f, 35.78f, 42.93f, 51.52f, 61.82f, 74.19f, 89.02f};

    // One auction for each show type: the latest that was created, or null.
    static AdAuction* create(AdShowType type);
    static AdAuction* shared(AdShowType type);
    ~AdAuction() override;

    AdAuction* init(const AdPools& pools, const AdBidders& bidders);

    void updateAllBiddables() { updateNewBiddables(); }
    void updateNewBiddables();  // takes in units of the pools that it does not know yet
    std::vector<AdBiddable> getBeReadyBiddableVector() const;

    // Does nothing while the last winner is loading its ad.
    void doAuction();

    void onAdBidderPreloadFinish() override;
    void onAdPoolPreloadFinish();  // the pools have loaded what they can

    // Dearest first.
    static void sortPrice(std::vector<AdBiddable>& biddables);
    static std::vector<AdBiddable> poolsToBiddables(const AdPools& pools, bool onlyReady);

    static float getStatisticPrice(float price);

    // The dearest that is ready, by the price last answered.
    AdMaxPriceRecord getCurrentMaxLoadedAdPrice() const;
    float getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const;

    std::vector<std::string> getCurrentLoadedAdInfo() const;  // as in "100_3": type and priority

    engine::Handler<void()> onReadyToShow;  // there may be something new to show

private:
    // Prices are money for 1000 shows.
    struct Verdict {
        AdBidder* winner = nullptr;  // null when no bidder wins
        float price = 0;             // that the losers hear
        float secondPrice = 0;
    };

    explicit AdAuction(AdShowType type) : _showType(type) {}
    void _doAuction(const std::vector<AdBiddable>& biddables);
    static Verdict judge(const std::vector<AdBiddable>& biddables);
    void tell(const std::vector<AdBiddable>& biddables, const Verdict& verdict);
    void report(const std::vector<AdBiddable>& biddables) const;

    const AdShowType _showType;
    bool _isAuctioning = false;
    std::map<std::string, AdBiddable> _biddables;  // by key
    AdPools _pools;
};

}  // namespace ad
