#pragma once
// Takes the messages that the app's activity sends to the game.

#include <string>

// Dispatches a custom event. Its data is a `json11::Json`, read from the text; null when the text is damaged.
// For the main thread.
void executeCppNotiFun(const std::string& eventName, const std::string& jsonText);
