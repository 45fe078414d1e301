/*
 * Reads a cell from its scene file and puts an ad's icon into it. takeMember sets nodeIconAd while
 * the file is read, so setContent must come after Layer.
 */
#include "KestroAd/layer/KestroTableViewCell.h"

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroIconLayer.h"

KestroTableViewCell* KestroTableViewCell::Layer() {
    return readHouseAdScene<KestroTableViewCell, KestroTableViewCellLoader>("KestroTableViewCell.ccbi",
                                                                            "KestroTableViewCell");
}

bool KestroTableViewCell::takeMember(const std::string& name, engine::Node* node) {
    if (name != "nodeIconAd") return false;
    bindMember(nodeIconAd, node, name);
    return true;
}

void KestroTableViewCell::setContent(const std::string& iconFile) {
    KestroIconLayer* const icon = KestroIconLayer::Layer(iconFile);
    // If the icon cannot be read, the cell stays empty but keeps its position in the row.
    if (icon && nodeIconAd) icon->toParentLayer(nodeIconAd);
}

void KestroTableViewCell::onEnter() {
    HouseAdScene::onEnter();
    playFirstTimeline();
}
