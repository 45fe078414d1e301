#pragma once
// Takes the messages that the app's activity sends to the game.

#include <string>

// Dispatches a custom event. Its data is a `json11::Json` with what the text says, or with JSON's null if the
// text is damaged. For the main thread.
void executeCppNotiFun(const std::string& eventName, const std::string& jsonText);
