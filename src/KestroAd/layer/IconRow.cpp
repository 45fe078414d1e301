/*
 * Feeds a horizontal table with cells made beforehand and slides it into view; there must be at
 * least one cell, because the first one gives the size for all.
 */
#include "KestroAd/layer/IconRow.h"

#include <cmath>

using namespace engine;

void IconRow::showCells(Node* area, float seconds) {
    if (!tableView) {
        tableView = TableView::create(this, area->getContentSize());
        tableView->setDirection(TableView::Horizontal);
        tableView->setDelegate(this);
        tableView->setCascadeOpacityEnabled(true);
        area->addChild(tableView);
    }
    tableView->reloadData();
    const float length = cells.front()->getContentSize().width * static_cast<float>(cells.size());
    // The row starts its whole length to the left: 3 cells of width 80.5 make 241.5, so the offset
    // is -241.
    tableView->setContentOffset({-std::trunc(length), 0});
    tableView->setContentOffset({0, 0}, seconds);
}

Size IconRow::tableCellSizeForIndex(TableView* /*table*/, int /*index*/) {
    return cells.front()->getContentSize();
}

TableViewCell* IconRow::tableCellAtIndex(TableView* table, int index) {
    table->dequeueCell();
    return cells.at(static_cast<size_t>(index));
}

int IconRow::numberOfCellsInTableView(TableView* /*table*/) {
    return static_cast<int>(cells.size());
}
