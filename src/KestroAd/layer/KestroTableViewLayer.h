#pragma once

#include "KestroAd/layer/HouseAdScene.h"
#include "KestroAd/layer/IconRow.h"
#include "engine/scene/Layer.h"

// The row of icons that a house ad shows for the other ads of its place. A tap on an icon replaces the open
// ad by the icon's ad.
class KestroTableViewLayer : public HouseAdScene<engine::Layer>, public IconRow {
public:
    // Makes the layer with the row of icons. Returns null when the layer's scene file is missing.
    static KestroTableViewLayer* Layer();

    void setContent();  // fills the row with icons; hides it when there is no other ad

    void onEnter() override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeSlide = nullptr;  // the area in which the icons are shown
};

using KestroTableViewLayerLoader = HouseAdLoader<KestroTableViewLayer, engine::OldSceneLayerLoader>;
