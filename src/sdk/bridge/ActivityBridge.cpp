/*
 * Forwards each free function to one static Java method, looked up by class and method name. The
 * calls mostly go through the CP helpers, which supply "", false or -1 when Java gives no result.
 * Java::call is used directly where the fallback must differ or CP has no helper with that
 * argument list. No state is kept here: values written with putInt and putString live on the Java
 * side.
 */
#include "sdk/bridge/ActivityBridge.h"

#include "jni/Java.h"
#include "sdk/bridge/CP.h"

using engine::Java;

namespace {
// The functions below pick one of these two classes. A method moved from one Java class to the
// other needs the matching constant changed here, since the lookup is by name at run time.
constexpr char nativeUtils[] = "game/blocks/NativeUtils";
constexpr char activity[] = "game/blocks/AppActivity";
}  // namespace

std::string getAppName() {
    return CP::strArgVoid(nativeUtils, "getAppName");
}

std::string getAppIdOrPackageName() {
    return CP::strArgVoid(nativeUtils, "getPackNameStr");
}

std::string getCurVersion() {
    return CP::strArgVoid(nativeUtils, "getCurVersion");
}

std::string getOpenUUid() {
    return CP::strArgVoid(nativeUtils, "getInstallationUUID");
}

std::string getDeviceInfo() {
    return CP::strArgVoid(nativeUtils, "getDeviceInfo");
}

// Gives -1 if the call fails, whereas KestroPlatform::getTotalMemory gives 0, so a check for
// failure cannot be shared between them.
int getDeviceMemory() {
    return CP::intArgVoid(nativeUtils, "getDeviceMemory");
}

std::string getPrefXmlsSize() {
    return CP::strArgVoid(nativeUtils, "getPrefXmlSizeInfo");
}

std::string getChannel() {
    return CP::strArgVoid(nativeUtils, "getSdkChannel");
}

std::string getUmAppKey() {
    return CP::strArgVoid(nativeUtils, "getUmAppKey");
}

std::string getCrashReportId() {
    return CP::strArgVoid(nativeUtils, "getCrashKey");
}

// Bypasses CP::strArgStr because that would turn a failed call into "" and lose defaultText. An
// empty text that Java does return is kept and not replaced by the default.
std::string GetConfig(const std::string& key, const std::string& defaultText) {
    return Java::call<std::string>(nativeUtils, "GetUMConfig", key).value_or(defaultText);
}

bool isAppInstalled(const std::string& packageName) {
    return CP::boolArgStr(nativeUtils, "isAppInstalled", packageName);
}

bool beOfferWallPlayer() {
    return Java::call<bool>(activity, "beOfferWallPlayer").value_or(false);
}

int getABTestManual() {
    return CP::intArgVoid(activity, "getABTestManual");
}

void goRating() {
    CP::voidArgVoid(nativeUtils, "goRating");
}

void goToAppStore(const std::string& text) {
    CP::voidArgStr(nativeUtils, "goToAppStore", text);
}

void goMoreApp(const std::string& text) {
    CP::voidArgStr(nativeUtils, "goMoreApp", text);
}

void showEvaluateDialogForDefault() {
    CP::voidArgVoid(nativeUtils, "showEvaluateDialogForDefault");
}

void sendMail(const std::string& address, const std::string& subject, const std::string& body) {
    CP::voidArgStrStrStr(nativeUtils, "sendMail", address, subject, body);
}

void ShowShare(const std::string& text) {
    CP::voidArgStr(nativeUtils, "ShowShare", text);
}

// The number goes before the text here, the reverse of CP::voidArgStrInt, so the arguments must
// not be swapped to fit that helper.
void ShowHighScore(int score, const std::string& leaderboardKey) {
    Java::call<void>(nativeUtils, "showHighScore", score, leaderboardKey);
}

void putInt(const std::string& first, const std::string& second, int value) {
    CP::voidArgStrStrInt(activity, "putIntForKey", first, second, value);
}

void putString(const std::string& first, const std::string& second, const std::string& value) {
    CP::voidArgStrStrStr(activity, "putStringForKey", first, second, value);
}

// A stored -1 and a failed call look the same to the caller.
int getInt(const std::string& first, const std::string& second) {
    return Java::call<int32_t>(activity, "getIntForKey", first, second).value_or(-1);
}

std::string getString(const std::string& first, const std::string& second) {
    return Java::call<std::string>(activity, "getStringForKey", first, second).value_or("");
}

void sendGpCustomEvent(const std::string& name, int value) {
    CP::voidArgStrInt(nativeUtils, "sendGpCustomEvent", name, value);
}

void createSaveImg(const std::string& first, const std::string& second) {
    CP::voidArgStrStr(nativeUtils, "createSaveImg", first, second);
}

void createShareImg(const std::string& first, const std::string& second) {
    CP::voidArgStrStr(nativeUtils, "createShareImg", first, second);
}

// The Java method takes the two texts in reverse order.
void createSaveMp4(const std::string& first, int number, const std::string& second) {
    CP::voidArgStrStrInt(nativeUtils, "createSaveMp4", second, first, number);
}

// Reorders the arguments as createSaveMp4 does: createShareMp4("a", 5, "b") reaches Java as "b",
// "a", 5.
void createShareMp4(const std::string& first, int number, const std::string& second) {
    CP::voidArgStrStrInt(nativeUtils, "createShareMp4", second, first, number);
}

void setScreenKeepOn() {
    CP::voidArgVoid(nativeUtils, "setScreenKeepOn");
}
