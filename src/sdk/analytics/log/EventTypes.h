/*
 * Keeps the event numbers and names in one macro list, so that the two cannot drift apart. The
 * list is expanded once below into the enum, and again in
 * `ZubGoogleAnalytics::_getEventNameWithEventType` into a table from number to name text. That
 * text is what an event is sent under and what is looked up in "sdk_event.json". Renaming an entry
 * therefore changes the event that is reported and needs the same change in the configuration.
 */
#pragma once
// The numbers and names of the SDK's analytics events. Custom events have names of their own and the number
// of ANA_kCustomEvent. Events about what ads have earned have names of their own and the number of
// ANA_kAdWorthEvent.

#include <cstdint>

// The caller passes the name of a macro with two parameters, which is applied to each pair. The
// entries have no separators between them, so that macro must supply its own commas. Each name
// must be a valid identifier, because it becomes an enumerator as well as a text. Numbers may have
// gaps but must not repeat: the compiler accepts two enumerators with the same value, but the name
// table keeps only one entry for a number, so one event would go out under the name of the other.
// Every line but the last needs its backslash, and a comment after two slashes would swallow the
// lines that follow.
#define ANALYTICS_EVENTS(EVENT)                         \
    EVENT(0, ANA_kUnknown)                              \
    EVENT(1, ANA_kRegistUser)                           \
    EVENT(2, ANA_kUpdateCountry)                        \
    EVENT(3, ANA_kLevelStart)                           \
    EVENT(4, ANA_kLevelEnd)                             \
    EVENT(5, ANA_kAdShow)                               \
    EVENT(6, ANA_kAdClick)                              \
    EVENT(7, ANA_kAdSourceGot)                          \
    EVENT(8, ANA_kAdShouldShow)                         \
    EVENT(9, ANA_kAppOnResume)                          \
    EVENT(10, ANA_kAppOnPause)                          \
    EVENT(11, ANA_kGotIP)                               \
    EVENT(12, ANA_kUpdateUser)                          \
    EVENT(21, ANA_kInternalAdConfig)                    \
    EVENT(22, ANA_kInternalAdDownload)                  \
    EVENT(23, ANA_kMapIconShow)                         \
    EVENT(24, ANA_kLevelOverIconTableShow)              \
    EVENT(25, ANA_kInternalAdInterstitialShow)          \
    EVENT(31, ANA_kCustomEvent)                         \
    EVENT(32, ANA_kAdShouldShowNetOk)                   \
    EVENT(33, ANA_kUnityEventTest)                      \
    EVENT(39, ANA_kGotUserIDFA)                         \
    EVENT(41, ANA_kZubGeneralEvent_Purchase)            \
    EVENT(42, ANA_kZubGeneralEvent_LV)                  \
    EVENT(43, ANA_kZubGeneralEvent_MV)                  \
    EVENT(44, ANA_kZubGeneralEvent_HV)                  \
    EVENT(45, ANA_kZubGeneralEvent_LP)                  \
    EVENT(46, ANA_kZubGeneralEvent_HP)                  \
    EVENT(47, ANA_kZubGeneralEvent_BaseValue)           \
    EVENT(48, ANA_kZubGeneralEvent_5Mins)               \
    EVENT(49, ANA_kZubGeneralEvent_God)                 \
    EVENT(51, ANA_kZubGeneralEvent_AdWorth001)          \
    EVENT(52, ANA_kZubGeneralEvent_AdWorth01)           \
    EVENT(53, ANA_kZubGeneralEvent_AdWorth0005_1D)      \
    EVENT(79, ANA_kOnBannerShowOrRefresh)               \
    EVENT(80, ANA_kOnFacebookBannerBid)                 \
    EVENT(81, ANA_kZubGeneralEvent_Bubble_LV)           \
    EVENT(90, ANA_kZubGeneralEvent_Login5Day)           \
    EVENT(91, ANA_kZubAdRequestEnd)                     \
    EVENT(92, ANA_kGBidZubServerRequest)                \
    EVENT(93, ANA_kGBidZubServerResponse)               \
    EVENT(94, ANA_kAdWorthEvent)                        \
    EVENT(101, ANA_GetRvReward)                         \
    EVENT(102, ANA_InitPurchase)                        \
    EVENT(103, ANA_InAppPurchase)                       \
    EVENT(104, ANA_Consume)                             \
    EVENT(105, ANA_PaymentAction)                       \
    EVENT(110, ANA_kZubGeneralEvent_5Mins_Ad_Shows)     \
    EVENT(120, ANA_kZubGeneralEvent_230227_plan_1)      \
    EVENT(121, ANA_kZubGeneralEvent_230227_plan_2)      \
    EVENT(122, ANA_kZubGeneralEvent_230227_plan_3)      \
    EVENT(123, ANA_kZubGeneralEvent_230227_plan_4)      \
    EVENT(124, ANA_kZubGeneralEvent_AdWorth001_230227)  \
    EVENT(125, ANA_AdWorth001_kLoginDays_230601)        \
    EVENT(126, ANA_AdWorth001_kLoginDays_230601_CMP)    \
    EVENT(127, ANA_AdWorth001_kLoginDays_230706_LV)     \
    EVENT(128, ANA_AdWorth001_kLoginDays_230706_Time)   \
    EVENT(129, ANA_AdWorth001_Weighted_230726_V28)      \
    EVENT(130, ANA_AdWorth001_Weighted_230726_V28_CMP)  \
    EVENT(131, ANA_kZubGeneralEvent_5Mins_CMP)          \
    EVENT(132, ANA_AdWorth001_kLoginDays_230601_Time2)  \
    EVENT(133, ANA_AdWorth001_kLoginDays_230601_Time3)  \
    EVENT(134, ANA_AdWorth001_Weighted_230726_V28_V2)   \
    EVENT(135, ANA_AdWorth001_Weighted_230726_V28_CMP2) \
    EVENT(136, ANA_AdWorth001_kLoginDays_Time_Expert)   \
    EVENT(137, ANA_AdWorth001_kLoginDays_Time_14Day)    \
    EVENT(340, ANA_AdWorth001_RFc)                      \
    EVENT(341, ANA_AdWorth001_RFc_D13)                  \
    EVENT(342, ANA_AdWorth001_RFc_D14)                  \
    EVENT(343, ANA_kAppStart)

namespace zubAnalytics {

// Unscoped, so the names are used without a prefix inside the namespace and convert to the `int`
// keys of the name table by themselves. The fixed underlying type lets a variable hold any 32-bit
// number, even one that is not listed; the name lookup answers such a number with the name of
// entry 0.
enum ANA_LOG_EVENT_TYPE : int32_t {
// Turns the pair 9 and `ANA_kAppOnResume` into `ANA_kAppOnResume = 9,`. The comma left after the
// last entry is allowed in an enum.
#define AS_ENUMERATOR(number, name) name = number,
    ANALYTICS_EVENTS(AS_ENUMERATOR)
#undef AS_ENUMERATOR
};

}  // namespace zubAnalytics
