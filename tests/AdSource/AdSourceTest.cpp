/*
 * Pins down how an ad source is ranked, stored and shortened, and how referrer texts are taken
 * apart. The first tests fill an AdSource by hand and check its methods. The Referrers tests pass
 * raw texts to the free functions, and the last one collects their output in an AdSource again.
 * Tables of cases print their input on failure, so a broken row can be found.
 */
#include "AdSource/AdSource.h"

#include <gtest/gtest.h>

#include "AdSource/Referrers.h"

using namespace adsource;
using json11::Json;

// The rank depends on type and channel together: a Google referrer counts 4 with "facebook", but 1
// with "Facebook", so capitals matter. FROM_NONE stays at 0 even with a channel that raises other
// types.
TEST(AdSourceTest, BelievesSomeSourcesMoreThanOthers) {
    const struct {
        AdSourceFromType type;
        const char* channel;
        int priority;
    } cases[] = {
        {FROM_GOOGLE_S2S, "GoogleS2S", 6},
        {FROM_FACEBOOK_CONTENT_PROVIDER, "facebook", 5},
        {FROM_FACEBOOK_API, "facebook", 4},
        {FROM_GOOGLE_REFERRER, "facebook", 4},
        {FROM_REFERRER_BROADCAST, "facebook", 4},
        {FROM_ADJUST, "facebook", 3},
        {FROM_S2S, "unityads", 2},
        {FROM_GOOGLE_REFERRER, "Facebook", 1},
        {FROM_REFERRER_BROADCAST, "", 1},
        {FROM_NONE, "facebook", 0},
    };
    for (const auto& [type, channel, priority] : cases) {
        AdSource source;
        source.fromType = type;
        source.channel = channel;
        EXPECT_EQ(source.getPriority(), priority) << type << channel;
    }
    // The static method needs no channel, and a number cast to the type must give 0 here.
    EXPECT_EQ(AdSource::getPriorityByFromType(static_cast<AdSourceFromType>(7)), 0);
}

// Spelling counts: "applovin" and "Applovin" give 8, but "APPLOVIN" gives 12. The encoded
// "(not%20set)" gives 0, while the same words with a real blank give 12. An empty channel has its
// own number, 13.
TEST(AdSourceTest, KnowsTheChannelsPlatform) {
    const std::pair<const char*, int> cases[] = {
        {"apps.facebook.com", 0}, {"(not%20set)", 0}, {"(not set)", 12}, {"google-play", 1}, {"unityads", 3},
        {"applovin", 8},          {"Applovin", 8},    {"APPLOVIN", 12},  {"", 13},
    };
    for (const auto& [channel, platform] : cases) {
        AdSource source;
        source.channel = channel;
        EXPECT_EQ(source.getChannelPlatform(), platform) << channel;
    }
}

TEST(AdSourceTest, IsStoredAsJson) {
    AdSource source;
    // Comparing the dumped text fixes the keys and the defaults, such as 99 for "ft" in a source
    // that nobody has filled.
    EXPECT_EQ(Json(source.toJson()).dump(),
              R"({"c": "", "ch": "", "cmpid": "", "fbdl": "", "ft": 99, "p": 0, "scc": "", "scf": ""})");
    source = {FROM_ADJUST, "a", "b", "c", "US", 0.5f, "d", "e"};
    AdSource copy;
    copy.initWithJsonObject(source.toJson());
    EXPECT_EQ(copy.toJson(), source.toJson());
    // An object that has only "ch" must change nothing, not even the value stored under "ch".
    copy.initWithJsonObject({{"ch", "other"}});
    EXPECT_EQ(copy.toJson(), source.toJson());
}

