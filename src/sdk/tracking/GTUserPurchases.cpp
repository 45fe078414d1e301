// The part of GTUser that reports purchases and changes of props one by one.

#include <algorithm>
#include <set>

#include "json11/parseOrNull.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/net/ServerReply.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/GTUser.h"

using json11::Json;

namespace gtuser2 {

namespace {

struct Kind {
    const NET_ACT act;
    const char* const waitingKey;
    std::set<int> underWay;  // numbers (`ai`) of the records that were sent and have no reply yet
};

Kind& propRecords() {
    static auto& only = *new Kind{REPORT_PROPS, "user_data_gt_unsendList_prop_202", {}};
    return only;
}

Kind& purchaseRecords() {
    static auto& only = *new Kind{REPORT_PURCHASES, "user_data_gt_unsendList_purchase_203", {}};
    return only;
}

// Returns the records that the server has not accepted yet.
Json::array waiting(const Kind& kind) {
    return json11::parseOrNull(store().getText(kind.waitingKey)).array_items();
}

void keep(const Kind& kind, const Json::array& records) {
    store().setText(kind.waitingKey, records.empty() ? "" : Json(records).dump());
}

// Removes the records that the server has accepted. The other records are sent again with the next report of
// their kind.
void onReply(Kind& kind, const Json::array& records, const std::string& reply) {
    for (const Json& record : records) kind.underWay.erase(record["ai"].int_value());
    if (!isAccepted(reply) || json11::parseOrNull(reply)["data"]["info"].string_value() == "timeout") return;
    Json::array left = waiting(kind);
    std::erase_if(left, [&](const Json& record) {
        return std::find(records.begin(), records.end(), record) != records.end();
    });
    keep(kind, left);
}

// Sends the added records to the server, and older ones that it has not accepted yet. Leaves out records that
// were sent and have no reply yet. Stores the added records first, so that none is lost when the game is
// killed.
void send(Kind& kind, const std::string& packageName, const Json::array& added) {
    Json::array records = waiting(kind);
    records.insert(records.end(), added.begin(), added.end());
    keep(kind, records);
    std::erase_if(records, [&kind](const Json& record) {
        return !kind.underWay.insert(record["ai"].int_value()).second;
    });
    GameToolNet& net = *GameToolNet::getInstance();
    const Json report = Json::object{{"pck", packageName}, {"props", records}};
    const auto takeReply = [&kind, records](const std::string& reply) { onReply(kind, records, reply); };
    net.sendHttp(kind.act, net.encrypt(report.dump()), takeReply, 3, 5);
}

// Adds a record for each prop. Returns the numbers of the new records.
std::vector<int> addProps(Json::array& records, GTDataProp record, const GTUser::Numbers& props) {
    std::vector<int> numbers;
    for (const auto& [prop, count] : props) {
        record.pid = prop;
        record.amount = count;
        record.number();
        records.push_back(record.toJson());
        numbers.push_back(record.ai);
    }
    return numbers;
}

}  // namespace

template <class Record>
Record GTUser::makeRecord(int value1, int value4, int value6, int value7) const {
    Record record;
    record.pltid = value1;
    record.lsl = value4;
    record.ci1 = value6;
    record.ci2 = value7;
    record.cdi = todayIndex;
    record.ptm = userData.totalMin / 60;
    record.flt = userData.firstLoginTime;
    return record;
}

void GTUser::purchase(int value1, int purchaseId, float price, int value4, const Numbers& props, int value6,
                      int value7) {
    if (!useToday()) return;
    AdNotices::current().purchased(price);
    Json::array propList;
    const std::vector<int> numbers =
        addProps(propList, makeRecord<GTDataProp>(value1, value4, value6, value7), props);
    for (const auto& [prop, count] : props) userData.props[prop] += count;

    const KestroUserData& player = *KestroUserData::getInstance();
    if (userData.firstPayLv == 0) userData.firstPayLv = player.getCurLevel();
    if (userData.firstPayLv == 0) userData.firstPayLv = player.getMaxLevel();
    ++userData.totalPayCount;
    userData.totalPay += price;
    ++todayData->payCount;
    todayData->paySum += price;
    packToServer();

    if (!_isGTStatisticsUser()) return;
    send(propRecords(), userData.packageName, propList);
    auto record = makeRecord<GTDataPurchase>(value1, value4, value6, value7);
    record.pid = purchaseId;
    record.amount = price;
    record.gais = numbers;
    record.number();
    send(purchaseRecords(), userData.packageName, {record.toJson()});
}

void GTUser::updatePropNum(int value1, int prop, int count, int value4, const Numbers& subProps, int value6,
                           int value7) {
    if (!useToday()) return;
    Json::array propList;
    auto record = makeRecord<GTDataProp>(value1, value4, value6, value7);
    record.gais = addProps(propList, record, subProps);
    addProps(propList, record, {{prop, count}});
    if (_isGTStatisticsUser()) send(propRecords(), userData.packageName, propList);
}

}  // namespace gtuser2
