/*
 * Names the events that are reported to Google and turns Google's reply into an
 * `AdMobResponseEvent`. `readConversionAnswer` first sorts out replies that cannot be used, then
 * reads the first ad event as a campaign, or reports that no ad was involved. Each failure carries
 * its own number in `errorMsg`.
 */
#include "AdSource/ConversionEvents.h"

#include <cmath>
#include <cstdint>
#include <iterator>

#include "AdSource/CountryNames.h"
#include "json11/json11.hpp"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace {

// The index is the value of `S2SEVENT_TYPE`, so the order must match that enum. The empty first
// entry fills index 0, which no type uses.
constexpr const char* eventNames[] = {
    "",
    "first_open",
    "in_app_purchase",
    "view_item_list",
    "view_item",
    "add_to_cart",
    "session_start",
    "view_search_results",
    "ecommerce_purchase",
};

AdMobResponseEvent failure(const std::string& message) {
    // `resultType` is `Failed` by default, so only the message has to be set.
    AdMobResponseEvent answer;
    answer.errorMsg = message;
    return answer;
}

std::vector<std::string> SplitByDelimiters(const std::string& text, const std::string& delimiters) {
    std::vector<std::string> pieces = split1(text, delimiters);
    std::erase(pieces, "");
    return pieces;
}

std::string wholeNumber(double value) {
    constexpr double limit = 9.2e18;
    // Casting a number beyond the range of `int64_t` is undefined, so such values, and NaN, become
    // 0.
    return std::to_string(std::abs(value) < limit ? static_cast<int64_t>(value) : 0);
}

// Reads the campaign that led to the installation. The company's campaigns have the country and the price in
// their names, as in "1美国_..._..@0.5@..&2&..", where the price is 0.5 * 2.
AdMobResponseEvent readCampaign(const Json& event) {
    const std::string campaign = event["campaign_name"].string_value();
    if (campaign.empty()) return failure("[err 2]:");
    AdMobResponseEvent answer;
    answer.resultType = S2SRESULT_TYPE::Attributed;
    answer.channel = "GoogleS2S";
    answer.subchannel = campaign;
    const auto names = SplitByDelimiters(campaign, "_"), prices = SplitByDelimiters(campaign, "@"),
               factors = SplitByDelimiters(campaign, "&");
    // A campaign with a differently built name still counts as attributed, but without material,
    // country and price.
    if (names.size() != 8 || prices.size() != 3 || factors.size() != 3) return answer;
    answer.material = wholeNumber(event["external_customer_id"].number_value());
    // Drops the leading digit: "1美国" becomes "美国". Empty pieces were removed, so there is a first
    // character to drop.
    answer.country = GetCountryCodeByName(names[0].substr(1));
    answer.price = string2Float(prices[1]) * string2Float(factors[1]);
    return answer;
}

}  // namespace

AdMobRequestEvent::AdMobRequestEvent(S2SEVENT_TYPE type, std::string name)
    : eventType(type), eventName(std::move(name)) {
    // The array has 9 entries, so `CUSTOME_TYPE`, which is 9, falls outside and keeps the caller's
    // name.
    const bool isNamed = type > 0 && type < static_cast<int>(std::size(eventNames));
    if (eventName.empty() && isNamed) eventName = eventNames[type];
}

AdMobResponseEvent readConversionAnswer(int statusCode, const std::string& body) {
    if (statusCode != 200) return failure("[err 4]:" + body);
    std::string problem;
    const Json answer = Json::parse(body, problem);
    if (!problem.empty()) return failure("[err 3]: no Response data");
    const Json& events = answer["ad_events"];
    if (!events.is_array()) return failure("[err 7]:" + body);
    if (!events.array_items().empty()) {
        return events[0].is_object() ? readCampaign(events[0]) : failure("[err 1]:" + body);
    }
    // An empty list means "not attributed" only if there are no errors and "attributed" is really
    // false. If that field is missing, the reply is a failure.
    if (!answer["errors"].array_items().empty() || answer["attributed"] != Json(false)) {
        return failure("[err 6]:" + body);
    }
    AdMobResponseEvent none;
    none.resultType = S2SRESULT_TYPE::NotAttributed;
    return none;
}