// Each part goes only while the rest is too long.
TEST(AdSourceTest, ShortensLinksForAnalytics) {
    // The start has 16 characters, so `fitting` below is exactly 100 long and stays whole. One
    // more character makes 101, and the start is dropped.
    const std::string start = "zubgame://fb.com", creative(30, 'c'), from(40, 'f');
    const auto shortened = [&](const std::string& link) {
        AdSource source;
        source.subChannelFrom = from;
        source.subChannelCreative = creative;
        source.fbDeeplink = link;
        return source.getProcessedFbDeeplink();
    };
    const std::string x(200, 'x');
    const std::string fitting = start + x.substr(0, 100 - start.size());
    EXPECT_EQ(shortened(fitting), fitting);
    EXPECT_EQ(shortened(fitting + "x"), fitting.substr(start.size()) + "x");
    const std::string named = "&creative_name=" + creative, video = "&video=" + creative, pid = "pid=" + from;
    // The 155 characters shrink to 139 without the start and to 94 without the creative's name, so
    // the pid part may stay.
    EXPECT_EQ(shortened(start + pid + named + x.substr(0, 50)), pid + x.substr(0, 50));
    EXPECT_EQ(shortened(start + pid + video + x.substr(0, 50)), pid + x.substr(0, 50));
    // Here 195 characters are still 134 after both cuts, so the pid part of 44 goes too and 90
    // remain.
    EXPECT_EQ(shortened(start + pid + named + x.substr(0, 90)), x.substr(0, 90));
    // When 200 characters are left after all the parts have gone, the rest is cut to 99.
    EXPECT_EQ(shortened(start + pid + x), x.substr(0, 99));
    // The last letter takes 3 bytes in UTF-8, which makes 101 in all. A cut at 99 would split it,
    // so the result ends before it at 98.
    EXPECT_EQ(shortened(x.substr(0, 98) + "\u5b57"), x.substr(0, 98)) << "no half letter";
}

// Values come back undecoded, as "%20" shows, and an empty parameter looks the same as a missing
// one. The first "pid=" counts, even at the end of a longer name.
TEST(ReferrersTest, FindParameters) {
    EXPECT_EQ(readUrlParam("a=1&b=%20", "a"), "1");
    EXPECT_EQ(readUrlParam("a=1&b=%20", "b"), "%20");
    EXPECT_EQ(readUrlParam("a=&b=2", "a"), "");
    EXPECT_EQ(readUrlParam("a=1", "c"), "");
    EXPECT_EQ(readUrlParam("xpid=7&pid=9", "pid"), "7");
}

// Order matters: a utm_source decides even when it is empty, so the later "gclid" is not used, and
// "mat_click_id" wins over "youtubeads". The game's link counts only at the start of the text, and
// "campaigntype=a" needs "network=g" beside it.
TEST(ReferrersTest, NameAChannel) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"utm_source=google-play&utm_medium=organic", "google-play"},
        {"utm_source=&x=gclid", ""},
        {"zubgame://fb.com?pid=1", "facebook"},
        {"x=zubgame://fb.com", ""},
        {"a=mat_click_id&pcampaignid=inline|youtubeads", "mat_click_id"},
        {"adsplayload=CAE1", "adsplayload"},
        {"adsplayload=CA", ""},
        {"campaigntype=a&network=g", "campaigntype=a"},
        {"campaigntype=a", ""},
        {"pcampaignid=inline|youtubeads", "youtubeads"},
        {"gclid=1", "gclid"},
    };
    for (const auto& [referrer, channel] : cases) {
        EXPECT_EQ(parseGoogleReferrerApi(referrer), channel) << referrer;
    }
}

TEST(ReferrersTest, ReadBothFormsOfFacebooksLinks) {
    // Returns the whole source as JSON, so a comparison also notices fields that should have
    // stayed untouched.
    const auto read = [](const std::string& link) {
        AdSource source;
        parseFacebookApiReferrer(link, source.subChannelFrom, source.subChannelCreative, source.country,
                                 source.price, source.campaignId, source.fbDeeplink);
        return source.toJson();
    };
    const std::string named =
        "zubgame://fb.com?pid=p&creative_name=n&country=US&ecpm=1.5abc&campaign_id=7&video=v&price=9";
    // With both spellings present, creative_name wins over video and ecpm over price. The number
    // is read up to the first letter, so "1.5abc" gives 1.5, and the complete link is kept.
    EXPECT_EQ(read(named), (AdSource{FROM_NONE, "", "p", "n", "US", 1.5f, "7", named}.toJson()));
    // In the shorter form, video and price fill the creative and the price, while campaign and
    // link stay empty.
    EXPECT_EQ(read("zubgame://fb.com?pid=p&video=v&country=DE&price=2"),
              (AdSource{FROM_NONE, "", "p", "v", "DE", 2, "", ""}.toJson()));
    EXPECT_EQ(read("utm_source=facebook&pid=p"), AdSource().toJson());
}
