#pragma once

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"

// An icon on the game's screen for one of the company's other games. Whenever the icon appears, it shows the
// next of these games.
class KestroMapIconAdLayer : public IconAdScene<engine::Layer> {
public:
    // Makes the layer. Returns null when the layer's scene file cannot be read.
    static KestroMapIconAdLayer* Layer();
    ~KestroMapIconAdLayer() override;

    void setContent() {}  // does nothing: `onEnter` chooses the icon

    void onEnter() override;
    void onExit() override;
    void onNodeLoaded(engine::Node* node, lumora::NodeLoader* loader) override;
    void onOpenClick(engine::Ref* sender, engine::Control::EventType event);

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    bool showNextIcon();
    void stopListening();

    engine::ControlButton* btnOpen = nullptr;  // only shows a picture: the layer itself takes the touches
    engine::Node* nodeIconAd = nullptr;        // the parent of the icon
    engine::RefPtr<engine::TouchListener> touchListener;
};

using KestroMapIconAdLayerLoader = lumora::LoaderOf<KestroMapIconAdLayer, lumora::LayerLoader>;
