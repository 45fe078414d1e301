#pragma once

#include <map>
#include <vector>

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TableViewCell.h"

namespace engine {

class TableView;

// Gives a table its cells. The table does not retain its source, which must outlive the table.
class TableViewDataSource {
public:
    virtual ~TableViewDataSource() = default;
    virtual Size tableCellSizeForIndex(TableView* table, int /*index*/) { return cellSizeForTable(table); }
    virtual Size cellSizeForTable(TableView* /*table*/) { return {}; }

    // Returns the cell for a place in the table. The source may return the same cell for several places. Null
    // leaves a gap.
    virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
    virtual int numberOfCellsInTableView(TableView* table) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    // Called when a cell was tapped: the touch began and ended in the same cell and did not drag the table.
    virtual void tableCellTouched(TableView* table, TableViewCell* cell) = 0;
};

// A scroll view with many cells. It asks its source only for those in view.
class TableView : public ScrollView {
public:
    // Whether the first cell of a vertical table is at the top or at the bottom. A horizontal table always
    // begins at the left.
    enum FillOrder : int { TopDown = 0, BottomUp = 1 };

    // Makes a vertical table, which immediately asks the source for the cells in view.
    static TableView* create(TableViewDataSource* source, Size viewSize) {
        return createObject<TableView>(source, viewSize);
    }
    TableView();
    ~TableView() override;
    using ScrollView::init;
    bool init(TableViewDataSource* source, Size viewSize);

    void setDelegate(TableViewDelegate* delegate);

    void setVerticalFillOrder(int order);

    // Removes all cells, asks the source again and shows the beginning of the table.
    void reloadData();

    // Returns a cell that is no longer in view, so that the source can use it again. Returns null when there
    // is none.
    TableViewCell* dequeueCell();
    TableViewCell* cellAtIndex(int index) const;  // returns the cell, or null if it is out of view

    void setDirection(int direction) override;
    void setViewSize(Size size) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void cleanup() override;

protected:
    void offsetChanged() override;

private:
    bool isHorizontal() const { return getDirection() == Horizontal; }
    void showCellsInView();
    void showCell(int index);
    void takeOff(TableViewCell* cell);
    void keepWaiting(TableViewCell* cell);
    TableViewCell* cellAt(const Touch* touch) const;

    TableViewDataSource* source_ = nullptr;
    TableViewDelegate* tableDelegate_ = nullptr;
    int fillOrder_ = TopDown;

    // Where each cell begins, in points from the beginning of the table, and where the last cell ends.
    std::vector<float> edges_{0};

    // The cells in view, by their index; null where the source gave no cell.
    std::map<int, RefPtr<TableViewCell>> shown_;

    // Cells that are out of view. Their actions and timers wait until the cells are shown again.
    RefVector<TableViewCell*> waiting_;
    // The cell that `dequeueCell` returned last. It goes back to `waiting_` when the source does not use it.
    RefPtr<TableViewCell> dequeued_;
    RefPtr<TableViewCell> touched_;
};

}  // namespace engine
