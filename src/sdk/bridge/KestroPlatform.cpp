/*
 * Carries calls from the game to one Java class and brings later answers back to the callbacks
 * that wait for them. Simple questions go through ask and commands through tell; both return at
 * once with whatever Java gave. Dialogs, snapshots and logins take two steps: the method stores a
 * callback in its slot and then calls Java, and a handler registered in the constructor later
 * takes the callback out and runs it. Each kind of request has a single slot, so a newer request
 * can displace an older one. The functions for returning players go to ReturnTracker instead of
 * Java.
 */
#include "sdk/bridge/KestroPlatform.h"

#include <utility>

#include "engine/files/UserStore.h"
#include "jni/Java.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/bridge/ReturnTracker.h"

using json11::Json;

namespace {

// Both helpers below use this class, so the method names passed to them must exist there with
// matching arguments.
constexpr char platformClass[] = "common/platform";

// Returns whether the call went through, not whether the Java method achieved anything. Only
// showDialog uses the result; the other callers ignore a failure.
template <class... Arguments>
bool tell(const char* method, const Arguments&... arguments) {
    return engine::Java::call<void>(platformClass, method, arguments...).has_value();
}

// Result must be named by the caller and fixes the type requested from Java. The fallback is the
// empty value of that type: "" for a text, 0 for a number and false for a bool.
template <class Result, class... Arguments>
Result ask(const char* method, const Arguments&... arguments) {
    return engine::Java::call<Result>(platformClass, method, arguments...).value_or(Result());
}

// Calls the waiting callback with the answer. Empties `slot` before that, because the callback may put a new
// callback there.
template <class Callback, class Answer>
void answer(Callback& slot, const Answer& value) {
    // The callback that was taken out lives in a temporary until the call ends, so it is not
    // destroyed while it runs, even if it stores a successor in the slot.
    std::exchange(slot, nullptr)(value);
}

}  // namespace

KestroPlatform* KestroPlatform::getInstance() {
    // The object is never deleted. The handlers set in the constructor keep a pointer to it, and
    // that pointer therefore stays valid until the process ends.
    static auto* const only = new KestroPlatform;
    return only;
}

// Connects the Java answers to the callback slots. This happens on the first getInstance call, and
// each assignment replaces any handler that was set there before.
KestroPlatform::KestroPlatform() {
    engine::CallNativeHandlers& java = engine::CallNativeHandlers::current();
    java.nativeDialogCallBack = [this](int32_t button) { answer(dialogCallback, button); };
    java.nativeSaveSnapshotResult = [this](const auto& result) { answer(saveSnapshotCallback, result); };
    java.nativeLoadSnapshotResult = [this](const auto& result) { answer(loadSnapshotCallback, result); };
    // Takes the route through the public gameServiceLoginCallback, so a login result from Java and
    // one passed in by other code are handled alike. The braces fill succeeded and message in the
    // order of their declaration.
    java.nativeGameServiceLoginStatus = [this](bool succeeded, const std::string& message) {
        gameServiceLoginCallback({succeeded, message});
    };
}

// Real API levels start at 1, so 0 means that the call failed.
int KestroPlatform::getAndroidAPIVersion() const {
    return ask<int32_t>("getAndroidAPIVersion");
}

std::string KestroPlatform::getAndroidVersion() const {
    return ask<std::string>("getAndroidVersion");
}

std::string KestroPlatform::getDeviceResolution() const {
    return ask<std::string>("getDeviceResolution");
}

std::string KestroPlatform::getDeviceName() const {
    return ask<std::string>("getDeviceName");
}

std::string KestroPlatform::getPackageName() const {
    return ask<std::string>("getPackageName");
}

int KestroPlatform::getAppVersion() const {
    return ask<int32_t>("getAppVersion");
}

std::string KestroPlatform::getCountryCode() const {
    return ask<std::string>("getCountryCode");
}

