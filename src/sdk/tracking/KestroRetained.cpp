#include "sdk/tracking/KestroRetained.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "_Lib/StoredNumbers.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "json11/parseOrNull.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace {

constexpr int longestBreak = 120;  // seconds; coming back after a longer break is a new login
constexpr int oldDays = 400;       // earlier versions of the game kept the data of this many days

constexpr char lastLoginDayKey[] = "ReturnLastLoginDay";
constexpr char sendDayKey[] = "ReturnIntervalSendDay2";
constexpr char serverLoginDateKey[] = "ReturnServerLoginDate2";
constexpr char deviceInfoSentKey[] = "c01_sdi";
constexpr char deviceIdSentKey[] = "c0_isgif";
constexpr char exitKey[] = "ReturnExitGameSec";
// The key of a stored number: the day that was marked last in `returnArray`, counted from the first launch.
constexpr char markedDayKey[] = "ReturnIntervalLoginDay2";
constexpr char levelTypeKey[] = "return_levelType";
constexpr char returnsKey[] = "ZUBReturnArray";
constexpr char intSparesKey[] = "ZUBIntSpare";
constexpr char stringSparesKey[] = "ZUBStringSpare";
constexpr char loginsKey[] = "c1_nfd";
constexpr char secondsKey[] = "c2_sfd";
constexpr char takenOverKey[] = "c999_ifod";

int today() {
    return getTime() / secondsADay;
}

template <class List>
std::string joined(const List& numbers) {
    std::string text;
    for (const auto number : numbers) {
        text += (text.empty() ? "" : ",") + std::to_string(static_cast<int>(number));
    }
    return text;
}

// Reads stored numbers. If there are more or fewer of them than `numbers` holds, all become 0.
template <class List>
void readNumbers(const char* key, List& numbers) {
    numbers = {};
    const std::vector<std::string> parts = split1(platform().getStringForKey(key), ",");
    if (parts.size() != numbers.size()) return;
    std::transform(parts.begin(), parts.end(), numbers.begin(),
                   [](const std::string& part) { return string2Int(part); });
}

}  // namespace

KestroRetained* KestroRetained::getInstance() {
    static auto* const only = new KestroRetained;
    return only;
}

void KestroRetained::init() {
    initRetainedFromPlatformDataAndroid();
    loginNumForDay = json11::parseOrNull(platform().getStringForKey(loginsKey)).object_items();
    useSecForDay = json11::parseOrNull(platform().getStringForKey(secondsKey)).object_items();
    initReturnArray();
    saveReturnArray();
    initStringSpareList();
    initIntSpareList();
    isRequestingServerTime = isReportingDay = false;
    listen();
}

void KestroRetained::initRetainedFromPlatformDataAndroid() {
    firstVersionCode = platform().getIntForKey("ReturnFirstVersionCode", 0);
    clientLoginDay = storedTime(platform().getLongForKey("ReturnClientLoginDay2", 0));
    const bool hasOldData = firstVersionCode > 0;
    if (!hasOldData) {
        firstVersionCode = kept().getFirstVersionCode();
        clientLoginDay = kept().getFirstLaunchSec() / secondsADay;
    }
    if (platform().getBoolForKey(takenOverKey)) return;
    if (hasOldData) takeOverOldData();
    platform().setBoolForKey(takenOverKey, true);
}

// Takes over the data of earlier versions of the game, which stored each number under its own key.
void KestroRetained::takeOverOldData() {
    const auto old = [](const char* name, int number) {
        return platform().getIntForKey(name + std::to_string(number), 0);
    };
    for (int day = today(); day > today() - oldDays; --day) {
        const int seconds = old("ReturnUseTime_", day), logins = old("ReturnLoginDay_", day);
        if (seconds > 0) useSecForDay[std::to_string(day)] = seconds;
        if (logins > 0) loginNumForDay[std::to_string(day)] = logins;
    }
    int place = 0;
    for (uint32_t& word : returnArray) word = static_cast<uint32_t>(old("ReturnUnitLoginDay2_", place++));
    place = 0;
    for (int& value : intSpareList) value = old("Return_IntSpareList_", place++);
    place = 0;
    for (std::string& text : stringSpareList) {
        text = platform().getStringForKey("Return_StringSpareList_" + std::to_string(place++));
    }
    platform().setStringForKey(loginsKey, Json(loginNumForDay).dump());
    platform().setStringForKey(secondsKey, Json(useSecForDay).dump());
    saveReturnArray();
    saveIntSpareList();
    saveStringSpareList();
}

