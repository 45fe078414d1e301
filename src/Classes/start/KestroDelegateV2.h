#pragma once
// What the company's services can do in the game.

#include "KestroAd/ZubAdLayerController.h"
#include "sdk/KestroSdk.h"

class KestroDelegateV2 : public KestroDelegate {
public:
    void kestroInterstitialAdCallback(const std::string& position) override {
        ZubAdLayerController::getInstance()->openCallbackAdLayer(position);
    }
    void kestroInterstitialAdOpen() override {}
    void kestroInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}
};
