#pragma once
// One icon of the company's other games on the game's screen. Each time that it appears it is the next one.

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"

class KestroMapIconAdLayer : public IconAdScene<engine::Layer> {
public:
    static KestroMapIconAdLayer* Layer();  // null without its scene
    ~KestroMapIconAdLayer() override;

    void setContent() {}  // the icon comes when the layer appears

    void onEnter() override;
    void onExit() override;
    void onNodeLoaded(engine::Node* node, lumora::NodeLoader* loader) override;
    void onOpenClick(engine::Ref* sender, engine::Control::EventType event);

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    bool showNextIcon();
    void stopListening();

    engine::ControlButton* btnOpen = nullptr;  // only a picture: touches are heard before all buttons
    engine::Node* nodeIconAd = nullptr;        // the icon's frame
    engine::RefPtr<engine::TouchListener> touchListener;
};

using KestroMapIconAdLayerLoader = IconAdLoader<KestroMapIconAdLayer, lumora::LayerLoader>;
