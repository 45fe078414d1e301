#pragma once

#include <string>

#include "AdSource/ConversionEvents.h"

// Each function tells Google what the player did, once the advertising id is known. The token and the link id
// are those of "app.txt". The callback may be null.
extern "C" {
void SendFirstOpenEvent(std::string developerToken, std::string linkId, AdMobResponseCallback callback);
void SendGoogleEvent(std::string developerToken, std::string linkId, AdMobResponseCallback callback,
                     S2SEVENT_TYPE type);
void SendGoogleEventInAppPurchase(std::string developerToken, std::string linkId,
                                  AdMobResponseCallback callback, float value);
void SendCustomEvent(std::string developerToken, std::string linkId, std::string name,
                     AdMobResponseCallback callback);
}
