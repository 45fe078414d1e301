#pragma once
// Calls of the app's Java class of small utilities. Without Java they do nothing and give empty texts.

#include <string>

void goRating();  // opens the app's page in the store
void sendMail(const std::string& address, const std::string& subject, const std::string& body);
void ShowShare(const std::string& text);
void ShowHighScore(int score, const std::string& leaderboardKey);

std::string getAppName();
std::string getAppIdOrPackageName();
std::string getCurVersion();
std::string getOpenUUid();  // of this installation

constexpr float getSafeAeraTopPercent() {
    return 0;
}  // of the screen's height; the app never draws below a notch