// Adds listeners for the events that the Java side sends.
void KestroRetained::listen() {
    engine::EventDispatcher& events = *engine::Director::getInstance()->getEventDispatcher();
    events.addCustomListener("NetworkOnChange", [this](engine::CustomEvent* event) {
        const auto* const state = static_cast<const std::string*>(event->getUserData());
        const bool isOnline = state && string2Int(*state) == 1;
        if (isOnline && isIntervalSendDayFinished()) sendRequest(false);
    });
    events.addCustomListener("resetSendDay", [this](engine::CustomEvent*) { resetSendDay(); });
    events.addCustomListener("handSendRequest", [this](engine::CustomEvent*) { handSendRequest(); });
    events.addCustomListener("resetSendDayAndhandSendRequest", [this](engine::CustomEvent*) {
        resetSendDay();
        handSendRequest();
    });
}

// Called when the game comes to the front. Sends the report about the player's return if it is due, and then
// counts the login.
void KestroRetained::applicationOnResume() {
    handSendRequest();
    enterGame();
}

void KestroRetained::applicationOnPause() {
    exitGame();
    handSendRequest();
}

void KestroRetained::enterGame() {
    enterGameSec = getTime();
    const int lastLoginDay = getLastLoginDay();
    if (lastLoginDay == 0) {
        setLastLoginDay(today());
    } else if (lastLoginDay != today()) {
        sendEverydayRequest();
    }
    const int exitGameSec = storedTime(platform().getLongForKey(exitKey, 0));
    if (enterGameSec - exitGameSec > longestBreak) addLoginNumForDay(today());
}

// Adds the time since `enterGame` to today's play time, including any part of it before midnight.
void KestroRetained::exitGame() {
    const int now = getTime();
    platform().setLongForKey(exitKey, now);
    const int seconds = now - enterGameSec;
    if (seconds > 0 && seconds < secondsADay) addUseSecForDay(today(), seconds);
}

void KestroRetained::handSendRequest() {
    if (isIntervalSendDayFinished()) sendRequest(true);
}

// Returns true while the report is due. Compares with `!=`, not with `<`: if the device's clock was ahead,
// the day of the last confirmed report may lie in the future.
bool KestroRetained::isIntervalSendDayFinished() const {
    return getSendDay() != today();
}

void KestroRetained::resetSendDay() {
    platform().setLongForKey(sendDayKey, 0);
}

void KestroRetained::setSendDay() const {
    platform().setLongForKey(sendDayKey, today());
}

int KestroRetained::getSendDay() const {
    return platform().getLongForKey(sendDayKey, 0);
}

void KestroRetained::setLastLoginDay(int day) const {
    platform().setLongForKey(lastLoginDayKey, day);
}

int KestroRetained::getLastLoginDay() const {
    return storedTime(platform().getLongForKey(lastLoginDayKey, 0));
}

int KestroRetained::getServerLoginDate() const {
    return platform().getLongForKey(serverLoginDateKey, 0);
}

void KestroRetained::putServerLoginDate(int date) const {
    platform().setLongForKey(serverLoginDateKey, date);
}

bool KestroRetained::isSendDeviceInfoFinished() const {
    return platform().getIntForKey(deviceInfoSentKey, 0) != 0;
}

void KestroRetained::setSendDeviceInfoFinished() const {
    platform().setIntForKey(deviceInfoSentKey, 1);
}

