#pragma once
// Numbers that the game tells the player's statistics, and how the game names itself in reports.

#include <string>

void onEvent_customInt3(const std::string& note, int value);

// Name and version of the app, with its package between them on request.
std::string getAppInfo(bool withPackage);
