#pragma once
// Reads what the store and Facebook hand to an app that was just installed: texts much like a query.

#include <string>

namespace adsource {

// What follows the first "key=", wherever that stands, up to the next "&"; as it is written.
std::string readUrlParam(const std::string& text, const std::string& key);

// Leaves all outputs as they are when the text is no link from Facebook.
void parseFacebookApiReferrer(const std::string& text, std::string& subChannelFrom,
                              std::string& subChannelCreative, std::string& country, float& price,
                              std::string& campaignId, std::string& fbDeeplink);

// The channel that a referrer of the store names, or an empty text.
std::string parseGoogleReferrerBoradcast(const std::string& referrer);
std::string parseGoogleReferrerApi(const std::string& referrer);

}  // namespace adsource
