// The part of GTUser that keeps numbers and notes for the game.

#include "engine/scene/scheduler.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/tracking/GTUser.h"

namespace gtuser2 {

namespace {

// The first number that the game can set. Uploads use numbers 1 and 2 for other values.
constexpr int firstOwn = 3;
constexpr int firstOfSdk = 20;

bool isKept(int number) {
    return number >= 1 && number <= customIntCount;
}

bool isOwn(int number) {
    return number >= firstOwn && isKept(number);
}

void checkOwn(int number) {
    QXASSERT(number >= firstOwn && number <= 100, "CustomInt位置不合法");
    QXASSERT(number < firstOfSdk || number > customIntCount, "不要使用QX内部CustomInt位置");
}

std::string withoutQuotes(const std::string& text) {
    QXASSERT(text.find('\'') == text.npos, "不可以包含特殊字符【'】");
    return GTReplace(text, "'", "");
}

}  // namespace

void GTUser::customInt(int number, int value) {
    if (!useToday()) return;
    QXASSERT(isKept(number), "index的范围为【】");
    if (isKept(number)) userData.customInt(number) = value;
    packToServer();
}

void GTUser::setCustomInt(int number, int value) {
    checkOwn(number);
    if (isOwn(number)) customInt(number, value);
}

void GTUser::QXInternalsetCustomInt(int number, int value) {
    QXASSERT(number >= firstOfSdk && number <= customIntCount, "CustomInt位置不合法");
    if (isOwn(number)) customInt(number, value);
}

void GTUser::setCustomIntAndNoAtOnceSendToServer(int number, int value) {
    checkOwn(number);
    if (isOwn(number) && useToday()) userData.customInt(number) = value;
}

int GTUser::getCustomInt(int number) const {
    return isKept(number) ? userData.customInts[static_cast<size_t>(number) - 1] : 0;
}

void GTUser::setCustomInt3(int value) {
    setCustomIntSoon(3, value);
}

void GTUser::setCustomInt4(int value) {
    setCustomIntSoon(4, value);
}

void GTUser::setCustomInt5(int value) {
    customInt(5, value);
}

void GTUser::customInt3add(int amount) {
    customInt(3, getCustomInt(3) + amount);
}

void GTUser::customInt4add(int amount) {
    customInt(4, getCustomInt(4) + amount);
}

void GTUser::customInt5add(int amount) {
    customInt(5, getCustomInt(5) + amount);
}

// Sets a number and reports it a frame later, so that several changes make one upload.
void GTUser::setCustomIntSoon(int number, int value) {
    if (!useToday()) return;
    userData.customInt(number) = value;
    constexpr char timer[] = "packToServer";
    if (engine::scheduler().isScheduled(timer, this)) return;
    engine::scheduler().scheduleOnce([this](float) { packToServer(); }, this, 0.016f, timer);
}

void GTUser::updateCustomIntDic(int key, int value) {
    if (!useToday()) return;
    userData.customIntDic[key] = value;
    packToServer();
}

void GTUser::updateCustomIntDic(const Numbers& values) {
    Numbers set = values;
    std::erase_if(set, [](const auto& entry) { return entry.second == 0; });
    if (set.empty() || !useToday()) return;
    for (const auto& [key, value] : set) userData.customIntDic[key] = value;
    packToServer();
}

void GTUser::userCostGem(int count) {
    if (!useToday()) return;
    userData.gemCount -= count;
    userData.totalCostGem += count;
    todayData->costGem += count;
    packToServer();
}

void GTUser::userGotGem(int count) {
    if (!useToday()) return;
    userData.gemCount += count;
    packToServer();
}

void GTUser::userAlterGem(int count) {
    if (count < 0) userCostGem(-count);
    if (count > 0) userGotGem(count);
}

void GTUser::dbgInfo(const std::string& text) {
    if (!useToday()) return;
    userData.dbg = withoutQuotes(text);
    packToServer();
}

void GTUser::appendDbgInfo(const std::string& text) {
    userData.dbg += withoutQuotes(text);
    packToServer();
}

}  // namespace gtuser2
