#pragma once

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "KestroAd/layer/IconRow.h"
#include "engine/scene/Layer.h"

// A row with the icons of the company's other games, for the end of a game.
class KestroGameOverIconAdLayer : public IconAdScene<engine::Layer>, public IconRow {
public:
    // Makes the layer with the row of icons. Returns null when the layer's scene file cannot be read.
    static KestroGameOverIconAdLayer* Layer();

    bool hasContent() const;
    void setContent();  // shows the icons that are offered now; hides the row when there are none

    void onEnter() override;
    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;
    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;
    void onUrlClick(engine::Ref* sender, engine::Control::EventType event);

    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeSlide = nullptr;  // the area that the row of icons fills
};

using KestroGameOverIconAdLayerLoader = lumora::LoaderOf<KestroGameOverIconAdLayer, lumora::LayerLoader>;