std::string KestroPlatform::getDeviceCountryCode() const {
    return ask<std::string>("getDeviceCountryCode");
}

// False can mean that there is no network or that Java could not be asked.
bool KestroPlatform::isNetworkAvailable() const {
    return ask<bool>("isNetworkAvailable");
}

bool KestroPlatform::isInstalledApp(const std::string& packageName) const {
    return ask<bool>("isInstalledApp", packageName);
}

std::string KestroPlatform::getScreenOrientation() const {
    return ask<std::string>("getScreenOrientation");
}

std::string KestroPlatform::getUserChannel() const {
    return ask<std::string>("getUserChannel");
}

std::string KestroPlatform::getUserSubChannel() const {
    return ask<std::string>("getUserSubChannel");
}

std::string KestroPlatform::getSubChannel() const {
    return ask<std::string>("getSubChannel");
}

std::string KestroPlatform::getLocalSharedDeviceId() const {
    return ask<std::string>("getLocalSharedDeviceId");
}

int KestroPlatform::getTotalMemory() const {
    return ask<int32_t>("getTotalMemory");
}

int KestroPlatform::getAvailableMemory() const {
    return ask<int32_t>("getAvailableMemory");
}

std::string KestroPlatform::getGoogleS2SAgent() const {
    return ask<std::string>("getGoogleS2SAgent");
}

std::string KestroPlatform::getHttpUserAgent() const {
    return ask<std::string>("getHttpUserAgent");
}

bool KestroPlatform::isPrivacySettingsButtonEnabled() const {
    return ask<bool>("isPrivacySettingsButtonEnabled");
}

int KestroPlatform::getLocalTimeZoneHour() const {
    return ask<int32_t>("getLocalTimeZoneHour");
}

// Java delivers a double, which holds whole seconds exactly far beyond any real date. The cast
// drops a fraction, and a failed call gives 0, which reads as the start of 1970.
int64_t KestroPlatform::getInstallTime() const {
    return static_cast<int64_t>(ask<double>("getInstallTime"));
}

std::string KestroPlatform::getUserDefaultFilePath() const {
    return ask<std::string>("getUserDefaultFilePath");
}

bool KestroPlatform::prepareReloadUserDefault() const {
    return ask<bool>("prepareReloadUserDefault");
}

bool KestroPlatform::is3rdAppMusicPlaying() const {
    return ask<bool>("is3rdAppMusicPlaying");
}

void KestroPlatform::setIntForKey(const std::string& key, int value) const {
    tell("setIntForKey", key, value);
}

// The default is only an argument for Java; ask does not know it. With a default of 5, a failed
// call still returns 0.
int KestroPlatform::getIntForKey(const std::string& key, int defaultValue) const {
    return ask<int32_t>("getIntForKey", key, defaultValue);
}

void KestroPlatform::setStringForKey(const std::string& key, const std::string& value) const {
    tell("setStringForKey", key, value);
}

std::string KestroPlatform::getStringForKey(const std::string& key) const {
    return ask<std::string>("getStringForKey", key);
}

void KestroPlatform::setBoolForKey(const std::string& key, bool value) const {
    tell("setBoolForKey", key, value);
}

bool KestroPlatform::getBoolForKey(const std::string& key) const {
    return ask<bool>("getBoolForKey", key);
}

void KestroPlatform::setLongForKey(const std::string& key, int value) const {
    tell("setLongForKey", key, value);
}

// This overload asks Java for a 32-bit result and passes a default. Leaving out the default
// selects the overload below, which asks for 64 bits under the same Java method name.
int KestroPlatform::getLongForKey(const std::string& key, int defaultValue) const {
    return ask<int32_t>("getLongForKey", key, defaultValue);
}

int64_t KestroPlatform::getLongForKey(const std::string& key) const {
    return ask<int64_t>("getLongForKey", key);
}

