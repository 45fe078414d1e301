#pragma once
// Events for Google, and Google's answer whether an ad has led to the installation.

#include <string>

enum S2SEVENT_TYPE : int {
    FIRST_OPEN_TYPE = 1,
    IN_APP_PURCHASE = 2,
    VIEW_ITEM_LIST = 3,
    VIEW_ITEM = 4,
    ADD_TO_CART = 5,
    SESSION_START = 6,
    VIEW_SEARCH_RESULTS = 7,
    ECOMMERCE_PURCHASE = 8,
    CUSTOME_TYPE = 9,  // the caller names the event
};

struct AdMobRequestEvent {
    // Without `name` the event gets the usual name of its type. Custom and unknown types have no usual name.
    explicit AdMobRequestEvent(S2SEVENT_TYPE type, std::string name = "");

    S2SEVENT_TYPE eventType;
    std::string eventName;
    float eventParam1Float = 0;  // for a purchase, the dollars paid
};

enum class S2SRESULT_TYPE : int {
    Attributed = 0,  // an ad led to the installation
    NotAttributed = 1,
    Failed = 2,
};

struct AdMobResponseEvent {
    std::string channel;
    std::string subchannel;
    std::string material;
    std::string country;
    float price = 0;
    S2SRESULT_TYPE resultType = S2SRESULT_TYPE::Failed;
    std::string errorMsg;
};

// Called with Google's answer, which is only valid during the call. The callback may be null.
using AdMobResponseCallback = void (*)(AdMobResponseEvent*);

// Reads Google's answer to a report. A status code of -1 means that no answer came.
AdMobResponseEvent readConversionAnswer(int statusCode, const std::string& body);
