#pragma once
// A house ad that fills the screen, as its own scene file shows it.

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"

class ZubInterstitialAdLayer : public HouseAdScene<engine::Layer> {
public:
    // Puts a new one over the running scene, in place of the one that is shown. The search paths must lead to
    // the ad's folder.
    static bool Show();
    static ZubInterstitialAdLayer* Layer();        // null without a scene
    static ZubInterstitialAdLayer* getInstance();  // the one that is shown, or null
    ~ZubInterstitialAdLayer() override;

    void setContent();  // reports the ad as shown
    void removeSelf();  // closes it at once

    void onEnter() override;
    void onExit() override;
    void onKeyReleased(engine::KeyCode code, engine::Event* event) override;
    void onNodeLoaded(engine::Node* node, engine::OldSceneLoader* loader) override;
    engine::Control::Function onResolveControlHandler(engine::Ref* target, const std::string& name) override;
    void completedAnimationSequenceNamed(const std::string& name) override;

    void onDownloadClick(engine::Ref* sender, engine::Control::EventType event);
    void onCloseClick(engine::Ref* sender, engine::Control::EventType event);
    void onUrlClick(engine::Ref* sender, engine::Control::EventType event);

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    // Of the scene. Each may be missing.
    engine::ControlButton* btnClose = nullptr;
    engine::ControlButton* btnDownload = nullptr;
    engine::Layer* layerWrapper = nullptr;  // fitted into the window
    engine::Node* nodeTableView = nullptr;  // gets the icons of other ads
    engine::Node* ndBg = nullptr;           // covers the window
};

using ZubInterstitialAdLayerLoader = HouseAdLoader<ZubInterstitialAdLayer, engine::OldSceneLayerLoader>;