void KestroPlatform::convertOldKVData() const {
    engine::UserStore::getInstance();  // the store must exist before Java moves old values into it
    tell("convertOldKVData");
}

std::string KestroPlatform::getGoogleRemoteConfigString(const std::string& key) const {
    return ask<std::string>("getGoogleRemoteConfigString", key);
}

// The Java method returns a long: 0 for false.
bool KestroPlatform::getGoogleRemoteConfigBool(const std::string& key) const {
    // Any number other than 0 counts as true. A failed call gives 0 and so reads as false.
    return ask<int64_t>("getGoogleRemoteConfigBool", key) != 0;
}

int64_t KestroPlatform::getGoogleRemoteConfigLong(const std::string& key) const {
    return ask<int64_t>("getGoogleRemoteConfigLong", key);
}

// Requests a whole number and then widens it: a setting of 2.75 arrives as 2 and is returned as
// 2.0.
double KestroPlatform::getGoogleRemoteConfigDouble(const std::string& key) const {
    return static_cast<double>(ask<int64_t>("getGoogleRemoteConfigDouble", key));
}

void KestroPlatform::remoteConfigFetchAndActivate() const {
    tell("remoteConfigFetchAndActivate");
}

// Sets the flag before Java opens the store, so it is already in place when the player returns.
// While it is set, isResumeCanShow is false; onResume clears it. A new function that sends the
// player to the store needs the same step in the same order.
void KestroPlatform::showMarket(const std::string& packageName) const {
    ad::AdConditionGameResume::shared()->pauseBySDK();
    tell("showMarket", packageName);
}

void KestroPlatform::showMarketForKestro(const std::string& packageName) const {
    ad::AdConditionGameResume::shared()->pauseBySDK();
    tell("showMarketForKestro", packageName);
}

void KestroPlatform::showSelfMarket() const {
    ad::AdConditionGameResume::shared()->pauseBySDK();
    tell("showSelfMarket");
}

void KestroPlatform::setCanShowAdXall() const {
    tell("setCanShowAdXall");
}

void KestroPlatform::showUpdateGameDialog(const std::string& packageName, bool mustUpdate) const {
    tell("showUpdateGameDialog", packageName, mustUpdate);
}

void KestroPlatform::forceUpdateGame(const std::string& packageName) const {
    tell("forceUpdateGame", packageName);
}

void KestroPlatform::showEvaluate() const {
    tell("showEvaluate");
}

void KestroPlatform::sendMail(const std::string& address, const std::string& subject,
                              const std::string& body) const {
    tell("sendMail", address, subject, body);
}

void KestroPlatform::setLoadingFinished() const {
    tell("setLoadingFinished");
}

void KestroPlatform::setGameLaunchFinished() const {
    tell("setGameLaunchFinished");
}

void KestroPlatform::requestDeviceId() const {
    tell("requestDeviceId");
}

void KestroPlatform::setMultipleTouchEnabled(bool enabled) const {
    tell("setMultipleTouchEnabled", enabled);
}

void KestroPlatform::setReturnUserGroup(int group) const {
    tell("setReturnUserGroup", group);
}

void KestroPlatform::setLogMode(bool on) const {
    tell("setLogMode", on);
}

// The Java method has a shorter name than this one, so search for the quoted text when changing
// the Java side.
void KestroPlatform::showGDPRPrivacySettings() const {
    tell("showPrivacySettings");
}

void KestroPlatform::restartApplication(int value) const {
    tell("restartApplication", value);
}

void KestroPlatform::wroteToUserDefaultFileSuccess() const {
    tell("wroteToUserDefaultFileSuccess");
}

void KestroPlatform::wroteToUserDefaultFileFailed() const {
    tell("wroteToUserDefaultFileFailed");
}

