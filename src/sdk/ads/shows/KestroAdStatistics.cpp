#include "sdk/ads/shows/KestroAdStatistics.h"

#include <utility>

#include "_Lib/DayNumbers.h"
#include "engine/services/Log.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/Worth.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/net/KestroNet.h"
#include "sdk/net/ServerReply.h"
#include "storage/SQLiteManager.h"

using ad::AdShowType;
using engine::format;

namespace {

constexpr int vipClicks = 10;
bool vipReportUnderWay = false;

constexpr char tableStatement[] =
    "CREATE TABLE ad_show (id INTEGER PRIMARY KEY AUTOINCREMENT, time_stamp INTEGER NOT NULL, "
    "type INTEGER NOT NULL, platform TEXT NOT NULL, worth REAL NOT NULL, priority INTEGER NOT NULL, "
    "bid INTEGER NOT NULL);";

SQLiteManager& db() {
    return *SQLiteManager::getInstance();
}

// Returns the average worth (`what` is "AVG") or the highest worth ("MAX") of `count` shows: the first ones
// (`order` is "ASC") or the latest ones ("DESC").
float worthOf(const char* what, AdShowType type, const char* order, int count) {
    return db().getOneLineOneFloat(
        format("SELECT %s(worth) FROM (SELECT worth FROM ad_show WHERE type = %d ORDER BY time_stamp %s "
               "LIMIT %d);",
               what, static_cast<int>(type), order, count));
}

int startOfToday() {
    return static_cast<int>(KestroTime::getClientTimestamp()) / secondsADay * secondsADay;
}

void send(NET_ACT act, const std::string& query, const KestroNet::Callback& callback) {
    KestroNet::getInstance()->sendHttp(act, query, callback, 1, 5);
}

}  // namespace

KestroAdStatistics* KestroAdStatistics::getInstance() {
    static auto* const only = new KestroAdStatistics;
    return only;
}

KestroAdStatistics::KestroAdStatistics() {
    if (!db().tableIsExist("ad_show")) db().createTable(tableStatement, "ad_show");
    for (const std::string column : {"time_stamp", "type"}) {
        if (!db().indexIsExist("ad_show_" + column)) db().createIndex("ad_show_" + column, "ad_show", column);
    }
    // Earlier runs may have stored impossible worths. They become 0, because a single one would spoil every
    // average.
    db().runBound("UPDATE ad_show SET worth = 0 WHERE worth < 0 OR worth >= ?;",
                  {double{ad::impossibleWorth}});
}

void KestroAdStatistics::recordAdShow(const std::string& adId, bool hasBidder, float worth) {
    const ad::AdIdInfo* const unit = ad::AdWorthStatistic::getInstance()->getAdIdInfo(adId);
    QXASSERT(unit != nullptr, "AdID未记录,检查配置文件");
    if (!unit) return;
    const int today = localDayTo19000101(KestroTime::getClientTimestamp());
    if (std::exchange(lastShowDay, today) != today) showDays = -1;

    const std::vector<SQLiteManager::Value> values = {KestroTime::getClientTimestamp(),
                                                      int64_t{static_cast<int>(unit->showType)},
                                                      unit->platform,
                                                      double{worth},
                                                      int64_t{unit->priority},
                                                      int64_t{hasBidder}};
    const auto insert = [&] {
        return db().runBound(
            "INSERT INTO ad_show (time_stamp, type, platform, worth, priority, bid) "
            "VALUES (?, ?, ?, ROUND(?, 3), ?, ?);",
            values);
    };
    if (insert() == 0) return;
    db().initDefaultDB();
    // The database may have lost shows, and this one may be lost, too. So the days are counted anew, now and
    // after the next show.
    showDays = -1;
    lastShowDay = 0;
    const int code = insert();
    QXASSERT(code == 0, "[KestroAdStatistics]插入失败!");
}

int KestroAdStatistics::queryInterVideoShowCount(int from, int to) const {
    return db().getDataCount(
        format("SELECT * FROM ad_show WHERE (type == 1 OR type == 2) "
               "AND time_stamp >= %d AND time_stamp <= %d;",
               from, to));
}

int KestroAdStatistics::queryAdShowCount(AdShowType type) const {
    return db().getDataCount(format("SELECT * FROM ad_show WHERE type = %d;", static_cast<int>(type)));
}

