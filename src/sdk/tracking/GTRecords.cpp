#include "sdk/tracking/GTRecords.h"

#include <type_traits>

#include "_Lib/StoredNumbers.h"
#include "sdk/core/DeviceIdUtils.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace gtuser2 {

namespace {

template <class Amount>
constexpr bool isPurchase = std::is_floating_point_v<Amount>;

template <class Amount>
constexpr const char* amountKey = isPurchase<Amount> ? "pm" : "pc";

template <class Amount>
constexpr const char* numberKey =
    isPurchase<Amount> ? "user_data_gt_autIndex_purchase_202" : "user_data_gt_autIndex_prop_202";

}  // namespace

template <class Amount>
void GTDataRecord<Amount>::number() {
    cml = KestroUserData::getInstance()->getMaxLevel();
    lth = platform().getLocalTimeZoneHour();
    pt = getTime();
    ai = storedCount(store().getInt(numberKey<Amount>)) + 1;
    store().setInt(numberKey<Amount>, ai);
}

template <class Amount>
Json GTDataRecord<Amount>::toJson() const {
    return Json::object{
        {"pltid", pltid},
        {"pid", pid},
        {amountKey<Amount>, amount},
        {"gais", gais},
        {"ci1", ci1},
        {"ci2", ci2},
        {"lsl", lsl},
        {"cdi", cdi},
        {"ptm", ptm},
        {"flt", flt},
        {"cml", cml},
        {"lth", lth},
        {"pt", pt},
        {"ai", ai},
        {"deviceId", DeviceIdUtils::getDeviceId()},
        {"randomUUID", kept().getRandomUUID()},
    };
}

template <class Amount>
std::optional<GTDataRecord<Amount>> GTDataRecord<Amount>::create(const std::string& jsonText) {
    std::string problem;
    const Json json = Json::parse(jsonText, problem);
    if (!problem.empty()) return {};
    const auto number = [&](const char* key) { return json[key].int_value(); };
    GTDataRecord record{.pltid = number("pltid"),
                        .pid = number("pid"),
                        .amount = static_cast<Amount>(json[amountKey<Amount>].number_value()),
                        .gais = {},
                        .ci1 = number("ci1"),
                        .ci2 = number("ci2"),
                        .lsl = number("lsl"),
                        .cdi = number("cdi"),
                        .ptm = number("ptm"),
                        .flt = number("flt"),
                        .cml = number("cml"),
                        .lth = number("lth"),
                        .pt = number("pt"),
                        .ai = number("ai")};
    for (const Json& item : json["gais"].array_items()) record.gais.push_back(item.int_value());
    return record;
}

template struct GTDataRecord<int>;
template struct GTDataRecord<float>;

}  // namespace gtuser2
