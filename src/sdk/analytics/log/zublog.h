#pragma once

#include <rapidjson/fwd.h>

#include <map>
#include <string>

#include "json11/json11.hpp"
#include "sdk/analytics/log/EventTypes.h"

// The remote event log: a copy of the analytics events on a logging service. When "app.txt" switches the log
// off, all calls do nothing. Main thread only.
namespace zublog {

extern bool isOpenLogging;
extern bool isfiltered;  // whether only two important kinds of analytics events are logged
extern bool isInitCompleted;

// Returns whether the log is on. The first call reads this from "app.txt", and starts the log if it is on.
bool confirmLoggingState();
bool isLoggingOpen();

void sendEvent(const std::string& name);
void sendEvent(const std::string& name, const std::map<std::string, std::string>& properties);
void sendFirebaseEvent(const std::string& name, zubAnalytics::ANA_LOG_EVENT_TYPE type,
                       const json11::Json::object& properties);
void onPause();
void onResume();

std::string stringifyRapidJsonDoc(const rapidjson::Document& document);  // writes JSON without white space
std::string generateZuluTimeStamp();  // the present time in UTC, as in "2026-03-01T12:30:00Z"
std::string generateEventId();        // the time and a random number, as in "20260301T123000-12345"

}  // namespace zublog
