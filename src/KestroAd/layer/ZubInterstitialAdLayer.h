#pragma once
// A house ad that fills the screen, as its own scene file shows it. The game below it stands still, and the
// fingers on it are gone.

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/base/RefMap.h"
#include "engine/base/RefVector.h"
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

    // By the roots of files that were read together.
    using AnimationManagers = engine::RefMap<engine::Node*, engine::CCBAnimationManager*>;
    void setAnimationManagers(const AnimationManagers& managers);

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
    void stopGame();
    void goOnWithGame();

    engine::RefVector<engine::Node*> stopped;  // of the game

    // Of the scene. Each may be missing.
    engine::ControlButton* btnClose = nullptr;
    engine::ControlButton* btnDownload = nullptr;
    engine::Layer* layerWrapper = nullptr;  // fitted into the window
    engine::Node* nodeTableView = nullptr;  // gets the icons of other ads
    engine::Node* ndBg = nullptr;           // covers the window
};

using ZubInterstitialAdLayerLoader = HouseAdLoader<ZubInterstitialAdLayer, engine::OldSceneLayerLoader>;