void KestroPlatform::showDialog(const std::string& title, const std::string& message,
                                const std::vector<std::string>& buttons, DialogCallback callback) {
    // Three buttons pass the check and four do not. The message says that a native dialog cannot
    // have more than three.
    QXASSERT(buttons.size() <= 3, "原生弹窗框按钮数量不能超过3个");
    // Sets the new callback before Java is called, because the answer may come during the call.
    DialogCallback earlier = std::exchange(dialogCallback, std::move(callback));
    // If the call fails, no answer will come for the new callback, so the earlier one returns to
    // the slot and a dialog that is still open keeps its receiver. If the call succeeds, the
    // earlier callback is dropped without being run. An answer that came during the call has
    // already emptied the slot, and nothing is put back.
    if (!tell("showDialog", title, message, buttons)) dialogCallback = std::move(earlier);
}

void KestroPlatform::showSavedGameUI() const {
    tell("showSavedGameUI");
}

// A callback from an earlier call can remain only while its answer is outstanding, because answer
// empties the slot. As in showDialog, the callback is stored before Java is called.
void KestroPlatform::loadSnapshot(const std::string& name, LoadSnapshotCallback callback) {
    if (callback) loadSnapshotCallback = std::move(callback);
    tell("loadDefaultSnapshot", name);
}

// Java takes the data last, while here it stands between the numbers. With force set, the
// arguments "a", "b", 1, data, 2, 3 reach forceSaveSnapshot as "a", "b", 1, 2, 3, data.
void KestroPlatform::saveSnapshot(bool force, const std::string& text1, const std::string& text2,
                                  int64_t number1, const std::vector<uint8_t>& data, int64_t number2,
                                  int64_t number3, SaveSnapshotCallback callback) {
    if (callback) saveSnapshotCallback = std::move(callback);
    // Both Java methods take the same argument list, so force changes nothing but the name.
    tell(force ? "forceSaveSnapshot" : "saveSnapshot", text1, text2, number1, number2, number3, data);
}

// Shares its slot with tryGameServiceLogin. If a second request of either kind starts before the
// first is answered, the first callback is dropped, and the next login answer goes to the second.
void KestroPlatform::checkGameServiceLoginStatus(LoginCallback callback) {
    loginCallback = std::move(callback);
    tell("checkGameServiceLoginStatus");
}

void KestroPlatform::tryGameServiceLogin(LoginCallback callback) {
    loginCallback = std::move(callback);
    tell("tryGameServiceLogin");
}

// Uses up the waiting callback, so one request must not be answered twice.
void KestroPlatform::gameServiceLoginCallback(const KestroSDK::ThirdPartyLogInResult& result) {
    answer(loginCallback, result);
}

// Expects finished JSON text and sends it unchanged. UserLogCustomerEvent, in contrast, takes a
// JSON object and writes the text itself.
void KestroPlatform::SendGoogleAnalyticsEventLog(const std::string& name, const std::string& jsonText) const {
    tell("SendGoogleAnalyticsEventLog", name, jsonText);
}

void KestroPlatform::SetGoogleAnalyticsUserID(const std::string& userId) const {
    tell("SetGoogleAnalyticsUserID", userId);
}

void KestroPlatform::sendFirebaseOnAdShowEvent(const std::string& network, const std::string& format,
                                               const std::string& placement, float value) const {
    tell("sendOnAdShowEvent", network, format, placement, value);
}

void KestroPlatform::sendFacebookIAAEvent(float value) const {
    tell("sendFacebookIAAEvent", value);
}

// Nothing in this class measures play time or remembers which events were sent. For this and the
// following timed events, the caller decides when the moment has come and prevents repeats.
void KestroPlatform::UserDay0Mins20() const {
    tell("EventUserDay0Mins20");
}

void KestroPlatform::UserDay0Mins40() const {
    tell("EventUserDay0Mins40");
}

void KestroPlatform::UserDay0Mins60() const {
    tell("EventUserDay0Mins60");
}

void KestroPlatform::UserDay1Mins120() const {
    tell("EventUserDay1Mins120");
}

