#pragma once

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/base/RefMap.h"
#include "engine/base/RefVector.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"

// A house ad that fills the screen, with a scene file of its own. The game below the ad stands still, and
// touches on the game are cancelled.
class ZubInterstitialAdLayer : public HouseAdScene<engine::Layer> {
public:
    // Shows a new ad over the running scene. If another ad is open, the new ad replaces it. The ad's folder
    // must be among the search paths. Returns false when the ad cannot be shown.
    static bool Show();
    // Makes the ad from its scene file and reports it as shown. Returns null when the file is missing.
    static ZubInterstitialAdLayer* Layer();
    static ZubInterstitialAdLayer* getInstance();  // the ad that is open, or null
    ~ZubInterstitialAdLayer() override;

    // The animation manager of each scene file that belongs to the ad. The key is the file's root node.
    using AnimationManagers = engine::RefMap<engine::Node*, engine::CCBAnimationManager*>;
    void setAnimationManagers(const AnimationManagers& managers);

    void setContent();  // reports the ad as shown
    void removeSelf();  // closes the ad at once, without its closing timeline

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
    // Keeps touches from this ad's buttons and icons until the returned node is removed.
    engine::Node* ignoreTouches();

    engine::RefVector<engine::Node*> stopped;    // the game's nodes that this ad has paused
    engine::RefPtr<engine::Node> earlierGround;  // the previous ad's background, below this ad

    // ---- Nodes of the scene file. Each is null when the file lacks it.

    engine::ControlButton* btnClose = nullptr;
    engine::ControlButton* btnDownload = nullptr;
    engine::Layer* layerWrapper = nullptr;  // the ad's content, scaled to fit into the window
    engine::Node* nodeTableView = nullptr;  // holds the row with the icons of other ads
    engine::Node* ndBg = nullptr;           // the background, scaled to cover the window
};

using ZubInterstitialAdLayerLoader = HouseAdLoader<ZubInterstitialAdLayer, engine::OldSceneLayerLoader>;
