#pragma once

#include <optional>
#include <string>

#include "AdSource/ConversionEvents.h"
#include "engine/base/Ref.h"
#include "sdk/ads/event/AWEUpdates.h"

namespace ad::event {

// The value that is sent with an event. Only the types `multiple` and `fixed` use the number.
struct SentValue {
    AWEWorthSendType type = AWEWorthSendType::noSend;
    float number = 1;
};

// An event that is sent under a name from the configuration.
struct AWEPlatformCustomBody {
    std::string name;
    SentValue value;
};

// The platforms that one worth event is sent to, and what each of them gets. Main thread only.
class AWESendPlatform : public engine::Ref {
public:
    static AWESendPlatform* create(const Members& members);
    bool init(const Members& members);

    void sendMsgToPlatform();  // sends the event to its platforms, then updates the event's counters

private:
    void _initUpdateData(const Members& members);
    void _initPlatforms(const Members& members);
    void _initFirebase(const Members& members);
    void _initFacebook(const Members& members);
    void _initGoogleARO(const Members& members);
    void _initCustomInt(const Members& members);

    void _sendEvents() const;
    void sendToGoogle() const;
    void sendToFacebook() const;
    void sendToFirebase() const;
    void sendAdRevenue() const;
    void sendToTiktok() const;
    void sendToAdjust() const;
    void addToCustomInt() const;
    void _updateSendedValueAndData() const;

    float valueOf(const SentValue& value) const;

    // Replaces the placeholders in a name, such as "Worth_${LvAvgEcpm}". All placeholders get the value of
    // the first one.
    std::string _checkIsNeedReplaceEventNameAndReplace(const std::string& name) const;
    std::string _replaceEventName(const std::string& placeholder) const;
    std::string _replaceTypeLvAvgEcpm() const;
    std::string _replaceTypeDayWorthLevel(int day) const;

    int googleEvent = 0;  // an `S2SEVENT_TYPE`, or 0 for no event
    std::string googleCustomName;
    float googlePurchase = -1;
    int customIntPosition = -1;
    int customIntIncrease = -1;
    std::optional<AWEPlatformCustomBody> facebookCustom;
    std::optional<AWEPlatformCustomBody> adjust;
    std::optional<AWEPlatformCustomBody> tiktok;
    int facebookEvent = -1;
    SentValue facebookValue;
    std::string firebaseName;
    SentValue firebaseValue;
    SentValue googleAROValue;
    std::optional<AWETimeUpdate> timeUpdate;
    std::optional<AWEWorthUpdate> worthUpdate;
};

// Adds `value` to the total of all purchases reported to Facebook. Tells the tracker `GTUser` this total and,
// if the player came by one of four channels, which one that was.
void sendFacebookPurchaseDebugEvent(float value);

}  // namespace ad::event
