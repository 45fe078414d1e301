#pragma once
// Reads the texts that the app store and Facebook hand to an app that was just installed. These texts look
// much like the query of a web address.

#include <string>

namespace adsource {

// Returns the text behind the first "key=", up to the next "&" or the end, without decoding it. Also finds a
// longer name that ends in `key`. Returns an empty text when there is no such name.
std::string readUrlParam(const std::string& text, const std::string& key);

// Reads the values of a link from Facebook. `fbDeeplink` receives the whole link, but only if that contains
// "creative_name". When the text is no such link, all outputs stay as they are.
void parseFacebookApiReferrer(const std::string& text, std::string& subChannelFrom,
                              std::string& subChannelCreative, std::string& country, float& price,
                              std::string& campaignId, std::string& fbDeeplink);

// Returns the channel that a text from the app store names; empty when it names none.
std::string parseGoogleReferrerBoradcast(const std::string& referrer);
std::string parseGoogleReferrerApi(const std::string& referrer);

}  // namespace adsource
