/*
 * Checks which callbacks run when there are no ads, first with the implementation in place and
 * then with none.
 */
#include "engine_ext/ZubAd.h"

#include <gtest/gtest.h>

using zubprotocol::ZubAd;

TEST(ZubAd, WithoutAnyAdsNobodyIsRewarded) {
    ZubAd* const ads = ZubAd::getInstance();
    std::string heard;
    const auto ask = [&] {
        ads->show("end", [&] { heard += "closed "; });
        ads->showVideo(
            "gift", [&] { heard += "reward "; }, [&] { heard += "none "; });
        // Empty callbacks must be accepted too.
        ads->showVideo("gift", {}, {});
        EXPECT_FALSE(ads->hasVideo("gift"));
    };
    ask();
    EXPECT_EQ(heard, "");
    ads->setZubAdImpl(nullptr);
    ask();
    EXPECT_EQ(heard, "none ");
    // The instance is shared, so an implementation is put back for whoever uses it next.
    ads->setZubAdImpl(std::make_shared<zubprotocol::ZubAdImpl>());
}
