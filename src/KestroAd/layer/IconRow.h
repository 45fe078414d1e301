#pragma once

#include <vector>

#include "KestroAd/KestroAd.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/widgets/TableView.h"

// A row with the icons of house ads. The icons slide in from the left.
class IconRow : public engine::TableViewDataSource, public engine::TableViewDelegate {
public:
    engine::Size tableCellSizeForIndex(engine::TableView* table, int index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, int index) override;
    int numberOfCellsInTableView(engine::TableView* table) override;

protected:
    // Makes new cells, one for each icon in `iconPaths`. `Cell` is the class of the cells, which reads its
    // own scene file.
    template <class Cell>
    void makeCells() {
        cells.clear();
        for (const IconCcbiPathData& icon : iconPaths) {
            Cell* const cell = Cell::Layer();
            if (!cell) continue;
            engine::SpriteFrameCache::getInstance()->addSheet(icon.plistPath);
            cell->setContent(icon.ccbiPath);
            cells.pushBack(cell);
        }
    }

    void showCells(engine::Node* area, float seconds);  // slides the row into `area`, in `seconds` seconds

    std::vector<IconCcbiPathData> iconPaths;  // the icons in the row; a new list of ads does not change them
    engine::RefVector<engine::TableViewCell*> cells;
    engine::TableView* tableView = nullptr;  // shows the cells side by side; null until the first `showCells`
};
