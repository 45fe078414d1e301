#include "sdk/net/NetAct.h"

#include "sdk/core/Servers.h"

namespace {

constexpr NetClient kestro = NetClient::KestroNet, tool = NetClient::GameToolNet;

// An address ends where the text of the report is appended; those without a query take it as a body.
const struct {
    int act;
    NetClient client;
    std::string Servers::*server;
    const char* path;
    bool checksStatus = false;
    bool isPacked = false;
} reports[] = {
    {0, kestro, &Servers::houseAd, "/newPush/www/wwwroot/gateway.php?act=106&data=", true},
    {1, kestro, &Servers::houseAd, "/newPush/www/wwwroot/gateway.php?act=105&data=", true},
    {2, kestro, &Servers::houseAd, "/newPush/www/wwwroot/gateway.php?act=105&data=", true},
    {3, kestro, &Servers::adTracking, "/adtrack/www/wwwroot/push/tracking.php?", true},
    {4, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=501&data="},
    {5, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=502&data="},
    {6, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=503&data="},
    {7, kestro, &Servers::adAccount, "/adsaccount/www/gateway.php?act=105&data="},
    {8, kestro, &Servers::report, "/other/www/wwwroot/testAdPos.php?"},
    {9, kestro, &Servers::report, "/other/www/wwwroot/testAdPosDay.php?"},
    {10, kestro, &Servers::levelStatistics,
     "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php?act=203&data=["},
    {11, kestro, &Servers::levelStatistics, "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php"},
    {12, kestro, &Servers::levelStatistics, "/appfloor/selfpush/gameframe/www/wwwroot/gateway.php"},
    {13, tool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=109&data=", true, true},
    {14, kestro, &Servers::report, "/other/www/wwwroot/gateway.php?act=301&data="},
    {15, tool, &Servers::adTracking, "/adtrack/www/wwwroot/gateway.php?act=114"},
    {16, tool, &Servers::adTracking, "/adtrack/www/wwwroot/gateway.php?act=112"},
    {17, tool, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=307"},
    {18, tool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=113&data=", true, true},
    {19, tool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=111&data=", false, true},
    {20, tool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=114&data=", false, true},
    {21, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=303&data=1&test=1"},
    {22, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=305&data=["},
    {23, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php?act=304&data=", true},
    {24, kestro, &Servers::retention, "/remain/www/wwwroot/gateway.php"},
    {26, tool, &Servers::statistics, "/statistics/www/wwwroot/gateway.php?act=115&data=", false, true},
};

}  // namespace

NetEndpoint netEndpoint(NetClient client, NET_ACT act) {
    for (const auto& report : reports) {
        if (report.act != act || report.client != client) continue;
        return {addressOn(Servers::inUse().*report.server, report.path), report.checksStatus,
                report.isPacked};
    }
    return {};
}
