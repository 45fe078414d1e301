#pragma once
// An icon on the game's screen for one of the company's other games: the next one each time it appears.

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"

class KestroMapIconAdLayer : public IconAdScene<engine::Layer> {
public:
    static KestroMapIconAdLayer* Layer();  // null when its scene file cannot be read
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

    engine::ControlButton* btnOpen = nullptr;  // only a picture: the layer takes the touches
    engine::Node* nodeIconAd = nullptr;        // the icon is put into it
    engine::RefPtr<engine::TouchListener> touchListener;
};

using KestroMapIconAdLayerLoader = IconAdLoader<KestroMapIconAdLayer, lumora::LayerLoader>;
