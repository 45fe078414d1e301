#pragma once
// Sends reports to the company's servers, and repeats those that fail.

#include <optional>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/net/NetAct.h"

struct Report {
    NetClient client;
    NET_ACT act;
    std::string query;                // appended to the address
    std::optional<std::string> body;  // a report with a body is sent by POST
    engine::Handler<void(const std::string&)> callback;
    int retries;
    int delay;  // seconds before each retry
};

// Sends a report. The callback of the report is called once, later, with the first answer that is accepted or
// with "NETWORK_FAIL".
void sendReport(const Report& report);
void sendReportLater(const Report& report);  // sends the report after its `delay`

bool isAnswerAccepted(NetClient client, NET_ACT act, const std::string& answer);
