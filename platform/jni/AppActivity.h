#pragma once

#include <string>

// Takes a message from the app's activity: dispatches the custom event `eventName`. The event's data is a
// `json11::Json`, read from `jsonText`. If that text is damaged, the event's data is JSON's null. For the
// main thread.
void executeCppNotiFun(const std::string& eventName, const std::string& jsonText);
