#include "Classes/ZubInterstitialAd/KestroGameOverIconAdLayer.h"

#include <cmath>

#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "sdk/core/KestroTool.h"

using namespace engine;

namespace {

KestroAd* place() {
    return KestroTableViewAdController::getInstance()->getKestro();
}

// Each further icon adds less.
float slideSeconds(int count) {
    float seconds = 0;
    for (int i = 1; i <= count; ++i) seconds += 0.3f / static_cast<float>(i);
    return seconds;
}

}  // namespace

KestroGameOverIconAdLayer* KestroGameOverIconAdLayer::Layer() {
    return readIconAdScene<KestroGameOverIconAdLayer, KestroGameOverIconAdLayerLoader>(
        "KestroGameOverIconAdLayer");
}

bool KestroGameOverIconAdLayer::takeMember(const std::string& name, Node* node) {
    if (name != "nodeSlide") return false;
    bindMember(nodeSlide, node, name, __func__, __LINE__);
    return true;
}

// The game's screens hold this layer as a nested scene, which has timelines of its own.
void KestroGameOverIconAdLayer::onEnter() {
    setAnimationManager(lumora::ZUBAnimationManager::fromNode(this));
    IconAdScene::onEnter();
    setContent();
}

bool KestroGameOverIconAdLayer::hasContent() const {
    if (!place()) return false;
    place()->updateIconCcbiPathArray();
    return !place()->getIconCcbiPathArray().empty();
}

void KestroGameOverIconAdLayer::setContent() {
    cells.clear();
    if (!place()) return;
    setVisible(hasContent());
    for (const IconCcbiPathData& icon : place()->getIconCcbiPathArray()) {
        KestroGameOverIconAdCell* const cell = KestroGameOverIconAdCell::Layer();
        if (!cell) continue;
        SpriteFrameCache::getInstance()->addSheet(icon.plistPath);
        cell->setContent(icon.ccbiPath);
        cells.pushBack(cell);
    }
    if (cells.empty() || !nodeSlide) {
        if (tableView) tableView->reloadData();  // it must not ask for the old ones
        return;
    }
    cellSize = cells.front()->getContentSize();
    if (!tableView) {
        tableView = TableView::create(this, nodeSlide->getContentSize());
        tableView->setDirection(TableView::Horizontal);
        tableView->setDelegate(this);
        nodeSlide->addChild(tableView);
    }
    tableView->reloadData();

    // The icons come in from the left.
    const auto count = static_cast<int>(cells.size());
    tableView->setContentOffset({-std::trunc(cellSize.width * static_cast<float>(count)), 0});
    tableView->setContentOffset({0, 0}, slideSeconds(count));
}

lumora::ControlSelector KestroGameOverIconAdLayer::onResolveZUBCCControlSelector(Ref* target,
                                                                                 const std::string& name) {
    if (target != this || name != "onUrlClick") return nullptr;
    return static_cast<lumora::ControlSelector>(&KestroGameOverIconAdLayer::onUrlClick);
}

void KestroGameOverIconAdLayer::onUrlClick(Ref* /*sender*/, Control::EventType /*event*/) {
    KestroTool::getInstance()->openKestroCpiUrl();
}

void KestroGameOverIconAdLayer::completedAnimationSequenceNamed(const std::string& name, int /*sequenceId*/,
                                                                int /*tag*/) {
    if (name == "close") removeFromParent();
}

void KestroGameOverIconAdLayer::tableCellTouched(TableView* /*table*/, TableViewCell* cell) {
    ZubAdLayerController::getInstance()->openTableViewAdLayer(cell->getIdx());
}

Size KestroGameOverIconAdLayer::tableCellSizeForIndex(TableView* /*table*/, int /*index*/) {
    return cellSize;
}

TableViewCell* KestroGameOverIconAdLayer::tableCellAtIndex(TableView* table, int index) {
    table->dequeueCell();
    return cells.at(static_cast<size_t>(index));
}

int KestroGameOverIconAdLayer::numberOfCellsInTableView(TableView* /*table*/) {
    return static_cast<int>(cells.size());
}
