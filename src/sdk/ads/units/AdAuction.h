#pragma once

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

// Lets the units of a show type compete by price. The best bidder loads its ad. Main thread only.
class AdAuction : public engine::Ref, public AdPreloadListener {
public:
    // In statistics, each bid of Facebook is replaced by the nearest of these prices.
    static constexpr std::array<float, 31> priceFloorVector = {
        0.03f,  0.05f,  0.09f,  0.11f,  0.14f,  0.19f,  0.24f,  0.32f,  0.41f, 0.54f, 0.7f,
        0.91f,  1.18f,  1.54f,  2,      2.6f,   3.37f,  4.39f,  5.7f,   7.41f, 9.64f, 12.53f,
        16.28f, 21.17f, 27.52f, 35.78f, 42.93f, 51.52f, 61.82f, 74.19f, 89.02f};

    // Makes the auction for a show type. It replaces an earlier auction for this type.
    static AdAuction* create(AdShowType type);
    // Returns the auction that was last made for the show type, or null.
    static AdAuction* shared(AdShowType type);
    ~AdAuction() override;

    AdAuction* init(const AdPools& pools, const AdBidders& bidders);

    void updateAllBiddables() { updateNewBiddables(); }
    void updateNewBiddables();  // adds each unit of the pools that is not in the auction yet
    std::vector<AdBiddable> getBeReadyBiddableVector() const;

    // Compares the prices of bidders and loaded units. If a bidder wins, it loads its ad. Does nothing while
    // the last winner is still loading.
    void doAuction();

    void onAdBidderPreloadFinish() override;
    void onAdPoolPreloadFinish();  // called when all pools have finished loading

    static void sortPrice(std::vector<AdBiddable>& biddables);  // sorts by price, the highest first
    static std::vector<AdBiddable> poolsToBiddables(const AdPools& pools, bool onlyReady);

    static float getStatisticPrice(float price);  // the nearest price of `priceFloorVector`

    // Returns the highest price on offer, and the network that offers it. Counts loaded units, and bidders
    // that have named a price.
    AdMaxPriceRecord getCurrentMaxLoadedAdPrice() const;
    // Returns the highest price that the network offers at present, or 0 if it offers none. The price of a
    // bidder that has won still counts while its ad is loading or ready.
    float getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const;

    // Returns the ad type and the priority of each ad that can be shown, such as "100_3".
    std::vector<std::string> getCurrentLoadedAdInfo() const;

    engine::Handler<void()> onReadyToShow;  // called when there may be a new ad to show

private:
    // The result of an auction. Prices are money for 1000 shows.
    struct Verdict {
        AdBidder* winner = nullptr;  // null when no bidder wins
        float price = 0;             // the price that the losers are told
        float secondPrice = 0;       // the second highest price, which the winner is told
    };

    explicit AdAuction(AdShowType type) : _showType(type) {}
    void _doAuction(const std::vector<AdBiddable>& biddables);
    static Verdict judge(const std::vector<AdBiddable>& biddables);
    void tell(const std::vector<AdBiddable>& biddables, const Verdict& verdict);
    void report(const std::vector<AdBiddable>& biddables) const;

    const AdShowType _showType;
    bool _isAuctioning = false;
    std::map<std::string, AdBiddable> _biddables;  // bidders and units by their ad keys
    AdPools _pools;
};

}  // namespace ad
