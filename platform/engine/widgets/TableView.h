#pragma once
// A scroll view over many cells, of which only those in view exist.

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
    virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
    virtual int numberOfCellsInTableView(TableView* table) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    // A touch that ended in the cell it began in, without a drag.
    virtual void tableCellTouched(TableView* table, TableViewCell* cell) = 0;
};

class TableView : public ScrollView {
public:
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
    TableViewDelegate* getTableDelegate() const { return tableDelegate_; }

    void setVerticalFillOrder(int order);
    int getVerticalFillOrder() const { return fillOrder_; }

    void reloadData();

    // A cell that left the view, or null. The source may ignore it and return cells of its own.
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
    TableViewDataSource* source_ = nullptr;
    TableViewDelegate* tableDelegate_ = nullptr;
    int fillOrder_ = TopDown;
    std::vector<float> edges_;  // along the scroll axis: where each cell begins, and the end of the last
    RefVector<TableViewCell*> shown_;
    RefVector<TableViewCell*> waiting_;
    RefPtr<TableViewCell> touched_;
};

}  // namespace engine
