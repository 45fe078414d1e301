#pragma once
// Notices of the app's activity.

#include <string>

// Dispatches a custom event whose data is the JSON value of the text, or a null one when it is damaged. On
// the main thread.
void executeCppNotiFun(const std::string& eventName, const std::string& jsonText);