int KestroAdStatistics::queryAdShowCountInDay(AdShowType type) const {
    const int today = startOfToday();
    return db().getDataCount(
        format("SELECT * FROM ad_show WHERE type = %d AND time_stamp >= %d AND time_stamp < %d;",
               static_cast<int>(type), today, today + secondsADay));
}

// Returns on how many days ads were shown. Counting reads all stored shows, and the number is needed at each
// show. So the result is kept until the first show of another day, or until a show could not be stored at
// once.
int KestroAdStatistics::queryAdShowDays() {
    if (showDays < 0) {
        showDays =
            db().getDataCount("SELECT DISTINCT date(time_stamp, 'unixepoch', 'localtime') FROM ad_show;");
    }
    return showDays;
}

float KestroAdStatistics::getAvgPriceOfAdShow(AdShowType type, int count) const {
    return worthOf("AVG", type, "DESC", count);
}

float KestroAdStatistics::getMaxPriceOfAdShow(AdShowType type, int count) const {
    return worthOf("MAX", type, "DESC", count);
}

float KestroAdStatistics::getAvgPriceOfAdShowAfterRegister(AdShowType type, int count) const {
    return worthOf("AVG", type, "ASC", count);
}

float KestroAdStatistics::getMaxPriceOfBeginAdShow(AdShowType type, int count) const {
    return worthOf("MAX", type, "ASC", count);
}

float KestroAdStatistics::getAvgPriceOfTodayBeginAdSHow(AdShowType type, int count) const {
    const int today = startOfToday();
    return db().getOneLineOneFloat(
        format("SELECT AVG(worth) FROM (SELECT worth FROM ad_show WHERE type = %d AND worth > 0 "
               "AND time_stamp >= %d AND time_stamp < %d ORDER BY time_stamp ASC LIMIT %d);",
               static_cast<int>(type), today, today + secondsADay, count));
}

float KestroAdStatistics::getAvgPriceOfAdShowAfterRegisterInDays(AdShowType type, int showsADay,
                                                                 int days) const {
    return db().getOneLineOneFloat(format(
        "with inter as (select time_stamp / 86400 as day, t.* from ad_show t where type = %d), "
        "first_days as (select day from inter group by day order by day asc limit %d), "
        "day_rank_ads as (select row_number() over (PARTITION by day order by time_stamp asc) as rank, "
        "inter.* from inter where day in (select day from first_days)), "
        "first_ads as (select * from day_rank_ads where rank <= %d) select avg(worth) from first_ads;",
        static_cast<int>(type), days, showsADay));
}

// Reports that an ad was shown on this page. Also reports how many ads were shown on an earlier day, and
// repeats this at each show until the server has confirmed the number.
void KestroAdStatistics::sendAdPositionShow(const std::string& page) {
    if (!reportsShows) return;
    const std::string package = platform().getPackageName();
    const int today = tool().getIntervalDayForFirstLaunch();
    kept().setAdShowForDay(today, kept().getAdShowForDay(today) + 1);

    const int last = kept().getLastSendAdShowDay();
    if (last == 0) {
        kept().setLastSendAdShowDay(today);
    } else if (last != today) {
        const auto confirm = [today](const std::string& reply) {
            if (reply == "1") kept().setLastSendAdShowDay(today);
        };
        send(REPORT_AD_POSITION_DAY,
             format("packname=%s&times=%d&spareDay=%d", package.c_str(), kept().getAdShowForDay(last), last),
             confirm);
    }

    send(REPORT_AD_POSITION,
         format("packname=%s&pos=%s_%d", package.c_str(), page.c_str(), ++showsByPage[page]), nullptr);
}

void KestroAdStatistics::sendAdVipUser() const {
    if (kept().getAdVipUserSend() || kept().getTotalInterstitialAdClickNum() < vipClicks) return;
    if (std::exchange(vipReportUnderWay, true)) return;
    const json11::Json user =
        json11::Json::object{{"pn", platform().getPackageName()}, {"gghm", kept().getDeviceId()}};
    send(REPORT_VIP_USER, tool().encrypt(user.dump()), [](const std::string& reply) {
        vipReportUnderWay = false;
        if (isAccepted(reply)) kept().setAdVipUserSend();
    });
}