void KestroPlatform::UserEvery10Mins() const {
    tell("EventUserEvery10Mins");
}

void KestroPlatform::UserDay1Login() const {
    tell("EventUserDay1Login");
}

void KestroPlatform::UserAdWorthGet0005() const {
    tell("EventUserAdWorthGet0005");
}

void KestroPlatform::UserAdWorthChanged(float value) const {
    tell("EventUserAdWorthChanged", value);
}

void KestroPlatform::UserAdWorthEventAllIn1(int eventNumber, float value) const {
    tell("EventUserAdWorthEventAllIn1", eventNumber, value);
}

void KestroPlatform::UserAdWorthLogCustomerEvent(const std::string& first, const std::string& second) const {
    tell("EventUserAdWorthLogCustomerEvent", first, second);
}

// Java receives the parameters as one JSON text. The json11 object is sorted by key, so b = 1 and
// a = 2 become {"a": 2, "b": 1}, and an object without entries becomes {}.
void KestroPlatform::UserLogCustomerEvent(const std::string& name, const Json::object& params) const {
    tell("EventUserLogCustomerEvent", name, Json(params).dump());
}

// The extra number does more than add a value: it selects this overload, which calls a different
// Java method from the one above.
void KestroPlatform::UserLogCustomerEvent(const std::string& name, float value,
                                          const Json::object& params) const {
    tell("logFacebookCustomEvent", name, value, Json(params).dump());
}

// The Java names of the five test events start with sendEvent, unlike UserDay0Mins20 and its
// neighbours, whose Java names start with Event.
void KestroPlatform::UserAdWorthTest11111() const {
    tell("sendEventUserAdWorthTest11111");
}

void KestroPlatform::UserAdWorthTest22222() const {
    tell("sendEventUserAdWorthTest22222");
}

void KestroPlatform::UserAdWorthTest33333() const {
    tell("sendEventUserAdWorthTest33333");
}

void KestroPlatform::UserAdWorthTest44444() const {
    tell("sendEventUserAdWorthTest44444");
}

void KestroPlatform::UserAdWorthTest55555() const {
    tell("sendEventUserAdWorthTest55555");
}

void KestroPlatform::initTiktokSDK(const std::string& appId, const std::string& ttAppId) const {
    tell("initTiktokSDK", appId, ttAppId);
}

void KestroPlatform::sendTiktokEvent(const std::string& name, float value) const {
    tell("sendTiktokEvent", name, value);
}

// The Java method has a different name from this function, so renaming one side does not show up
// in a search for the other.
void KestroPlatform::sendAdjustPriceEvent(const std::string& token, float value) const {
    tell("sendAdjustAWEEvent", token, value);
}

// Passes a double, while the ad events above pass a float. The helper forwards the argument type
// as it is, so changing it here also changes what Java::call is given.
void KestroPlatform::logIAPEventFacebook(double value, const std::string& text) const {
    tell("logIAPEventFacebook", value, text);
}

void KestroPlatform::logIAPEventFirebase(double value) const {
    tell("logIAPEventFirebase", value);
}

// From here on the calls stay in C++ and reach the current ReturnTracker, so the Java fallbacks
// described above do not apply.
void KestroPlatform::setReturnIntSpareListForIndex(int index, int value) const {
    ReturnTracker::current().setIntSpare(index, value);
}

// Resets the send day first, so that the request starts from the reset state. Swapping the two
// lines would make the request run with the old day.
void KestroPlatform::handSendReturnRequest() const {
    ReturnTracker::current().resetSendDay();
    ReturnTracker::current().handSendRequest();
}

void KestroPlatform::setReturnLevelType(int levelType) const {
    ReturnTracker::current().setLevelType(levelType);
}

// Does only the first half of handSendReturnRequest: the day is reset, but no request is made
// here.
void KestroPlatform::resetReturnSendDay() const {
    ReturnTracker::current().resetSendDay();
}
