/*
 * Keeps the cells in view as children of the container and recycles the others. `reloadData` adds
 * up the cell sizes into `edges_`; after that, each change of the offset leads to
 * `showCellsInView`, which finds the visible range there, takes off the cells outside it and asks
 * the source for missing ones. A cell goes from `shown_` to `waiting_`, through `dequeueCell` to
 * `dequeued_`, and back to `shown_` in `showCell`.
 */
#include "engine/widgets/TableView.h"

#include <algorithm>
#include <utility>

#include "engine/widgets/TouchArea.h"

namespace engine {

TableView::TableView() = default;

TableView::~TableView() {
    keepWaiting(dequeued_);
    for (TableViewCell* cell : waiting_) cell->cleanup();
}

bool TableView::init(TableViewDataSource* source, Size viewSize) {
    source_ = source;
    if (!ScrollView::init(viewSize, nullptr)) return false;
    // The override would already reload the table here, and the source would be asked twice.
    ScrollView::setDirection(Vertical);
    reloadData();
    return true;
}

void TableView::setDelegate(TableViewDelegate* delegate) {
    tableDelegate_ = delegate;
    ScrollView::setDelegate(delegate);
}

void TableView::setVerticalFillOrder(int order) {
    if (order == fillOrder_) return;
    fillOrder_ = order;
    reloadData();
}

void TableView::setDirection(int direction) {
    if (direction == getDirection()) return;
    ScrollView::setDirection(direction);
    reloadData();
}

// Changes the size of the view. A table that fills from the top keeps the same row at its top.
void TableView::setViewSize(Size size) {
    const Vec2 old = getContentOffset();
    const float higher = size.height - getViewSize().height;
    ScrollView::setViewSize(size);
    if (!isHorizontal() && fillOrder_ == TopDown) {
        // A view that grows from 200 to 300 moves an offset of -500 to -400, so the point 700
        // above the content's bottom stays at the top edge.
        setContentOffset(old + Vec2(0, higher));
        updateInsets();
    }
    showCellsInView();
}

// ---- Cells

void TableView::reloadData() {
    // `shown_` is emptied first, because `takeOff` spares a cell that is still listed there. `old`
    // keeps the cells alive meanwhile.
    const auto old = std::exchange(shown_, {});
    for (const auto& [index, cell] : old) takeOff(cell);

    // With a single edge the table counts as empty, so it asks for no cells before its size and offset are
    // set.
    edges_.assign(1, 0);
    // Heights of 50, 30 and 20 give the edges 0, 50, 80 and 100, one more than there are cells.
    // Cell i reaches from edge i to edge i + 1.
    std::vector<float> edges{0};
    float breadth = 0;
    const int count = source_ ? source_->numberOfCellsInTableView(this) : 0;
    for (int i = 0; i < count; ++i) {
        const Size size = source_->tableCellSizeForIndex(this, i);
        edges.push_back(edges.back() + (isHorizontal() ? size.width : size.height));
        breadth = std::max(breadth, isHorizontal() ? size.height : size.width);
    }
    const float length = edges.back();
    setContentSize(isHorizontal() ? Size(length, breadth) : Size(breadth, length));

    const bool fromTop = isHorizontal() || fillOrder_ == TopDown;
    setContentOffset({0, fromTop ? minContainerOffset().y : maxContainerOffset().y});
    edges_ = std::move(edges);
    showCellsInView();
}

void TableView::offsetChanged() {
    showCellsInView();
}

void TableView::showCellsInView() {
    // Computes which part of the table is in view: from `begin` to `end`, in points from the table's
    // beginning.
    const float scale = isHorizontal() ? getContainer()->getScaleX() : getContainer()->getScaleY();
    const float offset = isHorizontal() ? getContentOffset().x : getContentOffset().y;
    const float view = isHorizontal() ? getViewSize().width : getViewSize().height;
    if (!(scale > 0)) return;
    // With an offset of -300, a view of 200 and a scale of 1, the range is 300 to 500 from the
    // content's bottom. In a table 1000 high that fills from the top, this becomes 500 to 700.
    const float low = -offset / scale, high = (view - offset) / scale;
    const bool fromTop = !isHorizontal() && fillOrder_ == TopDown;
    const float begin = fromTop ? edges_.back() - high : low;
    const float end = fromTop ? edges_.back() - low : high;

    const auto count = static_cast<int>(edges_.size()) - 1;
    const auto position = [&](auto found) { return static_cast<int>(found - edges_.begin()); };
    // With the edges 0, 50, 80 and 100, a view from 50 to 80 gives first = 1 and last = 2, so
    // neighbours that merely touch the view are left out. Pulling the content past its ends is
    // covered by the limits 0 and `count`.
    const int first = std::max(0, position(std::upper_bound(edges_.begin(), edges_.end(), begin)) - 1);
    const int last = std::min(count, position(std::lower_bound(edges_.begin(), edges_.end(), end)));

    // Cells leave before new ones are requested, so the source can reuse them in the same pass.
    for (auto it = shown_.begin(); it != shown_.end();) {
        const RefPtr<TableViewCell> cell = it->second;
        const bool inView = it->first >= first && it->first < last;
        it = inView ? std::next(it) : shown_.erase(it);
        if (!inView) takeOff(cell);
    }
    for (int i = first; i < last; ++i) {
        if (!shown_.count(i)) showCell(i);
    }
}

void TableView::showCell(int index) {
    const RefPtr<TableViewCell> cell(source_->tableCellAtIndex(this, index));
    // Null is stored too, so a gap is not requested again while it stays in view.
    shown_[index] = cell;
    if (dequeued_ != cell) keepWaiting(dequeued_);
    dequeued_.reset();
    if (!cell) return;
    // The source may return a waiting cell without having dequeued it.
    waiting_.eraseObject(cell);
    cell->setIdx(index);
    cell->setAnchorPoint({0, 0});
    const auto place = static_cast<size_t>(index);
    if (isHorizontal()) {
        cell->setPosition(edges_[place], 0);
    } else {
        // y counts from the bottom: with the edges 0, 50, 80 and 100, cell 1 of a table filled
        // from the top goes to 100 - 80 = 20.
        cell->setPosition(0, fillOrder_ == TopDown ? edges_.back() - edges_[place + 1] : edges_[place]);
    }
    if (!cell->getParent()) getContainer()->addChild(cell);
}

// Takes a cell out of view without cleaning it up: its actions and timers wait until the cell is shown again.
// A cell that the source has given for several places stays as long as one of these places is in view.
void TableView::takeOff(TableViewCell* cell) {
    const auto isSame = [&](const auto& entry) { return entry.second.get() == cell; };
    if (!cell || std::any_of(shown_.begin(), shown_.end(), isSame)) return;
    if (cell->getParent() == getContainer()) cell->removeFromParent(false);
    keepWaiting(cell);
}

void TableView::keepWaiting(TableViewCell* cell) {
    // A cell waits at most once, or two places could be handed the same one.
    if (cell && !cell->getParent() && !waiting_.contains(cell)) waiting_.pushBack(cell);
}

TableViewCell* TableView::dequeueCell() {
    if (waiting_.empty()) return nullptr;
    keepWaiting(dequeued_);
    dequeued_ = waiting_.front();
    waiting_.erase(0);
    return dequeued_;
}

TableViewCell* TableView::cellAtIndex(int index) const {
    const auto found = shown_.find(index);
    return found == shown_.end() ? nullptr : found->second.get();
}

void TableView::cleanup() {
    ScrollView::cleanup();
    keepWaiting(dequeued_);
    // Waiting cells have no parent, so the base function does not reach them.
    for (TableViewCell* cell : waiting_) cell->cleanup();
}

// ---- Touches

TableViewCell* TableView::cellAt(const Touch* touch) const {
    const Vec2 point = getContainer()->convertTouchToNodeSpace(touch);
    const float place = isHorizontal() ? point.x : fillOrder_ == TopDown ? edges_.back() - point.y : point.y;
    const auto next = std::upper_bound(edges_.begin(), edges_.end(), place);
    // A place before the first edge gives -1 and one past the last gives the cell count. Neither
    // is in `shown_`, so the result is null.
    return cellAtIndex(static_cast<int>(next - edges_.begin()) - 1);
}

bool TableView::onTouchBegan(Touch* touch, Event* event) {
    if (!ScrollView::onTouchBegan(touch, event)) return false;
    touched_ = cellAt(touch);
    return true;
}

void TableView::onTouchEnded(Touch* touch, Event* event) {
    ScrollView::onTouchEnded(touch, event);
    // The local reference keeps the cell alive even if the delegate reloads the table.
    const RefPtr<TableViewCell> cell = std::move(touched_);
    if (!cell || !cell->isRunning() || isTouchMoved()) return;
    if (cellAt(touch) != cell || !ScrollView::isShownAt(cell, touch)) return;
    if (tableDelegate_) tableDelegate_->tableCellTouched(this, cell);
}

}  // namespace engine
