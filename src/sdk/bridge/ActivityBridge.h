#pragma once
// Calls to the app's activity and to its Java class of small utilities. Without Java a call does nothing and
// returns the default that was passed in. Functions without a default return an empty text, false or -1.

#include <string>

// ---- The app, its installation and the device.

std::string getAppName();
std::string getAppIdOrPackageName();
std::string getCurVersion();
std::string getOpenUUid();  // the id of this installation
std::string getDeviceInfo();
int getDeviceMemory();
std::string getPrefXmlsSize();
std::string getChannel();
std::string getUmAppKey();
std::string getCrashReportId();
std::string GetConfig(const std::string& key, const std::string& defaultText);
bool isAppInstalled(const std::string& packageName);
bool beOfferWallPlayer();
int getABTestManual();

// ---- Other pages and apps.

void goRating();  // opens this app's page in the app store
void goToAppStore(const std::string& text);
void goMoreApp(const std::string& text);
void showEvaluateDialogForDefault();
void sendMail(const std::string& address, const std::string& subject, const std::string& body);
void ShowShare(const std::string& text);
void ShowHighScore(int score, const std::string& leaderboardKey);

// ---- Values that the activity stores. The key of a value consists of two texts, `first` and `second`.

void putInt(const std::string& first, const std::string& second, int value);
void putString(const std::string& first, const std::string& second, const std::string& value);
int getInt(const std::string& first, const std::string& second);
std::string getString(const std::string& first, const std::string& second);

// ---- Events, pictures and films.

void sendGpCustomEvent(const std::string& name, int value);
void createSaveImg(const std::string& first, const std::string& second);
void createShareImg(const std::string& first, const std::string& second);
void createSaveMp4(const std::string& first, int number, const std::string& second);
void createShareMp4(const std::string& first, int number, const std::string& second);

// ---- The screen and the device.

void setScreenKeepOn();
inline void shakeDevice() {}

// Returns the part of the screen's height that a notch covers. Always 0, because the app never draws behind a
// notch.
constexpr float getSafeAeraTopPercent() {
    return 0;
}
