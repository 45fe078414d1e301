#pragma once
// Where a worth event is sent.

#include <optional>
#include <string>

#include "AdSource/ConversionEvents.h"
#include "engine/base/Ref.h"
#include "sdk/ads/event/AWEUpdates.h"

namespace ad::event {

// A kind of value and its number.
struct SentValue {
    AWEWorthSendType type = AWEWorthSendType::noSend;
    float number = 1;
};

// An event with a name of its own.
struct AWEPlatformCustomBody {
    std::string name;
    SentValue value;
};

// On the main thread.
class AWESendPlatform : public engine::Ref {
public:
    static AWESendPlatform* create(const Members& members);
    bool init(const Members& members);

    void sendMsgToPlatform();  // and moves the counters on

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

    // Names may have placeholders as in "Worth_${LvAvgEcpm}". All become what the first one stands for.
    std::string _checkIsNeedReplaceEventNameAndReplace(const std::string& name) const;
    std::string _replaceEventName(const std::string& placeholder) const;
    std::string _replaceTypeLvAvgEcpm() const;
    std::string _replaceTypeDayWorthLevel(int day) const;

    int googleEvent = 0;  // an `S2SEVENT_TYPE`; 0: none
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

// The tracker of players sums up what purchases Facebook was told of.
void sendFacebookPurchaseDebugEvent(float value);

}  // namespace ad::event
