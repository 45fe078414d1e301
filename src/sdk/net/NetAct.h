#pragma once

#include <string>

// The numbers of the reports to the company's servers. `KestroNet` sends some of the reports, `GameToolNet`
// the others. Missing numbers belong to reports that the game does not send, so a new
// report gets a number after the last.
enum NET_ACT : int {
    REPORT_HOUSE_AD_LIST = 0,
    REPORT_HOUSE_AD_SHOW = 1,
    REPORT_HOUSE_AD_CLICK = 2,
    REPORT_HOUSE_AD_TRACKING = 3,
    REPORT_USER = 4,
    REPORT_GAME_OUT = 5,
    REPORT_PLAY_LEVEL = 6,
    REPORT_SERVER_CONFIG = 7,
    REPORT_AD_POSITION = 8,
    REPORT_AD_POSITION_DAY = 9,
    REPORT_LEVEL = 11,
    REPORT_REPLAY = 12,
    REPORT_VIP_USER = 14,
    REPORT_AD_SOURCE = 15,
    REPORT_IGNORE_AD_SOURCE = 16,
    REPORT_AD_SOURCE_LOG = 17,
    REPORT_TRACKER = 18,
    REPORT_PROPS = 19,
    REPORT_PURCHASES = 20,
    REPORT_SERVER_TIME = 21,
    REPORT_LOGIN_DAY = 22,
    REPORT_RETURN = 24,
    REPORT_REACH = 26,
};

enum class NetClient { KestroNet, GameToolNet };

// Where a report is sent, and what its answer is like. With the default values, the report is not sent.
struct NetEndpoint {
    // The report's address. Empty if the server has no host, or if another client sends the report.
    std::string url;
    bool checksStatus = false;  // whether only an answer with a "status" of 1 is accepted
    bool isPacked = false;      // whether the answer is gzip data
};

NetEndpoint netEndpoint(NetClient client, NET_ACT act);
