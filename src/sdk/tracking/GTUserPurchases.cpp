// The tracker's part that reports purchases and changes of props one by one.

#include <algorithm>

#include "engine/files/UserStore.h"
#include "json11/parseOrNull.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/net/ServerReply.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/TrackingServices.h"

using engine::UserStore;
using json11::Json;

namespace gtuser2 {

namespace {

// Records that the server has not taken wait for the next of their kind.
struct Kind {
    NET_ACT act;
    const char* waitingKey;
};
constexpr Kind propRecords = {static_cast<NET_ACT>(19), "user_data_gt_unsendList_prop_202"};
constexpr Kind purchaseRecords = {static_cast<NET_ACT>(20), "user_data_gt_unsendList_purchase_203"};

Json::array waiting(const Kind& kind) {
    return json11::parseOrNull(UserStore::getInstance()->getText(kind.waitingKey)).array_items();
}

// Several reports may be under way; each reply is about the records that its report carried.
void onReply(const Kind& kind, const Json::array& records, const std::string& reply) {
    Json::array left = waiting(kind);
    std::erase_if(left, [&](const Json& record) {
        return std::find(records.begin(), records.end(), record) != records.end();
    });
    if (!isAccepted(reply) || json11::parseOrNull(reply)["data"]["info"].string_value() == "timeout") {
        left.insert(left.end(), records.begin(), records.end());
        std::stable_sort(left.begin(), left.end(), [](const Json& one, const Json& other) {
            return one["ai"].int_value() < other["ai"].int_value();
        });
    }
    UserStore::getInstance()->setText(kind.waitingKey, left.empty() ? "" : Json(left).dump());
}

void send(const Kind& kind, const std::string& packageName, const Json::array& records) {
    if (KestroFile::getInstance()->getGTStatisticsUserState() < 1) return;
    GameToolNet& net = *GameToolNet::getInstance();
    const Json report = Json::object{{"pck", packageName}, {"props", records}};
    net.sendHttp(
        kind.act, net.encrypt(report.dump()),
        [kind, records](const std::string& reply) { onReply(kind, records, reply); }, 3, 5);
}

// Gives the numbers of the new records.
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
    TrackingServices::connected().rules.updatePurchaseIncreaseValue(price);
    Json::array propList = waiting(propRecords);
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
    _sendDataToServer();

    if (KestroFile::getInstance()->getGTStatisticsUserState() < 1) return;
    send(propRecords, userData.packageName, propList);
    auto record = makeRecord<GTDataPurchase>(value1, value4, value6, value7);
    record.pid = purchaseId;
    record.amount = price;
    record.gais = numbers;
    record.number();
    Json::array purchases = waiting(purchaseRecords);
    purchases.push_back(record.toJson());
    send(purchaseRecords, userData.packageName, purchases);
}

void GTUser::updatePropNum(int value1, int prop, int count, int value4, const Numbers& subProps, int value6,
                           int value7) {
    if (!useToday()) return;
    Json::array propList = waiting(propRecords);
    auto record = makeRecord<GTDataProp>(value1, value4, value6, value7);
    record.gais = addProps(propList, record, subProps);
    addProps(propList, record, {{prop, count}});
    send(propRecords, userData.packageName, propList);
}

}  // namespace gtuser2
