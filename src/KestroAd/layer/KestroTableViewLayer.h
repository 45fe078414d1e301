#pragma once
// A row with the icons of the place's other ads, to change to.

#include <vector>

#include "KestroAd/KestroAd.h"
#include "KestroAd/layer/KestroTableViewCell.h"
#include "engine/base/RefVector.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/TableView.h"

class KestroTableViewLayer : public HouseAdScene<engine::Layer>,
                             public engine::TableViewDataSource,
                             public engine::TableViewDelegate {
public:
    static KestroTableViewLayer* Layer();  // with its icons; null without its scene

    void setContent();  // hidden when there is no other ad

    void onEnter() override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    engine::Size tableCellSizeForIndex(engine::TableView* table, int index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, int index) override;
    int numberOfCellsInTableView(engine::TableView* table) override;

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    void makeCells();

    engine::Node* nodeSlide = nullptr;  // the area of the row
    engine::RefVector<KestroTableViewCell*> cells;
    std::vector<IconCcbiPathData> iconPaths;  // of the cells
    engine::Size cellSize;
};

using KestroTableViewLayerLoader = HouseAdLoader<KestroTableViewLayer, engine::OldSceneLayerLoader>;
