#include "KestroAd/layer/KestroTableViewLayer.h"

#include <algorithm>

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "engine/drawing/SpriteFrameCache.h"

using namespace engine;

KestroTableViewLayer* KestroTableViewLayer::Layer() {
    auto* const layer = readHouseAdScene<KestroTableViewLayer, KestroTableViewLayerLoader>(
        "KestroTableViewLayer.ccbi", "KestroTableViewLayer");
    if (layer) layer->setContent();
    return layer;
}

bool KestroTableViewLayer::takeMember(const std::string& name, Node* node) {
    if (name != "nodeSlide") return false;
    bindMember(nodeSlide, node, name, __func__, __LINE__);
    return true;
}

void KestroTableViewLayer::setContent() {
    makeCells();
    setVisible(!cells.empty() && nodeSlide);
    if (!isVisible()) return;
    cellSize = cells.front()->getContentSize();
    TableView* const table = TableView::create(this, nodeSlide->getContentSize());
    table->setDirection(TableView::Horizontal);
    table->setDelegate(this);
    nodeSlide->addChild(table);
    table->reloadData();

    // The icons come in from the left.
    constexpr float seconds = 0.3f;
    const float length = cellSize.width * static_cast<float>(cells.size());
    table->setContentOffset({-std::trunc(length), 0});
    table->setContentOffset({0, 0}, seconds);
}

// The ad on screen is not offered again.
void KestroTableViewLayer::makeCells() {
    cells.clear();
    iconPaths.clear();
    KestroAd* const place = ZubAdLayerController::getInstance()->getKestroAd();
    if (!place) return;
    place->updateIconCcbiPathArray();
    std::vector<IconCcbiPathData> icons = place->getIconCcbiPathArray();
    if (icons.size() < 2) return;
    const int shown = ZubAdLayerController::getInstance()->getCurAdIndex();
    const auto own =
        std::ranges::find_if(icons, [shown](const IconCcbiPathData& icon) { return icon.adIndex == shown; });
    if (own != icons.end()) icons.erase(own);
    for (const IconCcbiPathData& icon : icons) {
        KestroTableViewCell* const cell = KestroTableViewCell::Layer();
        if (!cell) continue;
        SpriteFrameCache::getInstance()->addSheet(icon.plistPath);
        cell->setContent(icon.ccbiPath);
        cells.pushBack(cell);
        iconPaths.push_back(icon);
    }
}

void KestroTableViewLayer::onEnter() {
    HouseAdScene::onEnter();
    playFirstTimeline();
}

void KestroTableViewLayer::tableCellTouched(TableView* /*table*/, TableViewCell* cell) {
    const auto index = static_cast<size_t>(cell->getIdx());
    if (index < iconPaths.size())
        ZubAdLayerController::getInstance()->changeInterstitialAdIndexLayer(iconPaths[index].adIndex);
}

Size KestroTableViewLayer::tableCellSizeForIndex(TableView* /*table*/, int /*index*/) {
    return cellSize;
}

TableViewCell* KestroTableViewLayer::tableCellAtIndex(TableView* table, int index) {
    table->dequeueCell();
    return cells.at(static_cast<size_t>(index));
}

int KestroTableViewLayer::numberOfCellsInTableView(TableView* /*table*/) {
    return static_cast<int>(cells.size());
}
