/*
 * Finds out where a report goes and how its answer is treated. A constant table has one row for
 * each report, and `netEndpoint` searches it for the row that fits both the number and the client.
 * Path and flags are fixed in the table, while the host is read from the current `Servers` at each
 * lookup. Without a fitting row the address is empty, which `sendReport` treats as a failed
 * attempt.
 */
#include "sdk/net/NetAct.h"

#include "engine/drawing/LogOnce.h"
#include "sdk/core/Servers.h"

namespace {

constexpr NetClient kestro = NetClient::KestroNet, gameTool = NetClient::GameToolNet;

// The reports, and where each is sent. The text of a report is appended to `path`. If `path` has no query,
// the text is sent as a body instead.
const struct {
    // Rows such as `NET_ACT(10)` use numbers without a name in the enumeration. The cast is valid
    // because `NET_ACT` has `int` as its fixed type.
    NET_ACT act;
    NetClient client;
    // Points to a member of `Servers`, not to a text, so a host that changes later takes effect
    // without a change to the table.
    std::string Servers::*server;
    // `sendReport` appends the query with nothing in between. After a path that ends in "data=[",
    // the query therefore starts behind the bracket.
    const char* path;
    // In rows that leave this out, `sendReport` accepts every answer that comes with HTTP status
    // 200.
    bool checksStatus = false;
    // The values of a row go by position, so a packed report must state `checksStatus` too, even
    // if it is false. Unpacking comes before the status check.
    bool isPacked = false;
} reports[] = {
    {REPORT_HOUSE_AD_LIST, kestro, &Servers::houseAd, "/newPush/www/wwwroot/gateway.php?act=106&data=", true},
    {REPORT_HOUSE_AD_SHOW, kestro, &Servers::houseAd, "/newPush/www/wwwroot/gateway.php?act=105&data=", true},
    {REPORT_HOUSE_AD_CLICK, kestro, &Servers::houseAd,
     "/newPush/www/wwwroot/gateway.php?act=105&data=", true},
    {REPORT_HOUSE_AD_TRACKING, kestro, &Servers::adTracking, "/adtrack/www/wwwroot/push/tracking.php?", true},
    {REPORT_USER, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=501&data="},
    {REPORT_GAME_OUT, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=502&data="},
    {REPORT_PLAY_LEVEL, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=503&data="},
    {REPORT_SERVER_CONFIG, kestro, &Servers::adAccount, "/adsaccount/www/gateway.php?act=105&data="},
    {REPORT_AD_POSITION, kestro, &Servers::report, "/other/www/wwwroot/testAdPos.php?"},
    {REPORT_AD_POSITION_DAY, kestro, &Servers::report, "/other/www/wwwroot/testAdPosDay.php?"},
    {NET_ACT(10), kestro, &Servers::levelStatistics,
     "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php?act=203&data=["},
    {REPORT_LEVEL, kestro, &Servers::levelStatistics, "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php"},
    {REPORT_REPLAY, kestro, &Servers::levelStatistics,
     "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php"},
    {NET_ACT(13), gameTool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=109&data=", true,
     true},
    {REPORT_VIP_USER, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=301&data="},
    {REPORT_AD_SOURCE, gameTool, &Servers::adTracking, "/adtrack/www/wwwroot/gateway.php?act=114"},
    {REPORT_IGNORE_AD_SOURCE, gameTool, &Servers::adTracking, "/adtrack/www/wwwroot/gateway.php?act=112"},
    {REPORT_AD_SOURCE_LOG, gameTool, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=307"},
    {REPORT_TRACKER, gameTool, &Servers::statistics,
     "/statistics/www/wwwroot/gateway.php?act=113&data=", true, true},
    {REPORT_PROPS, gameTool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=111&data=", false,
     true},
    {REPORT_PURCHASES, gameTool, &Servers::statistics,
     "/statistics/www/wwwroot/gateway.php?act=114&data=", false, true},
    {REPORT_SERVER_TIME, kestro, &Servers::retention,
     "/remain/www/wwwroot/gateway.php?act=303&data=1&test=1"},
    {REPORT_LOGIN_DAY, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=305&data=["},
    {NET_ACT(23), kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=304&data=", true},
    {REPORT_RETURN, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php"},
    {REPORT_REACH, gameTool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=115&data=", false,
     true},
};

}  // namespace

NetEndpoint netEndpoint(NetClient client, NET_ACT act) {
    for (const auto& report : reports) {
        if (report.act != act || report.client != client) continue;
        return {addressOn(Servers::current().*report.server, report.path), report.checksStatus,
                report.isPacked};
    }
    // If `KestroNet` asks for report 13, whose row belongs to `GameToolNet`, the text names report
    // 13 and `KestroNet`.
    engine::logOnce("Report " + std::to_string(act) + " is not sent: NetAct.cpp has no row for it and " +
                    (client == kestro ? "KestroNet" : "GameToolNet"));
    return {};
}