bool KestroRetained::isSendGoogleIdFinished() const {
    return platform().getIntForKey(deviceIdSentKey, 0) != 0;
}

void KestroRetained::setSendGoogleIdFinished() const {
    platform().setIntForKey(deviceIdSentKey, 1);
}

void KestroRetained::setLevelType(int type) {
    if (type == getLevelType()) return;
    platform().setIntForKey(levelTypeKey, type);
    resetSendDay();
}

int KestroRetained::getLevelType() const {
    return platform().getIntForKey(levelTypeKey, 0);
}

void KestroRetained::setIntSpare(int index, int value) {
    const bool exists = index >= 0 && index < std::ssize(intSpareList);
    QXASSERT(exists, "setIntSpare (index) 不在数组范围内!!!");
    if (!exists || value == getIntSpare(index)) return;
    intSpareList[static_cast<size_t>(index)] = value;
    saveIntSpareList();
    resetSendDay();
}

int KestroRetained::getIntSpare(int index) const {
    const bool exists = index >= 0 && index < std::ssize(intSpareList);
    return exists ? intSpareList[static_cast<size_t>(index)] : -1;
}

void KestroRetained::setStringSpare(int index, const std::string& text) {
    const bool exists = index >= 0 && index < std::ssize(stringSpareList);
    QXASSERT(exists, "setStringSpare index 不在数组范围内!!!");
    if (!exists || text == stringSpareList[static_cast<size_t>(index)]) return;
    stringSpareList[static_cast<size_t>(index)] = text;
    saveStringSpareList();
    resetSendDay();
}

int KestroRetained::getLoginNumForDay(int day) const {
    return storedCount(Json(loginNumForDay)[std::to_string(day)].int_value());
}

int KestroRetained::getUseSecForDay(int day) const {
    return storedCount(Json(useSecForDay)[std::to_string(day)].int_value());
}

void KestroRetained::addLoginNumForDay(int day) {
    loginNumForDay[std::to_string(day)] = getLoginNumForDay(day) + 1;
    platform().setStringForKey(loginsKey, Json(loginNumForDay).dump());
}

void KestroRetained::addUseSecForDay(int day, int seconds) {
    useSecForDay[std::to_string(day)] = getUseSecForDay(day) + seconds;
    platform().setStringForKey(secondsKey, Json(useSecForDay).dump());
}

int KestroRetained::getCurIntervalLoginDay() const {
    return clientLoginDay == 0 ? 0 : std::max(0, getIntervalLoginDayForDay(today()));
}

// Marks today in `returnArray`, which has a bit for each day. The last bit also stands for all later days.
void KestroRetained::createReturnArray() {
    const int day = std::min(getCurIntervalLoginDay(), static_cast<int>(returnArray.size() * 32));
    if (day == 0) return;
    const auto bit = static_cast<size_t>(day) - 1;
    const uint32_t mark = 1u << bit % 32;
    if (returnArray[bit / 32] & mark) return;
    returnArray[bit / 32] |= mark;
    saveReturnArray();
    platform().setIntForKey(markedDayKey, day);
}

void KestroRetained::initReturnArray() {
    readNumbers(returnsKey, returnArray);
}

void KestroRetained::saveReturnArray() const {
    platform().setStringForKey(returnsKey, joined(returnArray));
}

void KestroRetained::initIntSpareList() {
    readNumbers(intSparesKey, intSpareList);
}

void KestroRetained::saveIntSpareList() const {
    platform().setStringForKey(intSparesKey, joined(intSpareList));
}

void KestroRetained::initStringSpareList() {
    const Json texts = json11::parseOrNull(platform().getStringForKey(stringSparesKey));
    for (size_t i = 0; i < stringSpareList.size(); ++i) stringSpareList[i] = texts[i].string_value();
}

void KestroRetained::saveStringSpareList() const {
    platform().setStringForKey(stringSparesKey, Json(stringSpareList).dump());
}
