#include "Classes/ZubInterstitialAd/KestroGameOverIconAdLayer.h"

#include <algorithm>

#include "Classes/ZubInterstitialAd/KestroGameOverIconAdCell.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "sdk/core/KestroTool.h"

using namespace engine;

namespace {

KestroAd* place() {
    return KestroTableViewAdController::getInstance()->getKestro();
}

// Returns how many seconds a row of `count` icons takes to slide in. Each icon adds less time than the one
// before it.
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
    bindMember(nodeSlide, node, name);
    return true;
}

// Shows the icons. First takes over the animation manager that is stored at this node, because a layer in a
// screen's scene file gets it in no other way.
void KestroGameOverIconAdLayer::onEnter() {
    setAnimationManager(lumora::ZUBAnimationManager::fromNode(this));
    IconAdScene::onEnter();
    setContent();
}

bool KestroGameOverIconAdLayer::hasContent() const {
    return place() && !place()->findOfferedIcons().empty();
}

void KestroGameOverIconAdLayer::setContent() {
    cells.clear();
    if (!place()) return;
    iconPaths = place()->findOfferedIcons();
    setVisible(!iconPaths.empty());
    makeCells<KestroGameOverIconAdCell>();
    if (!cells.empty() && nodeSlide) {
        showCells(nodeSlide, slideSeconds(numberOfCellsInTableView(tableView)));
    } else if (tableView) {
        tableView->reloadData();  // tells the table that the icons have changed
    }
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
    const std::string& touched = iconPaths.at(cell->getIdx()).ccbiPath;
    const std::vector<IconCcbiPathData> icons = place()->getIconCcbiPathArray();
    const auto icon = std::ranges::find(icons, touched, &IconCcbiPathData::ccbiPath);
    ZubAdLayerController::getInstance()->openTableViewAdLayer(static_cast<int>(icon - icons.begin()));
}
