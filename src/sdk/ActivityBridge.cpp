#include "sdk/ActivityBridge.h"

#include "jni/Java.h"

using engine::Java;

namespace {
constexpr char nativeUtils[] = "game/blocks/NativeUtils";
}

void goRating() {
    Java::call<void>(nativeUtils, "goRating");
}

void sendMail(const std::string& address, const std::string& subject, const std::string& body) {
    Java::call<void>(nativeUtils, "sendMail", address, subject, body);
}

void ShowShare(const std::string& text) {
    Java::call<void>(nativeUtils, "ShowShare", text);
}

void ShowHighScore(int score, const std::string& leaderboardKey) {
    Java::call<void>(nativeUtils, "showHighScore", int32_t{score}, leaderboardKey);
}

std::string getAppName() {
    return Java::call<std::string>(nativeUtils, "getAppName").value_or("");
}

std::string getAppIdOrPackageName() {
    return Java::call<std::string>(nativeUtils, "getPackNameStr").value_or("");
}

std::string getCurVersion() {
    return Java::call<std::string>(nativeUtils, "getCurVersion").value_or("");
}

std::string getOpenUUid() {
    return Java::call<std::string>(nativeUtils, "getInstallationUUID").value_or("");
}
