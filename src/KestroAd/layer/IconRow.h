#pragma once
// A row with the icons of house ads, which come in from the left.

#include <vector>

#include "KestroAd/KestroAd.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/widgets/TableView.h"

class IconRow : public engine::TableViewDataSource, public engine::TableViewDelegate {
public:
    engine::Size tableCellSizeForIndex(engine::TableView* table, int index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, int index) override;
    int numberOfCellsInTableView(engine::TableView* table) override;

protected:
    // In place of the old ones. `Cell` has a scene file of its own.
    template <class Cell>
    void makeCells(const std::vector<IconCcbiPathData>& icons) {
        cells.clear();
        for (const IconCcbiPathData& icon : icons) {
            Cell* const cell = Cell::Layer();
            if (!cell) continue;
            engine::SpriteFrameCache::getInstance()->addSheet(icon.plistPath);
            cell->setContent(icon.ccbiPath);
            cells.pushBack(cell);
        }
    }

    void showCells(engine::Node* area, float seconds);

    engine::RefVector<engine::TableViewCell*> cells;
    engine::TableView* tableView = nullptr;  // in the area, from the first time on
};
