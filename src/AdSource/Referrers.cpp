/*
 * Searches referrer texts for the channel and, in Facebook links, for the campaign's details. The
 * parsers all build on `readUrlParam`, which returns an empty text for a missing name.
 */
#include "AdSource/Referrers.h"

#include "AdSource/AdSource.h"
#include "sdk/core/TextFunctions.h"

namespace adsource {

std::string readUrlParam(const std::string& text, const std::string& key) {
    const size_t found = text.find(key + "=");
    if (found == text.npos) return {};
    const size_t start = found + key.size() + 1;
    // In "a=1&pid=x7&b", "pid" is found at 4, its value starts at 8 and the next "&" is at 10,
    // giving "x7". Without a further "&" the length becomes huge, and `substr` stops at the end.
    return text.substr(start, text.find('&', start) - start);
}

// Reads the values of a link from Facebook. Links come in two forms, which give the same values different
// names.
void parseFacebookApiReferrer(const std::string& text, std::string& subChannelFrom,
                              std::string& subChannelCreative, std::string& country, float& price,
                              std::string& campaignId, std::string& fbDeeplink) {
    if (!text.starts_with(facebookLinkStart)) return;
    // Decides between the two forms: one has "creative_name" and "ecpm", the other "video" and
    // "price".
    const bool namesCreative = text.find("creative_name") != text.npos;
    subChannelFrom = readUrlParam(text, "pid");
    subChannelCreative = readUrlParam(text, namesCreative ? "creative_name" : "video");
    country = readUrlParam(text, "country");
    price = string2Float(readUrlParam(text, namesCreative ? "ecpm" : "price"));
    campaignId = readUrlParam(text, "campaign_id");
    if (namesCreative) fbDeeplink = text;
}

std::string parseGoogleReferrerBoradcast(const std::string& referrer) {
    const auto has = [&](const char* part) { return referrer.find(part) != referrer.npos; };
    const std::string source = readUrlParam(referrer, "utm_source");
    // An explicit source comes first; the checks below apply only without one, and the first match
    // wins.
    if (!source.empty()) return source;
    if (referrer.starts_with(facebookLinkStart)) return "facebook";
    if (has("mat_click_id")) return "mat_click_id";
    if (has("adsplayload=CAE")) return "adsplayload";
    if (has("campaigntype=a&network=")) return "campaigntype=a";
    if (has("pcampaignid=inline|youtubeads")) return "youtubeads";
    if (referrer.starts_with("gclid")) return "gclid";
    return {};
}

std::string parseGoogleReferrerApi(const std::string& referrer) {
    return parseGoogleReferrerBoradcast(referrer);
}

}  // namespace adsource
