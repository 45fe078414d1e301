/*
 * Lets a table ask a Source for its cells and checks which indexes are asked for, how few cells
 * serve them and which taps count. Cells that leave the view lose their parent and wait in the
 * table's store, where Source looks for them with dequeueCell. Rows run from the top down unless
 * the fill order is changed, so row 0 has the highest y and a vertical table starts at view height
 * minus content height.
 */
#include "engine/widgets/TableView.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/actions/Tween.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"

using namespace engine;

namespace {

struct Cell : TableViewCell {
    // Has to stay 0 while cells merely leave and enter the view, since cleanup would stop what
    // runs on them.
    int cleaned = 0;
    void cleanup() override {
        ++cleaned;
        TableViewCell::cleanup();
    }
};

// Cells of 50 x 50, made beforehand or taken from the table's own store.
struct Source : TableViewDataSource, TableViewDelegate {
    int count = 0;
    std::vector<RefPtr<Cell>> prebuilt;
    std::vector<int> asked, touched;
    std::set<TableViewCell*> made;

    Size cellSizeForTable(TableView*) override { return {50, 50}; }
    int numberOfCellsInTableView(TableView*) override { return count; }
    TableViewCell* tableCellAtIndex(TableView* table, int index) override {
        asked.push_back(index);
        // Null when no cell waits. Prebuilt cells are returned by index, whatever the store gives.
        TableViewCell* cell = table->dequeueCell();
        if (!prebuilt.empty()) return prebuilt[static_cast<size_t>(index)];
        if (!cell) cell = TableViewCell::create();
        made.insert(cell);
        return cell;
    }
    void tableCellTouched(TableView*, TableViewCell* cell) override { touched.push_back(cell->getIdx()); }
};

}  // namespace

TEST(TableView, PrebuiltCellsSlideIn) {
    Source source;
    source.count = 4;
    for (int i = 0; i < 4; ++i) source.prebuilt.emplace_back(createObject<Cell>());
    Scene* scene = newScene();
    auto* table = TableView::create(&source, {200, 50});
    table->setDirection(ScrollView::Horizontal);
    scene->addChild(table);
    table->reloadData();

    // Pushes the 200 points of cells just out of the view, so that all of them have to be asked
    // for again.
    table->setContentOffset({-200, 0});
    source.asked.clear();
    EXPECT_EQ(table->cellAtIndex(3), nullptr);
    table->setContentOffset({0, 0}, 0.3f);
    runFrames(3, 0.05f);
    // At most 0.15 s of the 0.3 have passed, which uncovers up to 100 points at the right end:
    // cells 3 and 2, in the order they appear.
    EXPECT_EQ(source.asked, (std::vector<int>{3, 2}));
    runFrames(5, 0.05f);
    EXPECT_EQ(source.asked, (std::vector<int>{3, 2, 1, 0}));
    for (int i = 0; i < 4; ++i) {
        Cell* cell = source.prebuilt[static_cast<size_t>(i)];
        EXPECT_EQ(cell->getParent(), table->getContainer());
        EXPECT_EQ(cell->getPosition(), Vec2(50.f * static_cast<float>(i), 0));
        EXPECT_EQ(cell->cleaned, 0);
    }
}

TEST(TableView, LongTablesLiveOnFewCells) {
    Source source;
    Scene* scene = newScene();
    auto* table = TableView::create(&source, {50, 120});  // empty at first
    scene->addChild(table);
    source.count = 1000;
    table->reloadData();
    EXPECT_EQ(source.asked, (std::vector<int>{0, 1, 2}));
    EXPECT_EQ(table->getContentOffset().y, 120 - 50000);
    EXPECT_EQ(table->cellAtIndex(0)->getPosition().y, 49950);
    for (const float height : {150, 120}) {
        table->setViewSize({50, height});
        EXPECT_EQ(table->getContentOffset().y, height - 50000) << "still begins with its first row";
    }

    // Steps of 30 are shorter than a row, so no row is skipped, and each is asked for exactly
    // once. At most four rows of 50 touch a view of 120, so five cells are enough for a thousand
    // rows.
    for (float y = 120 - 50000; y < 0; y += 30) table->setContentOffset({0, y});
    EXPECT_EQ(source.asked.size(), 1000u);
    EXPECT_LE(source.made.size(), 5u);

    table->setVerticalFillOrder(TableView::BottomUp);
    EXPECT_EQ(table->getContentOffset().y, 0);
    EXPECT_EQ(table->cellAtIndex(0)->getPosition().y, 0);
}

TEST(TableView, ATapWithoutADragTouchesItsCell) {
    Source source;
    source.count = 10;
    Scene* scene = newScene();
    auto* table = TableView::create(&source, {100, 100});
    table->setDelegate(&source);
    scene->addChild(table);

    Finger().tap({20, 80});
    // Row 0 lies at 50 to 100 and row 1 at 0 to 50. A drag does not count even when it ends where
    // it began.
    Finger().down({20, 20}).move({20, 40}).move({20, 20}).up();
    Finger().down({20, 52}).move({20, 48}).up();  // ends in the next cell
    Finger().tap({20, 20});
    Finger finger;
    finger.down({20, 20});
    // The pressed cell is gone before the finger lifts, so row 1 is not told a second time.
    table->removeChild(table->cellAtIndex(1));
    finger.up();
    EXPECT_EQ(source.touched, (std::vector<int>{0, 1}));
}

// Running actions would keep cells that left the view alive for good.
TEST(TableView, WaitingCellsAreCleanedUpWithTheTable) {
    Source source;
    source.count = 4;
    for (int i = 0; i < 4; ++i) source.prebuilt.emplace_back(createObject<Cell>());
    Scene* scene = newScene();
    auto* table = TableView::create(&source, {50, 50});
    scene->addChild(table);
    source.prebuilt[0]->schedule([](float) {}, "tick");
    // Only one row fits, so showing row 3 sends row 0 to the store with its schedule still set.
    // Removing the table must then reach that cell too, though it is no longer among the children.
    table->setContentOffset({0, 0});
    EXPECT_EQ(source.prebuilt[0]->getParent(), nullptr);
    EXPECT_TRUE(source.prebuilt[0]->isScheduled("tick"));
    table->removeFromParent();
    EXPECT_FALSE(source.prebuilt[0]->isScheduled("tick"));
}
