#pragma once
// A scroll view over many cells, of which only those in view are asked for.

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

    // Returns the cell for a place in the table. It may return the same cell again and again. Null leaves a
    // gap.
    virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
    virtual int numberOfCellsInTableView(TableView* table) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    // Called when a touch has ended in the cell that it began in, without a drag.
    virtual void tableCellTouched(TableView* table, TableViewCell* cell) = 0;
};

class TableView : public ScrollView {
public:
    // Where a vertical table begins. A horizontal one always begins at the left.
    enum FillOrder : int { TopDown = 0, BottomUp = 1 };

    // Makes a vertical table, which asks the source for its cells at once.
    static TableView* create(TableViewDataSource* source, Size viewSize) {
        return createObject<TableView>(source, viewSize);
    }
    TableView();
    ~TableView() override;
    using ScrollView::init;
    bool init(TableViewDataSource* source, Size viewSize);

    void setDataSource(TableViewDataSource* source) { source_ = source; }
    TableViewDataSource* getDataSource() const { return source_; }

    void setDelegate(TableViewDelegate* delegate);
    TableViewDelegate* getDelegate() const { return tableDelegate_; }

    void setVerticalFillOrder(int order);

    // Removes all cells, asks the source again and shows the beginning of the table.
    void reloadData();

    // Returns a cell that has left the view, to be used again, or null.
    TableViewCell* dequeueCell();
    TableViewCell* cellAtIndex(int index) const;  // null when it is not in view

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

    // Where each cell begins, along the table, and where the last one ends.
    std::vector<float> edges_{0};
    std::map<int, RefPtr<TableViewCell>> shown_;  // by index; null is a gap

    // Cells out of view. Their actions and timers wait until they are shown again.
    RefVector<TableViewCell*> waiting_;
    // The cell that `dequeueCell` returned last. It goes back to `waiting_` when the source does not use it.
    RefPtr<TableViewCell> dequeued_;
    RefPtr<TableViewCell> touched_;
};

}  // namespace engine
