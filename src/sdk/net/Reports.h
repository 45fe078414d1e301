#pragma once
// Sending reports, again and again if need be.

#include <optional>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/net/NetAct.h"

struct Report {
    NetClient client;
    NET_ACT act;
    std::string query;                // stands behind the address
    std::optional<std::string> body;  // makes it a POST
    engine::Handler<void(const std::string&)> callback;
    int retries;
    int delay;  // seconds before each retry
};

// The callback gets the first answer that counts, or "NETWORK_FAIL", once and never at once.
void sendReport(const Report& report);
void sendReportLater(const Report& report);  // after the delay

bool isAnswerAccepted(NetClient client, NET_ACT act, const std::string& answer);
