#pragma once
// Takes the messages that the app's activity sends to the game.

#include <string>

// Dispatches the custom event `eventName`. The event's data is a `json11::Json`, read from `jsonText`; if
// that text is damaged, it is JSON's null. For the main thread.
void executeCppNotiFun(const std::string& eventName, const std::string& jsonText);
