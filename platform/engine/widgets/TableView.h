#pragma once
// A scroll view over many cells, of which only those in view are asked for.

#include <map>
#include <vector>

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TableViewCell.h"

namespace engine {

class TableView;

// Not retained by the table, and must outlive it.
class TableViewDataSource {
public:
    virtual ~TableViewDataSource() = default;
    virtual Size tableCellSizeForIndex(TableView* table, int /*index*/) { return cellSizeForTable(table); }
    virtual Size cellSizeForTable(TableView* /*table*/) { return {}; }

    // May return the same cell again and again. Null leaves a gap.
    virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
    virtual int numberOfCellsInTableView(TableView* table) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    // A touch ended in the cell it began in, without a drag.
    virtual void tableCellTouched(TableView* table, TableViewCell* cell) = 0;
};

class TableView : public ScrollView {
public:
    // Of vertical tables. A horizontal one begins at the left.
    enum FillOrder : int { TopDown = 0, BottomUp = 1 };

    // Asks the source at once.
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

    // Takes all cells off, asks the source anew and shows the beginning.
    void reloadData();

    // A cell that left the view, or null.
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

    // Along the table: where each cell begins, and where the last one ends.
    std::vector<float> edges_{0};
    std::map<int, RefPtr<TableViewCell>> shown_;  // by index; null is a gap

    // Out of view, with their actions and timers waiting.
    RefVector<TableViewCell*> waiting_;
    RefPtr<TableViewCell> dequeued_;  // handed out last; waits again when the source does not use it
    RefPtr<TableViewCell> touched_;
};

}  // namespace engine
