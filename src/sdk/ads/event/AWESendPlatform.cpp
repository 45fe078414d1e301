/*
 * Turns the settings of one event into the fields that its send functions read later. `create`
 * passes the settings to `init`, which builds the update rules for the event's counters and then
 * reads one section after another. A section that is absent leaves its field at a default that
 * sends nothing: -1, 0, an empty name, an empty optional or the type `noSend`. Reading has side
 * effects beyond this object, because counter keys and event names are checked or registered on
 * the way.
 */
#include "sdk/ads/event/AWESendPlatform.h"

namespace ad::event {

namespace {

// An unknown name raises the assertion and then yields 0, which `sendToGoogle` takes as "no
// event".
int _getS2SEventType(const std::string& name) {
    static const std::map<std::string, S2SEVENT_TYPE> types = {{"FIRST_OPEN_TYPE", FIRST_OPEN_TYPE},
                                                               {"IN_APP_PURCHASE", IN_APP_PURCHASE},
                                                               {"VIEW_ITEM_LIST", VIEW_ITEM_LIST},
                                                               {"VIEW_ITEM", VIEW_ITEM},
                                                               {"ADD_TO_CART", ADD_TO_CART},
                                                               {"SESSION_START", SESSION_START},
                                                               {"VIEW_SEARCH_RESULTS", VIEW_SEARCH_RESULTS},
                                                               {"ECOMMERCE_PURCHASE", ECOMMERCE_PURCHASE},
                                                               {"CUSTOME_TYPE", CUSTOME_TYPE}};
    const auto found = types.find(name);
    QXASSERT(found != types.end(), "【AWE】GoogleS2S拼写错误！");
    return found == types.end() ? 0 : found->second;
}

// Gives `absent` both for a missing "send" and for an unknown name. The assertion concerns the
// second case only, since a missing "send" is read as an empty text that is not in the table
// either.
AWEWorthSendType _initSendType(const Members& members, AWEWorthSendType absent, bool isRequired) {
    using enum AWEWorthSendType;
    static const std::map<std::string, AWEWorthSendType> types = {
        {"noSend", noSend},         {"interval", interval}, {"normal", normal}, {"x100", x100},
        {"sumPortion", sumPortion}, {"multiple", multiple}, {"fixed", fixed}};
    const std::string name = _initString("send", "", members, isRequired);
    const auto found = types.find(name);
    QXASSERT(found != types.end() || !members.contains("send"), "【AWE】字段拼写有误！");
    return found == types.end() ? absent : found->second;
}

// Reads which value is sent with an event. A "value" that is not a number, such as "0.05" in quotes, counts
// as 0. A missing "value" counts as 1.
SentValue readValue(const Members& members) {
    const float absent = members.contains("value") ? 0 : 1;
    return {_initSendType(members, AWEWorthSendType::noSend, false),
            _initFloat("value", absent, members, false)};
}

// An empty result means that the platform gets nothing. Unlike in `readValue`, the number is read
// as an integer, and a missing "value" counts as -1 instead of 1.
std::optional<AWEPlatformCustomBody> readCustomBody(const Members& platforms, const std::string& platform) {
    if (!platforms.contains(platform)) return std::nullopt;
    const Members& members = membersOf(platforms, platform);
    const int absent = members.contains("value") ? 0 : -1;
    const auto value = static_cast<float>(_initInt("value", absent, members, false));
    return AWEPlatformCustomBody{_initString("name", "", members),
                                 {_initSendType(members, AWEWorthSendType::noSend, false), value}};
}

}  // namespace

AWESendPlatform* AWESendPlatform::create(const Members& members) {
    return engine::createObject<AWESendPlatform>(members);
}

bool AWESendPlatform::init(const Members& members) {
    _initUpdateData(members);
    _initPlatforms(members);
    return true;
}

void AWESendPlatform::_initUpdateData(const Members& members) {
    // The constructors also register the counter key, so a counter is named as soon as the
    // settings are read, not at the first send. Without "worthUpdate", `valueOf` gives 0 for each
    // type but `fixed`.
    if (members.contains("worthUpdate")) worthUpdate.emplace(membersOf(members, "worthUpdate"));
    if (members.contains("timeUpdate")) timeUpdate.emplace(membersOf(members, "timeUpdate"));
}

void AWESendPlatform::_initPlatforms(const Members& members) {
    // The test comes first because `_getS2SEventType` would raise its assertion for the empty name
    // of a missing entry.
    if (members.contains("googles2s")) googleEvent = _getS2SEventType(_initString("googles2s", "", members));
    googleCustomName = _initString("googleCustom", "", members, false);
    // With -1 no purchase is reported, since `sendToGoogle` wants a price above 0.
    googlePurchase = _initFloat("googlePurchase", -1, members, false);
    if (members.contains("firebase")) _initFirebase(membersOf(members, "firebase"));
    if (members.contains("facebook")) _initFacebook(membersOf(members, "facebook"));
    facebookCustom = readCustomBody(members, "facebookCustom");
    tiktok = readCustomBody(members, "tiktok");
    if (members.contains("googleARO")) _initGoogleARO(membersOf(members, "googleARO"));
    adjust = readCustomBody(members, "adJust");
    if (members.contains("customInt")) _initCustomInt(membersOf(members, "customInt"));
}

// Reads the settings for Firebase. Each event must have its own name at Firebase, unless "rep" is set.
void AWESendPlatform::_initFirebase(const Members& members) {
    firebaseName = _initString("name", "", members);
    // The result is not used: a name that is already taken does not stop the event from being
    // read.
    if (!members.contains("rep")) _checkKeyisExist(kFirebaseEvents, firebaseName);
    firebaseValue = readValue(members);
}

void AWESendPlatform::_initFacebook(const Members& members) {
    // A missing index becomes -1, for which `sendToFacebook` skips the standard event. The custom
    // event in `facebookCustom` does not depend on it.
    facebookEvent = _initInt("idx", -1, members);
    if (!members.contains("rep")) _checkKeyisExist(kFacebookEvents, facebookEvent);
    facebookValue = readValue(members);
}

void AWESendPlatform::_initGoogleARO(const Members& members) {
    googleAROValue = readValue(members);
}

void AWESendPlatform::_initCustomInt(const Members& members) {
    // `addToCustomInt` does nothing unless both numbers are 0 or more, so leaving out either one
    // turns this section off.
    customIntPosition = _initInt("pos", -1, members);
    customIntIncrease = _initInt("value", -1, members);
}

}  // namespace ad::event
