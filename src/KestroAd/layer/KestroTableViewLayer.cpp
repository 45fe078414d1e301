/*
 * Builds the row of other ads and handles taps on it. While Layer reads the scene file, takeMember
 * sets nodeSlide; only then can setContent collect the icons, make the cells and start the slide.
 * ZubAdLayerController supplies the place and the present index, and a tap hands it the new index.
 */
#include "KestroAd/layer/KestroTableViewLayer.h"

#include <algorithm>

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroTableViewCell.h"
#include "KestroAd/layer/ZubAdLayerController.h"

using namespace engine;

namespace {

// Returns the icons of the place's ads, except the ad on screen and those for installed games.
std::vector<IconCcbiPathData> findOtherIcons() {
    const ZubAdLayerController& controller = *ZubAdLayerController::getInstance();
    KestroAd* const place = controller.getKestroAd();
    if (!place) return {};
    std::vector<IconCcbiPathData> icons = place->findOfferedIcons();
    if (place->getIconCcbiPathArray().size() < 2) return {};
    const auto own = std::ranges::find(icons, controller.getCurAdIndex(), &IconCcbiPathData::adIndex);
    // With icons for ads 0, 2 and 3 and ad 2 on screen, 0 and 3 remain. The ad on screen has no
    // entry here if its own game is installed.
    if (own != icons.end()) icons.erase(own);
    return icons;
}

}  // namespace

KestroTableViewLayer* KestroTableViewLayer::Layer() {
    auto* const layer = readHouseAdScene<KestroTableViewLayer, KestroTableViewLayerLoader>(
        "KestroTableViewLayer.ccbi", "KestroTableViewLayer");
    if (layer) layer->setContent();
    return layer;
}

bool KestroTableViewLayer::takeMember(const std::string& name, Node* node) {
    if (name != "nodeSlide") return false;
    bindMember(nodeSlide, node, name);
    return true;
}

void KestroTableViewLayer::setContent() {
    constexpr float seconds = 0.3f;
    iconPaths = findOtherIcons();
    makeCells<KestroTableViewCell>();
    // showCells needs a cell and an area, so if either is lacking the layer is hidden and the call
    // left out.
    setVisible(!cells.empty() && nodeSlide);
    if (isVisible()) showCells(nodeSlide, seconds);
}

void KestroTableViewLayer::onEnter() {
    HouseAdScene::onEnter();
    playFirstTimeline();
}

void KestroTableViewLayer::tableCellTouched(TableView* /*table*/, TableViewCell* cell) {
    const auto index = static_cast<size_t>(cell->getIdx());
    ZubAdLayerController& controller = *ZubAdLayerController::getInstance();
    // The icons were copied when the row was filled, so findAd looks up the ad's index in the
    // place again.
    if (index < iconPaths.size())
        controller.changeInterstitialAdIndexLayer(controller.getKestroAd()->findAd(iconPaths[index]));
}
